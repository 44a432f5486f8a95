/*
 * Checks that a returning tab reads once however often it is told, and tries again after a failed
 * reading.
 */
import {act, renderHook} from '@testing-library/react-native'
import {bringNetworkBack, setForeground} from '../platform/appState.fake'
import {useRenewal} from './useRenewal'

jest.mock('../platform/appState', () => require('../platform/appState.fake'))
afterEach(() => jest.restoreAllMocks())

test.each([
  ['after 6 minutes', 6],
  ['after the clock was set back', -60],
])(
  'a tab that comes back %s is read once, and again with the network where that failed',
  async (_, minutes) => {
    // Keeps the promise's `resolve`, so the test decides when a reading ends and with what.
    let answer = (_: boolean) => {}
    const read = jest.fn(() => new Promise<boolean>(resolve => (answer = resolve)))
    await renderHook(() => useRenewal(read))
    // Moved only after the hook is mounted, since it notes its first time there.
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * 60_000)
    // Browsers tell of the page and of its window.
    setForeground(true)
    // The first call has already renewed `readAt`, so this one finds nothing old.
    setForeground(true)
    expect(read).toHaveBeenCalledTimes(1)
    // A false answer sets `readAt` to 0, which lets the next return read again at once.
    await act(async () => answer(false))
    bringNetworkBack()
    expect(read).toHaveBeenCalledTimes(2)
    await act(async () => answer(true))
    setForeground(true)
    expect(read).toHaveBeenCalledTimes(2)
  },
)

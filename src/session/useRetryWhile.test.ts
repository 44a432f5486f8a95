import {renderHook} from '@testing-library/react-native'
import {bringNetworkBack, setForeground} from '../platform/appState.fake'
import {useRetryWhile} from './useRetryWhile'

jest.mock('../platform/appState', () => require('../platform/appState.fake'))

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test.each([
  ['when the network comes back', bringNetworkBack, 1],
  ['when the app comes back', () => setForeground(true), 1],
  ['not when the app is left', () => setForeground(false), 0],
  ['every 15 seconds', () => jest.advanceTimersByTime(45_000), 3],
])('what is missing is tried again %s', async (_, happen, times) => {
  const retry = jest.fn()
  const {rerender, unmount} = await renderHook((isMissing: boolean) => useRetryWhile(isMissing, retry), {
    initialProps: true,
  })
  happen()
  expect(retry).toHaveBeenCalledTimes(times)
  await rerender(false)
  happen()
  expect(retry).toHaveBeenCalledTimes(times)
  await unmount()
})

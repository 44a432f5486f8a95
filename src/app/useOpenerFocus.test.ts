/*
 * Rerenders the hook through pairs of isPlaying and isLetIn and counts how often focus is handed
 * back: once after a plain close, never when a sign-out came in between.
 */
import {renderHook} from '@testing-library/react-native'
import {returnFocusToPressed} from '../platform/openerFocus'
import {useOpenerFocus} from './useOpenerFocus'

jest.mock('../platform/openerFocus', () => ({notePresses: () => () => {}, returnFocusToPressed: jest.fn()}))

test.each([
  ['leaves the player', [true, true], [[false, true]], 1],
  [
    'is signed out in the middle of a channel',
    [true, true],
    [
      [false, false],
      [false, true],
    ],
    0,
  ],
])('the focus of who %s', async (_, [isPlaying, isLetIn], next, returns) => {
  // Both rows share one mock, so calls from the first would otherwise count in the second.
  jest.mocked(returnFocusToPressed).mockClear()
  const hook = await renderHook(
    ([isPlaying, isLetIn]: boolean[]) => useOpenerFocus(isPlaying, {isLetIn, tvRemote: false}),
    {initialProps: [isPlaying, isLetIn]},
  )
  for (const step of next) await hook.rerender(step)
  expect(returnFocusToPressed).toHaveBeenCalledTimes(returns)
})

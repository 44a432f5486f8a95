/*
 * Checks when the screen is turned, with the platform calls replaced by ones that note each turn
 * in an array. Fake timers run the delayed second turn without real waiting.
 */
import {renderHook} from '@testing-library/react-native'
import {
  lockScreenOrientationLandscape,
  primeScreenOrientationPortrait,
  releasePlayerOrientationToPortrait,
  usePlayerOrientation,
} from './screenOrientation'

/**
 * Jest lifts its mock factories above the imports and lets them use outer variables only if their
 * names begin with "mock".
 */
let mockIsTv = false
const mockTurns: string[] = []
jest.mock('../platform/device', () => ({isTvDevice: () => mockIsTv}))
jest.mock('../platform/screenChrome', () => ({
  exitPageFullscreen: async () => {},
  lockLandscape: async () => mockTurns.push('landscape'),
  lockPortrait: async () => mockTurns.push('portrait'),
}))

beforeEach(() => {
  jest.useFakeTimers()
  mockIsTv = false
  mockTurns.length = 0
})

test('coming back to the app leaves a fullscreen video as it is', async () => {
  await lockScreenOrientationLandscape()
  primeScreenOrientationPortrait()
  expect(mockTurns).toEqual(['landscape'])
  // Also clears the module's landscape flag, which would otherwise carry over into the next test.
  await releasePlayerOrientationToPortrait()
  expect(mockTurns).toEqual(['landscape', 'portrait'])
})

test.each([
  ['a phone', false, ['portrait', 'portrait']],
  ['a television', true, []],
])('the end of fullscreen on %s', async (_, isTv, turns) => {
  mockIsTv = isTv
  const hook = await renderHook(
    ({isFullscreen}: {isFullscreen: boolean}) => usePlayerOrientation(isFullscreen),
    {
      initialProps: {isFullscreen: true},
    },
  )
  expect(mockTurns).toEqual([])
  await hook.rerender({isFullscreen: false})
  // Outlasts the 250 ms delay: the release gives the first 'portrait', the scheduled turn the
  // second.
  await jest.advanceTimersByTimeAsync(1000)
  await hook.unmount()
  // Fullscreen has already ended, so unmounting must add no further turn.
  await jest.advanceTimersByTimeAsync(1000)
  expect(mockTurns).toEqual(turns)
})

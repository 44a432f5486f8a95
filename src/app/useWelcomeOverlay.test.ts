/*
 * Steps a fake clock to the last millisecond before each change of stage and then one further, so
 * both a change too early and one too late fail.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useWelcomeOverlay} from './useWelcomeOverlay'

let mockPictureTime: number | undefined
jest.mock('../platform/firstPicture', () => ({readFirstPictureTime: () => mockPictureTime}))

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

async function openWelcome() {
  const props = {isLoading: true}
  const hook = await renderHook((now: typeof props) => useWelcomeOverlay(now.isLoading), {
    initialProps: props,
  })
  return {
    stage: () => hook.result.current,
    change: (next: Partial<typeof props>) => hook.rerender({...props, ...next}),
    // An advance of 0 is left out, as it would already fire a timer that has no delay left.
    pass: (ms: number) => act(async () => void (ms > 0 && jest.advanceTimersByTime(ms))),
  }
}

test.each([
  ['a home that is ready early', 300, 1600],
  ['a home that is ready late', 4999, 5000],
  ['a home that never is', Number.POSITIVE_INFINITY, 45_000],
])('%s', async (_, readyAtMs, leavesAtMs) => {
  const {stage, change, pass} = await openWelcome()
  // Early: 300, then 1299 more, makes 1599. Never ready: infinity is cut to 44,999, and the second
  // wait is 0.
  const firstMs = Math.min(readyAtMs, leavesAtMs - 1)
  await pass(firstMs)
  if (readyAtMs < leavesAtMs) await change({isLoading: false})
  await pass(leavesAtMs - 1 - firstMs)
  expect(stage()).toBe('visible')

  await pass(1)
  expect(stage()).toBe('fading')
  await pass(719)
  expect(stage()).toBe('fading')
  await pass(1)
  expect(stage()).toBe('gone')
  await change({isLoading: true})
  expect(stage()).toBe('gone')
})

test('what the page drew before the app was there counts', async () => {
  mockPictureTime = performance.now() - 1000
  const {stage, change, pass} = await openWelcome()
  // The hook took its start time on the first render, so this only keeps the value from later
  // tests.
  mockPictureTime = undefined
  await change({isLoading: false})
  // 1000 of the 1600 ms had passed before mounting, which leaves 600.
  await pass(599)
  expect(stage()).toBe('visible')
  await pass(1)
  expect(stage()).toBe('fading')
})

test('a television that sets its clock back as it starts lifts it all the same', async () => {
  const {stage, change, pass} = await openWelcome()
  await pass(1000)
  // Moves Date back an hour but not performance.now(), so 600 ms are still what is left.
  jest.setSystemTime(Date.now() - 3_600_000)
  await change({isLoading: false})
  await pass(600)
  expect(stage()).toBe('fading')
})

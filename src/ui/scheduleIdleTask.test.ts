import {scheduleIdleTask} from './scheduleIdleTask'

let runIdle: (() => void) | undefined

beforeEach(() => {
  jest.useFakeTimers()
  globalThis.requestIdleCallback = callback => {
    runIdle = () => callback({didTimeout: false, timeRemaining: () => 1})
    return 1
  }
  globalThis.cancelIdleCallback = () => {}
})

test.each([
  [undefined, 250],
  [0, 80],
  [-5, 80],
  [Number.NaN, 80],
  [2200, 2200],
])('a busy device runs a task with the delay %p after %i ms', (fallbackDelayMs, waitedMs) => {
  const task = jest.fn()
  scheduleIdleTask(task, {fallbackDelayMs})
  jest.advanceTimersByTime(waitedMs - 1)
  expect(task).not.toHaveBeenCalled()
  jest.advanceTimersByTime(1)
  expect(task).toHaveBeenCalledTimes(1)
})

test('idle moment and timer run it once, and a failure stays inside', () => {
  const task = jest.fn(() => {
    throw new Error('gone')
  })
  scheduleIdleTask(task)
  runIdle?.()
  runIdle?.()
  jest.runAllTimers()
  expect(task).toHaveBeenCalledTimes(1)
})

test('a cancelled task never runs', () => {
  const task = jest.fn()
  scheduleIdleTask(task).cancel()
  runIdle?.()
  jest.runAllTimers()
  expect(task).not.toHaveBeenCalled()
})

import {readUptime} from './readUptime'

const MINUTE = 60_000
const YEAR = 365 * 24 * 60 * MINUTE
const now = Date.UTC(2026, 11, 25)

beforeEach(() => jest.useFakeTimers({now}))
afterEach(() => jest.useRealTimers())

test.each([
  ['nothing else happens', 0, 5 * MINUTE],
  ['the clock is set back a little', -2 * MINUTE, 5 * MINUTE],
  ['the device slept for an hour', 60 * MINUTE, 65 * MINUTE],
  ['the clock is set back by years', -50 * YEAR, 5 * MINUTE],
  ['the clock is set right after a start in 1970', 50 * YEAR, 5 * MINUTE],
])('when %s, at least what has passed counts', (_, jumpMs, expected) => {
  const before = readUptime()
  jest.advanceTimersByTime(5 * MINUTE)
  jest.setSystemTime(Date.now() + jumpMs)
  const after = readUptime()
  expect(after - before).toBeGreaterThanOrEqual(expected)
  jest.advanceTimersByTime(300)
  expect(readUptime() - after).toBe(300)
})

/*
 * Checks that delayed reports are joined into one send and that cached answers expire, with fake
 * timers in place of real waiting.
 */
import {getGraphqlCacheEntry, setGraphqlCacheEntry} from './graphqlCache'
import {scheduleTelemetryMutation} from './telemetryQueue'
import {registrarUsoCanalTv} from './usageStatistics'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('a burst of reports sends the last one, after a quiet time', async () => {
  const sent: string[] = []
  for (const report of ['a', 'b', 'c']) {
    scheduleTelemetryMutation('watchProgress', () => sent.push(report), 8000)
    // The async variant also lets promise callbacks run, and the queue sends from one.
    await jest.advanceTimersByTimeAsync(1000)
  }
  // The loop ended 1000 ms after "c" was scheduled, so 6999 more makes 7999, one short of its
  // 8000.
  await jest.advanceTimersByTimeAsync(6999)
  expect(sent).toEqual([])
  await jest.advanceTimersByTimeAsync(1)
  expect(sent).toEqual(['c'])
})

test('quick plays of a channel are counted once and every caller gets an answer', async () => {
  const counter = {id: '1', nombreCanal: 'Canal 1', totalReproducciones: 9}
  const fetchFake = jest.fn(async () => Response.json({data: {registrarUsoCanal: counter}}))
  globalThis.fetch = fetchFake as unknown as typeof fetch
  // The spaces around the second name are trimmed, which gives both plays the same queue key.
  const plays = [registrarUsoCanalTv('acme', 'Canal 1'), registrarUsoCanalTv('acme', ' Canal 1 ')]
  await jest.advanceTimersByTimeAsync(4000)
  expect(await Promise.all(plays)).toEqual([counter, counter])
  expect(fetchFake).toHaveBeenCalledTimes(1)
})

test('an answer is kept for its time, at least a second', () => {
  // 10 is below the least time, so the entry still answers after 1000 ms and is gone at 1001.
  setGraphqlCacheEntry(' home ', 'theme', 10)
  jest.advanceTimersByTime(1000)
  expect(getGraphqlCacheEntry('home')).toBe('theme')
  jest.advanceTimersByTime(1)
  expect(getGraphqlCacheEntry('home')).toBeNull()
})

/*
 * Drives the hook with fake timers and a replaced fetch whose outcome the test switches through
 * one variable. Moving the clock releases the checks one by one, and each expectation then reads
 * the hook's latest value. A second test calls the single check directly and looks at the abort
 * signal it passed on.
 */
import {act, renderHook} from '@testing-library/react-native'
import {bringNetworkBack} from '../platform/appState.fake'
import {probe, useNetworkOnline} from './useNetworkOnline'

jest.mock('../platform/appState', () => require('../platform/appState.fake'))

test('offline after three failed checks, online with the first good one', async () => {
  jest.useFakeTimers()
  let health: number | 'opaque' = 0
  globalThis.fetch = (async (url: string) => {
    if (health === 0) throw new TypeError('Failed to fetch')
    if (health === 'opaque')
      return url.endsWith('/generate_204') ? {type: 'opaque', status: 0} : {status: 503}
    return {status: health}
  }) as unknown as typeof fetch

  const {result} = await renderHook(() => useNetworkOnline('http://localhost:4100/'))
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
  // The mount has already failed once, so the check at 8000 is the second failure and the hook
  // still says true.
  await wait(8000)
  expect(result.current).toBe(true)
  await wait(8000)
  expect(result.current).toBe(false)
  health = 404
  await wait(8000)
  expect(result.current).toBe(true)

  health = 0
  await wait(24_000)
  expect(result.current).toBe(false)
  health = 200
  bringNetworkBack()
  await wait(0)
  expect(result.current).toBe(true)

  health = 'opaque'
  // Four checks see 503 from the backend, one more than would turn the hook false, so the opaque
  // answer must have counted.
  await wait(32_000)
  expect(result.current).toBe(true)
})

test('a check lets go of its answer, which nobody reads', async () => {
  const signals: AbortSignal[] = []
  globalThis.fetch = (async (_url: string, {signal}: RequestInit) => {
    if (signal) signals.push(signal)
    return {status: 200}
  }) as unknown as typeof fetch
  expect(await probe('http://localhost:4100/health')).toBe(true)
  expect(signals.map(({aborted}) => aborted)).toEqual([true])
})

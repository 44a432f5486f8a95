import {fetchWithTimeout, isTimeout} from './fetchWithTimeout'

test('an aborted request is a timeout, though a device tells of it as of any failure', async () => {
  jest.useFakeTimers()
  globalThis.fetch = ((_url: string, {signal}: RequestInit) =>
    new Promise((_, reject) => {
      signal?.addEventListener('abort', () =>
        reject(new Error('fetch failed: Fetch request has been canceled')),
      )
    })) as typeof fetch

  const failure = fetchWithTimeout('http://a', {}, 2000).catch(error => error)
  await jest.advanceTimersByTimeAsync(2000)
  expect(isTimeout(await failure)).toBe(true)
})

import {endStreamSession} from './endStreamSession'

const mockDevice = {isBrowser: false, isTv: false}
jest.mock('../platform/device', () => ({
  get isBrowser() {
    return mockDevice.isBrowser
  },
  isTvDevice: () => mockDevice.isTv,
}))

const direct = 'http://tv.example/u/p/1'
const proxied = `http://api.example/stream?url=${encodeURIComponent(direct)}`
const closes = (terminated: number) => async () => Response.json({ok: true, terminated})
const neverAnswers = () => new Promise<Response>(() => {})

let clock = 0

beforeEach(() => {
  // Each test asks long after the one before.
  clock += 60_000
  jest.useFakeTimers({now: clock})
  jest.spyOn(console, 'info').mockImplementation(() => {})
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

test.each([
  ['a phone lets a provider notice', {}, direct, closes(0), 40],
  ['a television gives it longer', {isTv: true}, direct, closes(0), 300],
  ['the backend has closed something', {}, proxied, closes(1), 350],
  ['the backend had nothing to close', {}, proxied, closes(0), 700],
  ['the backend doesn’t answer', {isTv: true}, direct, neverAnswers, 700],
  ['a browser waits for the backend that played', {isBrowser: true}, proxied, neverAnswers, 700],
  ['but not for one that had no part in it', {isBrowser: true}, direct, neverAnswers, 0],
])('a channel change: %s', async (_, device, url, answer, waitMs) => {
  Object.assign(mockDevice, {isBrowser: false, isTv: false}, device)
  jest.spyOn(globalThis, 'fetch').mockImplementation(answer)
  const ended = jest.fn()
  void endStreamSession({url, streamUrl: direct}, true).then(ended)
  await jest.advanceTimersByTimeAsync(Math.max(0, waitMs - 1))
  expect(ended).toHaveBeenCalledTimes(waitMs === 0 ? 1 : 0)
  await jest.advanceTimersByTimeAsync(1)
  expect(ended).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(1000)
  expect(fetch).toHaveBeenCalledTimes(1)
})

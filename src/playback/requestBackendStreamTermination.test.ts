import {buildSettings} from '../config/buildSettings.generated'
import {extractUpstreamFromPlaybackUrl} from './playbackUpstream'
import {requestBackendStreamTermination} from './requestBackendStreamTermination'

const upstream = 'http://tv.example/u/p/123'
const hls = 'http://tv.example/live/u/p/123.m3u8'
const proxyUrl = `http://edge.example/stream?url=${encodeURIComponent(upstream)}&client=native`

let clock = 0
let posts: {url: string; body: Record<string, unknown>}[]
let answers: (() => Response)[]

beforeEach(() => {
  // Each test asks long after the one before.
  clock += 60_000
  jest.useFakeTimers({now: clock})
  buildSettings.TOVIX_PLAYLIST_PROXY_ORIGIN = 'http://api.example/'
  posts = []
  answers = []
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  jest.spyOn(console, 'info').mockImplementation(() => {})
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    posts.push({url: String(url), body: JSON.parse(String(options?.body))})
    return (answers.shift() ?? (() => Response.json({ok: true, terminated: 1})))()
  })
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
  Reflect.deleteProperty(globalThis, 'CSS')
})

test('a session is ended by the stream that everybody knows it by', async () => {
  expect(await requestBackendStreamTermination({proxyUrl, sessionScope: true})).toEqual({
    ok: true,
    terminated: 1,
  })
  expect(posts).toEqual([
    {
      url: 'http://edge.example/stream/terminate',
      body: {proxyUrl, upstreamUrl: hls, requesterScope: true, killHls: true},
    },
  ])
})

test('the same request is sent once in 900 ms, another scope is another request', async () => {
  await requestBackendStreamTermination({proxyUrl})
  jest.advanceTimersByTime(500)
  expect(await requestBackendStreamTermination({proxyUrl})).toEqual({ok: true, terminated: 0})
  expect(posts).toHaveLength(1)
  await requestBackendStreamTermination({proxyUrl, sessionScope: true})
  expect(posts).toHaveLength(2)
  jest.advanceTimersByTime(1000)
  await requestBackendStreamTermination({proxyUrl, sessionScope: true})
  expect(posts).toHaveLength(3)
  // A TV box learns the time only after its start.
  jest.setSystemTime(0)
  await requestBackendStreamTermination({proxyUrl, sessionScope: true})
  expect(posts).toHaveLength(4)
})

test.each([
  ['unknown there', () => new Response('', {status: 404})],
  ['nothing closed there', () => Response.json({ok: false, terminated: 0}, {status: 500})],
  ['not reached', () => Response.error()],
])('%s: the next backend is asked', async (_, answer) => {
  answers = [answer]
  expect(await requestBackendStreamTermination({proxyUrl})).toEqual({ok: true, terminated: 1})
  expect(posts).toHaveLength(2)
})

test('a browser that refuses JSON which may outlive its page is asked for none, and sends it once', async () => {
  Object.assign(globalThis, {CSS: {supports: () => false}})
  const send = jest.mocked(fetch).getMockImplementation()!
  jest
    .mocked(fetch)
    .mockImplementation((url, options) =>
      options?.keepalive ? Promise.reject(new TypeError('Failed to fetch')) : send(url, options),
    )
  expect(await requestBackendStreamTermination({proxyUrl})).toEqual({ok: true, terminated: 1})
  expect(posts).toHaveLength(1)
})

test('no answer anywhere is no failure', async () => {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  expect(await requestBackendStreamTermination({proxyUrl, sessionScope: true})).toEqual({
    ok: false,
    terminated: 0,
  })
  expect(await requestBackendStreamTermination({})).toEqual({ok: false, terminated: 0})
})

test('an answer that is no JSON counts by its status', async () => {
  answers = [() => new Response('done')]
  expect(await requestBackendStreamTermination({proxyUrl})).toEqual({ok: true, terminated: 0})
})

test.each([
  [upstream, hls],
  ['http://tv.example/movie/u/p/5.mp4', 'http://tv.example/movie/u/p/5.mp4'],
  ['http://edge.example/stream?client=native', ''],
  [proxyUrl, hls],
])('%s plays %s', (url, played) => expect(extractUpstreamFromPlaybackUrl(url)).toBe(played))

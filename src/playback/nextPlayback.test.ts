import {
  idlePlayback,
  nextPlayback,
  type Playback,
  type PlaybackEvent,
  type PlaybackRequest,
} from './nextPlayback'

const proxy = (upstream: string, more = '') =>
  `http://api.example/stream?url=${encodeURIComponent(upstream)}${more}`
const hls = 'http://tv.example/live/u/p/1.m3u8'
const ts = 'http://tv.example/u/p/1'
const film = 'http://tv.example/movie/u/p/5.mkv'

const request = (chain: string[], more: Partial<PlaybackRequest> = {}): PlaybackRequest => ({
  ...idlePlayback.request,
  streamUrl: chain[0],
  chain,
  walksChain: true,
  ...more,
})
const run = (state: Playback, ...events: PlaybackEvent[]) =>
  events.reduce((now, event) => nextPlayback(now, event)[0], state)
const load = (asked: PlaybackRequest) =>
  run(idlePlayback, {type: 'request', request: asked, now: 0}, {type: 'handedOver', generation: 1, now: 0})
const failed = (message: string): PlaybackEvent => ({type: 'playerError', error: {message}, now: 100})

const converted = [proxy(film, '&format=hls&transcode=aac'), proxy(film, '&format=hls&transcode=full'), film]

test.each([
  ['a network error leaves the backend out', [proxy(hls), proxy(ts), ts], 'Connection reset', ts],
  ['a codec error takes the next transport', [proxy(hls), proxy(ts), ts], 'Decoder error', proxy(ts)],
  ['a refused conversion rules out its kind', converted, 'Decoder error', film],
])('%s', (_, chain, message, next) => {
  expect(run(load(request(chain)), failed(message))).toMatchObject({phase: 'releasing', url: next})
})

test('past the last transport the countdown begins', () => {
  expect(run(load(request([ts])), failed('Decoder error'))).toMatchObject({
    phase: 'recovering',
    secondsLeft: 12,
  })
})

test('a network error before the first picture leaves the stream its time to load', () => {
  expect(run(load(request([ts])), failed('response code: 404'))).toMatchObject({phase: 'loading', error: ''})
})

test('a stream that a browser may not ask for says so in place of a countdown', () => {
  const state = run(load(request([hls], {mayBeRefused: true})), failed('response code: 403'))
  expect(state).toMatchObject({phase: 'failed', error: 'No se pudo reproducir el canal.'})
})

test('news of a stream already left changes nothing', () => {
  const state = run(load(request([hls])), {type: 'request', request: request([ts]), now: 1})
  const late: PlaybackEvent[] = [
    {type: 'refused', generation: 1, error: new Error('Connection reset'), now: 2},
    {type: 'loadTimeout', generation: 1, now: 2},
    {type: 'proxyDuration', generation: 1, millis: 90_000},
    {type: 'reload', byViewer: false, generation: 1},
    failed('Connection reset'),
  ]
  for (const event of late) expect(nextPlayback(state, event)[0]).toBe(state)
})

import {
  idlePlayback,
  nextPlayback,
  type Playback,
  type PlaybackEvent,
  type PlaybackRequest,
  type PlayerReading,
  readGivenUpUrl,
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
const shown: PlayerReading = {
  playing: true,
  status: 'readyToPlay',
  hasFirstFrame: true,
  currentTime: 0,
  duration: 0,
  bufferedPosition: 0,
}
const failed = (message: string): PlaybackEvent => ({type: 'playerError', error: {message}, now: 100})

const converted = [proxy(film, '&format=hls&transcode=aac'), proxy(film, '&format=hls&transcode=full'), film]

test.each([
  ['a network error leaves the backend out', [proxy(hls), proxy(ts), ts], 'Connection reset', ts],
  ['a codec error takes the next transport', [proxy(hls), proxy(ts), ts], 'Decoder error', proxy(ts)],
  ['a refused conversion rules out its kind', converted, 'Decoder error', film],
])('%s', (_, chain, message, next) => {
  expect(run(load(request(chain)), failed(message))).toMatchObject({phase: 'releasing', url: next})
})

test('a conversion that takes too long makes room for the next one', () => {
  const state = run(load(request(converted)), {type: 'loadTimeout', generation: 1, now: 18_000})
  expect(state).toMatchObject({phase: 'releasing', url: converted[1]})
})

const startOf = ({url}: Playback) => new URL(url).searchParams.get('start')
const seekTo = (seconds: number, reading = shown): PlaybackEvent => ({
  type: 'seek',
  millis: seconds * 1000,
  reading,
  now: 2,
})

test('a film that is converted is asked for from its place, and not ended on the way', () => {
  const opening = run(idlePlayback, {type: 'request', request: request(converted, {startSec: 600}), now: 0})
  expect(startOf(opening)).toBe('600')
  expect(startOf(run(opening, seekTo(300)))).toBe('300')

  const playing = run(
    opening,
    {type: 'handedOver', generation: 1, now: 0},
    {type: 'reading', reading: shown, now: 1},
  )
  expect(playing).toMatchObject({phase: 'playing', placeSec: 600})
  const [sought, effect] = nextPlayback(playing, seekTo(1200))
  expect(startOf(sought)).toBe('1200')
  expect(effect).toMatchObject({type: 'open', ending: null})
  const [, zap] = nextPlayback(sought, {type: 'request', request: request([hls]), now: 3})
  expect(zap).toMatchObject({ending: {streamUrl: converted[0]}, isZap: true})
})

test('a new plan leaves alone what plays, as long as it knows it', () => {
  const playing = run(load(request([hls, ts])), {type: 'reading', reading: shown, now: 1})
  const replan = (chain: string[]): PlaybackEvent => ({
    type: 'request',
    request: request(chain, {streamUrl: hls}),
    now: 2,
  })
  expect(run(playing, replan([ts, hls]))).toMatchObject({phase: 'playing', url: hls, index: 1})
  expect(run(playing, replan([ts]))).toMatchObject({phase: 'releasing', url: ts})
})

test.each([
  ['a numbered channel', ts, 6000],
  ['a film in a list of segments', film.replace('mkv', 'm3u8'), 18_000],
])('%s whose player says that it plays while time stands still is a stall', (_, url, limitMs) => {
  const playing = run(load(request([url])), {type: 'reading', reading: shown, now: 0})
  const frozen = (now: number): PlaybackEvent => ({type: 'reading', reading: shown, now})
  expect(run(playing, frozen(limitMs - 1))).toMatchObject({phase: 'playing', softRetries: 0})
  const stalled = run(playing, frozen(limitMs))
  expect(stalled.phase === 'recovering' || stalled.softRetries === 1).toBe(true)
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

const silence: PlaybackEvent = {type: 'loadTimeout', generation: 1, now: 9000}

test.each<[string, Playback['phase'], ...PlaybackEvent[]]>([
  ['refused', 'failed', failed('Response code: 403')],
  ['refused after its time', 'failed', silence, failed('Response code: 401')],
  ['missing', 'recovering', failed('Response code: 404'), silence],
  ['refused unseen, or away', 'recovering', failed('Failed to connect, or unsupported format'), silence],
  ['silent', 'recovering', silence],
])('a stream whose server may want what no browser sends is %s: %s', (_, phase, ...events) => {
  const state = run(load(request([hls], {mayBeRefused: true})), ...events)
  expect(state.phase).toBe(phase)
  expect(readGivenUpUrl(state)).toBe(phase === 'failed' ? hls : '')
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

test.each<[string, PlaybackEvent]>([
  ['the browser says so', failed('Failed to connect')],
  ['nothing comes', silence],
])('a stream over plain HTTP that an HTTPS page may not have stays, and is not blamed: %s', (_, event) => {
  const state = run(load(request([hls], {isKeptFromPage: true})), event)
  expect(state).toMatchObject({phase: 'failed', error: 'No se pudo reproducir el canal.'})
  expect(readGivenUpUrl(state)).toBe('')
  const broken = run(load(request([hls])), {type: 'refused', generation: 1, error: 'Unsupported', now: 9})
  expect(readGivenUpUrl(broken)).toBe(hls)
})

/*
 * Drives a `PlaybackEngine` through a fake player, a fake app state and a stubbed `fetch`, and
 * checks what it shows, what it opens and where it stands. Tests feed it inputs and viewer
 * actions, break or freeze the player, and move Jest's fake clock forward. `streams` decides how a
 * URL behaves, `answer` what the backend replies; both can be changed in the middle of a test.
 * Many expectations come in pairs just before and just after a limit, so a changed delay in the
 * engine shows up here as a failure.
 */
import {buildSettings} from '../config/buildSettings.generated'
import {bringPageBack, setForeground} from '../platform/appState.fake'
import {type FakeStream, FakeVideoPlayer, fakeStreams} from '../platform/video.fake'
import * as chain from './buildTransportChain'
import type {PlaybackControllerInput} from './playbackController.types'
import {PlaybackEngine} from './playbackEngine'

// The engine gets the same module that `setForeground` and `bringPageBack` are imported from, so
// calling these reaches its listeners.
jest.mock('../platform/appState', () => jest.requireActual('../platform/appState.fake'))
const mockDevice = {isBrowser: false}
jest.mock('../platform/device', () => ({
  os: 'android',
  isTvDevice: () => false,
  // A getter, so that a test can switch the device after the engine's modules have been loaded; a
  // plain value would stay as it was when the mock was made.
  get isBrowser() {
    return mockDevice.isBrowser
  },
}))

const live = (id: number) => `http://tv.example/hls/${id}.m3u8`
const film = 'http://tv.example/movie/u/p/55.mp4'

let player: FakeVideoPlayer
let engine: PlaybackEngine
let stop: () => void
let streams: Record<string, FakeStream>
/** Answers the backend; by default it has nothing open. */
let answer: (url: string, body: string) => Promise<Response>
let requests: {url: string; body: string}[]

// The fake clock is installed before the engine starts, so that the engine's timers run on it. The
// console is silenced with spies, whose calls the test of the log reads later.
beforeEach(() => {
  jest.useFakeTimers()
  for (const level of ['info', 'log', 'warn'] as const)
    jest.spyOn(console, level).mockImplementation(() => {})
  streams = {}
  // Looks the URL up at the time of opening, so an entry that is added or deleted during a test
  // counts from the next opening. Without an entry the film is an hour long and other URLs get the
  // fake's defaults. It is set anew for each test because `restoreAllMocks` doesn't undo a plain
  // assignment.
  fakeStreams.open = ({uri}) => streams[uri] ?? (uri === film ? {duration: 3600} : {})
  requests = []
  answer = async () => Response.json({ok: true, terminated: 0})
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const request = {url: String(url), body: String(options?.body ?? '')}
    requests.push(request)
    return answer(request.url, request.body)
  })
  player = new FakeVideoPlayer()
  engine = new PlaybackEngine(player)
  stop = engine.start(() => {})
})

// The engine is stopped while the clock is still the fake one, on which its timers were set.
// `mockDevice` outlives a test and has to be put back by hand.
afterEach(() => {
  stop()
  mockDevice.isBrowser = false
  jest.useRealTimers()
  jest.restoreAllMocks()
})

/**
 * The async variant lets promises settle between timers. With the plain one, the stubbed `fetch`
 * and the player's `replaceAsync` would hang until the test next awaits something.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)
/**
 * Builds a whole input each time. An option of an earlier call is not carried over, which is why
 * tests repeat `startPositionMillis` when they only mean to change the network.
 */
const select = (url: string, more: Partial<PlaybackControllerInput> = {}) =>
  engine.setInput({playbackUrl: url, ...more})
const place = () => Math.round(engine.getPosition().positionMillis / 1000)
/**
 * What the player was given, in order and with repeats but without the empty sources that clear
 * it. Its length therefore counts openings, including those of the same URL.
 */
const opened = () => player.sources.filter(Boolean).map(source => source?.uri)

test('a channel opens, shows its picture and says so once', async () => {
  const views: unknown[] = []
  engine.subscribe(() => views.push(engine.getView()))
  select(live(1))
  expect(engine.getView()).toMatchObject({isLoading: true, playback: {hasFrame: false}})
  await pass(300)
  expect(engine.getView()).toMatchObject({
    isLoading: false,
    error: '',
    playback: {hasFrame: true, isPlaying: true},
  })

  // `toBe` compares identity: a minute of undisturbed playing must not make a new view object,
  // though the position moves on to 60 s in the meantime.
  const settled = engine.getView()
  await pass(60_000)
  expect(engine.getView()).toBe(settled)
  expect(place()).toBe(60)
})

// Channels 2 and 3 are replaced 10 ms after they are chosen and must never reach the player. The
// backend hears of channel 1 alone, the only one that had been opened; parsing each body also
// makes a request without JSON fail the test.
test('quick zaps end on the last channel alone, and the former session is ended once', async () => {
  select(live(1))
  await pass(1000)
  requests = []
  for (const id of [2, 3, 4]) {
    select(live(id))
    await pass(10)
  }
  await pass(2000)
  expect(opened()).toEqual([live(1), live(4)])
  expect(requests.map(({body}) => JSON.parse(body).upstreamUrl)).toEqual([live(1)])
})

// The promise never settles, so only the engine's own limit can let the zap go on. 720 ms leaves
// 20 ms beyond that limit for the opening.
test('a backend that never answers holds a zap up for 700 ms at most', async () => {
  select(live(1))
  await pass(1000)
  answer = () => new Promise(() => {})
  select(live(2))
  await pass(720)
  expect(player.source?.uri).toBe(live(2))
})

test('the picture is gone at once when a channel changes or its network fails', async () => {
  select(live(1))
  await pass(1000)
  streams[live(2)] = {loadMs: Number.POSITIVE_INFINITY}
  select(live(2))
  // No time passes between `select` and this check, so the old picture has to be dropped within
  // `setInput` itself. The same goes for `player.fail` below.
  expect(engine.getView()).toMatchObject({isLoading: true, playback: {hasFrame: false}})

  select(live(1))
  await pass(1000)
  player.fail('Connection reset')
  expect(engine.getView()).toMatchObject({isRecovering: true, playback: {hasFrame: false, isPlaying: false}})
})

test('closing clears the player at once, and its late farewell touches no newer stream', async () => {
  select(live(1))
  await pass(1000)
  // Keeps the resolver of the farewell request, so that the backend's answer can be held back
  // until another channel is playing.
  let farewell = (_: Response) => {}
  answer = () => new Promise(resolve => (farewell = resolve))
  const closed = engine.close()
  // Lets pending promises run without moving the clock: the player must be empty although the
  // backend has not answered yet.
  await pass(0)
  expect(player.source).toBeNull()

  answer = async () => Response.json({ok: true})
  select('')
  select(live(2))
  await pass(1000)
  // The answer arrives about a second after channel 2 was chosen. If `close` cleared the player
  // only now, it would stop the new channel.
  farewell(Response.json({ok: true, terminated: 1}))
  await closed
  await pass(1000)
  expect(player.source?.uri).toBe(live(2))
  expect(player.playing).toBe(true)
})

// Each limit is checked from both sides: a live list still loads without an error at 6400 ms and
// is given up at 6700 ms. A film gets about twice as long and another text.
test.each([
  ['a live list that never plays', live(1), 6500, 'Problemas de red. Compruebe la conexión.'],
  ['a numbered live stream', 'http://tv.example/u/p/7', 6000, 'Problemas de red. Compruebe la conexión.'],
  ['a film', film, 12_000, 'Canal no disponible.'],
])('%s is given up after its time', async (_, url, ms, text) => {
  fakeStreams.open = () => ({loadMs: Number.POSITIVE_INFINITY})
  select(url)
  await pass(ms - 100)
  expect(engine.getView()).toMatchObject({isLoading: true, error: ''})
  await pass(300)
  expect(engine.getView()).toMatchObject({isLoading: false, error: text})
})

test.each([
  ['a list', live(1), 'Response code: 403'],
  ['a numbered stream', 'http://tv.example/u/p/7', 'Response code: 404'],
  ['a film', film, 'Response code: 429'],
  ['a channel of an account that counts its last one', 'http://tv.example/u/p/7', 'Response code: 458'],
  ['the same on a device', live(1), 'A playback exception has occurred: Source error Response code: 509'],
  ['a list without an answer', live(1), 'Failed to connect'],
  ['a film without an answer', film, 'Connection reset'],
])('%s that its server refuses at first is asked for again at once', async (_, url, error) => {
  // Counts down with each opening: 3, 2 and 1 fail after 50 ms, and the fourth opening plays. All
  // four have to fit into 2.6 s, which leaves no room for the usual countdown of 12 s.
  let refusals = 3
  fakeStreams.open = () => (refusals-- > 0 ? {loadMs: 50, error} : {})
  select(url)
  await pass(2600)
  expect(engine.getView()).toMatchObject({isLoading: false, error: '', playback: {isPlaying: true}})
})

// Quick refusals allow more attempts within the same time, five instead of three. Either way the
// channel is still loading at 4 s and is counting down at 7 s, just beyond the 6.5 s that a silent
// list gets.
test.each([
  ['at once', 50, 5],
  ['slowly', 2000, 3],
])(
  'a channel that is gone, as its server says %s, is told no later than a silent one',
  async (_, loadMs, asked) => {
    fakeStreams.open = () => ({loadMs, error: 'Response code: 404'})
    select(live(1))
    await pass(4000)
    expect(engine.getView()).toMatchObject({isLoading: true, error: ''})
    await pass(3000)
    expect(engine.getView()).toMatchObject({isRecovering: true})
    expect(opened()).toHaveLength(asked)
  },
)

// Four refusals come first, then a load of 4 s. It is still loading at 8 s, so the fifth opening
// began later than 4 s. Were the time counted from the selection, the channel would have been
// given up at 6.5 s.
test('a stream that is let in late has its whole time to load', async () => {
  let refusals = 4
  fakeStreams.open = () => (refusals-- > 0 ? {loadMs: 50, error: 'Response code: 403'} : {loadMs: 4000})
  select(live(1))
  await pass(8000)
  expect(engine.getView()).toMatchObject({isLoading: true, error: ''})
  await pass(1000)
  expect(engine.getView()).toMatchObject({error: '', playback: {isPlaying: true}})
})

// Without a setting the countdown takes 12 s. A setting of 1 is raised to 2 for a channel and to 3
// for a film, while 0 is not taken as the shortest delay but gives 8.
test.each([
  [undefined, live(1), 12],
  [5, live(1), 5],
  [1, live(1), 2],
  [1, film, 3],
  [0, live(1), 8],
])('a reconnect delay of %s counts down from its bounds and plays again', async (delay, url, seconds) => {
  select(url, {streamReconnectDelaySec: delay})
  await pass(1000)
  player.fail('Connection reset')
  expect(engine.getView().secondsLeft).toBe(seconds)
  // With 300 ms left the view must still say 1, so seconds are rounded up and 0 is not shown
  // before the countdown is over.
  await pass(seconds * 1000 - 300)
  expect(engine.getView().secondsLeft).toBe(1)
  await pass(1000)
  expect(engine.getView()).toMatchObject({isRecovering: false, error: '', playback: {isPlaying: true}})
})

// The stream fails, and requests to the API base are rejected as `fetch` does without a network.
// Once one is answered, playback is back 5.5 s after the failure, long before the 12 s are over.
test('a network that was away and answers again ends the countdown', async () => {
  select(live(1), {streamApiBase: 'http://api.example/'})
  await pass(1000)
  answer = () => Promise.reject(new TypeError('Failed to fetch'))
  player.fail('Connection reset')
  await pass(3000)
  expect(engine.getView().isRecovering).toBe(true)
  // Even a 404 proves that the network is there; the status itself doesn't matter.
  answer = async () => new Response(null, {status: 404})
  await pass(2500)
  expect(engine.getView().playback.isPlaying).toBe(true)
})

test('a film that met no network when it was opened again goes on as soon as there is one', async () => {
  select(film, {streamApiBase: 'http://api.example/', streamReconnectDelaySec: 12})
  await pass(1000)
  answer = () => Promise.reject(new TypeError('Failed to fetch'))
  streams[film] = {error: 'Failed to connect'}
  player.fail('Connection reset')
  // Long enough for the countdown of 12 s to run out and for the reopening to meet no network
  // either. The 3 s that follow would be too short for another whole countdown.
  await pass(15_000)
  answer = async () => new Response(null, {status: 200})
  delete streams[film]
  await pass(3000)
  expect(engine.getView()).toMatchObject({error: '', playback: {isPlaying: true}})
})

const broken = 'A playback exception has occurred: '

// A channel has no place to lose, so it is playing again within 500 ms. The film counts down first
// and has to return to where it broke, about 607 s: begun again at its start of 600 s, it could
// not have reached 605 s by the time of the check.
test.each([
  ['a browser', 'Format or codec error (mediaerror mediamserror)'],
  ['a device’s decoder', `${broken}MediaCodecVideoRenderer error, index=0, format_supported=YES`],
  ['a device that can’t read on', `${broken}Source error Unexpected IndexOutOfBoundsException: null`],
])(
  'a channel that a lost packet breaks in %s is opened again at once, a film after its countdown',
  async (_, error) => {
    select('http://tv.example/u/p/7')
    await pass(8000)
    player.fail(error)
    await pass(500)
    expect(engine.getView()).toMatchObject({isRecovering: false, playback: {isPlaying: true}})

    select(film, {startPositionMillis: 600_000})
    await pass(8000)
    player.fail(error)
    await pass(500)
    expect(engine.getView().isRecovering).toBe(true)
    await pass(13_000)
    expect(engine.getView().playback.isPlaying).toBe(true)
    expect(place()).toBeGreaterThanOrEqual(605)
  },
)

// The first break is forgiven with an immediate reopening. Each later one comes after some 8 s of
// playing, which is not enough to earn that again, so the error is shown and the countdown runs.
test('a channel that breaks again and again says so, however often it is opened', async () => {
  select('http://tv.example/u/p/7')
  await pass(8000)
  player.fail('Decoder error')
  for (let breaks = 0; breaks < 5; breaks++) {
    await pass(8000)
    expect(engine.getView()).toMatchObject({error: '', playback: {isPlaying: true}})
    player.fail('Decoder error')
    await pass(500)
    expect(engine.getView()).toMatchObject({error: 'Problemas de red. Compruebe la conexión.'})
    await pass(12_000)
  }
})

test('offline starts the countdown, online ends it', async () => {
  select(live(1))
  await pass(1000)
  // The stream itself has not failed here; the changed input alone must stop it and start the
  // countdown. Going online after 2 s ends the countdown with 10 s to go.
  select(live(1), {networkOnline: false})
  expect(engine.getView()).toMatchObject({isRecovering: true, secondsLeft: 12})
  await pass(2000)
  expect(engine.getView()).toMatchObject({isRecovering: true, playback: {isPlaying: false}})
  select(live(1), {networkOnline: true})
  await pass(500)
  expect(engine.getView().playback.isPlaying).toBe(true)
})

// The film has already been given up for good when the network turns out to be away. That verdict
// must be withdrawn, or nothing would open the film once the network returns.
test('a film that could not begin for want of a network begins once there is one', async () => {
  streams[film] = {loadMs: Number.POSITIVE_INFINITY}
  select(film)
  await pass(13_000)
  expect(engine.getView().error).toBe('Canal no disponible.')
  select(film, {networkOnline: false})
  await pass(60_000)
  expect(engine.getView().error).not.toBe('Canal no disponible.')
  delete streams[film]
  select(film, {networkOnline: true})
  await pass(20_000)
  expect(engine.getView()).toMatchObject({error: '', playback: {isPlaying: true}})
})

test('a source that is refused after its time leaves the countdown running, one that is taken then plays', async () => {
  let settle = (_: Promise<void>) => {}
  // Bound before the spy replaces the method, so that the real one can still be called.
  const replace = player.replaceAsync.bind(player)
  // Holds each opening back until the test calls `settle`, but lets an empty source through at
  // once, because clearing the player must go on working.
  jest
    .spyOn(player, 'replaceAsync')
    .mockImplementation(source => (source ? new Promise(resolve => (settle = resolve)) : replace(source)))
  select(live(1))
  await pass(7000)
  // Resolving with a rejected promise makes the held opening fail. That comes after the 6.5 s
  // limit, so it must neither end the countdown nor turn it into a final error.
  settle(Promise.reject(new Error('Unsupported format')))
  await pass(0)
  expect(engine.getView().isRecovering).toBe(true)

  select(live(2))
  await pass(8000)
  expect(engine.getView().isRecovering).toBe(true)
  // Channel 2 was given up at 6.5 s as well, but its source is now really loaded. It plays at 9 s,
  // well before the countdown would have opened it again.
  settle(replace({uri: live(2)}))
  await pass(1000)
  expect(engine.getView()).toMatchObject({isRecovering: false, error: '', playback: {isPlaying: true}})
})

// The limits for a list and a numbered channel lie below 8 s, so the countdown is already running
// when the first answer comes. The opening must be left alive until then.
test.each([
  ['a list', live(1)],
  ['a numbered channel', 'http://tv.example/u/p/7'],
])('%s whose provider needs 8 s for its first answer plays when it comes', async (_, url) => {
  fakeStreams.open = () => ({loadMs: 8000})
  select(url)
  await pass(7500)
  expect(engine.getView().isRecovering).toBe(true)
  await pass(1000)
  expect(engine.getView()).toMatchObject({
    isRecovering: false,
    error: '',
    secondsLeft: 0,
    playback: {isPlaying: true, hasFrame: true},
  })
  // Outlasts the countdown of 12 s. A countdown that was only hidden and not cancelled would open
  // the channel a second time.
  await pass(30_000)
  expect(opened()).toHaveLength(1)
})

// A numbered channel is already counting down after 4 s of standstill, where a list gets 7 s. When
// the picture moves again the same opening is used on, without a second one.
test('a television’s channel that stands still for 4 s goes on', async () => {
  select('http://tv.example/u/p/7')
  await pass(1000)
  player.freeze()
  await pass(4000)
  expect(engine.getView()).toMatchObject({isRecovering: true, playback: {hasFrame: false}})
  player.thaw()
  await pass(1000)
  expect(engine.getView()).toMatchObject({isRecovering: false, error: '', playback: {isPlaying: true}})
  await pass(30_000)
  expect(opened()).toHaveLength(1)
})

test('a film that goes on while it counts down does so where the viewer has sought meanwhile', async () => {
  select(film, {startPositionMillis: 600_000})
  await pass(1000)
  player.freeze()
  // Past the film's limit, which lies between 47 and 49 s of standstill. The seek that follows
  // must replace the place remembered for the return: 300 s and 2 s of playing make 302.
  await pass(49_000)
  expect(engine.getView().isRecovering).toBe(true)
  engine.seekTo(300_000)
  player.thaw()
  await pass(2000)
  expect(place()).toBe(302)
  expect(opened()).toEqual([film])
})

// Both limits are checked from two sides: a list at 6.5 and 7.5 s, a film at 47 and 49 s. After
// the countdown the film must be back near 601 s, where it froze.
test('a frozen channel is noticed after 7 s, a film gets three chances and keeps its minute', async () => {
  select(live(1))
  await pass(1000)
  player.freeze()
  await pass(6500)
  expect(engine.getView().isRecovering).toBe(false)
  await pass(1000)
  expect(engine.getView().isRecovering).toBe(true)

  select(film, {startPositionMillis: 600_000})
  await pass(1000)
  player.freeze()
  await pass(47_000)
  expect(engine.getView().isRecovering).toBe(false)
  await pass(2000)
  expect(engine.getView().isRecovering).toBe(true)
  await pass(13_000)
  expect(place()).toBeGreaterThanOrEqual(600)
  expect(place()).toBeLessThan(605)
  expect(player.playing).toBe(true)
})

// For three minutes each reopening fails, and none of these failures may overwrite the remembered
// place. The film played 1 s before and can play at most 25 s afterwards, so 626 s is the furthest
// it can get; begun anew, it would be below 25 s.
test('a film comes back to its minute after minutes without a network', async () => {
  select(film, {startPositionMillis: 600_000})
  await pass(1000)
  streams[film] = {error: 'Failed to connect'}
  player.fail('Connection reset')
  await pass(180_000)
  streams[film] = {duration: 3600}
  await pass(25_000)
  expect(player.playing).toBe(true)
  expect(place()).toBeGreaterThanOrEqual(600)
  expect(place()).toBeLessThan(630)
})

// It reaches its end after 1 s and then stands still for two minutes, far longer than the
// standstill that is otherwise taken for a fault.
test('a film at its end is no stall', async () => {
  select(film, {startPositionMillis: 3_599_000})
  await pass(120_000)
  expect(engine.getView()).toMatchObject({isRecovering: false, error: ''})
})

test('a film begins at its saved place, sought once, and not before its first picture', async () => {
  streams[film] = {duration: 3600, loadMs: 3000}
  const seeks = jest.spyOn(player, 'currentTime', 'set')
  select(film, {startPositionMillis: 600_000})
  await pass(2500)
  expect(seeks).not.toHaveBeenCalled()
  // The place is already reported while the stream loads, so a progress bar needn't start from
  // zero; `hasFrame` tells that it isn't the stream's own yet.
  expect(engine.getPosition()).toMatchObject({positionMillis: 600_000, hasFrame: false})
  await pass(10_000)
  // One call with one argument. The player counts in seconds, the input in milliseconds.
  expect(seeks.mock.calls).toEqual([[600]])
})

// The seek comes before the failure at first and after it the second time, when only the countdown
// is running. In both cases the later wish wins over the remembered place.
test('a seek while the stream stalls or reopens replaces the place to come back to', async () => {
  select(film, {startPositionMillis: 1_200_000})
  await pass(1000)
  player.freeze()
  await pass(13_000)
  engine.seekTo(300_000)
  player.fail('Connection reset')
  await pass(13_000)
  expect(place()).toBe(300)

  player.fail('Connection reset')
  engine.seekTo(60_000)
  await pass(13_000)
  expect(place()).toBe(60)
})

test('a film that was closed begins anew where it is told to, and has its length at once', async () => {
  select(film, {startPositionMillis: 1_200_000})
  await pass(2000)
  void engine.close()
  select('')
  await pass(100)
  expect(engine.getPosition().streamUrl).toBe('')
  select(film)
  // Checked before the stream has loaded: the place of 1200 s is forgotten with the closing, while
  // the length learnt from the stream is kept for this film.
  expect(engine.getPosition()).toMatchObject({positionMillis: 0, durationMillis: 3_600_000})
  await pass(300)
  expect(place()).toBe(0)
})

// The chain is replaced by one converted URL. The fake has no entry for it and so doesn't give it
// the film's hour; the 5400 s can only come from the backend's header. For the channel the same
// header must change nothing.
test('the backend is asked how long a film is, never a channel', async () => {
  answer = async () => new Response('', {headers: {'x-tovix-duration-sec': '5400'}})
  const convert = (url: string) =>
    `http://api.example/stream?url=${encodeURIComponent(url)}&format=hls&transcode=aac`
  for (const [url, millis] of [
    [live(1), 0],
    [film, 5_400_000],
  ] as const) {
    jest.spyOn(chain, 'buildTransportChain').mockReturnValue([convert(url)])
    select(url)
    await pass(5000)
    expect(engine.getPosition().durationMillis).toBe(millis)
  }
})

test('another film inherits neither place nor length', async () => {
  const other = 'http://tv.example/movie/u/p/56.mp4'
  streams[other] = {duration: 0}
  select(film, {startPositionMillis: 1_200_000, catalogDurationSec: 3600})
  await pass(2000)
  select(other)
  // `toEqual` takes the whole object, so a leftover `storedDurationMillis` of the former film
  // would fail here too.
  expect(engine.getPosition()).toEqual({
    streamUrl: other,
    positionMillis: 0,
    durationMillis: 0,
    hasFrame: false,
  })
  await pass(1000)
  expect(engine.getPosition().durationMillis).toBe(0)
  expect(place()).toBeLessThan(2)
})

test('paused stays paused through a reconnect, until the viewer presses play', async () => {
  select(film, {startPositionMillis: 600_000})
  await pass(1000)
  engine.togglePlay()
  await pass(60_000)
  select(film, {startPositionMillis: 600_000, networkOnline: false})
  select(film, {startPositionMillis: 600_000, networkOnline: true})
  await pass(20_000)
  expect(player.playing).toBe(false)
  // Reopening while paused has to end with a picture and without a loading sign, although nothing
  // plays.
  expect(engine.getView()).toMatchObject({isLoading: false, isRecovering: false, playback: {hasFrame: true}})
  engine.togglePlay()
  await pass(1000)
  expect(player.playing).toBe(true)
  expect(place()).toBeLessThan(605)
})

test('a paused film that takes long to come back plays if the viewer pressed play meanwhile', async () => {
  select(film)
  await pass(2000)
  engine.togglePlay()
  streams[film] = {duration: 3600, loadMs: 14_000}
  player.fail('Connection reset')
  // The countdown takes 12 s and the film's limit another 12 s, so at 25 s a second countdown is
  // running. The load of 14 s ends at 26 s. The press at 25 s must only change what is wanted
  // then; opening the film anew would take until 39 s.
  await pass(12_000 + 13_000)
  expect(engine.getView().isRecovering).toBe(true)
  engine.togglePlay()
  await pass(2000)
  expect(engine.getView()).toMatchObject({isRecovering: false, playback: {isPlaying: true}})
})

// In the background nothing may be opened, not even by `syncNow`. On return the pending reopening
// must survive an input that differs only in the catalogue's length.
test('back from the background the picture is opened anew, though another change of the screen follows', async () => {
  select(film, {startPositionMillis: 600_000})
  await pass(10_000)
  setForeground(false)
  player.pause()
  const before = place()
  await pass(60_000)
  engine.syncNow()
  expect(opened()).toEqual([film])
  expect(player.playing).toBe(false)
  setForeground(true)
  select(film, {startPositionMillis: 600_000, catalogDurationSec: 3600})
  await pass(1000)
  expect(opened()).toEqual([film, film])
  expect(player.playing).toBe(true)
  expect(Math.abs(place() - before)).toBeLessThan(3)

  setForeground(false)
  setForeground(true)
  // Choosing another channel right after the return drops the film's reopening. The channel is
  // then paused by the viewer, so the next return opens nothing: three openings in total.
  select(live(1))
  await pass(2000)
  engine.togglePlay()
  setForeground(false)
  setForeground(true)
  await pass(2000)
  expect(opened()).toEqual([film, film, live(1)])
})

test('a channel that still loads when the app is left is not heard until the viewer is back', async () => {
  streams[live(1)] = {loadMs: 3000}
  select(live(1))
  await pass(1000)
  setForeground(false)
  // The load ends 2 s after the app was left; this passes well beyond the moment at which the
  // channel would start to sound.
  await pass(10_000)
  expect(player.playing).toBe(false)
  player.play() // as the media session does at a remote's key
  await pass(1000)
  expect(player.playing).toBe(false)
  setForeground(true)
  await pass(5000)
  expect(player.playing).toBe(true)
})

// In a browser being hidden is no reason to stop. A pause that happens there is the browser's and
// is undone on return, whereas a pause in the foreground counts as the viewer's.
test('behind other windows a page plays on, and what its browser stops there goes on when it is back', async () => {
  mockDevice.isBrowser = true
  select(live(1))
  await pass(2000)
  setForeground(false)
  await pass(60_000)
  expect(player.playing).toBe(true)
  player.pause()
  await pass(60_000)
  setForeground(true)
  await pass(2000)
  expect(player.playing).toBe(true)
  expect(engine.getView().isRecovering).toBe(false)
})

// The pause doesn't go through the engine and still has to be respected: two minutes pass without
// a reopening. Playing from outside must switch the watch for standstills on again, which the
// freeze then proves.
test.each([live(1), film])('%s paused by a headset stays paused until somebody plays it', async url => {
  select(url)
  await pass(2000)
  player.pause()
  await pass(120_000)
  expect(engine.getView()).toMatchObject({error: '', playback: {isPlaying: false, hasFrame: true}})
  expect(opened()).toEqual([url])
  player.play()
  await pass(2000)
  player.freeze()
  await pass(90_000)
  expect(opened().length).toBeGreaterThan(1)
  expect(player.playing).toBe(true)
})

// The end is reached after 10 s. `ensurePlaying` must tell an ended film from a paused one, or a
// mere change of the screen would start it over.
test('a film that has ended begins anew when it is played, not when its screen changes', async () => {
  select(film, {startPositionMillis: 3_590_000})
  await pass(20_000)
  const play = jest.spyOn(player, 'play')
  engine.ensurePlaying()
  expect(play).not.toHaveBeenCalled()
  engine.togglePlay()
  await pass(2000)
  expect(place()).toBe(2)
})

test('a film that has ended stays there when it is sought forwards, and goes on when sought back', async () => {
  select(film, {startPositionMillis: 3_590_000})
  await pass(20_000)
  // A browser's player would begin anew.
  const play = jest.spyOn(player, 'play')
  // Two steps forward stay at the length of 3600 s and must not call `play`. One step back gives
  // 3585 s and has to call it, because the ended player stands still.
  engine.seekBy(15_000)
  engine.seekBy(15_000)
  expect(play).not.toHaveBeenCalled()
  expect(place()).toBe(3600)
  engine.seekBy(-15_000)
  expect(play).toHaveBeenCalled()
  expect(place()).toBe(3585)
})

test('a selected stream that may not play does not', async () => {
  engine.setInput({playbackUrl: '', pendingStreamUrl: live(1)})
  await pass(1000)
  expect(opened()).toEqual([])
})

test('a source that the player refuses is told as such', async () => {
  streams[live(1)] = {refuse: 'Unsupported format'}
  select(live(1))
  await pass(200)
  expect(engine.getView()).toMatchObject({isLoading: false, error: 'No se pudo reproducir el canal.'})
})

test('a stream that no player speaks is given up at once', async () => {
  select('mms://tv.example/5')
  // No time has passed, so the refusal comes from the URL alone. Choosing another stream clears
  // both the error and `givenUpUrl`.
  expect(engine.getView()).toMatchObject({
    error: 'No se pudo reproducir el canal.',
    givenUpUrl: 'mms://tv.example/5',
  })
  select(live(1))
  await pass(1000)
  expect(engine.getView()).toMatchObject({error: '', givenUpUrl: '', playback: {isPlaying: true}})
})

test('a film is one by its entry, whatever its address looks like', async () => {
  const named = 'http://tv.example/cine/la-marea.ts'
  streams[named] = {duration: 3600}
  select(named, {isTitle: true, startPositionMillis: 600_000})
  await pass(2000)
  expect(place()).toBeGreaterThanOrEqual(600)
  expect(engine.getPosition().durationMillis).toBe(3_600_000)
})

describe('with several transports allowed', () => {
  beforeEach(() => {
    // The settings object is shared by the whole file, so the entry is deleted after each test;
    // otherwise the later tests would run with several transports too.
    buildSettings.TOVIX_SINGLE_TRANSPORT_AUDIT = 'off'
  })
  afterEach(() => {
    delete buildSettings.TOVIX_SINGLE_TRANSPORT_AUDIT
  })

  // The first transport breaks, the second never loads and the third plays. Chosen again, the
  // stream makes only one more opening, the fourth, and that goes straight to the one that worked.
  test('a failure leads to the next one, and the next time that one comes first', async () => {
    const stream = 'http://tv.example/u/p/901'
    const hls = 'http://tv.example/live/u/p/901.m3u8'
    streams[stream] = {error: 'Decoder error'}
    streams[`${stream}.ts`] = {loadMs: Number.POSITIVE_INFINITY}
    select(stream)
    await pass(8000)
    expect(opened()).toEqual([stream, `${stream}.ts`, hls])
    expect(engine.getView().playback.isPlaying).toBe(true)

    select('')
    select(stream)
    await pass(1000)
    expect(opened().at(-1)).toBe(hls)
    expect(opened()).toHaveLength(4)
  })
})

// The pause right before the page returns isn't the viewer's wish and is overridden. `togglePlay`
// is one: after the second return the film must still be near 604 s, where 5 s of playing would
// have brought it to about 609.
test('a film that comes back with its page goes on where it was, and stays paused if its viewer wanted so', async () => {
  select(film, {isTitle: true})
  await pass(1000)
  engine.seekTo(600_000)
  await pass(3000)
  // Some browsers pause what they put aside, others forget it.
  player.pause()
  bringPageBack()
  await pass(1000)
  expect(opened()).toEqual([film, film])
  expect(engine.getView().playback.isPlaying).toBe(true)
  expect(place()).toBeGreaterThanOrEqual(603)

  engine.togglePlay()
  bringPageBack()
  await pass(5000)
  expect(engine.getView()).toMatchObject({playback: {isPlaying: false, hasFrame: true}, error: ''})
  expect(place()).toBeLessThan(606)
  expect(place()).toBeGreaterThanOrEqual(603)
})

test('the log names no subscriber', async () => {
  const stream = 'http://tv.example/live/ana/demo1234/7.m3u8'
  // The address is also put into the player's error text, so masking only the URLs that the engine
  // logs itself would not be enough.
  streams['http://tv.example/ana/demo1234/7'] = {refuse: `Can't open ${stream}`}
  select(stream)
  await pass(1000)
  select(live(1))
  await pass(1000)
  select(stream)
  await pass(1000)
  select('')
  await pass(1000)
  const lines = [console.info, console.log, console.warn].flatMap(level => jest.mocked(level).mock.calls)
  // Without this the test would also pass if nothing had been logged.
  expect(lines.length).toBeGreaterThan(5)
  expect(JSON.stringify(lines)).not.toMatch(/ana|demo1234/)
})

// 0.0005 mutes and is not kept as the volume to return to, so the sound comes back at 0.75. Taking
// 0.5 off leaves 0.25, which then survives muting and unmuting.
test('mute remembers the volume, and a trace of sound is silence', () => {
  engine.setVolume(0.0005)
  expect(player.muted).toBe(true)
  engine.toggleMute()
  expect(player).toMatchObject({muted: false, volume: 0.75})
  engine.setVolume(now => now - 0.5)
  engine.toggleMute()
  engine.toggleMute()
  expect(player.volume).toBe(0.25)
})

test('an hour of zapping leaves nothing behind', async () => {
  select(live(0))
  await pass(10_000)
  // Counted while a channel plays, so the timers that playing needs are part of the measure. After
  // 360 zaps of 10 s the numbers must be the same, with one opening for each zap besides the first
  // channel.
  const timers = jest.getTimerCount()
  const listeners = player.listenerCount
  for (let zap = 1; zap <= 360; zap++) {
    select(live(zap))
    await pass(10_000)
  }
  expect(jest.getTimerCount()).toBe(timers)
  expect(player.listenerCount).toBe(listeners)
  expect(opened()).toHaveLength(361)

  // `afterEach` calls `stop` once more, so stopping twice has to do no harm.
  stop()
  await pass(1000)
  expect(jest.getTimerCount()).toBe(0)
  expect(player.released).toBe(true)
})

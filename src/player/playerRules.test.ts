/*
 * Checks the player's rules as plain functions, without rendering anything. Most checks are tables
 * whose first column names the case. The gesture and remote tables already hold results, worked
 * out while the table is built, so their test bodies only compare; the size, status, time and
 * address tables hold inputs and call the function in the body. Where toMatchObject is used, only
 * the listed fields are checked.
 */
import {formatPlayerTime} from './formatPlayerTime'
import {getNextFit, getNextSpeed} from './LandscapeCinemaOverlay'
import {listStatsRows} from './PlayerStatsOverlay'
import {resolvePlayerChromeLayout, scaleTvPlayerSize} from './resolvePlayerChromeLayout'
import {resolveStreamStatus} from './resolveStreamStatus'
import {buildStreamStatsRequestUrl} from './streamStats'
import {readPlayerGesture} from './usePlayerTouchGestures'
import {readTouchRatio, resolveShownRatio} from './useProgressScrub'
import {runPlayerAction} from './useTvPlayerRemote'

describe('sizes of the controls', () => {
  // The literal type is needed because a plain string would not fit the tier's type.
  const upright = {width: 390, height: 844, tier: 'mobile'} as const
  // At 390 wide the window is narrow, so the side is 10 and dockPadH is 10 + 6 = 16. The 700 × 400
  // window lies on its side but is under 430 high, which stacks the controls until the picture
  // fills it. A size of 0 falls back to 360 × 640, hence narrow and upright.
  test.each([
    [
      'a phone held upright',
      upright,
      {
        stackControls: true,
        miniDock: false,
        btnSize: 44,
        headerBtnSize: 42,
        iconSm: 17,
        dockPadH: 16,
        dockRadius: 12,
      },
    ],
    [
      'the same with a live channel',
      {...upright, cinemaMode: true},
      {stackControls: false, miniDock: true, btnSize: 46, dockPadH: 16, dockPadV: 8, dockRadius: 0},
    ],
    [
      'the same held sideways',
      {width: 844, height: 390, tier: 'tablet'} as const,
      {isMobile: false, stackControls: false, btnSize: 42, progressH: 5, insetBottom: 6},
    ],
    ['a low window', {width: 700, height: 400, tier: 'mobile'} as const, {stackControls: true}],
    [
      'a low window filled by the picture',
      {width: 700, height: 400, tier: 'mobile', isImmersiveFullscreen: true} as const,
      {stackControls: false},
    ],
    ['a television', {width: 1920, height: 1080, tvPlayerMode: true}, {btnSize: 30, miniDock: false}],
    ['no window yet', {width: 0, height: 0}, {isNarrow: true, isLandscape: false}],
  ])('%s', (_, input, layout) => expect(resolvePlayerChromeLayout(input)).toMatchObject(layout))

  test('a television button shrinks before the screen scales it', () => {
    // 30 × 0.8 = 24; with a shell that scales by 1.5 this becomes 36.
    expect(scaleTvPlayerSize(30)).toBe(24)
    expect(scaleTvPlayerSize(30, {scaled: size => size * 1.5})).toBe(36)
  })
})

describe('what a finger means', () => {
  // The finger starts at x 300 in a width of 400, on the right part, unless a row gives another x.
  // A negative dy moves up.
  const swipe = (dx: number, dy: number, elapsedMs: number, isLive = false, x = 300) =>
    readPlayerGesture({x, y: 200}, {x: x + dx, y: 200 + dy}, {elapsedMs, width: 400, isLive})

  // On live television the same 20 to the left mean nothing in 400 ms but step the channel in 40
  // ms, so speed counts as well as distance. The volume rows differ only in where the finger
  // starts: x 300 is heard, x 100 is not.
  test.each([
    ['a touch on the right', swipe(1, -1.2, 90), {type: 'tap', side: 'right'}],
    ['a slow swipe to the left seeks', swipe(-60, 3, 400), {type: 'seek', seconds: -10}],
    ['a seek ends at 90 seconds', swipe(600, 0, 400), {type: 'seek', seconds: 90}],
    ['a flick seeks a second', swipe(7, 0, 10), {type: 'seek', seconds: 1}],
    ['a short slow swipe on live television', swipe(-20, 0, 400, true), null],
    ['a short fast one steps the channel', swipe(-20, 0, 40, true), {type: 'channel', direction: 1}],
    ['up is louder, at most by 0.4', swipe(0, -50, 300), {type: 'volume', step: 0.4}],
    ['up on the left part', swipe(0, -50, 300, false, 100), null],
  ])('%s', (_, gesture, meaning) => expect(gesture).toEqual(meaning))
})

describe('keys of the remote', () => {
  // Returns one flat list: whether the key was used, then the handlers called, in order. An
  // expected list therefore also proves that no other noted handler ran.
  const run = (action: Parameters<typeof runPlayerAction>[0], state: object) => {
    const calls: string[] = []
    // A call without a value is noted by name alone, as "reveal"; one with a value reads "seek
    // 15000".
    const note = (name: string) => (value?: unknown) =>
      void calls.push(value === undefined ? name : `${name} ${value}`)
    // The row's state is spread last, so it can add flags or replace a handler.
    const isUsed = runPlayerAction(action, {
      onPlayPause: note('toggle'),
      onStepChannel: note('step'),
      onRevealControls: note('reveal'),
      seekBy: note('seek'),
      ...state,
    })
    return [isUsed, ...calls]
  }
  // Rows without this leave controlsVisible undefined, which counts as visible: "right" with an
  // empty state is left to move the focus.
  const hidden = {controlsVisible: false}
  // False means the key was not used and is left to others. "Play" during playback only reveals
  // the controls, because its handler is a toggle and would pause the stream.
  test.each([
    ['OK brings hidden controls back and presses nothing', run('select', hidden), [true, 'reveal']],
    ['play while it plays', run('play', {...hidden, isPlaying: true}), [true, 'reveal']],
    ['pause while it plays', run('pause', {isPlaying: true}), [true, 'toggle']],
    ['right seeks a title without controls', run('right', hidden), [true, 'reveal', 'seek 15000']],
    ['right never seeks live television', run('right', {...hidden, isLive: true}), [true, 'reveal']],
    ['right moves the focus among the controls', run('right', {}), [false]],
    ['a channel key', run('channelDown', {}), [true, 'reveal', 'step -1']],
    ['down stays when nobody takes it', run('down', {onDockDown: () => false}), [false]],
    ['digits belong to the screen', run('digit5', hidden), [false]],
  ])('%s', (_, outcome, expected) => expect(outcome).toEqual(expected))
})

describe('the status card', () => {
  // Neither playing nor loading; each row adds the facts that should decide the card.
  const stream = {isPlaying: false, isChannelLoading: false, isLoadingShown: false}
  // The rows fix which fact wins. Playing beats an error and a recovery; a recovery beats
  // isLoadingShown; isChannelLoading beats the recovery and clears its message.
  test.each([
    [
      'a playing stream has none',
      {...stream, isPlaying: true, networkRecovering: true, channelError: 'x'},
      {loading: false, errorMessage: '', networkRecovering: false},
    ],
    [
      'a dead stream tells, also after its first picture',
      {...stream, channelError: 'Canal no disponible.'},
      {loading: false, errorMessage: 'Canal no disponible.'},
    ],
    [
      'a countdown is no loading',
      {...stream, networkRecovering: true, isLoadingShown: true},
      {loading: false, errorMessage: 'Problemas de red. Compruebe la conexión.', networkRecovering: true},
    ],
    [
      'a retry loads at once',
      {...stream, networkRecovering: true, isChannelLoading: true},
      {loading: true, loadingLabel: 'Reconectando…', errorMessage: ''},
    ],
  ])('%s', (_, facts, card) => expect(resolveStreamStatus(facts)).toMatchObject(card))
})

// 3,723,000 ms are 3723 s: one hour leaves 123 s, which is 2 minutes and 3 seconds. Minutes are
// padded only after an hour.
test.each([
  [3_723_000, '1:02:03'],
  [65_000, '1:05'],
  [59_900, '0:59'],
  [-5, '0:00'],
])('%d ms reads %s', (millis, text) => expect(formatPlayerTime(millis)).toBe(text))

test('a touch finds its place on the track, by its own or the window coordinates', () => {
  // The track runs from 100 to 300 in the window. Its own 50 gives 50 / 200 = 0.25, the window's
  // 250 gives (250 - 100) / 200 = 0.75, 900 is held at 1, and a touch without coordinates counts
  // as 0.
  const track = {left: 100, width: 200}
  expect([{locationX: 50}, {pageX: 250}, {locationX: 900}, {}].map(at => readTouchRatio(at, track))).toEqual([
    0.25, 0.75, 1, 0,
  ])
})

test('a stream without an end stands at its start', () => {
  // 30 s of 120 s is 0.25. A length of 0 must give 0, where a plain division would give Infinity.
  expect([
    resolveShownRatio(30_000, 120_000),
    resolveShownRatio(5000, Infinity),
    resolveShownRatio(5000, 0),
  ]).toEqual([0.25, 0, 0])
})

test('fits and speeds go round', () => {
  // The last fit, "fill", leads back to "contain".
  expect([getNextFit('contain')[0], getNextFit('fill')[0]]).toEqual(['cover', 'contain'])
  // 2 wraps round to 0.75, and a speed outside the list, such as 3, also starts again there.
  expect([1, 1.25, 1.5, 2, 0.75, 3].map(getNextSpeed)).toEqual([1.25, 1.5, 2, 0.75, 1, 0.75])
})

// A plain stream address needs the API base, whose closing slash is not doubled. A proxy address
// needs none: its own host answers, and its url, ua and transcode values are carried over. An
// empty result means there is nothing to ask.
test.each([
  [
    'http://tv.example/1.ts',
    'https://api.example/',
    'https://api.example/stream/stats?url=http%3A%2F%2Ftv.example%2F1.ts',
  ],
  ['http://tv.example/1.ts', '', ''],
  [
    'https://proxy.example/stream?transcode=aac&ua=VLC&url=http%3A%2F%2Ftv.example%2F1',
    '',
    'https://proxy.example/stream/stats?url=http%3A%2F%2Ftv.example%2F1&ua=VLC&transcode=aac',
  ],
  ['https://proxy.example/stream?ua=VLC', '', ''],
])('statistics of %s by "%s"', (playbackUrl, apiBase, url) => {
  expect(buildStreamStatsRequestUrl(playbackUrl, apiBase)).toBe(url)
})

test('without an answer the statistics tell what the address itself says', () => {
  // The volume 0.456 is shown as 46%, and the transcode value is read out of the address's query.
  const facts = {playbackUrl: 'https://proxy.example/stream?url=a&transcode=aac', volume: 0.456}
  const rows = listStatsRows({...facts, channelNumber: 3, title: 'Canal 3'}, null, 'sin respuesta')
  // Turned into an object by name, so the order of the rows is not checked.
  expect(Object.fromEntries(rows.map(({name, value}) => [name, value]))).toMatchObject({
    Canal: 'CH 3 · Canal 3',
    Estado: 'PAUSE · vol 46% · t —',
    'Codec origen': '? / ?',
    Transcode: 'AAC · AAC',
    Error: 'sin respuesta',
  })
})

/*
 * Runs the whole pane against a fake video player and checks it by what is on screen, by calls to
 * the pane's callbacks and by focus requests. createPane builds the props together with a small
 * position store, toScreen and open put them under the safe-area and screen contexts, and the
 * tests then send presses, focus events, finger moves or new props. Time is faked throughout, so
 * waits for controls, feedback and focus are advanced by hand inside act. Tests about remembered
 * state rerender the same tree instead of rendering a second one.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {StyleSheet, type ViewProps} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import * as tvFocus from '../platform/tvFocus'
import {FakeVideoPlayer} from '../platform/video.fake'
import type {PlaybackPosition} from '../playback/playbackController.types'
import type {HomeLook} from '../theme/lookContext'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout, type ShellLayout} from '../ui/useShellLayout'
import {MovieStreamPane} from './MovieStreamPane'
import type {PlayerPaneProps} from './playerPane.types'

// Jest's Babel plugin lifts this call above the imports, so the pane gets the same fake module
// from which FakeVideoPlayer is taken here.
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

/**
 * SafeAreaProvider draws its children only once it knows the insets. No native measuring happens
 * in a test, so without these first metrics the screen would stay empty.
 */
const insets = {
  frame: {x: 0, y: 0, width: 390, height: 844},
  insets: {top: 0, left: 0, right: 0, bottom: 0},
}

/**
 * Makes a film by default: there is no onStepChannel, which is what the pane takes as the sign of
 * live television. Overrides are spread last, so a key given as undefined also replaces the
 * default.
 */
function createPane(overrides: Partial<PlayerPaneProps> = {}) {
  const listeners = new Set<() => void>()
  // The store's position is separate from `playback` below: moveTo changes the first and leaves
  // the second as it was, so a test can tell a tick of the clock from a new set of props.
  let position: PlaybackPosition = {
    streamUrl: 'a',
    positionMillis: 0,
    durationMillis: 600_000,
    hasFrame: true,
  }
  const pane: PlayerPaneProps = {
    playbackUrl: 'http://tv.example/film.mp4',
    nativePlayer: new FakeVideoPlayer(),
    playback: {isPlaying: true, positionMillis: 0, durationMillis: 600_000, hasFrame: true},
    positionStore: {
      getSnapshot: () => position,
      subscribe: listener => {
        listeners.add(listener)
        return () => listeners.delete(listener)
      },
    },
    isChannelLoading: false,
    channelError: '',
    captionsOn: false,
    setCaptionsOn: jest.fn(),
    togglePlay: jest.fn(),
    seekBy: jest.fn(),
    setVolumeRatio: jest.fn(),
    toggleVolumeMute: jest.fn(),
    toggleFullscreen: jest.fn(async () => {}),
    volume: 1,
    selectedTitle: 'La marea',
    onClose: jest.fn(),
    ...overrides,
  }
  const moveTo = (positionMillis: number) =>
    act(() => {
      // A new object rather than a changed one, and set before the listeners run, so that they
      // read the new time when they ask for the snapshot.
      position = {...position, positionMillis}
      for (const listener of listeners) listener()
    })
  return {pane, moveTo}
}

const sideways = getShellLayout(844, 390)

/**
 * Kept apart from open so that rerender can be given the same tree with other props or another
 * shell, and the pane keeps its state.
 */
const toScreen = (pane: PlayerPaneProps, shell?: ShellLayout, look?: HomeLook) => (
  <SafeAreaProvider initialMetrics={insets}>
    <ScreenContexts {...{shell, look}}>
      <MovieStreamPane {...pane} />
    </ScreenContexts>
  </SafeAreaProvider>
)
const open = (pane: PlayerPaneProps, shell?: ShellLayout, look?: HomeLook) =>
  render(toScreen(pane, shell, look))

beforeEach(() => void jest.useFakeTimers())

test('the clock ticks without redrawing the controls around it', async () => {
  const shell = getShellLayout(390, 844)
  const scaled = jest.fn(shell.scaled)
  const {pane, moveTo} = createPane()
  await open(pane, {...shell, scaled})
  expect(screen.getByText('10:00')).toBeTruthy()

  // A size asked for by a control beside the clock. It must be seen in the first drawing, or its
  // absence after the tick would prove nothing.
  const speakerSize = 16
  expect(scaled).toHaveBeenCalledWith(speakerSize)
  scaled.mockClear()
  await moveTo(65_000)
  expect(screen.getByText('1:05')).toBeTruthy()
  expect(scaled).not.toHaveBeenCalledWith(speakerSize)
})

test('live television steps its channels and has nothing to seek', async () => {
  const onStepChannel = jest.fn()
  await open(createPane({onStepChannel}).pane)
  await fireEvent.press(screen.getByLabelText('Canal siguiente'))
  expect(onStepChannel).toHaveBeenCalledWith(1)
  expect(screen.queryByLabelText('Avanzar 15 segundos')).toBeNull()
})

test.each([
  ['a film', undefined, [[300_000]]],
  ['a channel that tells a length', jest.fn(), []],
])('a finger on the bar of %s', async (_, onStepChannel, seeks) => {
  const seekTo = jest.fn()
  await open(createPane({onStepChannel, seekTo}).pane, getShellLayout(1280, 720))
  const [bar] = screen.container.queryAll(({props}) => Boolean(props.onLayout && props.onResponderMove))
  // The width has to come first, since a finger's place means nothing without it: 500 of 1000 is
  // 0.5, and half of 600,000 ms is 300,000.
  await fireEvent(bar, 'layout', {nativeEvent: {layout: {width: 1000}}})
  await fireEvent(bar, 'responderMove', {nativeEvent: {locationX: 500}})
  expect(seekTo.mock.calls).toEqual(seeks)
})

// In these rows the expected start follows isLive alone, whichever button was left: the step
// button for a channel, play and pause for a film.
test.each([
  ['Reproducir o pausar', 'Canal siguiente', true],
  ['Avanzar 15 segundos', 'Reproducir o pausar', false],
  ['Silenciar o activar volumen', 'Canal siguiente', true],
  ['Lista de canales', 'Canal siguiente', true],
  ['Capítulos', 'Reproducir o pausar', false],
])('left at "%s", the next player begins at "%s"', async (last, first, isLive) => {
  const {pane} = createPane({onToggleChannelList: jest.fn(), onStepChannel: isLive ? jest.fn() : undefined})
  const draw = (isOpen: boolean) => (
    <SafeAreaProvider initialMetrics={insets}>
      <ScreenContexts tvRemote shell={getShellLayout(960, 540)}>
        {isOpen && <MovieStreamPane {...pane} />}
      </ScreenContexts>
    </SafeAreaProvider>
  )
  const {rerender} = await render(draw(true))
  await fireEvent(screen.getByLabelText(last), 'focus', {})
  await rerender(draw(false))
  await rerender(draw(true))
  const preferred = screen.container.queryAll(({props}) => props.hasTVPreferredFocus === true)
  expect(preferred.map(({props}) => props.accessibilityLabel)).toEqual([first])
})

test('the remote stays where it has gone while the player opened', async () => {
  const requests = jest.spyOn(tvFocus, 'requestTvFocus')
  await render(
    <SafeAreaProvider initialMetrics={insets}>
      <ScreenContexts tvRemote shell={getShellLayout(960, 540)}>
        <MovieStreamPane {...createPane().pane} />
      </ScreenContexts>
    </SafeAreaProvider>,
  )
  await act(() => void jest.advanceTimersByTime(200))
  await fireEvent(screen.getByLabelText('Subtítulos'), 'focus', {})
  // Only what is asked for after the move counts. One request is still expected, and it has to
  // name the button the remote has gone to and not pull it back.
  requests.mockClear()
  await act(() => void jest.advanceTimersByTime(300))
  const hosts = requests.mock.calls.map(([host]) => host as {props: ViewProps})
  expect(hosts.map(({props}) => props.accessibilityLabel)).toEqual(['Subtítulos'])
})

test('a film on a phone held sideways has the whole screen', async () => {
  const {pane} = createPane()
  await open(pane, sideways)
  await fireEvent.press(screen.getByLabelText('Avanzar 10 segundos'))
  expect(pane.seekBy).toHaveBeenCalledWith(10_000)

  await fireEvent.press(screen.getByText('Velocidad (1x)'))
  expect(pane.nativePlayer.playbackRate).toBe(1.25)

  await fireEvent.press(screen.getByLabelText('Bloquear controles'))
  expect(screen.queryByLabelText('Pausar')).toBeNull()
  await fireEvent.press(screen.getByLabelText('Desbloquear controles'))
  expect(screen.getByLabelText('Pausar')).toBeTruthy()
})

const darkSigns = {
  playerUiJson: JSON.stringify({
    chromeTitle: '#111111',
    transportGroupBg: '#FFFFFF',
    transportIcon: '#111111',
    controlButtonBg: '#FFFFFF',
    controlButtonIcon: '#111111',
  }),
}
const isLive = {onStepChannel: () => {}}

test.each([
  ['a dark title, over the picture’s shade', 'La marea', {}, undefined, darkSigns, '#FFFFFF'],
  ['a dark sign on its light button', 'Subtítulos', {}, undefined, darkSigns, '#111111'],
  ['the same while it is on', 'Subtítulos', {captionsOn: true}, undefined, darkSigns, '#FFFFFF'],
  ['the same on a phone, without its ground', 'Pantalla completa', isLive, undefined, darkSigns, '#FFFFFF'],
  ['the way back on a light button', 'Volver', {}, undefined, darkSigns, '#0F172A'],
  ['a sign on a yellow button', 'Ajustes', {}, sideways, {primaryColor: '#FFD600'}, '#0F172A'],
])('in a company’s colours %s can be read', async (_, name, state, shell, look, color) => {
  await open(createPane(state).pane, shell, look)
  const host = screen.queryByText(name) ?? screen.getAllByLabelText(name).at(-1)!
  // Looks at the host and the texts within it, so that a button's sign counts too. Hosts without a
  // colour are dropped, and exactly one must remain.
  const colors = [host, ...host.queryAll(({type}) => type === 'Text')].map(
    ({props}) => StyleSheet.flatten(props.style)?.color,
  )
  expect(colors.filter(Boolean)).toEqual([color])
})

/**
 * Goes 60 to the right at an unchanged height, from 100 to 160, which the tests below expect to be
 * a seek of 10,000 ms. The first host with a release handler is taken, so the order in the tree
 * matters.
 */
async function swipe() {
  const [picture] = screen.container.queryAll(({props}) => !!props.onResponderRelease)
  const at = (pageX: number) => ({nativeEvent: {pageX, pageY: 100}})
  await fireEvent(picture, 'responderGrant', at(100))
  await fireEvent(picture, 'responderRelease', at(160))
}

test('what a swipe did stands alone in the middle of the picture', async () => {
  await open(createPane().pane, sideways)
  await swipe()
  expect(screen.getByText('+10s')).toBeTruthy()
  expect(screen.queryByLabelText('Pausar')).toBeNull()
  await act(() => void jest.advanceTimersByTime(750))
  expect(screen.getByLabelText('Pausar')).toBeTruthy()
})

test('a lock ends where its button does: upright a finger seeks again', async () => {
  const {pane} = createPane()
  const {rerender} = await open(pane, sideways)
  await fireEvent.press(screen.getByLabelText('Bloquear controles'))
  await swipe()
  expect(pane.seekBy).not.toHaveBeenCalled()

  // Rerenders without the sideways shell. The pane still holds its locked state, but the lock
  // counts only together with the landscape overlay, so the same swipe now gets through.
  await rerender(toScreen(pane))
  await swipe()
  expect(pane.seekBy).toHaveBeenCalledWith(10_000)
})

test('a stream that died after its first picture says so and can be loaded again', async () => {
  const reloadActiveStream = jest.fn()
  const playback = {isPlaying: false, positionMillis: 9000, durationMillis: 0, hasFrame: true}
  await open(
    createPane({playback, networkRecovering: true, reconnectSecondsLeft: 5, reloadActiveStream}).pane,
  )
  expect(screen.getByText('Reintento automático en 5s')).toBeTruthy()
  await fireEvent.press(screen.getByText('Volver a cargar'))
  expect(reloadActiveStream).toHaveBeenCalledTimes(1)
})

test.each([
  ['a channel', jest.fn(), 'Canal siguiente'],
  ['a film', undefined, 'Reproducir o pausar'],
])('a retry of %s leaves the remote on the reload button, until it plays', async (_, onStepChannel, next) => {
  const requests = jest.spyOn(tvFocus, 'requestTvFocus')
  const reloadActiveStream = jest.fn()
  const playback = {isPlaying: false, positionMillis: 0, durationMillis: 0, hasFrame: false}
  const {pane} = createPane({playback, networkRecovering: true, reloadActiveStream, onStepChannel})
  const draw = (state: Partial<PlayerPaneProps>) => (
    <SafeAreaProvider initialMetrics={insets}>
      <ScreenContexts tvRemote shell={getShellLayout(960, 540)}>
        <MovieStreamPane {...pane} {...state} />
      </ScreenContexts>
    </SafeAreaProvider>
  )
  const wait = (ms: number) => act(() => void jest.advanceTimersByTime(ms))
  const findReload = () => screen.queryByLabelText('Volver a cargar el canal')
  const retry = {networkRecovering: false, isChannelLoading: true}
  const {rerender} = await render(draw({}))
  await wait(1000)
  const reload = findReload()
  await fireEvent(reload!, 'focus', {})
  requests.mockClear()
  // Three rounds of 12 s waiting and 5 s loading. The button must remain the very same host: a new
  // one would lose the remote's focus even with the same label.
  for (let tries = 0; tries < 3; tries++) {
    await wait(12_000)
    await rerender(draw(retry))
    expect(findReload()).toBe(reload)
    // A press during a running retry must do nothing, as the check after the loop shows.
    await fireEvent.press(reload!)
    await wait(5000)
    await rerender(draw({}))
  }
  expect(reloadActiveStream).not.toHaveBeenCalled()
  expect(requests).not.toHaveBeenCalled()

  await rerender(draw(retry))
  await rerender(draw({networkRecovering: false, playback: {...playback, isPlaying: true, hasFrame: true}}))
  await wait(300)
  expect(findReload()).toBeNull()
  const [host] = requests.mock.lastCall as [{props: ViewProps}]
  expect(host.props.accessibilityLabel).toBe(next)
})

test('a stream that is loaded again after its countdown still reconnects; the next one just loads', async () => {
  const playback = {isPlaying: false, positionMillis: 0, durationMillis: 0, hasFrame: false}
  const {pane} = createPane({playback, networkRecovering: true})
  const {rerender} = await open(pane)
  const retry = {...pane, networkRecovering: false, isChannelLoading: true}
  await rerender(toScreen(retry))
  expect(screen.getByText('Reconectando…')).toBeTruthy()

  // Another playbackUrl gives the status card a new key, so it forgets the reconnect. Its loading
  // text is looked for only after 1400 ms.
  await rerender(toScreen({...retry, playbackUrl: 'http://tv.example/next.mp4'}))
  expect(screen.queryByText('Reconectando…')).toBeNull()
  await act(() => void jest.advanceTimersByTime(1400))
  expect(screen.getByText('Cargando…')).toBeTruthy()
})

test('a player that fails to draw leaves a way back', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {})
  // Without `playback` the pane throws when it reads isPlaying, which stands for an error while
  // drawing.
  const {pane} = createPane({playback: undefined})
  await open(pane)
  expect(screen.getByText('Error al cargar video')).toBeTruthy()
  await fireEvent.press(screen.getByText('Volver'))
  expect(pane.onClose).toHaveBeenCalledTimes(1)
})

/*
 * Tests the player view in a sideways phone window of 844 by 390, with a fake video module in
 * place of the real one. The open helper renders the view inside the contexts it needs and returns
 * the props, so a test can check which mocks were called.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {Pressable, Text} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {FakeVideoPlayer} from '../platform/video.fake'
import {ScreenContexts} from '../ui/ScreenContexts'
import {getShellLayout} from '../ui/useShellLayout'
import type {DrawerChannelsPanelProps} from './ChannelDrawer'
import {PlayerView, type PlayerViewProps} from './PlayerView'

// Jest lifts this call above the imports, so the player view already loads with the fake.
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

/**
 * Given as initial metrics, because SafeAreaProvider otherwise waits for a native measurement
 * before it draws its children.
 */
const window = {frame: {x: 0, y: 0, width: 844, height: 390}, insets: {top: 0, left: 0, right: 0, bottom: 0}}
/**
 * One constant object, so each snapshot is the same reference and the store never seems to have
 * changed.
 */
const position = {streamUrl: 'a', positionMillis: 0, durationMillis: 0, hasFrame: true}

/**
 * The element is created without props below, so the view has to add the row handler and the
 * counter itself. Printing the counter lets a test read it.
 */
function Channels({onChannelRowPress, scrollListToSelectionNonce = 0}: DrawerChannelsPanelProps) {
  return (
    <Pressable onPress={() => onChannelRowPress?.(1)}>
      <Text>{`Canal 2, abierta ${scrollListToSelectionNonce}`}</Text>
    </Pressable>
  )
}

/**
 * Overrides are spread last, so a test names only what differs from a playing stream.
 */
async function open(overrides: Partial<PlayerViewProps> = {}) {
  const props: PlayerViewProps = {
    homeSection: 'guide',
    playbackUrl: 'http://tv.example/1.m3u8',
    nativePlayer: new FakeVideoPlayer(),
    playback: {isPlaying: true, positionMillis: 0, durationMillis: 0, hasFrame: true},
    positionStore: {getSnapshot: () => position, subscribe: () => () => {}},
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
    styles: {},
    channelsPanelView: <Channels />,
    setHomeSection: jest.fn(),
    nextChannel: jest.fn(),
    onStepChannel: jest.fn(),
    ...overrides,
  }
  await render(
    <SafeAreaProvider initialMetrics={window}>
      <ScreenContexts shell={getShellLayout(844, 390)} look={{welcomeText: 'Elija un canal'}}>
        <PlayerView {...props} />
      </ScreenContexts>
    </SafeAreaProvider>,
  )
  return props
}

// Timers stand still unless a test moves them.
beforeEach(() => void jest.useFakeTimers())

test('sideways the channel list is a drawer, which a chosen channel closes', async () => {
  await open()
  // The second round shows that the drawer can be opened again and that the counter goes up with
  // each opening.
  for (const opening of [1, 2]) {
    expect(screen.queryByText(/^Canal 2/)).toBeNull()
    await fireEvent.press(screen.getByLabelText('Lista de canales'))
    await fireEvent.press(screen.getByText(`Canal 2, abierta ${opening}`))
  }
  expect(screen.queryByText(/^Canal 2/)).toBeNull()
})

test('without a stream it says what to do and keeps the controls that need none', async () => {
  // The absent button is looked up with queryBy, because getBy would throw where null is expected.
  const {setHomeSection} = await open({playbackUrl: ''})
  expect(screen.getByText('Elija un canal')).toBeTruthy()
  expect(screen.queryByLabelText('Reproducir o pausar')).toBeNull()
  await fireEvent.press(screen.getByText('Cambiar módulo'))
  expect(setHomeSection).toHaveBeenCalledWith('')
})

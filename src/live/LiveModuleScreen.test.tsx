import {act, fireEvent, render, screen, within} from '@testing-library/react-native'
import {useState} from 'react'
import {AccessibilityInfo, Platform, StyleSheet} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {stored} from '../platform/stores.fake'
import {usePlaybackController} from '../playback/usePlaybackController'
import {buildThemedHomeStyles} from '../theme/buildThemedHomeStyles'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeLook} from '../theme/lookContext'
import {ScreenContexts} from '../ui/ScreenContexts'
import {runTvHardwareKeyHook} from '../ui/tvKeyHooks'
import {getShellLayout} from '../ui/useShellLayout'
import {LiveModuleScreen} from './LiveModuleScreen'
import type {LiveModuleScreenProps} from './liveModule.types'

jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))
jest.mock('../platform/keyValueStore', () => jest.requireActual('../platform/stores.fake'))

const favoritesKey = 'tovix_live_channel_favorites_v1'
const insets = {frame: {x: 0, y: 0, width: 390, height: 844}, insets: {top: 0, left: 0, right: 0, bottom: 0}}

const listChannels = (count: number): CatalogChannel[] =>
  Array.from({length: count}, (_, at) => ({
    name: `Canal ${at + 1}`,
    streamUrl: `http://tv.example/${at + 1}.m3u8`,
    tvgLogo: `http://tv.example/${at + 1}.png`,
    groupTitle: at % 2 ? 'Noticias' : 'Deportes',
  }))

type SectionProps = Partial<LiveModuleScreenProps> & {width?: number; tvRemote?: boolean; look?: HomeLook}

/** The screen within as much of the root screen as it needs. */
function Section({displayChannels = listChannels(3), width = 390, look, tvRemote, ...more}: SectionProps) {
  const [selected, setSelected] = useState(0)
  const [previewed, setPreviewed] = useState(0)
  const [playing, setPlaying] = useState(-1)
  const playbackUrl = displayChannels[playing]?.streamUrl ?? ''
  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl: playbackUrl,
  })
  return (
    <SafeAreaProvider initialMetrics={insets}>
      <ScreenContexts shell={getShellLayout(width, 844)} {...{look, tvRemote}}>
        <LiveModuleScreen
          {...controller}
          volume={1}
          playbackUrl={playbackUrl}
          displayChannels={displayChannels}
          setChannelSearchQuery={() => {}}
          selectedChannel={displayChannels[selected] ?? null}
          previewChannel={displayChannels[previewed] ?? null}
          playbackChannel={displayChannels[playing] ?? null}
          setListSelIndex={setSelected}
          setPreviewSelIndex={setPreviewed}
          liveFocusIndex={selected}
          setLiveFocusIndex={setSelected}
          onSelectLivePlaybackChannel={setPlaying}
          onStepLiveChannel={step => setPlaying(playing + step)}
          onClearLivePlayback={() => setPlaying(-1)}
          cinemaBackHandlerRef={{current: null}}
          {...more}
        />
      </ScreenContexts>
    </SafeAreaProvider>
  )
}

const press = (name: string) => fireEvent.press(screen.getAllByRole('button', {name})[0])
const readFavorites = () => JSON.parse(String(stored.get(favoritesKey)))
/** The player's header tells it to eyes only. */
const readChannelNumber = () => screen.getByText(/^CH/, {includeHiddenElements: true}).props.children
const listPictures = () =>
  screen.container.queryAll(({type}) => type === 'Image').map(({props}) => props.source?.uri)

beforeEach(() => {
  jest.useFakeTimers()
  stored.clear()
})
afterEach(() => jest.useRealTimers())

test('a favourite adds or removes its own key, and keeps those of other sections and companies', async () => {
  stored.set(favoritesKey, '[5, "", " http://radio.example/onda "]')
  await render(<Section />)
  expect(screen.queryByText('Favoritos')).toBeNull()
  const hold = () => fireEvent(screen.getAllByRole('button', {name: 'Canal 2'})[0], 'longPress')

  await hold()
  expect(screen.getByText('Favoritos')).toBeTruthy()
  expect(screen.getByText('1 canal')).toBeTruthy()
  expect(readFavorites()).toEqual(['5', 'http://radio.example/onda', 'http://tv.example/2.m3u8'])
  await hold()
  expect(screen.queryByText('Favoritos')).toBeNull()
  expect(readFavorites()).toEqual(['5', 'http://radio.example/onda'])
})

test('after a channel far down the list the hero shows its own number and logo', async () => {
  await render(<Section displayChannels={listChannels(40)} />)
  await press('Ver todos los canales')
  await press('Página siguiente')
  await act(() => jest.advanceTimersByTimeAsync(500))
  await press('Canal 30')
  await act(() => jest.advanceTimersByTimeAsync(100))
  expect(readChannelNumber()).toBe('CH 30')
  await press('Volver')
  expect(screen.getByText('30. Canal 30')).toBeTruthy()
  expect(listPictures()[0]).toBe('http://tv.example/30.png')
})

test.each([
  [false, '2. Canal 2'],
  [true, '1. Canal 1'],
])('a channel that is read aloud (%s) stays beside its button', async (isRead, shown) => {
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(isRead)
  await render(<Section />)
  await act(() => jest.advanceTimersByTimeAsync(21_000))
  expect(screen.getByText(shown)).toBeTruthy()
})

test('a card that had the focus a moment ago doesn’t take the place of the channel that plays', async () => {
  await render(<Section moduleVariant="radio" />)
  await fireEvent(screen.getByRole('button', {name: 'Canal 3'}), 'focus', {})
  await press('Escuchar')
  await act(() => jest.advanceTimersByTimeAsync(1000))
  await press('Volver')
  expect(screen.getAllByText('Canal 1')).toHaveLength(2)
})

test.each([true, false])(
  'a logo behind the app shows behind the channels: %s',
  async logoBackgroundOutside => {
    const look = {backgroundColor: '#101820', logoUrl: 'l', logoAsBackground: true, logoBackgroundOutside}
    await render(<Section look={look} styles={buildThemedHomeStyles({movieMainStage: {}}, look)} />)
    const grounds: unknown[] = []
    for (let part = screen.getByText('Noticias').parent; part; part = part.parent)
      grounds.push(StyleSheet.flatten(part.props.style)?.backgroundColor ?? 'transparent')
    expect(grounds.every(ground => ground === 'transparent')).toBe(logoBackgroundOutside)
  },
)

test('a search in the page of all channels plays what it found', async () => {
  await render(<Section displayChannels={listChannels(40)} />)
  await press('Buscar canal')
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar canal…'), ' canal 3')
  expect(screen.getByText('1–11 de 11 (de 40)')).toBeTruthy()
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar canal…'), 'nada')
  expect(screen.getByText('No hay canales que coincidan con «nada».')).toBeTruthy()
  await press('Limpiar búsqueda')
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar canal…'), 'canal 39')
  // At once it would be the second tap of a double one.
  await act(() => jest.advanceTimersByTimeAsync(500))
  await press('Canal 39')
  await act(() => jest.advanceTimersByTimeAsync(100))
  expect(readChannelNumber()).toBe('CH 39')
})

test('a number that is typed on the page of all channels shows on that page', async () => {
  await render(<Section tvRemote />)
  await press('Ver todos los canales')
  await act(async () => void runTvHardwareKeyHook('digit3'))
  const [page] = screen.container.queryAll(({type}) => type === 'Modal')
  expect(within(page).getByText('3')).toBeTruthy()
})

test('the tiles of stations follow the width of their list', async () => {
  await render(<Section moduleVariant="RADIO" />)
  const readWidth = () => StyleSheet.flatten(screen.getByRole('button', {name: 'Canal 2'}).props.style).width
  const measure = (width: number) => {
    const list = screen.container.queryAll(({type}) => type === 'RCTScrollView')[0]
    return fireEvent(list, 'layout', {nativeEvent: {layout: {x: 0, y: 0, width, height: 500}}})
  }
  await measure(390)
  const before = readWidth()
  await measure(396)
  expect(readWidth()).toBe(before + 3)
})

test('the preview rests while nobody can see it', async () => {
  await render(<Section livePreviewUrl="http://tv.example/1.m3u8" />)
  const isPlaying = async () => {
    await act(() => jest.advanceTimersByTimeAsync(600))
    return screen.queryByLabelText('Activar audio', {includeHiddenElements: true}) !== null
  }
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.container.queryAll(({type}) => type === 'RCTScrollView')[0], {
      nativeEvent: {
        contentOffset: {x: 0, y},
        contentSize: {width: 390, height: 3000},
        layoutMeasurement: {width: 390, height: 800},
      },
    })
  expect(await isPlaying()).toBe(true)
  await scrollTo(900)
  expect(await isPlaying()).toBe(false)
  await scrollTo(0)
  expect(await isPlaying()).toBe(true)
  await press('Ver todos los canales')
  expect(await isPlaying()).toBe(false)
})

test('a television left on shows what is on air now', async () => {
  jest.spyOn(Platform, 'isTV', 'get').mockReturnValue(true)
  jest.setSystemTime(Date.UTC(2026, 0, 5, 20, 59))
  const epgPrograms = [
    {channel: 'Canal 1', title: 'Noticias', start: '20260105200000 +0000', stop: '20260105210000 +0000'},
    {channel: 'Canal 1', title: 'La marea', start: '20260105210000 +0000', stop: '20260105230000 +0000'},
  ]
  await render(<Section epgPrograms={epgPrograms} />)
  expect(screen.getAllByText('Noticias')[0]).toBeTruthy()
  await act(() => jest.advanceTimersByTimeAsync(90_000))
  expect(screen.getAllByText('La marea')[0]).toBeTruthy()
  jest.restoreAllMocks()
})

test('a section without stations says so, and has nothing to open', async () => {
  await render(<Section moduleVariant="radio" displayChannels={[]} />)
  expect(screen.getByText('No hay canales disponibles en el catalogo.')).toBeTruthy()
  for (const name of ['Buscar emisora', 'Ver todos los canales', 'Escuchar']) await press(name)
  expect(screen.queryByRole('button', {name: 'Cerrar'})).toBeNull()
  expect(within(screen.getByRole('button', {name: 'Escuchar'})).getByText('Escuchar')).toBeTruthy()
})

test('beside a sidebar a phone’s heading has the room of the count', async () => {
  const countChips = () => screen.queryAllByText('3 canales').length
  await render(<Section />)
  expect(countChips()).toBe(1)
  await render(<Section look={{navigationMode: 'left'}} />)
  expect(countChips()).toBe(0)
  expect(screen.getByText(/^3 canales · /)).toBeTruthy()
})

test('one station is counted as one', async () => {
  await render(<Section moduleVariant="radio" displayChannels={listChannels(1)} />)
  expect(screen.getAllByText('1 emisora')[0]).toBeTruthy()
})

test('a section without channels has nothing to play', async () => {
  await render(<Section displayChannels={[]} />)
  expect(screen.getByText('1. Canal')).toBeTruthy()
  expect(screen.queryByRole('button', {name: 'Ver canal en pantalla completa'})).toBeNull()
})

test('a company in light colours has names and numbers that can be read', async () => {
  const look = {backgroundColor: '#FFFFFF', textColor: '#111111', primaryColor: '#FFE600'}
  const readColor = (text: string) => {
    const [{props}] = screen.getAllByText(text, {includeHiddenElements: true})
    return StyleSheet.flatten(props.style).color
  }
  const displayChannels = listChannels(3).map(channel => ({...channel, tvgLogo: ''}))
  await render(<Section look={look} displayChannels={displayChannels} />)
  expect(readColor('C')).toBe('#0F172A')
  await render(<Section look={{...look, primaryColor: '#0B3D91'}} displayChannels={displayChannels} />)
  const heroSign = screen.container.queryAll(({props}) => StyleSheet.flatten(props.style)?.fontSize === 40)[0]
  expect(StyleSheet.flatten(heroSign.props.style).color).toBe('#3c64a7')
  await render(<Section moduleVariant="radio" look={look} />)
  expect(readColor('Canal 2')).toMatch(/^rgba\(15,23,42,/)
  await press('Canal 2')
  expect(readColor('CH 2')).toBe('#0F172A')
  const styles = {movieSideNavHint: {color: '#EAF2FF'}}
  await render(<Section moduleVariant="radio" displayChannels={[]} {...{look, styles}} />)
  expect(readColor('No hay canales disponibles en el catalogo.')).toBe('#1111119e')
})

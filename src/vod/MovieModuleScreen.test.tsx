/*
 * Walks through the film section as a viewer would: genre, second page, film, then playing it from
 * the start and resuming it. A small parent holds the selected film and turns it into the address
 * to play. Time is faked, and each press is followed by a stretch of it for pending timers.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {usePlaybackController} from '../playback/usePlaybackController'
import type {CatalogChannel} from '../theme/catalogTypes'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {ShellContext} from '../ui/shellContext'
import {getShellLayout} from '../ui/useShellLayout'
import {MovieModuleScreen} from './MovieModuleScreen'

jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))
jest.mock('../platform/keyValueStore', () => jest.requireActual('../platform/stores.fake'))

/**
 * 30 films, so that the grid needs a second page.
 */
const catalog: CatalogChannel[] = Array.from({length: 30}, (_, at) => ({
  name: `Cinta ${at + 1}`,
  streamUrl: `http://h/movie/u/p/${at + 1}.mp4`,
  streamType: 'movie',
  groupTitle: 'Drama',
}))
const insets = {frame: {x: 0, y: 0, width: 390, height: 844}, insets: {top: 0, left: 0, right: 0, bottom: 0}}
const place = {positionMillis: 300_000, durationMillis: 600_000, progressRatio: 0.5}

/** The section within as much of the root screen as it needs; Cinta 26 is half seen. */
function Section({resumed}: {resumed: string[]}) {
  // Null means that nothing plays, which the controller gets as an empty address.
  const [selected, setSelected] = useState<CatalogChannel | null>(null)
  const playbackUrl = selected?.streamUrl ?? ''
  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl: playbackUrl,
  })
  const {name, streamUrl} = catalog[25]
  // The streamKey must equal the stream address, because the screen looks up the saved place by
  // it. 300,000 of 600,000 ms is the ratio 0.5.
  const half = {...place, streamKey: streamUrl, kind: 'movie' as const, name, coverUrl: '', updatedAt: 1}
  return (
    <SafeAreaProvider initialMetrics={insets}>
      <LanguageProvider>
        <ShellContext value={getShellLayout(390, 844)}>
          <MovieModuleScreen
            {...controller}
            volume={1}
            playbackUrl={playbackUrl}
            channelsCatalog={catalog}
            continueWatchingItems={[{...half, channel: catalog[25]}]}
            onPlayContinueWatching={({channel, positionMillis}) => {
              // Only resuming leaves a trace here; starting over goes through
              // onSelectMovieChannel, so the test can tell the two apart.
              resumed.push(`${channel?.name} at ${positionMillis}`)
              setSelected(channel ?? null)
            }}
            selectedMovieChannel={selected}
            onSelectMovieChannel={setSelected}
            onClearMoviePlayback={() => setSelected(null)}
          />
          <AppAlertHost />
        </ShellContext>
      </LanguageProvider>
    </SafeAreaProvider>
  )
}

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const press = async (name: string) => {
  // Grid and details can be in the tree together, so a name may occur more than once; the last one
  // is pressed.
  await fireEvent.press(screen.getAllByRole('button', {name}).at(-1)!)
  await pass(700)
}
const hasButton = (name: string) => screen.queryAllByRole('button', {name}).length > 0

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('after a half-seen film the viewer is back where the answer led from, on the page of the genre', async () => {
  const resumed: string[] = []
  await render(<Section resumed={resumed} />)
  await pass(700)
  await press('Drama')
  await press('Página siguiente')
  await press('Cinta 26')

  // Starting over leaves the details open, so going back shows Reproducir again.
  await press('Reproducir')
  await press('Desde 0')
  // The grid is hidden while the film plays.
  expect(hasButton('Página anterior')).toBe(false)
  await press('Volver')
  expect(hasButton('Reproducir')).toBe(true)
  expect(resumed).toEqual([])

  // Resuming closes the details first, so this time going back ends at the grid, still on its
  // second page: 24 films come before, 25 to 30 are shown.
  await press('Reproducir')
  await press('Continuar')
  expect(resumed).toEqual(['Cinta 26 at 300000'])
  await press('Volver')
  expect(screen.getByText('25–30 de 30')).toBeTruthy()
  expect(hasButton('Cerrar')).toBe(false)
})

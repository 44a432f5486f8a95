/*
 * Stands in for the home around the live screens: it fetches a company's context, makes a channel
 * list of its catalog and keeps selection, preview and playback in local state. `Section` mounts
 * only once the theme is there, so it can build its list in an initializer. From then on `playing`
 * drives everything: its address feeds the controller and the screen, the screen's callbacks set
 * it by index or by step, and `goBack` clears it.
 */
import {useEffect, useState} from 'react'
import {Text, View} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {channelStreamKey} from '../../catalog/channelStreamKey'
import {inferContentCategory} from '../../catalog/inferContentCategory'
import {sortChannelsByName} from '../../catalog/sortChannelsByName'
import {API_BASE} from '../../config/appEnvironment'
import {log} from '../../config/log'
import {readPageAddress} from '../../platform/pageAddress'
import {usePlaybackController} from '../../playback/usePlaybackController'
import {type HomePlayerStyles, PlayerView} from '../../player/PlayerView'
import {fetchHomeContext} from '../../session/fetchHomeContext'
import {buildThemedHomeStyles} from '../../theme/buildThemedHomeStyles'
import type {CatalogChannel} from '../../theme/catalogTypes'
import type {HomeTheme} from '../../theme/homeTheme'
import {useHomeLook} from '../../theme/useHomeLook'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {ScreenContexts} from '../../ui/ScreenContexts'
import {resolveTvRemoteFromShell} from '../../ui/tvModes'
import {getShellRootStyle, useShellLayout} from '../../ui/useShellLayout'
import {type ChannelsPanelStyles, ChannelsPanelView, type ChannelsTab} from '../ChannelsPanelView'
import {getSortedLiveChannels} from '../getSortedLiveChannels'
import {LiveModuleScreen} from '../LiveModuleScreen'
import type {LiveStyles} from '../liveModule.types'
import {resolveChannelsPanelSize} from '../resolveChannelsPanelSize'

type GalleryStyles = LiveStyles & HomePlayerStyles & ChannelsPanelStyles

/**
 * Read once as the module loads, so the parameters stay fixed until a reload. Without a page
 * address the query is empty, each `get` answers null and the defaults apply.
 */
const query = new URLSearchParams(readPageAddress()?.search)

/**
 * Live TV or Radio alone, with a company of the local backend, in development builds only. In the address: "company",
 * "variant", "channels", which makes that many of the company's, and "panel=1" for the home's own player with its
 * channel list.
 */
export function LiveGallery({styles = {}}: {styles?: GalleryStyles}) {
  const [theme, setTheme] = useState<HomeTheme | null>(null)
  useEffect(() => {
    // A failure is only logged, which leaves the "…" on the screen.
    fetchHomeContext(query.get('company') ?? 'brumal').then(
      context => setTheme(context.theme),
      error => log.warn('[gallery]', error),
    )
  }, [])

  return (
    <SafeAreaProvider>
      <LanguageProvider>
        {theme ? <Section homeTheme={theme} sheet={styles} /> : <Text>…</Text>}
        <AppAlertHost />
      </LanguageProvider>
    </SafeAreaProvider>
  )
}

type SectionProps = {homeTheme: HomeTheme; sheet: GalleryStyles}

function Section({homeTheme, sheet}: SectionProps) {
  const shell = useShellLayout()
  const variant = query.get('variant') ?? 'live'
  // Any text in "closed" counts, even "0": the gallery then starts with the "Abrir" button alone,
  // and the screen mounts on its press.
  const [isOpen, setIsOpen] = useState(!query.get('closed'))
  // Built on the first render only. `selected`, `previewed` and the index given to `play` are all
  // positions in this list, so a list in another order would make them point at other channels.
  const [channels] = useState(() => listChannels(homeTheme.channelsCatalog ?? [], variant))
  const [selected, setSelected] = useState(0)
  const [previewed, setPreviewed] = useState(0)
  const [playing, setPlaying] = useState<CatalogChannel | null>(null)
  const [channelsTab, setChannelsTab] = useState<ChannelsTab>('all')
  const [channelSearchQuery, setChannelSearchQuery] = useState('')

  // Empty while nothing plays, and that is what makes `LiveModuleScreen` show its browser.
  const playbackUrl = playing?.streamUrl ?? ''
  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl: playbackUrl,
  })
  const styles = buildThemedHomeStyles(sheet, homeTheme) as GalleryStyles
  const play = (index: number) => setPlaying(channels[index])
  // The answer tells the caller whether there was a playing channel to close.
  const goBack = () => {
    if (!playing) return false
    setPlaying(null)
    return true
  }
  const step = (by: number) => {
    // Compared by stream key, so an equal entry that is another object is found as well.
    const at = channels.findIndex(entry => channelStreamKey(entry) === channelStreamKey(playing))
    // Adding the length keeps the dividend from going negative when stepping back from the start.
    // Of 5 channels, 0 and -1 give (0 - 1 + 5) % 5 = 4, and 4 and 1 give 0. A channel that isn't
    // found counts as -1, so a step of 1 leads to the first.
    setPlaying(channels[(at + by + channels.length) % channels.length])
  }

  return (
    <ScreenContexts
      shell={shell}
      look={useHomeLook(homeTheme)}
      tvRemote={resolveTvRemoteFromShell(shell)}
      onBack={goBack}
      screenKey="live"
    >
      <View style={[getShellRootStyle(), {backgroundColor: '#000000'}]}>
        {!isOpen && (
          <Text role="button" onPress={() => setIsOpen(true)} style={{color: '#ffffff', padding: 40}}>
            Abrir
          </Text>
        )}
        {isOpen && query.get('panel') && (
          <PlayerView
            {...controller}
            volume={controller.streamVolume}
            playbackUrl={playbackUrl}
            homeSection="home"
            setHomeSection={() => setIsOpen(false)}
            styles={styles}
            selectedChannel={channels[selected]}
            previewChannel={channels[previewed]}
            nextChannel={() => step(1)}
            onStepChannel={step}
            channelsPanelView={
              <ChannelsPanelView
                {...resolveChannelsPanelSize(shell, homeTheme)}
                {...{channelsTab, setChannelsTab, channelSearchQuery, setChannelSearchQuery}}
                showChannelsPanel={homeTheme.channelsEnabled !== false}
                styles={styles}
                displayChannels={channels}
                listSelIndex={selected}
                setListSelIndex={setSelected}
                setPreviewSelIndex={setPreviewed}
                onChannelRowDoublePress={play}
              />
            }
          />
        )}
        {isOpen && !query.get('panel') && (
          <LiveModuleScreen
            {...controller}
            volume={controller.streamVolume}
            playbackUrl={playbackUrl}
            moduleVariant={variant}
            displayChannels={channels}
            setChannelSearchQuery={() => {}}
            epgPrograms={homeTheme.epgPrograms}
            styles={styles}
            apiBase={API_BASE}
            selectedChannel={channels[selected] ?? null}
            previewChannel={channels[previewed] ?? null}
            playbackChannel={playing}
            livePreviewUrl={playing ? '' : channels[previewed]?.streamUrl}
            setListSelIndex={setSelected}
            setPreviewSelIndex={setPreviewed}
            liveFocusIndex={selected}
            setLiveFocusIndex={setSelected}
            onSelectLivePlaybackChannel={play}
            onStepLiveChannel={step}
            onClearLivePlayback={goBack}
            cinemaBackHandlerRef={{current: null}}
          />
        )}
      </View>
    </ScreenContexts>
  )
}

/**
 * Picks the variant's channels, then repeats them if the address asks for a number, so that long
 * lists can be tried with a small catalog. A number below the catalog's size shortens the list
 * instead.
 */
function listChannels(catalog: CatalogChannel[], variant: string): CatalogChannel[] {
  const isStation = (entry: CatalogChannel) =>
    inferContentCategory(entry.name, entry.streamType, entry) === 'radio'
  // Every variant but "radio" gets Live TV. That list is cached per catalog and shared with other
  // callers, so the code below builds a new array and leaves this one untouched.
  const own =
    variant === 'radio' ? sortChannelsByName(catalog.filter(isStation)) : getSortedLiveChannels(catalog)
  const wanted = Number(query.get('channels'))
  // A missing parameter gives 0 and a word gives NaN; both mean the list as it is. The empty list
  // has to leave here too, since the remainder by its length below would be NaN.
  if (!wanted || own.length === 0) return own
  return Array.from({length: wanted}, (_, number) => {
    const entry = own[number % own.length]
    // With 3 channels and 7 wanted, numbers 0 to 2 are round 0, 3 to 5 round 1, and 6 is round 2
    // of the first channel.
    const round = Math.floor(number / own.length)
    // Round 0 keeps the very entries. Later rounds need a name and an address of their own,
    // because channels are looked up by both and plain repeats would resolve to the first one.
    return round
      ? {...entry, name: `${entry.name} ${round}`, streamUrl: `${entry.streamUrl}?${round}`}
      : entry
  })
}

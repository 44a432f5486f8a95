import {useEffect, useState} from 'react'
import {Text, View} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {channelStreamKey} from '../../catalog/channelStreamKey'
import {inferContentCategory} from '../../catalog/inferContentCategory'
import {sortChannelsByName} from '../../catalog/sortChannelsByName'
import {API_BASE} from '../../config/appEnvironment'
import {readPageAddress} from '../../platform/pageAddress'
import {resolveNativePlaybackTransports} from '../../playback/resolveNativePlaybackTransports'
import {usePlaybackController} from '../../playback/usePlaybackController'
import {fetchHomeContext} from '../../session/fetchHomeContext'
import {buildThemedHomeStyles} from '../../theme/buildThemedHomeStyles'
import type {CatalogChannel} from '../../theme/catalogTypes'
import type {HomeTheme} from '../../theme/homeTheme'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {TVNavigationProvider} from '../../ui/TVNavigationProvider'
import {resolveTvRemoteFromShell} from '../../ui/tvModes'
import {getShellRootStyle, useShellLayout} from '../../ui/useShellLayout'
import {getSortedLiveChannels} from '../getSortedLiveChannels'
import {LiveModuleScreen} from '../LiveModuleScreen'

const query = new URLSearchParams(readPageAddress()?.search)

/**
 * Live TV or Radio alone, with a company of the local backend, in development builds only. In the address: "company",
 * "variant" and "channels", which makes that many of the company's.
 */
export function LiveGallery() {
  const [theme, setTheme] = useState<HomeTheme | null>(null)
  useEffect(() => {
    fetchHomeContext(query.get('company') ?? 'brumal').then(context => setTheme(context.theme))
  }, [])

  return (
    <SafeAreaProvider>
      <LanguageProvider>
        {theme ? <Section homeTheme={theme} /> : <Text>…</Text>}
        <AppAlertHost />
      </LanguageProvider>
    </SafeAreaProvider>
  )
}

function Section({homeTheme}: {homeTheme: HomeTheme}) {
  const shell = useShellLayout()
  const variant = query.get('variant') ?? 'live'
  const [isOpen, setIsOpen] = useState(!query.get('closed'))
  const [channels] = useState(() => listChannels(homeTheme.channelsCatalog ?? [], variant))
  const [selected, setSelected] = useState(0)
  const [previewed, setPreviewed] = useState(0)
  const [playing, setPlaying] = useState<CatalogChannel | null>(null)

  const playbackUrl = playing?.streamUrl ?? ''
  const controller = usePlaybackController({
    playbackUrl,
    pendingStreamUrl: playbackUrl,
    catalogStreamUrl: playbackUrl,
    nativePlaybackTransports: playing ? resolveNativePlaybackTransports(playing.streamUrl) : [],
  })
  const styles = buildThemedHomeStyles({}, homeTheme)
  const play = (index: number) => setPlaying(channels[index])
  const goBack = () => {
    if (!playing) return false
    setPlaying(null)
    return true
  }

  return (
    <TVNavigationProvider tvRemote={resolveTvRemoteFromShell(shell)} onBack={goBack} screenKey="live">
      <View style={[getShellRootStyle(), {backgroundColor: '#000000'}]}>
        {!isOpen && (
          <Text role="button" onPress={() => setIsOpen(true)} style={{color: '#ffffff', padding: 40}}>
            Abrir
          </Text>
        )}
        {isOpen && (
          <LiveModuleScreen
            {...controller}
            volume={controller.streamVolume}
            playbackUrl={playbackUrl}
            moduleVariant={variant}
            displayChannels={channels}
            setChannelSearchQuery={() => {}}
            homeTheme={homeTheme}
            styles={styles}
            shell={shell}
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
            onStepLiveChannel={step => {
              const at = channels.findIndex(entry => channelStreamKey(entry) === channelStreamKey(playing))
              setPlaying(channels[(at + step + channels.length) % channels.length])
            }}
            onClearLivePlayback={goBack}
            cinemaBackHandlerRef={{current: null}}
          />
        )}
      </View>
    </TVNavigationProvider>
  )
}

function listChannels(catalog: CatalogChannel[], variant: string): CatalogChannel[] {
  const isStation = (entry: CatalogChannel) =>
    inferContentCategory(entry.name, entry.streamType, entry) === 'radio'
  const own =
    variant === 'radio' ? sortChannelsByName(catalog.filter(isStation)) : getSortedLiveChannels(catalog)
  const wanted = Number(query.get('channels'))
  if (!wanted || own.length === 0) return own
  return Array.from({length: wanted}, (_, number) => {
    const entry = own[number % own.length]
    const round = Math.floor(number / own.length)
    return round
      ? {...entry, name: `${entry.name} ${round}`, streamUrl: `${entry.streamUrl}?${round}`}
      : entry
  })
}

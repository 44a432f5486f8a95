import {useRef} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import type {HomeStyles} from '../home/homeStyles'
import {LiveModuleScreen} from '../live/LiveModuleScreen'
import type {VideoSurfaceHandle} from '../platform/video.types'
import {resolveAppBackgroundColor, resolveTextColor} from '../theme/themeColors'
import {useI18n} from '../ui/LanguageProvider'
import type {HomeShellProps} from './HomeShell'

/** The open section's screen; nothing on the launcher. */
export function OpenSection(props: HomeShellProps & {styles: HomeStyles}) {
  const {client, sections, home, styles, shellCatalog, live, playback} = props
  const {homeSection, isModuleMounted} = sections
  const {homeTheme} = home
  const {controller} = playback
  const nativeVideoViewRef = useRef<VideoSurfaceHandle>(null)

  if (!homeSection) return null
  if (homeSection !== 'live' && homeSection !== 'radio') return <EmptySection {...props} />
  if (!isModuleMounted)
    return <View style={[sheet.fill, {backgroundColor: resolveAppBackgroundColor(homeTheme)}]} />
  return (
    <LiveModuleScreen
      key={homeSection}
      {...controller}
      playbackUrl={playback.playbackUrl}
      livePreviewUrl={playback.livePreviewUrl}
      epgTitle={playback.epgTitle}
      volume={controller.streamVolume}
      nativeVideoViewRef={nativeVideoViewRef}
      moduleVariant={homeSection}
      styles={styles}
      epgPrograms={homeTheme.epgPrograms}
      apiBase={client.apiBase}
      displayChannels={shellCatalog.displayChannels}
      channelSearchQuery={shellCatalog.channelSearchQuery}
      setChannelSearchQuery={shellCatalog.setChannelSearchQuery}
      selectedChannel={live.selectedChannel}
      previewChannel={live.previewChannel}
      playbackChannel={live.playbackChannel}
      setListSelIndex={live.setListSelIndex}
      setPreviewSelIndex={live.setPreviewSelIndex}
      liveFocusIndex={live.listSelIndex}
      setLiveFocusIndex={live.setListSelIndex}
      onSelectLivePlaybackChannel={live.onSelectLivePlaybackChannel}
      onStartLivePlayback={live.onSelectLivePlaybackChannel}
      onStepLiveChannel={live.onStepLiveChannel}
      onClearLivePlayback={live.onClearLivePlayback}
      cinemaBackHandlerRef={live.cinemaBackHandlerRef}
      pullRefreshing={home.pullRefreshing}
      onPullRefresh={home.onPullRefresh}
    />
  )
}

const names: Record<string, string> = {
  movie: 'tv.home.movies',
  series: 'tv.home.series',
  settings: 'tv.menu.settings',
  screens: 'tv.menu.screens',
  notifications: 'tv.menu.notifications',
}

function EmptySection({home, sections, shell}: HomeShellProps) {
  const {t} = useI18n()
  const color = resolveTextColor(home.homeTheme)
  return (
    <View style={[sheet.fill, sheet.empty, {backgroundColor: resolveAppBackgroundColor(home.homeTheme)}]}>
      <Text role="heading" style={[sheet.title, {color, fontSize: shell.metrics.fontTitle}]}>
        {t(names[sections.homeSection])}
      </Text>
      <Text style={[sheet.text, {color, fontSize: shell.metrics.fontBody}]}>
        Esta sección no está incluida en esta versión de la aplicación.
      </Text>
    </View>
  )
}

const sheet = StyleSheet.create({
  fill: {flex: 1, width: '100%'},
  empty: {alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24},
  title: {fontWeight: '800'},
  text: {opacity: 0.72, textAlign: 'center'},
})

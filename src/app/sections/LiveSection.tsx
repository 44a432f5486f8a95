/*
 * Connects the live screen to the player, the channel list and the selection. Live TV and Radio
 * share it and differ here only in `moduleVariant`, while the displayed channels come from the
 * shell's catalog.
 */
import {useRef} from 'react'
import {LiveModuleScreen} from '../../live/LiveModuleScreen'
import type {VideoSurfaceHandle} from '../../platform/video.types'
import type {SectionProps} from '../clientState.types'

/** Live TV and Radio. */
export function LiveSection({client, home, sections, styles, shellCatalog, live, playback}: SectionProps) {
  const {controller} = playback
  // The ref lives as long as this section is mounted, so the screen gets the same handle object on
  // each render.
  const nativeVideoViewRef = useRef<VideoSurfaceHandle>(null)
  // The controller is spread first so that the props after it win: `seekTo={undefined}` takes
  // seeking away from this screen, and would do nothing above the spread. The list selection and
  // the focus share one index and one setter, so moving either moves both.
  return (
    <LiveModuleScreen
      {...controller}
      seekTo={undefined}
      playbackUrl={playback.playbackUrl}
      livePreviewUrl={playback.livePreviewUrl}
      epgTitle={playback.epgTitle}
      volume={controller.streamVolume}
      nativeVideoViewRef={nativeVideoViewRef}
      moduleVariant={sections.homeSection === 'radio' ? 'radio' : 'live'}
      styles={styles}
      epgPrograms={home.homeTheme.epgPrograms}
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

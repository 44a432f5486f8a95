/*
 * Connects the series screen to the catalog, the selected episode and the player, and passes the
 * company key along as well.
 */
import {useRef} from 'react'
import type {VideoSurfaceHandle} from '../../platform/video.types'
import {SeriesModuleScreen} from '../../vod/SeriesModuleScreen'
import type {SectionProps} from '../clientState.types'

export function SeriesSection({client, home, styles, shellCatalog, titles, playback}: SectionProps) {
  const {controller, watching} = playback
  const nativeVideoViewRef = useRef<VideoSurfaceHandle>(null)
  // Named props follow the controller's so that they win over it. Choosing an episode goes through
  // `watching.playTitle` with the kind 'series', not straight to the selection in `titles`.
  return (
    <SeriesModuleScreen
      {...controller}
      playbackUrl={playback.playbackUrl}
      epgTitle={playback.epgTitle}
      volume={controller.streamVolume}
      nativeVideoViewRef={nativeVideoViewRef}
      styles={styles}
      apiBase={client.apiBase}
      companyKey={client.companyKey}
      channelsCatalog={shellCatalog.catalog}
      selectedSeriesChannel={titles.selectedSeriesChannel}
      onSelectSeriesChannel={episode => watching.playTitle('series', episode)}
      onClearSeriesPlayback={titles.closeTitle}
      continueWatchingItems={watching.seriesItems}
      onPlayContinueWatching={watching.onPlayContinueWatching}
      pullRefreshing={home.pullRefreshing}
      onPullRefresh={home.onPullRefresh}
    />
  )
}

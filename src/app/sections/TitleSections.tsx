/*
 * Connects the film and series screens to the app's state. A shared hook gathers the catalog and
 * player props, and each section adds its own selection, its way to close a title and its list to
 * continue.
 */
import {useRef} from 'react'
import type {VideoSurfaceHandle} from '../../platform/video.types'
import {MovieModuleScreen} from '../../vod/MovieModuleScreen'
import {SeriesModuleScreen} from '../../vod/SeriesModuleScreen'
import type {SectionProps} from '../clientState.types'

export function MovieSection(props: SectionProps) {
  const {titles, playback} = props
  // The hook runs inside the spread, on every render; it must stay unconditional because it calls
  // useRef. Props written after the spread win over the shared ones.
  return (
    <MovieModuleScreen
      {...useTitleModule(props)}
      selectedMovieChannel={titles.selectedMovieChannel}
      onSelectMovieChannel={titles.onSelectMovieChannel}
      onClearMoviePlayback={titles.closeTitle}
      continueWatchingItems={playback.watching.movieItems}
    />
  )
}

export function SeriesSection(props: SectionProps) {
  const {client, titles, playback} = props
  const {watching} = playback
  return (
    <SeriesModuleScreen
      {...useTitleModule(props)}
      companyKey={client.companyKey}
      selectedSeriesChannel={titles.selectedSeriesChannel}
      onSelectSeriesChannel={episode => watching.playTitle('series', episode)}
      onClearSeriesPlayback={titles.closeTitle}
      continueWatchingItems={watching.seriesItems}
    />
  )
}

/** What films and series have in common: the catalog and the player. */
function useTitleModule({client, home, styles, shellCatalog, playback}: SectionProps) {
  const {controller} = playback
  const nativeVideoViewRef = useRef<VideoSurfaceHandle>(null)
  // The controller goes first, so the fields below replace any of the same name. Each section that
  // calls this gets a video ref of its own.
  return {
    ...controller,
    nativeVideoViewRef,
    playbackUrl: playback.playbackUrl,
    epgTitle: playback.epgTitle,
    volume: controller.streamVolume,
    styles,
    apiBase: client.apiBase,
    channelsCatalog: shellCatalog.catalog,
    onPlayContinueWatching: playback.watching.onPlayContinueWatching,
    pullRefreshing: home.pullRefreshing,
    onPullRefresh: home.onPullRefresh,
  }
}

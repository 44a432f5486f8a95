/*
 * Connects the film screen to the catalog, the selected film and the player, whose controller and
 * watch history both come from `playback`.
 */
import {useRef} from 'react'
import type {VideoSurfaceHandle} from '../../platform/video.types'
import {MovieModuleScreen} from '../../vod/MovieModuleScreen'
import type {SectionProps} from '../clientState.types'

export function MovieSection({client, home, styles, shellCatalog, titles, playback}: SectionProps) {
  const {controller, watching} = playback
  const nativeVideoViewRef = useRef<VideoSurfaceHandle>(null)
  // The controller's props come first, so the named ones below win where both have the same name.
  // The screen gets the whole catalog, not a list of films, but only the films among the titles to
  // continue.
  return (
    <MovieModuleScreen
      {...controller}
      playbackUrl={playback.playbackUrl}
      epgTitle={playback.epgTitle}
      volume={controller.streamVolume}
      nativeVideoViewRef={nativeVideoViewRef}
      styles={styles}
      apiBase={client.apiBase}
      channelsCatalog={shellCatalog.catalog}
      selectedMovieChannel={titles.selectedMovieChannel}
      onSelectMovieChannel={titles.onSelectMovieChannel}
      onClearMoviePlayback={titles.closeTitle}
      continueWatchingItems={watching.movieItems}
      onPlayContinueWatching={watching.onPlayContinueWatching}
      pullRefreshing={home.pullRefreshing}
      onPullRefresh={home.onPullRefresh}
    />
  )
}

import type {HomeSection} from '../home/homeSection'
import type {PlaybackController} from '../playback/playbackController.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'

export type PlaybackWiringInput = {
  homeSection: HomeSection
  /** False behind a login or gate and in preview: then the controller gets no URL at all. */
  mayPlay: boolean
  selectedMovieChannel: CatalogChannel | null
  selectedSeriesChannel: CatalogChannel | null
  playbackChannel: CatalogChannel | null
  previewChannel: CatalogChannel | null
  homeTheme: HomeTheme
  apiBase: string
  streamReconnectDelaySec: number
  networkOnline: boolean
  tvRemote: boolean
  startPositionMillis: number
}

export type PlaybackWiring = {
  controller: PlaybackController
  /** Non-empty while an entry of the open section plays. */
  playbackUrl: string
  /** Debounced stream URL of that entry, as watch progress reports it. */
  debouncedStreamUrl: string
  epgTitle: string
  /** What the live hero plays muted; empty while a channel plays. */
  livePreviewUrl: string
}

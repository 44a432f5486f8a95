export type ContentKind = 'live' | 'movie' | 'series' | 'radio'

export type PlaybackTransportMode =
  'auto' | 'direct' | 'remux' | 'raw' | 'ts-aac' | 'ts-smart' | 'ts-full' | 'hls-aac' | 'hls-full'

/** A live channel, radio station, movie or episode. Backend entries may lack any field but the first two. */
export type CatalogChannel = {
  name: string
  streamUrl: string
  tvgId?: string | null
  groupTitle?: string | null
  tvgLogo?: string | null
  logoUrl?: string | null
  /** A `ContentKind` where a parser set it; the backend may send nothing or another text. */
  streamType?: string | null
  streamReferrer?: string
  streamUserAgent?: string
  playbackTransport?: PlaybackTransportMode
  platformIncompatible?: boolean
}

export type EpgProgram = {
  /** The `tvgId` of a catalog entry, or its name when it has none. */
  channel: string
  /** YYYYMMDDhhmmss, with or without a zone. */
  start: string
  stop: string
  title: string
}

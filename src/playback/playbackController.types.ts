import type {RefObject} from 'react'
import type {View} from 'react-native'
import type {VideoPlayer} from '../platform/video.types'

/** What a stream's server wants to be told, and the transport that the operator pinned on it. */
export type StreamRequestContext = {
  streamReferrer?: string
  streamUserAgent?: string
  playbackTransport?: string
}

export type PlaybackControllerInput = {
  /** The entry's stream; empty when nothing is to play. Positions are reported for this URL. */
  playbackUrl: string
  /** Stream URL of the selected entry, before the root screen's debounce. */
  pendingStreamUrl?: string
  /** A film or an episode, whatever its URL looks like. */
  isTitle?: boolean
  catalogDurationSec?: number
  /** Where this stream begins. Held until its first picture, then sought once; a change of stream drops it. */
  startPositionMillis?: number
  /** The length that was remembered with that place. It may be wrong, so it only shows until the stream tells its own. */
  storedDurationMillis?: number
  /**
   * Plays by these URLs alone, in place of the ways that would be planned. Whoever names them also ends what the
   * backend holds open for them.
   */
  transports?: readonly string[]
  streamApiBase?: string
  playbackStreamHeaders?: StreamRequestContext
  streamReconnectDelaySec?: number
  networkOnline?: boolean
}

export type PlaybackState = {
  isPlaying: boolean
  /** As of the last change of another member. What ticks reads `positionStore`. */
  positionMillis: number
  /** 0 while unknown. */
  durationMillis: number
  hasFrame: boolean
}

export type PlaybackPosition = {
  /** The playback URL that the position was reported for; empty when closed. */
  streamUrl: string
  positionMillis: number
  durationMillis: number
  /** For `usePlaybackPosition`. */
  storedDurationMillis?: number
  /** Only now is the position the stream's own, not the one it is being brought to. */
  hasFrame: boolean
}

/** Read it with `usePlaybackPosition`. Each change is a new object. */
export type PlaybackPositionStore = {
  getSnapshot: () => PlaybackPosition
  subscribe: (listener: () => void) => () => void
}

export type PlaybackController = {
  playback: PlaybackState
  positionStore: PlaybackPositionStore
  isChannelLoading: boolean
  channelError: string
  /** The stream that was given up because it doesn't play here; empty while one may still come. */
  givenUpUrl: string
  networkRecovering: boolean
  reconnectSecondsLeft: number
  playbackCodecLabel: string
  nativePlayer: VideoPlayer
  nativeVideoFullscreen: boolean
  streamVolume: number
  /** A browser allows sound only after a press; until then `unlockWebAudio` has something to do. */
  soundBlocked: boolean
  captionsOn: boolean
  setCaptionsOn: (next: boolean | ((now: boolean) => boolean)) => void
  /** As old as `playback.positionMillis`. */
  progressRatio: number
  progressTrackW: number
  setProgressTrackW: (width: number) => void

  togglePlay: () => void
  seekBy: (millis: number) => void
  seekTo: (millis: number) => void
  setVolumeRatio: (next: number | ((now: number) => number)) => void
  toggleVolumeMute: () => void
  reloadActiveStream: () => void
  resumeNativePlayback: () => void
  terminateActiveStream: () => Promise<void>
  toggleFullscreen: () => Promise<void>
  setNativeVideoFullscreen: (active: boolean) => void
  syncFullscreenOrientation: (landscape: boolean) => Promise<void>
  exitNativeFullscreenIfActive: () => boolean

  playerHostRef: RefObject<View | null>
  webPlayerFullscreen: boolean
  exitWebFullscreenIfActive: () => boolean
  /** Answers whether there was sound to unlock. Call it from a press. */
  unlockWebAudio: () => boolean
  applyWebVideoVolume: () => void
  syncWebPlaybackState: () => void
  canBoostStreamQuality: boolean
  boostStreamQuality: () => void
  setStreamQualityOption: (id: string) => void
  streamQualityLabel: string
  streamQualityOptions: string[]
}

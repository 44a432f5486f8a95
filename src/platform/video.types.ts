import type {ReactNode, Ref} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

/** Who plays a source in a browser. Devices play everything with their own player and ignore it. */
export type WebVideoEngine = 'vod' | 'hls-native' | 'hls-js' | 'mpegts'

export type VideoSource = {
  uri: string
  /** Devices only: a browser sends no headers of our choice. */
  headers?: Record<string, string>
  contentType?: 'hls' | 'progressive'
  /** Browsers only. Without it the content type decides. */
  webEngine?: WebVideoEngine
}

export type VideoBufferOptions = {
  /** Seconds. */
  preferredForwardBufferDuration?: number
  /** Seconds that must be buffered before playback starts. */
  minBufferForPlayback?: number
  /** Seconds that must be buffered before playback goes on after a stall. */
  minBufferForPlaybackAfterRebuffer?: number
  waitsToMinimizeStalling?: boolean
  prioritizeTimeOverSizeThreshold?: boolean
  maxBufferBytes?: number
}

export type VideoStatus = 'idle' | 'loading' | 'readyToPlay' | 'error'

export type VideoEvents = {
  playingChange: {isPlaying: boolean}
  statusChange: {status: VideoStatus; error?: {message: string}}
  /** The source is open: its duration and tracks are known. */
  sourceLoad: {duration: number}
  /** The first picture of the current source is on screen; a radio stream sends it with its first sound. */
  firstFrame: object
  /** The browser allows sound only after a press: the stream plays muted until then. */
  soundBlockedChange: {soundBlocked: boolean}
}

/**
 * One player for devices, browsers and tests. All events are about the current source: what an older one still
 * had to say is dropped.
 */
export interface VideoPlayer {
  /** True only while time moves on: not paused, enough data, not waiting. A frozen stream is not playing. */
  readonly playing: boolean
  readonly status: VideoStatus
  /** Seconds; setting it seeks. */
  currentTime: number
  /** Seconds; 0 while unknown and for live streams. */
  readonly duration: number
  /** The point in seconds up to which the stream is loaded; -1 or 0 while nothing is. */
  readonly bufferedPosition: number
  readonly hasFirstFrame: boolean
  readonly soundBlocked: boolean
  /** 0 to 1. */
  volume: number
  muted: boolean
  playbackRate: number
  bufferOptions: VideoBufferOptions
  keepScreenOnWhilePlaying: boolean
  staysActiveInBackground: boolean

  play(): void
  pause(): void
  /** Call it within a press: brings back the sound that the browser held. Answers whether it was held. */
  unlockSound(): boolean
  /**
   * Ends the old source with all its downloads and opens the new one, or none. Resolves once the new source is
   * handed over, which is before it plays; whether it opens is told by the events.
   */
  replaceAsync(source: VideoSource | null): Promise<void>
  /** Answers the function that ends the listening. */
  listen<Name extends keyof VideoEvents>(
    event: Name,
    handler: (payload: VideoEvents[Name]) => void,
  ): () => void
  /** Ends everything; the player can't be used again. */
  release(): void
}

export type CreateVideoPlayer = () => VideoPlayer

export type VideoFit = 'contain' | 'cover' | 'fill'

export type VideoSurfaceHandle = {
  /** The view's own fullscreen; refused unless `fullscreenEnabled`. */
  enterFullscreen(): Promise<void>
  exitFullscreen(): Promise<void>
}

export type VideoSurfaceProps = {
  player: VideoPlayer
  ref?: Ref<VideoSurfaceHandle>
  style?: StyleProp<ViewStyle>
  contentFit?: VideoFit
  fullscreenEnabled?: boolean
  onFullscreenEnter?: () => void
  onFullscreenExit?: () => void
  pointerEvents?: ViewStyle['pointerEvents']
  /** Android: the kind of surface that the picture is drawn on. */
  surfaceType?: 'textureView' | 'surfaceView'
}

/** Shows the player's picture. A player has one surface at a time: the latest one drawn. */
export type VideoSurface = (props: VideoSurfaceProps) => ReactNode

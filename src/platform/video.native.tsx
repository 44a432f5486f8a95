import {createVideoPlayer as createExpoPlayer, type VideoPlayer as ExpoPlayer, VideoView} from 'expo-video'
import type {Ref} from 'react'
import {os} from './device'
import type {
  CreateVideoPlayer,
  VideoBufferOptions,
  VideoEvents,
  VideoPlayer,
  VideoSource,
  VideoSurface as VideoSurfaceType,
} from './video.types'
import {VideoEventHub} from './videoEventHub'

class NativeVideoPlayer implements VideoPlayer {
  readonly expo: ExpoPlayer = createExpoPlayer(null)
  readonly soundBlocked = false
  hasFirstFrame = false

  #events = new VideoEventHub()
  #source: VideoSource | null = null
  #replacements = 0
  #hasPicture = true
  #lastHandover: Promise<void> = Promise.resolve()

  constructor() {
    this.expo.addListener('statusChange', ({status, error}) => {
      // The old source's last words, an error among them, still arrive while it is being replaced.
      if (this.#replacements || (error && this.#openAsHlsList(error.message))) return
      this.#events.emit('statusChange', error ? {status, error} : {status})
    })
    this.expo.addListener('playingChange', ({isPlaying}) => {
      this.#events.emit('playingChange', {isPlaying})
      if (isPlaying && !this.#hasPicture) this.showFirstFrame()
    })
    this.expo.addListener('sourceLoad', ({duration, availableVideoTracks}) => {
      this.#hasPicture = availableVideoTracks.length > 0
      this.#events.emit('sourceLoad', {duration: this.#toLength(duration)})
    })
  }

  get playing() {
    return this.expo.playing
  }

  get status() {
    return this.expo.status
  }

  get currentTime() {
    return this.expo.currentTime
  }

  set currentTime(seconds: number) {
    this.expo.currentTime = seconds
  }

  get duration() {
    return this.#toLength(this.expo.duration)
  }

  /**
   * Of a live stream the platform tells the length of its window, whose end looks like a film's; Android's unknown
   * length is a huge negative one.
   */
  #toLength(seconds: number) {
    return this.expo.isLive ? 0 : Math.max(0, seconds)
  }

  get bufferedPosition() {
    return this.expo.bufferedPosition
  }

  get volume() {
    return this.expo.volume
  }

  set volume(volume: number) {
    // On Android two volumes on their way at once call each other back for ever. Reading the time waits for the first.
    void this.expo.currentTime
    this.expo.volume = volume
  }

  get muted() {
    return this.expo.muted
  }

  set muted(muted: boolean) {
    this.expo.muted = muted
  }

  get playbackRate() {
    return this.expo.playbackRate
  }

  set playbackRate(rate: number) {
    this.expo.playbackRate = rate
  }

  get bufferOptions() {
    return this.expo.bufferOptions as VideoBufferOptions
  }

  set bufferOptions(options: VideoBufferOptions) {
    this.expo.bufferOptions = options
  }

  get keepScreenOnWhilePlaying() {
    return this.expo.keepScreenOnWhilePlaying
  }

  set keepScreenOnWhilePlaying(keep: boolean) {
    this.expo.keepScreenOnWhilePlaying = keep
  }

  get staysActiveInBackground() {
    return this.expo.staysActiveInBackground
  }

  set staysActiveInBackground(stays: boolean) {
    this.expo.staysActiveInBackground = stays
  }

  play() {
    this.expo.play()
  }

  pause() {
    this.expo.pause()
  }

  unlockSound() {
    return false
  }

  async replaceAsync(source: VideoSource | null) {
    this.#source = source
    this.hasFirstFrame = false
    this.#hasPicture = true
    const handover = this.#handOver(source)
    if (source && os === 'ios') {
      // It ends only when the server has answered, or with the next change: a dead channel must not hold that up.
      this.#lastHandover = handover.catch(() => {})
      return
    }
    await handover
    await this.#lastHandover
  }

  /** Android looks for an HLS list only where the address names one. It goes on playing if it was told to. */
  #openAsHlsList(message: string) {
    const source = this.#source
    const isUnknown = /none of the available extractors/i.test(message)
    if (!isUnknown || !source || source.contentType === 'hls') return false
    void this.replaceAsync({...source, contentType: 'hls'}).catch(() => {})
    return true
  }

  async #handOver(source: VideoSource | null) {
    this.#replacements += 1
    const statusBefore = this.expo.status
    try {
      await this.expo.replaceAsync(
        source && {uri: source.uri, headers: source.headers, contentType: source.contentType},
      )
    } finally {
      this.#replacements -= 1
    }
    const {status} = this.expo
    if (!this.#replacements && status !== statusBefore) this.#events.emit('statusChange', {status})
  }

  listen<Name extends keyof VideoEvents>(event: Name, handler: (payload: VideoEvents[Name]) => void) {
    return this.#events.listen(event, handler)
  }

  showFirstFrame() {
    // The old source's picture may still be on its way here when a new one is handed over.
    if (this.hasFirstFrame || this.#replacements) return
    this.hasFirstFrame = true
    this.#events.emit('firstFrame', {})
  }

  release() {
    this.#events.clear()
    this.expo.release()
  }
}

export const createVideoPlayer: CreateVideoPlayer = () => new NativeVideoPlayer()

export const VideoSurface: VideoSurfaceType = ({
  player,
  ref,
  style,
  contentFit = 'contain',
  fullscreenEnabled = false,
  onFullscreenEnter,
  onFullscreenExit,
  pointerEvents,
  surfaceType,
}) => {
  const own = player as NativeVideoPlayer
  return (
    <VideoView
      ref={ref as Ref<VideoView>}
      player={own.expo}
      style={style}
      contentFit={contentFit}
      nativeControls={false}
      allowsPictureInPicture={false}
      fullscreenOptions={{enable: fullscreenEnabled}}
      onFullscreenEnter={onFullscreenEnter}
      onFullscreenExit={onFullscreenExit}
      onFirstFrameRender={() => own.showFirstFrame()}
      surfaceType={surfaceType}
      pointerEvents={pointerEvents}
      focusable={false}
      accessible={false}
      importantForAccessibility="no"
    />
  )
}

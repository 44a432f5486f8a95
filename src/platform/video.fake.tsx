import {View} from 'react-native'
import type {
  VideoBufferOptions,
  VideoEvents,
  VideoPlayer,
  VideoSource,
  VideoStatus,
  VideoSurface as VideoSurfaceType,
} from './video.types'
import {VideoEventHub} from './videoEventHub'

/** What a fake stream does once it is opened. */
export type FakeStream = {
  /** Time until it is ready; Infinity for one that never answers. */
  loadMs?: number
  /** Fails with this message in place of getting ready. */
  error?: string
  /** Seconds; 0 for a live stream. */
  duration?: number
  /** `replaceAsync` itself rejects with this message. */
  refuse?: string
}

/** All players made and not yet released, oldest first. */
export const fakePlayers: FakeVideoPlayer[] = []

/** What each address plays; tests replace it. */
export const fakeStreams: {open: (source: VideoSource) => FakeStream} = {open: () => ({})}

/**
 * A player whose clock is `Date.now()` and `setTimeout`: under Jest's fake timers,
 * `jest.advanceTimersByTime(ms)` moves it together with everything else.
 */
export class FakeVideoPlayer implements VideoPlayer {
  status: VideoStatus = 'idle'
  duration = 0
  hasFirstFrame = false
  soundBlocked = false
  volume = 1
  muted = false
  playbackRate = 1
  bufferOptions: VideoBufferOptions = {}
  keepScreenOnWhilePlaying = true
  staysActiveInBackground = false
  released = false

  /** Each source handed over, null for a cleared one. */
  readonly sources: (VideoSource | null)[] = []
  source: VideoSource | null = null
  wantsToPlay = false

  #position = 0
  #movingSince: number | undefined
  #loading: ReturnType<typeof setTimeout> | undefined
  #events = new VideoEventHub()

  constructor() {
    fakePlayers.push(this)
  }

  get playing() {
    const ended = this.duration > 0 && this.currentTime >= this.duration
    return this.#movingSince !== undefined && !ended
  }

  get currentTime() {
    const moved =
      this.#movingSince === undefined ? 0 : ((Date.now() - this.#movingSince) / 1000) * this.playbackRate
    const position = this.#position + moved
    return this.duration > 0 ? Math.min(position, this.duration) : position
  }

  set currentTime(seconds: number) {
    this.#position = seconds
    if (this.#movingSince !== undefined) this.#movingSince = Date.now()
  }

  get bufferedPosition() {
    return this.source ? this.currentTime + (this.status === 'readyToPlay' ? 10 : 0) : 0
  }

  get listenerCount() {
    return this.#events.size
  }

  play() {
    this.wantsToPlay = true
    this.#move()
  }

  pause() {
    this.wantsToPlay = false
    this.#move()
  }

  unlockSound() {
    const wasBlocked = this.soundBlocked
    this.blockSound(false)
    return wasBlocked
  }

  blockSound(soundBlocked: boolean) {
    if (soundBlocked === this.soundBlocked) return
    this.soundBlocked = soundBlocked
    this.#events.emit('soundBlockedChange', {soundBlocked})
  }

  async replaceAsync(source: VideoSource | null) {
    if (this.released) throw new Error('The player was released')
    clearTimeout(this.#loading)
    this.status = 'idle'
    this.#move()
    this.#position = 0
    this.duration = 0
    this.hasFirstFrame = false
    this.source = source
    this.sources.push(source)
    if (!source) return this.#setStatus('idle')

    const stream = fakeStreams.open(source)
    if (stream.refuse) throw new Error(stream.refuse)
    this.#setStatus('loading')
    const {loadMs = 200} = stream
    if (!Number.isFinite(loadMs)) return
    this.#loading = setTimeout(() => {
      if (stream.error) return this.fail(stream.error)
      this.duration = stream.duration ?? 0
      this.#setStatus('readyToPlay')
      this.#events.emit('sourceLoad', {duration: this.duration})
      this.#move()
      this.hasFirstFrame = true
      this.#events.emit('firstFrame', {})
    }, loadMs)
  }

  /** The current stream breaks. */
  fail(message: string) {
    clearTimeout(this.#loading)
    this.status = 'error'
    this.#move()
    this.#events.emit('statusChange', {status: 'error', error: {message}})
  }

  /** No more data comes: time stands still, without an error. */
  freeze() {
    this.#setStatus('loading')
    this.#move()
  }

  /** Data come again. */
  thaw() {
    this.#setStatus('readyToPlay')
    this.#move()
  }

  listen<Name extends keyof VideoEvents>(event: Name, handler: (payload: VideoEvents[Name]) => void) {
    return this.#events.listen(event, handler)
  }

  release() {
    clearTimeout(this.#loading)
    this.status = 'idle'
    this.#move()
    this.released = true
    this.#events.clear()
    const at = fakePlayers.indexOf(this)
    if (at >= 0) fakePlayers.splice(at, 1)
  }

  #move() {
    const moves = this.wantsToPlay && this.status === 'readyToPlay'
    if (moves === (this.#movingSince !== undefined)) return
    if (moves) {
      this.#movingSince = Date.now()
    } else {
      this.#position = this.currentTime
      this.#movingSince = undefined
    }
    this.#events.emit('playingChange', {isPlaying: moves})
  }

  #setStatus(status: VideoStatus) {
    this.status = status
    this.#events.emit('statusChange', {status})
  }
}

export const createVideoPlayer = () => new FakeVideoPlayer()

export const VideoSurface: VideoSurfaceType = ({style, pointerEvents}) => (
  <View testID="video-surface" style={style} pointerEvents={pointerEvents} />
)

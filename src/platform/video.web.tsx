import {useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'
import {attachWebHlsPlayer, preloadWebHlsPlayer} from './attachWebHlsPlayer'
import {readMediaSource} from './readMediaSource'
import {recognizeHlsList} from './recognizeHlsList'
import type {
  CreateVideoPlayer,
  VideoEvents,
  VideoPlayer,
  VideoSource,
  VideoStatus,
  VideoSurface as VideoSurfaceType,
  WebVideoEngine,
} from './video.types'
import {VideoEventHub} from './videoEventHub'
import type {WebEngineFailure} from './webEngine.types'
import {
  attachWebMpegtsPlayer,
  preloadWebMpegtsPlayer,
  resetWebVideoElement,
  webVideoHasRenderableFrame,
} from './webMpegtsPlayer'
import {applyWebVideoWantedVolume, playWebVideoPreferAudio, unmuteWebVideo} from './webVideoVolume'

const mediaEvents = [
  'loadedmetadata',
  'loadeddata',
  'canplay',
  'play',
  'playing',
  'pause',
  'waiting',
  'seeking',
  'seeked',
  'ended',
  'emptied',
  'timeupdate',
] as const

const UNSUPPORTED = 'Unsupported format'
const HLS_LIST = 'Unsupported format (an HLS list)'

const presses = ['pointerup', 'touchend', 'keydown'] as const

/** One opened source. Whatever comes late asks whether it is still the player's. */
type Opening = {
  source: VideoSource
  endEngine: () => void
  playsPlain?: boolean
  isSecondTry?: boolean
  /** Why a script player gave up before the plain element got its turn. */
  failure?: string
}

class WebVideoPlayer implements VideoPlayer {
  readonly element = document.createElement('video')
  bufferOptions = {}
  keepScreenOnWhilePlaying = true
  staysActiveInBackground = false

  playing = false
  status: VideoStatus = 'idle'
  hasFirstFrame = false
  soundBlocked = false

  #volume = 1
  #muted = false
  #wantsToPlay = false
  #opening: Opening | undefined
  #hasFailed = false
  #hasSourceLoaded = false
  #events = new VideoEventHub()
  #listening = new AbortController()

  constructor() {
    this.element.playsInline = true
    this.element.preload = 'auto'
    this.element.disablePictureInPicture = true
    this.element.tabIndex = -1
    for (const event of mediaEvents) this.#listen(this.element, event, () => this.#refresh())
    this.#listen(this.element, 'error', () => void this.#onElementError())
    // A browser that reads the stream by itself shows the subtitles that this or the viewer's system prefers.
    const {textTracks} = this.element
    for (const event of ['addtrack', 'change']) {
      this.#listen(textTracks, event, () => hideTextTracks(textTracks))
    }
    for (const press of presses)
      this.#listen(window, press, () => this.#onPress(), {capture: true, passive: true})
  }

  /** Until its end. Browsers up to Chromium 89 don't know the `signal` that does it by itself. */
  #listen(target: EventTarget, event: string, handler: () => void, options?: AddEventListenerOptions) {
    target.addEventListener(event, handler, options)
    this.#listening.signal.addEventListener('abort', () =>
      target.removeEventListener(event, handler, options),
    )
  }

  get currentTime() {
    return this.element.currentTime
  }

  set currentTime(seconds) {
    if (Number.isFinite(seconds)) this.element.currentTime = Math.max(0, seconds)
  }

  get duration() {
    const {duration} = this.element
    return Number.isFinite(duration) ? duration : 0
  }

  get bufferedPosition() {
    const {buffered, currentTime} = this.element
    for (let range = 0; range < buffered.length; range++) {
      if (buffered.start(range) <= currentTime + 0.1 && currentTime <= buffered.end(range))
        return buffered.end(range)
    }
    return 0
  }

  get volume() {
    return this.#volume
  }

  set volume(volume) {
    this.#volume = volume
    this.#applyVolume()
  }

  get muted() {
    return this.#muted
  }

  set muted(muted) {
    this.#muted = muted
    this.#applyVolume()
  }

  get playbackRate() {
    return this.element.playbackRate
  }

  set playbackRate(rate) {
    // A new source goes back to the default rate.
    this.element.defaultPlaybackRate = rate
    this.element.playbackRate = rate
  }

  play() {
    this.#wantsToPlay = true
    if (this.#opening && this.element.paused && !this.#hasFailed) void this.#start(this.#opening)
  }

  pause() {
    this.#wantsToPlay = false
    this.element.pause()
  }

  unlockSound() {
    if (!this.soundBlocked) return false
    this.#setSoundBlocked(false)
    unmuteWebVideo(this.element, this.#wantedLevel)
    return true
  }

  async replaceAsync(source: VideoSource | null) {
    this.#close()
    if (!source) return
    const opening: Opening = {source, endEngine: () => {}}
    this.#opening = opening
    this.#refresh()
    await this.#open(opening, source.webEngine ?? (source.contentType === 'hls' ? 'hls-js' : 'vod'))
  }

  listen<Name extends keyof VideoEvents>(event: Name, handler: (payload: VideoEvents[Name]) => void) {
    return this.#events.listen(event, handler)
  }

  release() {
    this.#wantsToPlay = false
    this.#events.clear()
    this.#listening.abort()
    this.#close()
    this.element.remove()
  }

  get #wantedLevel() {
    return this.#muted ? 0 : this.#volume
  }

  #close() {
    const opening = this.#opening
    this.#opening = undefined
    this.#hasFailed = false
    this.#hasSourceLoaded = false
    this.hasFirstFrame = false
    opening?.endEngine()
    resetWebVideoElement(this.element)
    this.#refresh()
  }

  async #open(opening: Opening, engine: WebVideoEngine) {
    const {uri} = opening.source
    const isWanted = () => opening === this.#opening
    const options = {
      buffer: this.bufferOptions,
      isWanted,
      onFailure: (failure: WebEngineFailure) => isWanted() && this.#onEngineFailure(opening, failure),
      onAttached: () => isWanted() && this.#wantsToPlay && this.play(),
    }
    // Where no script may feed it, the element plays by itself whatever it can.
    const isScripted = (engine === 'hls-js' || engine === 'mpegts') && !!readMediaSource()
    opening.playsPlain = !isScripted
    if (isScripted) {
      const attach = engine === 'hls-js' ? attachWebHlsPlayer : attachWebMpegtsPlayer
      const player = await attach(this.element, uri, options)
      if (!isWanted()) return player?.destroy()
      opening.endEngine = () => player?.destroy()
    } else this.element.src = uri
    if (isWanted() && this.#wantsToPlay) void this.#start(opening)
  }

  #onEngineFailure(opening: Opening, {message, nextEngine}: WebEngineFailure) {
    if (!nextEngine) return this.#fail(message)
    opening.failure = message
    this.#openWith(opening, nextEngine)
  }

  /** The same source has another player's turn. */
  #openWith(opening: Opening, engine: WebVideoEngine) {
    opening.endEngine()
    opening.endEngine = () => {}
    resetWebVideoElement(this.element)
    this.#open(opening, engine).catch(
      (error: Error) => opening === this.#opening && this.#fail(error.message),
    )
  }

  async #onElementError() {
    const opening = this.#opening
    const code = this.element.error?.code
    // Script players tell their own failures, and an error may arrive after its source was replaced.
    if (!opening?.playsPlain || !code) return
    const message = opening.failure ?? (await describeElementError(code, opening.source.uri))
    if (opening !== this.#opening) return
    const isList = message === HLS_LIST
    if ((message !== UNSUPPORTED && !isList) || opening.isSecondTry) return this.#fail(message)
    // Its server may have let in the question why, but not the film a moment before.
    opening.isSecondTry = true
    this.#openWith(opening, isList ? 'hls-js' : 'vod')
  }

  /** Leaves the element as it is: whoever opens the stream again asks where it stood. */
  #fail(message: string) {
    this.#hasFailed = true
    this.element.pause()
    this.#refresh(message)
  }

  /** Reads the element anew: its events come late and may tell of an older source. */
  #refresh(errorMessage?: string) {
    const {readyState, currentTime, paused, ended} = this.element
    const {HAVE_METADATA, HAVE_CURRENT_DATA, HAVE_FUTURE_DATA} = this.element
    // After a seek WebKit on Linux may never tell of more, though the film runs.
    const isBuffered = readyState === HAVE_CURRENT_DATA && this.bufferedPosition > currentTime + 1
    const hasData = (readyState >= HAVE_FUTURE_DATA || isBuffered) && !this.#hasFailed

    const status = this.#hasFailed
      ? 'error'
      : !this.#opening || ended
        ? 'idle'
        : hasData
          ? 'readyToPlay'
          : 'loading'
    if (status !== this.status) {
      this.status = status
      this.#events.emit('statusChange', errorMessage ? {status, error: {message: errorMessage}} : {status})
    }
    if (this.#opening && !this.#hasSourceLoaded && readyState >= HAVE_METADATA) {
      this.#hasSourceLoaded = true
      this.#events.emit('sourceLoad', {duration: this.duration})
    }
    if (
      this.#opening &&
      !this.#hasFailed &&
      !this.hasFirstFrame &&
      webVideoHasRenderableFrame(this.element)
    ) {
      this.hasFirstFrame = true
      this.#events.emit('firstFrame', {})
    }
    const playing = hasData && !paused && !ended
    if (playing !== this.playing) {
      this.playing = playing
      this.#events.emit('playingChange', {isPlaying: playing})
    }
  }

  async #start(opening: Opening) {
    // Until a press the browser would stop a muted stream that we try to give its sound.
    const level = this.soundBlocked ? 0 : this.#wantedLevel
    const {needsUnmute} = await playWebVideoPreferAudio(this.element, level)
    if (opening === this.#opening && needsUnmute) this.#setSoundBlocked(true)
  }

  #applyVolume() {
    if (this.#wantedLevel <= 0.001) this.#setSoundBlocked(false)
    if (!this.soundBlocked) applyWebVideoWantedVolume(this.element, this.#wantedLevel)
  }

  #onPress() {
    if (this.soundBlocked && navigator.userActivation?.isActive !== false) this.unlockSound()
  }

  #setSoundBlocked(soundBlocked: boolean) {
    if (soundBlocked === this.soundBlocked) return
    this.soundBlocked = soundBlocked
    this.#events.emit('soundBlockedChange', {soundBlocked})
  }
}

function hideTextTracks(tracks: TextTrackList) {
  for (const track of Array.from(tracks)) {
    if (track.mode === 'showing') track.mode = 'disabled'
  }
}

/** The element says "format error" of a missing file too, so the server is asked once more. */
async function describeElementError(code: number, uri: string) {
  if (code === MediaError.MEDIA_ERR_DECODE) return 'Decoder error'
  if (code === MediaError.MEDIA_ERR_NETWORK) return 'Connection reset'
  const asking = new AbortController()
  try {
    const {status, body} = await fetch(uri, {signal: asking.signal, headers: {Range: 'bytes=0-99'}})
    if (status >= 400) return `Response code: ${status}`
    return (await isHlsList(body)) ? HLS_LIST : UNSUPPORTED
  } catch {
    return 'Failed to connect, or unsupported format'
  } finally {
    asking.abort()
  }
}

async function isHlsList(body: Response['body']) {
  const recognize = recognizeHlsList()
  const {value} = (await body?.getReader().read()) ?? {}
  return !!value && recognize(value)
}

export const createVideoPlayer: CreateVideoPlayer = () => {
  passOnMediaKeys()
  preloadWebHlsPlayer()
  preloadWebMpegtsPlayer()
  return new WebVideoPlayer()
}

/** Left alone, the browser pauses the element at such a key, which looks like a stream that broke. */
function passOnMediaKeys() {
  for (const [action, key] of [['play', 'MediaPlay'] as const, ['pause', 'MediaPause'] as const]) {
    navigator.mediaSession?.setActionHandler(action, () => {
      for (const type of ['keydown', 'keyup']) {
        document.body.dispatchEvent(new KeyboardEvent(type, {key, bubbles: true, cancelable: true}))
      }
    })
  }
}

/** An element taken off the page stops playing. Without a surface it waits here. */
function parkElement(element: HTMLVideoElement) {
  let parking = document.getElementById('parked-videos')
  if (!parking) {
    parking = document.createElement('div')
    parking.id = 'parked-videos'
    parking.hidden = true
    document.body.append(parking)
  }
  parking.append(element)
}

export const VideoSurface: VideoSurfaceType = ({
  player,
  ref,
  style,
  contentFit = 'contain',
  fullscreenEnabled,
  onFullscreenEnter,
  onFullscreenExit,
  pointerEvents,
}) => {
  const hostRef = useRef<View>(null)
  const {element} = player as WebVideoPlayer

  useLayoutEffect(() => {
    const host = hostRef.current as unknown as HTMLElement
    host.append(element)
    return () => {
      if (element.parentNode === host) parkElement(element)
    }
  }, [element])

  useLayoutEffect(() => {
    Object.assign(element.style, {display: 'block', width: '100%', height: '100%', objectFit: contentFit})
  }, [element, contentFit])

  useImperativeHandle(ref, () => ({
    enterFullscreen: async () => {
      if (fullscreenEnabled) await element.requestFullscreen()
    },
    exitFullscreen: async () => {
      if (document.fullscreenElement === element) await document.exitFullscreen()
    },
  }))

  const onFullscreenChange = useEffectEvent(() => {
    if (document.fullscreenElement === element) onFullscreenEnter?.()
    else onFullscreenExit?.()
  })
  useEffect(() => {
    const onChange = () => onFullscreenChange()
    element.addEventListener('fullscreenchange', onChange)
    return () => element.removeEventListener('fullscreenchange', onChange)
  }, [element])

  return <View ref={hostRef} style={style} pointerEvents={pointerEvents} aria-hidden />
}

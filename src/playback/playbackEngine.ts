import {isXtreamLiveUrl} from '../catalog/streamUrls'
import {isSingleTransportAuditEnabled} from '../config/appEnvironment'
import {log} from '../config/log'
import {type PerfMark, perfBegin, perfEnd, perfEvent} from '../config/perfMarks'
import {listenToForeground, listenToPageReturn} from '../platform/appState'
import {isBrowser} from '../platform/device'
import {platformName} from '../platform/platformName'
import type {VideoPlayer} from '../platform/video.types'
import {atomicReplaceNativeSource, releaseAllStreamConnectionLingers} from './atomicReplaceNativeSource'
import {buildNativeVideoSource} from './buildNativeVideoSource'
import {buildTransportChain} from './buildTransportChain'
import {endStreamSession, wait} from './endStreamSession'
import {fetchVodDurationFromProxy} from './fetchVodDurationFromProxy'
import {askAgainAfterMs} from './loadTimeouts'
import {isKeptFromPage, needsRequestHeaders} from './needsProxy'
import {
  hasEnded,
  idlePlayback,
  isLoading,
  isOpen,
  isVod,
  nextPlayback,
  type OpenedStream,
  type Playback,
  type PlaybackEffect,
  type PlaybackEvent,
  type PlayerReading,
  readGivenUpUrl,
  resolveLoadDeadline,
} from './nextPlayback'
import {describeTransportStep, notePlayback, noteTransport} from './notePlayback'
import type {PlaybackControllerInput, PlaybackPosition, PlaybackState} from './playbackController.types'
import {classifyPlaybackError, readErrorText} from './playbackErrors'
import {extractUpstreamFromPlaybackUrl} from './playbackUpstream'
import {isProxyUrl, isStreamProxyUrl, playbackUrlLooksLikeVodHlsRemux} from './playbackUrlKinds'
import {probeReconnect} from './probeReconnect'
import {requestBackendStreamTermination} from './requestBackendStreamTermination'
import {stripStreamStartParam} from './streamProxyUrl'
import {
  forgetWinningTransport,
  rememberWinningTransport,
  resolveCachedTransportIndex,
} from './winningTransports'

export type PlaybackView = {
  playback: PlaybackState
  url: string
  isLoading: boolean
  isRecovering: boolean
  error: string
  givenUpUrl: string
  secondsLeft: number
  volume: number
  soundBlocked: boolean
}

/** Something under way for as long as the state wants it. */
type Task = {key: string; start: () => () => void}

const after = (key: string, ms: number, run: () => void): Task => ({
  key,
  start: () => {
    const timer = setTimeout(run, ms)
    return () => clearTimeout(timer)
  },
})

const every = (key: string, ms: number, run: () => void): Task => ({
  key,
  start: () => {
    const timer = setInterval(run, ms)
    return () => clearInterval(timer)
  },
})

/** Carries out what `nextPlayback` decides, on one player. */
export class PlaybackEngine {
  readonly player: VideoPlayer
  #state = idlePlayback
  #input: PlaybackControllerInput = {playbackUrl: ''}
  #chain = {key: '', urls: [] as string[], startIndex: 0}
  #tasks = new Map<string, () => void>()
  #listeners = new Set<() => void>()
  #view: PlaybackView
  #position: PlaybackPosition = {streamUrl: '', positionMillis: 0, durationMillis: 0, hasFrame: false}
  #volume = 1
  #lastAudibleVolume = 0.75
  #sessionEnd: Promise<unknown> = Promise.resolve()
  #closing: Promise<unknown> = Promise.resolve()
  #mark: PerfMark | null = null
  #isRunning = false
  #isHidden = false
  #onClose = () => {}

  constructor(player: VideoPlayer) {
    this.player = player
    player.keepScreenOnWhilePlaying = true
    player.staysActiveInBackground = false
    this.#view = this.#readView()
  }

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }
  getView = () => this.#view
  getPosition = () => this.#position
  positionStore = {subscribe: this.subscribe, getSnapshot: this.getPosition}

  /** Answers the function that ends everything. */
  start(onClose: () => void) {
    this.#isRunning = true
    this.#onClose = onClose
    this.#state = {...idlePlayback, generation: this.#state.generation}
    const {player} = this
    const stops = [
      player.listen('playingChange', ({isPlaying}) => this.#onPlayingChange(isPlaying)),
      player.listen('statusChange', ({status, error}) => {
        if (status === 'error') this.#takeError(error)
        else this.syncNow()
      }),
      player.listen('sourceLoad', () => {
        const {isPausedByViewer, isAway} = this.#state
        if (isOpen(this.#state) && !player.playing && !isPausedByViewer && !isAway) player.play()
        this.syncNow()
      }),
      player.listen('firstFrame', this.syncNow),
      player.listen('soundBlockedChange', () => this.#publish()),
      listenToForeground(isForeground => this.#onForeground(isForeground)),
      listenToPageReturn(this.#openAgain),
    ]
    return () => {
      this.#isRunning = false
      this.send({type: 'close'})
      for (const stop of stops) stop()
      // A tree that is only remounted starts again before this runs.
      queueMicrotask(() => {
        if (!this.#isRunning) player.release()
      })
    }
  }

  setInput(input: PlaybackControllerInput) {
    this.#input = input
    this.#plan()
  }

  reload = () => this.send({type: 'reload', byViewer: true})
  /** Hands the stream to the player anew, for a surface that lost its picture. */
  resume = () => {
    if (this.#state.phase === 'playing' && !this.#state.isPausedByViewer)
      this.send({type: 'reload', byViewer: false})
  }
  close = async () => {
    this.send({type: 'close'})
    await this.#closing
  }
  togglePlay = () => this.send({type: 'togglePlay', reading: readPlayer(this.player), now: performance.now()})
  /** For a change of the screen that stopped the picture. A film that is over would begin anew. */
  ensurePlaying = () => {
    const reading = readPlayer(this.player)
    const {phase, isPausedByViewer} = this.#state
    const mayPlay = phase === 'playing' && !isPausedByViewer && !hasEnded(this.#state, reading)
    if (mayPlay && !reading.playing) this.player.play()
  }
  seekTo = (millis: number) =>
    this.send({type: 'seek', millis, reading: readPlayer(this.player), now: performance.now()})
  seekBy = (millis: number) => this.seekTo(this.#state.placeSec * 1000 + (Number(millis) || 0))

  setVolume = (next: number | ((now: number) => number)) => {
    const asked = Number(typeof next === 'function' ? next(this.#volume) : next) || 0
    this.#volume = Math.min(1, Math.max(0, asked))
    if (this.#volume > 0.001) this.#lastAudibleVolume = this.#volume
    this.applyVolume()
    this.#publish()
  }
  toggleMute = () => {
    const isMuted = this.#volume <= 0.001
    if (!isMuted) this.#lastAudibleVolume = this.#volume
    this.setVolume(isMuted ? this.#lastAudibleVolume : 0)
  }
  unlockSound = () => this.player.unlockSound()

  send(event: PlaybackEvent) {
    const before = this.#state
    const [state, ...effects] = nextPlayback(before, event)
    if (state === before && effects.length === 0) return
    this.#state = state
    this.#keepTasks()
    for (const effect of effects) this.#carryOut(effect, before)
    if (state.isBackendReachable !== before.isBackendReachable) {
      if (!state.isBackendReachable)
        notePlayback('backend /stream no alcanzable → directo primero', {url: before.url})
      this.#plan()
    }
    this.#publish()
  }

  #plan() {
    const input = this.#input
    const streamUrl = input.playbackUrl.trim()
    const {isBackendReachable} = this.#state
    const {transports, streamApiBase, playbackStreamHeaders} = input
    const key = JSON.stringify([
      streamUrl,
      transports,
      streamApiBase,
      playbackStreamHeaders,
      isBackendReachable,
    ])
    if (key !== this.#chain.key) {
      const plan = () => (streamUrl ? buildTransportChain(streamUrl, input, isBackendReachable) : [])
      const urls = transports ? [...transports] : plan()
      this.#chain = {key, urls, startIndex: transports ? 0 : resolveCachedTransportIndex(streamUrl, urls)}
      noteTransport('cadena', {
        steps: urls.map((url, index) => describeTransportStep(url, index, urls.length)),
      })
    }
    const {urls, startIndex} = this.#chain
    this.send({
      type: 'request',
      now: performance.now(),
      request: {
        streamUrl,
        chain: urls,
        startIndex,
        startSec: (input.startPositionMillis ?? 0) / 1000,
        durationSec: Number(input.catalogDurationSec) || 0,
        reconnectDelaySec: input.streamReconnectDelaySec ?? 30,
        isOnline: input.networkOnline ?? true,
        walksChain: !isSingleTransportAuditEnabled(),
        mayBeRefused: needsRequestHeaders(streamUrl, playbackStreamHeaders),
        isKeptFromPage: isKeptFromPage(streamUrl) && !urls.some(isProxyUrl),
        isTitle: Boolean(input.isTitle) && !isXtreamLiveUrl(streamUrl),
      },
    })
  }

  syncNow = () => {
    if (!isOpen(this.#state)) return
    this.send({type: 'reading', reading: readPlayer(this.player), now: performance.now()})
  }

  #carryOut(effect: PlaybackEffect, before: Playback) {
    const {player} = this
    switch (effect.type) {
      case 'open':
        return void this.#open(effect)
      case 'close':
        this.#closing = this.#end(effect.ending, before)
        return this.#onClose()
      case 'play':
        return player.play()
      case 'pause':
        return player.pause()
      case 'seek':
        player.currentTime = effect.seconds
        return
      case 'showsPictures':
        perfEnd(this.#mark, {status: 'ok', mode: 'native-sync'})
        this.#mark = null
        return
      case 'gaveUp':
        perfEnd(this.#mark, {status: 'error', mode: 'native'})
        this.#mark = null
        return
      case 'remember':
        return rememberWinningTransport(effect.streamUrl, effect.url)
      case 'forget':
        return forgetWinningTransport(effect.streamUrl)
      case 'fallback': {
        const {chain} = before.request
        const {reason, from, to} = effect
        log.warn(
          `[tovix-frontend][stream][${platformName}] fallback (${reason}) ${from} → ${to}: ${chain[to]}`,
        )
        const [left, next] = [from, to].map(index => describeTransportStep(chain[index], index, chain.length))
        return noteTransport('fallback', {left, next})
      }
      case 'note':
        return notePlayback(effect.text, {url: before.url, ...effect.details})
    }
  }

  async #open({generation, url, ending, isZap}: Extract<PlaybackEffect, {type: 'open'}>) {
    const {player} = this
    const isCurrent = () => this.#state.generation === generation
    const released = atomicReplaceNativeSource(player, null)
    // Whoever zaps on waits for the same farewell, not for one of its own.
    if (ending) this.#sessionEnd = endStreamSession(ending, isZap)
    else if (!isBrowser) this.#sessionEnd = Promise.all([this.#sessionEnd, wait(30)])
    await Promise.all([released, this.#sessionEnd])
    if (!isCurrent()) return

    log.info(`[CONNECT] Abriendo: ${url}`)
    const {chain} = this.#state.request
    this.#mark = perfBegin('channel_open_to_first_frame', {
      transportIndex: this.#state.index,
      totalTransports: chain.length,
      url,
    })
    noteTransport('connect', describeTransportStep(url, this.#state.index, chain.length))
    this.send({type: 'handedOver', generation, now: performance.now()})
    await this.#handOver(generation, url)
  }

  async #handOver(generation: number, url: string) {
    const {player} = this
    const isCurrent = () => this.#state.generation === generation
    try {
      await atomicReplaceNativeSource(player, buildNativeVideoSource(url, this.#input.playbackStreamHeaders))
    } catch (error) {
      if (isCurrent()) log.warn('[tovix-frontend][native-playback] load failed', error)
      return this.send({type: 'refused', generation, error, now: performance.now()})
    }
    if (!isCurrent()) return
    this.applyVolume()
    if (!this.#state.isPausedByViewer && !this.#state.isAway) player.play()
    this.syncNow()
  }

  async #end(ending: OpenedStream | null, before: Playback) {
    const cleared = atomicReplaceNativeSource(this.player, null)
    releaseAllStreamConnectionLingers()
    if (!ending || this.#input.transports) return cleared

    const {url, streamUrl} = ending
    log.info(`[VLC-KILL] Cierre forzado: ${url}`)
    const sincePictureMs = performance.now() - before.lastMoveAt
    if (before.hasFrame && sincePictureMs < 10_000) {
      perfEvent('channel_drop_under_10s', {elapsedMs: sincePictureMs, url})
    }
    const proxyUrl = isStreamProxyUrl(url) ? url : ''
    const upstreamUrl = extractUpstreamFromPlaybackUrl(streamUrl) || extractUpstreamFromPlaybackUrl(url)
    const [{ok, terminated}] = await Promise.all([
      requestBackendStreamTermination({proxyUrl, upstreamUrl, killHls: true}),
      cleared,
    ])
    if (terminated > 0) log.info(`[VLC-KILL] Backend: ${terminated} conexión(es) cerrada(s)`)
    else if (proxyUrl && !ok) log.warn('[VLC-KILL] terminate backend sin efecto (stream ya cerrado)')
  }

  #onForeground(isForeground: boolean) {
    this.#isHidden = !isForeground
    // A page plays on behind other windows, unless its browser stops it there.
    if (!isBrowser || this.#state.isAway) this.send({type: 'foreground', isForeground})
    // The system pauses only what already plays: what still loads would be heard from behind the next app.
    if (!isBrowser && !isForeground) this.player.pause()
  }

  /** WebKit has emptied the player of a page that was put aside, and the film would begin anew; others have paused it. */
  #openAgain = () => {
    if (isOpen(this.#state)) this.send({type: 'reload', byViewer: false})
  }

  #onPlayingChange(isPlaying: boolean) {
    // The play key of a remote or a headset reaches the player behind other apps too.
    if (isPlaying && !isBrowser && this.#isHidden) return this.player.pause()
    const {phase} = this.#state
    if (isPlaying) this.applyVolume()
    else if (isBrowser && this.#isHidden && phase === 'playing' && this.player.status === 'readyToPlay') {
      this.send({type: 'foreground', isForeground: false})
    }
    this.syncNow()
  }

  #takeError(error: unknown) {
    const kinds = {network: '(network) ', codec: '(codec/format) ', error: ''}
    const kind = kinds[classifyPlaybackError(error)]
    log.warn(`[tovix-frontend][stream][${platformName}] player error ${kind}${readErrorText(error)}`)
    this.send({type: 'playerError', error, now: performance.now()})
  }

  async #askDuration(generation: number, url: string) {
    const millis = await fetchVodDurationFromProxy(stripStreamStartParam(url))
    this.send({type: 'proxyDuration', generation, millis})
  }

  #keepTasks() {
    const wanted = this.#listTasks()
    for (const [key, stop] of this.#tasks) {
      if (wanted.some(task => task.key === key)) continue
      stop()
      this.#tasks.delete(key)
    }
    for (const {key, start} of wanted) {
      if (!this.#tasks.has(key)) this.#tasks.set(key, start())
    }
  }

  /** What goes on, or is to come, as long as the state stays what it is. */
  #listTasks(): Task[] {
    const {phase, generation, url, refusals, nudgeMs, isAway, isWaking} = this.#state
    const tasks: Task[] = []
    if (isAway) return tasks
    if (isOpen(this.#state)) {
      tasks.push(every('read', 500, this.syncNow))
      if (isVod(this.#state) && playbackUrlLooksLikeVodHlsRemux(url)) {
        tasks.push(after(`duration ${generation}`, 3500, () => void this.#askDuration(generation, url)))
      }
    }
    if (phase === 'loading') {
      const giveUp = () => {
        this.syncNow()
        this.send({type: 'loadTimeout', generation, now: performance.now()})
      }
      // Once let in, a stream has its whole time.
      tasks.push(after(`load ${generation} ${refusals}`, resolveLoadDeadline(url).afterMs, giveUp))
      const againAfterMs = askAgainAfterMs(refusals)
      if (againAfterMs) {
        const askAgain = () => void this.#handOver(generation, url)
        tasks.push(after(`again ${generation} ${refusals}`, againAfterMs, askAgain))
      }
    }
    if (phase === 'recovering') {
      const reload = () => {
        notePlayback('señal recuperada (probe) → recargar', {url})
        this.send({type: 'reload', byViewer: false, generation})
      }
      tasks.push(every('countdown', 250, () => this.send({type: 'countdown', now: performance.now()})))
      tasks.push({key: 'probe', start: () => probeReconnect(this.#input.streamApiBase ?? '', reload)})
    }
    if (nudgeMs > 0) tasks.push(after('nudge', nudgeMs, () => this.send({type: 'nudge'})))
    if (isWaking) {
      const reload = () => this.send({type: 'reload', byViewer: false, generation})
      tasks.push(after(`wake ${generation}`, 120, reload))
    }
    return tasks
  }

  applyVolume = () => {
    const {player} = this
    const isMuted = this.#volume <= 0.001
    const volume = isMuted ? 0 : this.#volume
    // A browser that has just muted a stream to let it start would stop it for being told again.
    if (player.muted !== isMuted) player.muted = isMuted
    if (player.volume !== volume) player.volume = volume
  }

  #publish() {
    const view = this.#readView()
    const position = this.#readPosition()
    const hasNews = !isSameView(view, this.#view)
    const hasMoved = !isShallowEqual(position, this.#position)
    if (hasNews) this.#view = view
    if (hasMoved) this.#position = position
    if (hasNews || hasMoved) for (const listener of [...this.#listeners]) listener()
  }

  #readView(): PlaybackView {
    const state = this.#state
    return {
      playback: {
        isPlaying: state.isPlaying,
        positionMillis: Math.round(state.placeSec * 1000),
        durationMillis: Math.round(state.durationMs),
        hasFrame: state.hasFrame,
      },
      url: state.url,
      isLoading: isLoading(state),
      isRecovering: state.phase === 'recovering',
      error: state.error,
      givenUpUrl: readGivenUpUrl(state),
      secondsLeft: state.secondsLeft,
      volume: this.#volume,
      soundBlocked: this.player.soundBlocked,
    }
  }

  #readPosition(): PlaybackPosition {
    const {phase, request, placeSec, durationMs, hasFrame} = this.#state
    return {
      streamUrl: phase === 'idle' ? '' : request.streamUrl,
      positionMillis: Math.round(placeSec * 1000),
      durationMillis: Math.round(durationMs),
      storedDurationMillis: this.#input.storedDurationMillis,
      hasFrame,
    }
  }
}

/** The position has a store of its own: while nothing else changes, the view stays the same object. */
function isSameView(a: PlaybackView, b: PlaybackView): boolean {
  const {playback: now, ...rest} = a
  const {playback: before, ...restBefore} = b
  return (
    isShallowEqual(rest, restBefore) &&
    isShallowEqual({...now, positionMillis: 0}, {...before, positionMillis: 0})
  )
}

const isShallowEqual = <T extends object>(a: T, b: T) =>
  Object.entries(a).every(([name, value]) => Object.is(value, b[name as keyof T]))

function readPlayer(player: VideoPlayer): PlayerReading {
  const {playing, status, hasFirstFrame, currentTime, duration, bufferedPosition} = player
  return {playing, status, hasFirstFrame, currentTime, duration, bufferedPosition}
}

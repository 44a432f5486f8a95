import {askAgainAfterMs, stallLimitMs, transportTimeoutMs, unavailableAfterMs} from './loadTimeouts'
import {classifyPlaybackError, type PlaybackFailure, readErrorText} from './playbackErrors'
import {
  isHlsLike,
  isLiveLike,
  isProxyUrl,
  isVodLike,
  isVodPlaybackUrl,
  playbackUrlLooksLikeVodHlsRemux,
} from './playbackUrlKinds'
import {resolveDurationMillis} from './resolveDurationMillis'
import {resolveSeek} from './resolveSeek'
import {appendStreamStartParam, readStreamStartSeconds, stripStreamStartParam} from './streamProxyUrl'

export const networkText = 'Problemas de red. Compruebe la conexión.'
export const unavailableText = 'Canal no disponible.'
export const failedText = 'No se pudo reproducir el canal.'

/** What is to play, as the screen asks for it. */
export type PlaybackRequest = {
  /** The entry's own URL: while it stays, a change of transport is the same stream. */
  streamUrl: string
  chain: string[]
  /** The transport that worked the last time. */
  startIndex: number
  startSec: number
  durationSec: number
  reconnectDelaySec: number
  isOnline: boolean
  /** A failure may lead to the next transport. */
  walksChain: boolean
  /** Its server may refuse a browser whatever the network does. */
  mayBeRefused: boolean
  /** The browser lets this page have nothing over plain HTTP, and no proxy may fetch it. */
  isKeptFromPage: boolean
  /** A film or an episode, as the catalog has it. */
  isTitle: boolean
}

export type OpenedStream = {url: string; streamUrl: string}

export type PlayerReading = {
  playing: boolean
  status: string
  hasFirstFrame: boolean
  currentTime: number
  duration: number
  bufferedPosition: number
}

export type Playback = {
  /** `releasing`: the former stream is being ended. `failed`: given up, though it may still come. */
  phase: 'idle' | 'releasing' | 'loading' | 'playing' | 'recovering' | 'failed'
  /** Grows with every opened stream. News of an older one must not reach it. */
  generation: number
  request: PlaybackRequest
  index: number
  url: string
  /** What the player and the backend still hold. */
  opened: OpenedStream | null
  hasFrame: boolean
  /** Since it was last opened for the viewer; a reconnect keeps it. */
  hadFrame: boolean
  /** The countdown runs over a stream that broke after its picture: the player still holds that one. */
  hasOldPicture: boolean
  /** How often its server has said no since it was opened. */
  refusals: number
  isPlaying: boolean
  isPausedByViewer: boolean
  /** Where the viewer is in the stream. Without a picture: where it is to begin. */
  placeSec: number
  /** The stream whose lengths follow. Opened again it still has them. */
  lengthOf: string
  knownDurationMs: number
  durationMs: number
  firstFrameCheck: {hits: number; lastSec: number}
  /** From then on a break is taken for bad luck: what broke soon, or has just done so, would break again. */
  steadyFrom: number
  lastMoveAt: number
  softRetries: number
  error: string
  reconnectAt: number
  secondsLeft: number
  isBackendReachable: boolean
  /** Asks the player to play once more, this long from now: some swallow the first call. */
  nudgeMs: number
  /** In the background the system holds the player: nothing is a stall, and nothing may start to play. */
  isAway: boolean
  /** Back from there: the picture is opened anew in a moment. */
  isWaking: boolean
}

export type PlaybackEvent =
  | {type: 'request'; request: PlaybackRequest; now: number}
  | {type: 'handedOver'; generation: number; now: number}
  | {type: 'refused'; generation: number; error: unknown; now: number}
  | {type: 'reading'; reading: PlayerReading; now: number}
  | {type: 'playerError'; error: unknown; now: number}
  | {type: 'loadTimeout'; generation: number; now: number}
  | {type: 'countdown'; now: number}
  | {type: 'reload'; byViewer: boolean; generation?: number}
  | {type: 'seek'; millis: number; reading: PlayerReading; now: number}
  | {type: 'togglePlay'; reading: PlayerReading; now: number}
  | {type: 'proxyDuration'; generation: number; millis: number}
  | {type: 'nudge'}
  | {type: 'foreground'; isForeground: boolean}
  | {type: 'close'}

export type PlaybackEffect =
  | {type: 'open'; generation: number; url: string; ending: OpenedStream | null; isZap: boolean}
  | {type: 'close'; ending: OpenedStream | null}
  | {type: 'play' | 'pause' | 'showsPictures'}
  | {type: 'seek'; seconds: number}
  | {type: 'remember' | 'forget'; streamUrl: string; url: string}
  | {type: 'gaveUp'}
  | {type: 'fallback'; reason: FallbackReason; from: number; to: number}
  | {type: 'note'; text: string; details?: Record<string, unknown>}

/** Why another transport is tried: what the player said, or that it said nothing in time. */
type FallbackReason = PlaybackFailure | 'load' | 'timeout' | 'watchdog'

type Step = [Playback, ...PlaybackEffect[]]

const also = ([state, ...effects]: Step, ...more: PlaybackEffect[]): Step => [state, ...more, ...effects]

const note = (text: string, details?: Record<string, unknown>): PlaybackEffect => ({
  type: 'note',
  text,
  details,
})

const emptyRequest: PlaybackRequest = {
  streamUrl: '',
  chain: [],
  startIndex: 0,
  startSec: 0,
  durationSec: 0,
  reconnectDelaySec: 30,
  isOnline: true,
  walksChain: false,
  mayBeRefused: false,
  isKeptFromPage: false,
  isTitle: false,
}

export const idlePlayback: Playback = {
  phase: 'idle',
  generation: 0,
  request: emptyRequest,
  index: 0,
  url: '',
  opened: null,
  hasFrame: false,
  hadFrame: false,
  hasOldPicture: false,
  refusals: 0,
  isPlaying: false,
  isPausedByViewer: false,
  placeSec: 0,
  lengthOf: '',
  knownDurationMs: 0,
  durationMs: 0,
  firstFrameCheck: {hits: 0, lastSec: -1},
  steadyFrom: 0,
  lastMoveAt: 0,
  softRetries: 0,
  error: '',
  reconnectAt: 0,
  secondsLeft: 0,
  isBackendReachable: true,
  nudgeMs: 0,
  isAway: false,
  isWaking: false,
}

/** Everything that playback decides, it decides here. */
export function nextPlayback(state: Playback, event: PlaybackEvent): Step {
  if ('generation' in event && event.generation !== undefined && event.generation !== state.generation)
    return [state]
  switch (event.type) {
    case 'request':
      return takeRequest(state, event.request, event.now)
    case 'handedOver':
      return [
        {
          ...state,
          phase: 'loading',
          opened: {url: state.url, streamUrl: state.request.streamUrl},
          lastMoveAt: event.now,
        },
      ]
    case 'refused':
      return takeRefusal(state, event)
    case 'reading':
      return takeReading(state, event.reading, event.now)
    case 'playerError':
      return takePlayerError(state, event)
    case 'loadTimeout':
      return takeLoadTimeout(state, event.now)
    case 'countdown':
      return countDown(state, event.now)
    case 'reload':
      return reload(state, event.byViewer)
    case 'seek':
      return seek(state, event)
    case 'togglePlay':
      return togglePlay(state, event)
    case 'proxyDuration':
      return [learnDuration(state, event.millis)]
    case 'nudge':
      return state.isPausedByViewer ? [{...state, nudgeMs: 0}] : [{...state, nudgeMs: 0}, {type: 'play'}]
    case 'foreground':
      return moveToForeground(state, event.isForeground)
    case 'close':
      return close(state)
  }
}

export const isLoading = ({phase}: Playback) => phase === 'releasing' || phase === 'loading'

/** What the player tells is about this stream, which may come at any time. */
export const isOpen = ({phase}: Playback) => phase !== 'idle' && phase !== 'releasing'

/** A film or an episode: it has a length and a place to come back to. */
export const isVod = ({url, request}: Playback) =>
  request.isTitle || isVodPlaybackUrl(url) || isVodPlaybackUrl(request.streamUrl)

/** The stream that doesn't play here. One that the page may not have says nothing of itself: its neighbours fail too. */
export const readGivenUpUrl = ({phase, request}: Playback) =>
  phase === 'failed' && !request.isKeptFromPage ? request.streamUrl : ''

/** When a load without a picture is given up, and whether as a stream that isn't there. */
export function resolveLoadDeadline(url: string) {
  const timeoutMs = transportTimeoutMs(url)
  const unavailableMs = unavailableAfterMs(url)
  return {afterMs: Math.min(timeoutMs, unavailableMs), isUnavailable: unavailableMs < timeoutMs}
}

function moveToForeground(state: Playback, isForeground: boolean): Step {
  const {phase, isPausedByViewer} = state
  const isWaking = isForeground && !isPausedByViewer && phase !== 'idle' && !isLoading(state)
  const next = {...state, isAway: !isForeground, isWaking}
  return isForeground && phase === 'loading' && !isPausedByViewer ? [next, {type: 'play'}] : [next]
}

function takeRequest(before: Playback, request: PlaybackRequest, now: number): Step {
  const previous = before.request
  const isNewStart = previous.startSec !== request.startSec && isVod(before) && !before.hadFrame
  const state = {...before, request, placeSec: isNewStart ? request.startSec : before.placeSec}
  const isSamePlan =
    previous.streamUrl === request.streamUrl && previous.chain.join() === request.chain.join()

  if (request.chain.length === 0) {
    if (before.phase === 'idle' && !request.streamUrl) return [state]
    if (before.phase === 'failed' && isSamePlan) return [state]
    const closed = close(state)
    // No transport speaks its protocol.
    return request.streamUrl
      ? also(giveUp(closed[0], failedText), ...(closed.slice(1) as PlaybackEffect[]))
      : closed
  }

  if (!isSamePlan) {
    const isSameStream = before.phase !== 'idle' && previous.streamUrl === request.streamUrl
    const transport = before.phase === 'idle' ? '' : previous.chain[before.index]
    // What shows pictures plays on while the new plan still knows it.
    const kept = isSameStream && before.hasFrame ? request.chain.indexOf(transport) : -1
    const index = kept >= 0 ? kept : request.startIndex
    if (request.chain[index] === transport) return [learnCatalogDuration({...state, index})]
    return openAt(isSameStream ? state : meetStream(state), index)
  }

  const informed = previous.durationSec === request.durationSec ? state : learnCatalogDuration(state)
  if (isNewStart) return beginFrom(informed, request.startSec)
  if (previous.isOnline === request.isOnline) return [informed]
  const {phase} = state
  if (request.isOnline) {
    if (phase !== 'recovering') return [informed]
    return also(reload(informed, false), note('señal recuperada (online) → recargar'))
  }
  return phase === 'playing' || phase === 'failed' ? reconnect(informed, 'offline', now) : [informed]
}

/** Before its first picture a stream can't be sought; one that is being converted is asked for anew. */
function beginFrom(state: Playback, placeSec: number): Step {
  const next = {...state, placeSec}
  if (isLoading(state) && startAt(state.url, placeSec) !== state.url)
    return openAt(next, state.index, {isSameSession: true})
  // What stands still may yet go on, and then from there.
  const seconds = Math.max(0, placeSec - readStreamStartSeconds(state.url))
  return state.hasOldPicture ? [next, {type: 'seek', seconds}] : [next]
}

/** What belonged to the stream before must not show on this one. */
function meetStream(state: Playback): Playback {
  const {streamUrl, startSec} = state.request
  const lengths = state.lengthOf === streamUrl ? {} : {knownDurationMs: 0, durationMs: 0}
  return learnCatalogDuration({
    ...state,
    placeSec: startSec,
    hadFrame: false,
    isPausedByViewer: false,
    lengthOf: streamUrl,
    ...lengths,
    softRetries: 0,
    steadyFrom: 0,
  })
}

function learnCatalogDuration(state: Playback): Playback {
  const {durationSec} = state.request
  return durationSec > 60 ? learnDuration(state, Math.floor(durationSec * 1000)) : state
}

const learnDuration = (state: Playback, millis: number): Playback =>
  millis > 60_000
    ? {...state, knownDurationMs: millis, durationMs: Math.max(state.durationMs, millis)}
    : state

function openAt(state: Playback, index: number, {isSameSession = false} = {}): Step {
  const generation = state.generation + 1
  const transport = state.request.chain[index]
  const isFilm = isVod({...state, url: transport})
  const url = isFilm ? startAt(transport, state.placeSec) : transport
  const isZap = state.opened !== null && state.opened.streamUrl !== state.request.streamUrl
  // In the middle of a film the backend goes on with what it does for it.
  const isKept = !isZap && (isSameSession || (isFilm && state.placeSec > 2))
  return [
    {
      ...state,
      phase: 'releasing',
      generation,
      index,
      url,
      placeSec: isFilm ? state.placeSec : 0,
      opened: isKept ? state.opened : null,
      hasFrame: false,
      hasOldPicture: false,
      refusals: 0,
      isPlaying: false,
      firstFrameCheck: idlePlayback.firstFrameCheck,
      error: '',
      reconnectAt: 0,
      secondsLeft: 0,
      nudgeMs: 0,
      isWaking: false,
    },
    {type: 'open', generation, url, ending: isKept ? null : state.opened, isZap},
  ]
}

function close(state: Playback): Step {
  if (state.phase === 'idle') return [state]
  const {request, isBackendReachable, isAway, lengthOf, durationMs, knownDurationMs} = state
  const lengths = {lengthOf, durationMs, knownDurationMs}
  const generation = state.generation + 1
  return [
    {...idlePlayback, request, isBackendReachable, isAway, ...lengths, generation},
    {type: 'close', ending: state.opened},
  ]
}

function takeReading(state: Playback, reading: PlayerReading, now: number): Step {
  if (!isOpen(state)) return [state]
  if (!state.hasFrame) {
    const check = checkFirstFrame(state, reading)
    if (check === 'shown') return showPicture(state, reading, now)
    return [{...state, firstFrameCheck: check, isPlaying: reading.playing}]
  }

  const {currentTime, playing} = reading
  // A live list counts its time from the oldest segment, which moves on with it.
  const isLiveList = isHlsLike(state.url) && !isVod(state)
  const isLost = reading.status === 'error' || !Number.isFinite(currentTime)
  const placeSec = isLost ? state.placeSec : readStreamStartSeconds(state.url) + Math.max(0, currentTime)
  const hasMoved = playing && (isLiveList || Math.abs(placeSec - state.placeSec) > 0.08)
  const next: Playback = {
    ...state,
    isPlaying: playing,
    placeSec,
    durationMs: resolveDurationMillis(reading.duration, state.durationMs, state.knownDurationMs),
  }
  if (hasMoved) {
    // A reading may still tell of the moment before the pause; two in a row tell that it was ended from outside.
    const isPausedByViewer = state.isPausedByViewer && !state.isPlaying
    return [{...next, isPausedByViewer, lastMoveAt: now, softRetries: 0}]
  }
  if (hasEnded(state, reading) || state.isPausedByViewer || state.isAway) return [{...next, lastMoveAt: now}]
  if (now - state.lastMoveAt < stallLimitMs(state.url, playing)) return [next]
  // With data at hand nothing stalls: a headset's button, a call or the browser has paused it.
  if (!playing && reading.status === 'readyToPlay') return [{...next, isPausedByViewer: true}]
  return takeStall(next, playing, now)
}

export const hasEnded = (state: Playback, {currentTime, duration}: PlayerReading) =>
  isVod(state) && duration > 2 && currentTime >= duration - 1.25

function takeStall(state: Playback, isPlaying: boolean, now: number): Step {
  if (!isVod(state)) return reconnect(state, 'stall', now)
  if (state.softRetries >= 3) {
    const text = 'VOD stall → reconectar conservando posición'
    return also(reconnect({...state, softRetries: 0}, 'stall', now), note(text, {placeSec: state.placeSec}))
  }
  const retried = {...state, softRetries: state.softRetries + 1, lastMoveAt: now}
  const softly = note('VOD stall suave', {retry: retried.softRetries})
  return isPlaying ? [retried, softly] : [retried, {type: 'play'}, softly]
}

/** Not every player tells of its first picture; time that moves on tells it too. */
function checkFirstFrame(state: Playback, reading: PlayerReading) {
  const {url, firstFrameCheck, isPausedByViewer, hasOldPicture} = state
  const {playing, currentTime, status} = reading
  const hasPicture = reading.hasFirstFrame || (isPausedByViewer && status === 'readyToPlay')
  if (hasPicture && !hasOldPicture) return 'shown'
  if (!playing) return idlePlayback.firstFrameCheck

  const hits = firstFrameCheck.hits + 1
  const hasMoved = firstFrameCheck.lastSec >= 0 && currentTime - firstFrameCheck.lastSec > 0.05
  if (hits >= 2 && (hasMoved || isLiveLike(url) || (hits >= 5 && currentTime > 0.75))) return 'shown'
  return {hits, lastSec: currentTime}
}

function showPicture(state: Playback, reading: PlayerReading, now: number): Step {
  const startSec = readStreamStartSeconds(state.url)
  const positionSec = startSec + (Number.isFinite(reading.currentTime) ? Math.max(0, reading.currentTime) : 0)
  const mustSeek = isVod(state) && state.placeSec - positionSec > 1
  const next: Playback = {
    ...state,
    phase: 'playing',
    hasFrame: true,
    hadFrame: true,
    hasOldPicture: false,
    isPlaying: reading.playing,
    placeSec: mustSeek ? state.placeSec : positionSec,
    durationMs: resolveDurationMillis(reading.duration, state.durationMs, state.knownDurationMs),
    steadyFrom: Math.max(state.steadyFrom, now + 5000),
    lastMoveAt: now,
    error: '',
    secondsLeft: 0,
  }
  const effects: PlaybackEffect[] = [{type: 'showsPictures'}]
  // The whole film converted is the last resort, not the way to begin the next time.
  if (!(isVodLike(state.url) && /[?&]transcode=full/i.test(state.url))) {
    const {streamUrl, chain} = state.request
    effects.push({type: 'remember', streamUrl, url: chain[state.index]})
  }
  if (mustSeek) {
    const seconds = Math.max(0, state.placeSec - startSec)
    effects.push({type: 'seek', seconds}, note('VOD restaurar posición', {seconds}))
  }
  return [isProxyUrl(state.url) ? {...next, isBackendReachable: true} : next, ...effects]
}

function takePlayerError(state: Playback, {error, now}: {error: unknown; now: number}): Step {
  const failure = classifyPlaybackError(error)
  const message = readErrorText(error)
  const news = [forgetWinner(state), note('statusChange', {failure, message})]
  if (isOpen(state) && isRefused(state, message)) return also(giveUp(state, failedText), ...news)
  if (state.phase !== 'loading' && state.phase !== 'playing') {
    return [state, note('ignore stale player error')]
  }
  const next = doubtBackend(state, failure)
  if (failure === 'network' && state.hasFrame) return also(reconnect(next, 'network-midplay', now), ...news)
  const isRefusal = /response code/i.test(message)
  if (state.hasFrame && !isVod(state) && !isRefusal)
    return also(mendChannel(next, failure, message, now), ...news)
  // Some servers close the connection instead of saying no.
  const isNotYet = failure === 'network' || /response code:\s*(429|458|509)/i.test(message)
  // A server that is only just starting the stream gets the whole time to load.
  const mayYetCome = !state.hasFrame && isLastTransport(state) && !state.request.isKeptFromPage
  if (isNotYet && mayYetCome) {
    const refused = {...next, refusals: next.refusals + 1}
    const isGone = !askAgainAfterMs(refused.refusals) || now - state.lastMoveAt > 4500
    return also(isGone ? takeLoadTimeout(refused, now) : [refused], ...news)
  }
  return also(fallBack(next, failure, message, now), ...news)
}

/** A packet that got lost on its way breaks the player, while the channel itself goes on. */
function mendChannel(state: Playback, failure: PlaybackFailure, message: string, now: number): Step {
  const next = {...state, steadyFrom: now + 30_000}
  return now < state.steadyFrom || state.isAway
    ? fallBack(next, failure, message, now)
    : openAt(next, state.index, {isSameSession: true})
}

/** Its server looks at what a browser can't send: it will never come here. */
const isRefused = (state: Playback, message: string) =>
  state.request.mayBeRefused &&
  !state.hadFrame &&
  !isProxyUrl(state.url) &&
  isLastTransport(state) &&
  /response code:\s*40[13]/i.test(message)

const forgetWinner = ({request, url}: Playback): PlaybackEffect => ({
  type: 'forget',
  streamUrl: request.streamUrl,
  url,
})

/** After the network failed on the way to the backend, the providers' own URLs come first. */
const doubtBackend = (state: Playback, failure: PlaybackFailure): Playback =>
  failure === 'network' && isProxyUrl(state.url) ? {...state, isBackendReachable: false} : state

const isLastTransport = ({index, request}: Playback) =>
  !request.walksChain || index >= request.chain.length - 1

function takeLoadTimeout(state: Playback, now: number): Step {
  if (state.phase !== 'loading' || state.hasFrame) return [state]
  const {isUnavailable: isGone} = resolveLoadDeadline(state.url)
  // What has played before is there, and only the way to it is cut.
  const isUnavailable = isGone && !state.hadFrame && state.request.isOnline
  const news = [
    forgetWinner(state),
    note(isGone ? 'watchdog sin playing → fallback' : 'timeout sin reproducción'),
  ]
  if (!isLastTransport(state)) return also(fallBack(state, isGone ? 'watchdog' : 'timeout', '', now), ...news)
  const isGivenUp = isUnavailable && !state.request.isKeptFromPage
  return also(isGivenUp ? giveUp(state, unavailableText) : reconnect(state, 'timeout', now), ...news)
}

/** The player didn't take the source at all. */
function takeRefusal(state: Playback, {error, now}: {error: unknown; now: number}): Step {
  if (state.phase !== 'loading') return [state]
  const failure = classifyPlaybackError(error)
  const message = readErrorText(error)
  const reason = failure === 'network' ? failure : 'load'
  return also(
    isLastTransport(state) && reason === 'load'
      ? giveUp(state, failedText)
      : fallBack(doubtBackend(state, failure), reason, message, now),
    note('replaceAsync/load failed', {failure, message}),
  )
}

/** The next transport that this failure doesn't rule out; past the last one the countdown. */
function fallBack(state: Playback, reason: FallbackReason, message: string, now: number): Step {
  const {chain, walksChain} = state.request
  let next = state.index + 1
  if (walksChain && reason === 'network') {
    const direct = chain.findIndex((url, index) => index > state.index && !isProxyUrl(url))
    if (direct >= 0) next = direct
  }
  const isRefusedConversion =
    playbackUrlLooksLikeVodHlsRemux(state.url) &&
    (reason === 'codec' || reason === 'error' || /resource unavailable|-11800|-11828/i.test(message))
  if (walksChain && isRefusedConversion) {
    const other = chain.findIndex(
      (url, index) => index > state.index && !playbackUrlLooksLikeVodHlsRemux(url),
    )
    next = Math.max(next, other)
  }
  if (!walksChain || next >= chain.length) {
    const text = walksChain ? 'agotados transportes' : 'fallback de transporte desactivado (auditoría)'
    return also(reconnect(state, reason === 'network' ? 'network' : 'exhausted', now), note(text))
  }
  return also(openAt(state, next), {type: 'fallback', reason, from: state.index, to: next})
}

function reconnect(state: Playback, reason: string, now: number): Step {
  if (state.request.isKeptFromPage && !state.hadFrame) return giveUp(state, failedText)
  const delaySec = Math.min(12, Math.max(isVod(state) ? 3 : 2, state.request.reconnectDelaySec || 8))
  return [
    {
      ...state,
      phase: 'recovering',
      hasFrame: false,
      hasOldPicture: state.hasFrame,
      isPlaying: false,
      firstFrameCheck: idlePlayback.firstFrameCheck,
      error: networkText,
      reconnectAt: now + delaySec * 1000,
      secondsLeft: Math.ceil(delaySec),
    },
    // One that only waits plays on by itself when its stream comes after all.
    ...(state.isPlaying ? [{type: 'pause'} as const] : []),
    note('programar reconexión', {reason, delaySec}),
  ]
}

const giveUp = (state: Playback, error: string): Step => [
  {...state, phase: 'failed', isPlaying: false, error, secondsLeft: 0},
  {type: 'gaveUp'},
]

function countDown(state: Playback, now: number): Step {
  if (state.phase !== 'recovering') return [state]
  const secondsLeft = Math.max(0, Math.ceil((state.reconnectAt - now) / 1000))
  return secondsLeft === 0 ? reload(state, false) : [{...state, secondsLeft}]
}

/** A film comes back where it was, a channel by the best way to it. */
function reload(state: Playback, byViewer: boolean): Step {
  const {chain} = state.request
  if (chain.length === 0) return [state]
  const next = {...state, isPausedByViewer: !byViewer && state.isPausedByViewer}
  return openAt(next, isVod(state) ? state.index : 0, {isSameSession: true})
}

/** A converted stream can't be sought, it is converted from there on. */
function startAt(url: string, seconds: number): string {
  if (isProxyUrl(url) && /[?&]transcode=/i.test(url) && seconds > 8)
    return appendStreamStartParam(url, seconds)
  return readStreamStartSeconds(url) > 0 ? stripStreamStartParam(url) : url
}

function seek(
  state: Playback,
  {millis, reading, now}: {millis: number; reading: PlayerReading; now: number},
): Step {
  const wanted = Math.max(0, Number(millis) || 0)
  // What is being converted is longer than the player can tell.
  const lengthMs = state.knownDurationMs || (/[?&]transcode=/i.test(state.url) ? 0 : state.durationMs)
  const targetMs = isVod(state) && lengthMs > 0 ? Math.min(wanted, lengthMs) : wanted
  if (state.phase === 'idle' || (!state.hasFrame && !isVod(state))) return [state]
  if (!state.hasFrame) return beginFrom(state, targetMs / 1000)

  const {mustRestart, playerSec, placeSec} = resolveSeek(state.url, targetMs / 1000, state.placeSec, reading)
  if (mustRestart) return openAt({...state, placeSec}, state.index, {isSameSession: true})
  // Told to play at its end, a browser begins the film anew.
  const isAtEnd = hasEnded(state, {...reading, currentTime: playerSec})
  const mustNudge = playbackUrlLooksLikeVodHlsRemux(state.url) && !isAtEnd
  const next = {...state, placeSec, softRetries: 0, lastMoveAt: now, nudgeMs: mustNudge ? 180 : 0}
  const effects: PlaybackEffect[] = [{type: 'seek', seconds: playerSec}]
  if (!state.isPausedByViewer && !reading.playing && !isAtEnd) effects.push({type: 'play'})
  return [next, ...effects]
}

function togglePlay(state: Playback, {reading, now}: {reading: PlayerReading; now: number}): Step {
  if (state.phase === 'idle') return [state]
  if (reading.playing) return [{...state, isPausedByViewer: true, isPlaying: false}, {type: 'pause'}]
  const next = {...state, isPausedByViewer: false}
  // Left alone, a device's player stays where the film ended.
  if (state.hasFrame && hasEnded(state, reading)) return seek(next, {millis: 0, reading, now})
  // While it recovers the player holds a broken stream; the next one will play.
  return state.hasOldPicture ? [next] : [{...next, isPlaying: state.hasFrame}, {type: 'play'}]
}

/*
 * Plays endless MPEG-TS in a video element through mpegts.js, which is fetched on first need.
 * Attaching waits for that code, asks whether the stream is still wanted, then opens a player
 * whose loader can report that the stream has returned; the player is then replaced once. Errors
 * from the library pass through the formatter and become a failure that may name another engine to
 * try.
 */
import {createMpegtsLoader} from './createMpegtsLoader'
import {formatMpegtsPlayerError} from './formatMpegtsPlayerError'
import {loadPlayerCode} from './loadPlayerCode'
import {buildWebMpegtsConfig} from './webBufferSettings'
import type {WebEngineFailure} from './webEngine.types'
import type {MpegtsPlayerError, WebMpegtsPlayerModule} from './webMpegtsPlayer.types'

type Module = WebMpegtsPlayerModule<HTMLVideoElement>

export {formatMpegtsPlayerError}

const loadMpegts = loadPlayerCode(async () => {
  const {default: mpegts} = await import('mpegts.js')
  // It writes whole stream addresses, passwords included, to the console.
  mpegts.LoggingControl.enableAll = false
  return mpegts
})

/** Fewer streams need it, but days later the server may have only a newer version's files. */
export const preloadWebMpegtsPlayer: Module['preloadWebMpegtsPlayer'] = () =>
  void setTimeout(() => void loadMpegts().catch(() => {}), 15_000)

/**
 * Gives null when the wish has passed while the code was loading; nothing has touched the element
 * by then. A failed load rejects instead of calling onFailure.
 */
export const attachWebMpegtsPlayer: Module['attachWebMpegtsPlayer'] = async (video, url, options) => {
  const mpegts = await loadMpegts()
  const {buffer, isWanted, onFailure, onAttached} = options
  if (!isWanted()) return null
  // Builds a player with a loader of its own, so that a replacement shares no state with the one
  // before it.
  const open = (onStreamReturn: () => void) => {
    const hasPicture = () => webVideoHasRenderableFrame(video)
    const customLoader = createMpegtsLoader(mpegts, {onFailure, onStreamReturn, hasPicture})
    const player = mpegts.createPlayer(
      {type: 'mpegts', isLive: true, url},
      {...buildWebMpegtsConfig(buffer), customLoader},
    )
    // Registered before load, so an error during opening is heard too.
    player.on(mpegts.Events.ERROR, (type: string, detail: string, info: unknown) => {
      onFailure(describeFailure(formatMpegtsPlayerError(type, detail, info)))
    })
    player.attachMediaElement(video)
    player.load()
    return player
  }
  // What plays already takes no further sound. Once: it may come and go.
  let player = open(() => {
    // The old player goes first because both use the same element. The new one gets an empty
    // callback, which is what limits the repair to one.
    player.destroy()
    player = open(() => {})
    onAttached()
  })
  // Reads the variable when called, so after a repair it ends the replacement and not the first
  // player.
  return {destroy: () => player.destroy()}
}

export const destroyWebMpegtsPlayer: Module['destroyWebMpegtsPlayer'] = player => {
  try {
    player?.destroy()
  } catch {}
}

export const resetWebVideoElement: Module['resetWebVideoElement'] = video => {
  // Without a src there is nothing to end, and load() would still restart the element.
  if (!video?.hasAttribute('src')) return
  // Removing the attribute alone leaves the old media running; load() makes the element drop it.
  video.removeAttribute('src')
  video.load()
}

export const ensureCleanWebVideoElement: Module['ensureCleanWebVideoElement'] = video => {
  resetWebVideoElement(video)
  return video
}

/**
 * A missing element counts as readyState 0, below the threshold, so the answer is false.
 */
export const webVideoHasRenderableFrame: Module['webVideoHasRenderableFrame'] = video =>
  (video?.readyState ?? 0) >= HTMLMediaElement.HAVE_CURRENT_DATA

/**
 * The pattern is lower case and has no i flag, so it depends on the formatter's text being lower
 * case.
 */
export const isMpegtsFatalInputError: Module['isMpegtsFatalInputError'] = error =>
  /formatunsupported|networkerror exception/.test(error?.text ?? '')

function describeFailure(error: MpegtsPlayerError): WebEngineFailure {
  const nextEngine = isMpegtsFatalInputError(error) ? 'vod' : undefined
  const status = (error.info as {code?: number} | undefined)?.code ?? 0
  // Checked before the text: a 404 gives "Response code: 404" and names no next engine, even if
  // the text matches the fatal pattern.
  if (status >= 400) return {message: `Response code: ${status}`}
  if (error.text.includes('timeout')) return {message: `Connect timeout (${error.text})`, nextEngine}
  if (error.text.startsWith('networkerror')) return {message: `Failed to connect (${error.text})`, nextEngine}
  return {message: `Format or codec error (${error.text})`, nextEngine}
}

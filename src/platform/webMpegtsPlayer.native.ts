/*
 * Answers every call of the MPEG-TS script player without touching a video: attaching gives null
 * at once instead of a promise, the element comes back as it was given, and both checks say false.
 * Only the error formatter is the shared one.
 */
import type {WebMpegtsPlayerModule} from './webMpegtsPlayer.types'

type Module = WebMpegtsPlayerModule<unknown>

export {formatMpegtsPlayerError} from './formatMpegtsPlayerError'

export const preloadWebMpegtsPlayer: Module['preloadWebMpegtsPlayer'] = () => {}

export const attachWebMpegtsPlayer: Module['attachWebMpegtsPlayer'] = () => null

export const destroyWebMpegtsPlayer: Module['destroyWebMpegtsPlayer'] = () => {}

export const resetWebVideoElement: Module['resetWebVideoElement'] = () => {}

export const ensureCleanWebVideoElement: Module['ensureCleanWebVideoElement'] = video => video

export const webVideoHasRenderableFrame: Module['webVideoHasRenderableFrame'] = () => false

export const isMpegtsFatalInputError: Module['isMpegtsFatalInputError'] = () => false

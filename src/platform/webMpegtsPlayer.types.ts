import type {WebEngineOptions} from './webEngine.types'

/** The script player for endless MPEG-TS. Devices play such streams themselves: there all of this does nothing. */
export type WebMpegtsPlayerModule<Video> = {
  preloadWebMpegtsPlayer: () => void
  attachWebMpegtsPlayer: (
    video: Video,
    url: string,
    options: WebEngineOptions,
  ) => Promise<WebMpegtsPlayer | null> | null
  destroyWebMpegtsPlayer: (player?: WebMpegtsPlayer | null) => void
  /** Ends what the element loads and plays. */
  resetWebVideoElement: (video?: Video | null) => void
  /** Answers the element, without anything that an earlier player left on it. */
  ensureCleanWebVideoElement: (video: Video) => Video
  webVideoHasRenderableFrame: (video?: Video | null) => boolean
  /** What arrives is no MPEG-TS, or nothing that a script may read. */
  isMpegtsFatalInputError: (error?: MpegtsPlayerError | null) => boolean
  formatMpegtsPlayerError: (type?: string, detail?: string, info?: unknown) => MpegtsPlayerError
}

export type WebMpegtsPlayer = {destroy: () => void}

export type MpegtsPlayerError = {type?: string; detail?: string; info?: unknown; text: string}

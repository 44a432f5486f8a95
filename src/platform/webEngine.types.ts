import type {VideoBufferOptions} from './video.types'

export type WebEngineFailure = {
  message: string
  /** A script may not read the stream or doesn't know its format; the plain element still may. */
  elementMayPlay: boolean
}

export type WebEngineOptions = {
  buffer: VideoBufferOptions
  /** Asked once the engine's code has arrived: by then the element may play something else. */
  isWanted: () => boolean
  onFailure: (failure: WebEngineFailure) => void
  /** The stream is in the element. After a repair it is put there anew, which stops the element. */
  onAttached: () => void
}

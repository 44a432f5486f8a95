import type {VideoBufferOptions, WebVideoEngine} from './video.types'

export type WebEngineFailure = {
  message: string
  /** Who may still play it. A script may not read every stream, and knows only its own format. */
  nextEngine?: WebVideoEngine
}

export type WebEngineOptions = {
  buffer: VideoBufferOptions
  /** Asked once the engine's code has arrived: by then the element may play something else. */
  isWanted: () => boolean
  onFailure: (failure: WebEngineFailure) => void
  /** The stream is in the element. After a repair it is put there anew, which stops the element. */
  onAttached: () => void
}

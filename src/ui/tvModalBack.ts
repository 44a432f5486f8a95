import {log} from '../config/log'
/** Answers false when it did not use the press; any other answer means that it did. */
export type TvBackHandler = () => unknown

let handlers: TvBackHandler[] = []

/** What opened last closes first. A handler serves one press and is gone. */
export function pushTvModalBackHandler(handler?: TvBackHandler | null): () => void {
  if (typeof handler !== 'function') return () => {}
  handlers = [...handlers, handler]
  let isPushed = true
  return () => {
    if (isPushed) drop(handler)
    isPushed = false
  }
}

export function runTvModalBackHandlers(): boolean {
  while (handlers.length) {
    const handler = handlers[handlers.length - 1]
    try {
      if (handler() === false) return false
      drop(handler)
      return true
    } catch (error) {
      log.warn('[tovix-frontend][keys]', error)
      drop(handler)
    }
  }
  return false
}

function drop(handler: TvBackHandler) {
  const index = handlers.lastIndexOf(handler)
  if (index >= 0) handlers = handlers.filter((_, at) => at !== index)
}

import type {VideoEvents} from './video.types'

type Handler<Name extends keyof VideoEvents> = (payload: VideoEvents[Name]) => void

/** Who listens to a player. */
export class VideoEventHub {
  #listeners = new Set<{event: keyof VideoEvents; handler: Handler<never>}>()

  get size() {
    return this.#listeners.size
  }

  listen<Name extends keyof VideoEvents>(event: Name, handler: Handler<Name>) {
    const listener = {event, handler: handler as Handler<never>}
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  emit<Name extends keyof VideoEvents>(event: Name, payload: VideoEvents[Name]) {
    for (const listener of [...this.#listeners]) {
      if (listener.event === event && this.#listeners.has(listener)) listener.handler(payload as never)
    }
  }

  clear() {
    this.#listeners.clear()
  }
}

import type {Loader, LoaderCallbacks, LoaderConfiguration, LoaderContext} from 'hls.js'

type HlsLoaderClass = new (config: never) => Loader<LoaderContext>

/** A loader that runs only so many downloads at a time; the others wait in order. */
export function createQueuedHlsLoader<Base extends HlsLoaderClass>(BaseLoader: Base, mostAtOnce = 3): Base {
  const waiting: (() => void)[] = []
  let active = 0

  const startWaiting = () => {
    while (active < mostAtOnce && waiting.length) waiting.shift()?.()
  }

  class QueuedHlsLoader extends (BaseLoader as new (config: never) => Loader<LoaderContext>) {
    /** Gives back the place of the current load, running or still waiting. */
    #finish = () => {}
    #tellWaitingAbort = () => {}

    load(context: LoaderContext, config: LoaderConfiguration, callbacks: LoaderCallbacks<LoaderContext>) {
      const start = () => {
        active += 1
        this.#tellWaitingAbort = () => {}
        let isFinished = false
        const finish = () => {
          if (isFinished) return
          isFinished = true
          active = Math.max(0, active - 1)
          startWaiting()
        }
        this.#finish = finish

        const finishThen =
          <Arguments extends unknown[]>(callback?: (...args: Arguments) => void) =>
          (...args: Arguments) => {
            finish()
            callback?.(...args)
          }
        try {
          super.load(context, config, {
            onSuccess: finishThen(callbacks.onSuccess),
            onError: finishThen(callbacks.onError),
            onTimeout: finishThen(callbacks.onTimeout),
            onAbort: finishThen(callbacks.onAbort),
            onProgress: callbacks.onProgress,
          })
        } catch (error) {
          finish()
          throw error
        }
      }

      if (active < mostAtOnce) return start()
      waiting.push(start)
      this.#finish = () => {
        const at = waiting.indexOf(start)
        if (at >= 0) waiting.splice(at, 1)
      }
      this.#tellWaitingAbort = () => callbacks.onAbort?.(this.stats, context, null)
    }

    abort() {
      this.#finish()
      this.#tellWaitingAbort()
      this.#tellWaitingAbort = () => {}
      super.abort()
    }

    /** A player that goes away destroys its loaders without aborting them. */
    destroy() {
      this.#finish()
      super.destroy()
    }
  }
  return QueuedHlsLoader as unknown as Base
}

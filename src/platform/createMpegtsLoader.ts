import type Mpegts from 'mpegts.js'
import {leaveOutStreams} from './leaveOutStreams'
import {recognizeHlsList} from './recognizeHlsList'
import type {WebEngineFailure} from './webEngine.types'

type MpegtsLoaderOptions = {
  onFailure: (failure: WebEngineFailure) => void
  onStreamReturn: () => void
  hasPicture: () => boolean
}

/**
 * The script player's own loader lets go of a connection only with the next data. A channel that stands still sends
 * none, so the account would count it as open while the viewer wants another one.
 */
export function createMpegtsLoader(
  {BaseLoader, LoaderErrors, LoaderStatus}: typeof Mpegts,
  {onFailure, onStreamReturn, hasPicture}: MpegtsLoaderOptions,
) {
  return class MpegtsLoader extends BaseLoader {
    #connection = new AbortController()
    #config: Mpegts.Config

    constructor(_: unknown, config: Mpegts.Config) {
      super('mpegts-loader')
      this.#config = config
      window.addEventListener('pagehide', this.#onPageHide)
      window.addEventListener('pageshow', this.#onPageShow)
    }

    /** A page that its browser keeps for the way back would keep its connection for a while, too. */
    #onPageHide = () => this.abort()

    /** Nobody else opens a preview's stream again. */
    #onPageShow = ({persisted}: PageTransitionEvent) => {
      if (persisted && this.isWorking()) onFailure({message: 'The page was left', nextEngine: 'mpegts'})
    }

    async open({url}: {url: string}, {from}: {from: number}) {
      const {signal} = this.#connection
      const fail = (type: string, code: number, msg: string) => {
        this._status = LoaderStatus.kError
        this.onError?.(type as never, {code, msg})
      }
      this._status = LoaderStatus.kConnecting
      let position = from
      try {
        const response = await fetch(url, {signal, headers: from > 0 ? {Range: `bytes=${from}-`} : {}})
        if (!response.ok || !response.body) {
          return fail(LoaderErrors.HTTP_STATUS_CODE_INVALID, response.status, response.statusText)
        }
        const length = Number(response.headers.get('Content-Length'))
        if (length > 0) {
          // A film in one file: the player fetches it bit by bit, and it has an end.
          this.#config.isLive = false
          this.onContentLengthKnown?.(length)
        }
        this._status = LoaderStatus.kBuffering
        const reader = response.body.getReader()
        const pass = leaveOutStreams(onStreamReturn)
        const isHlsList = recognizeHlsList()
        for (let part = await reader.read(); !part.done; part = await reader.read()) {
          if (isHlsList(part.value)) {
            this.abort()
            return onFailure({message: 'Format error (an HLS list)', nextEngine: 'hls-js'})
          }
          const {buffer, byteLength} = pass(part.value)
          if (byteLength === 0) continue
          try {
            this.onDataArrival?.(buffer, position, position + byteLength - from)
          } catch (error) {
            // The player trips over what got lost on its way. Before its first picture a stream is asked for again.
            if (!hasPicture()) throw error
            this.abort()
            return onFailure({message: `Decoder error (${error})`})
          }
          position += byteLength
        }
      } catch (error) {
        if (signal.aborted) return
        const wasOpen = this._status === LoaderStatus.kBuffering
        return fail(wasOpen ? LoaderErrors.EARLY_EOF : LoaderErrors.EXCEPTION, -1, String(error))
      }
      if (this.#config.isLive) return fail(LoaderErrors.EARLY_EOF, -1, 'A live stream that ends was cut off')
      this._status = LoaderStatus.kComplete
      this.onComplete?.(from, position - 1)
    }

    abort() {
      this.#connection.abort()
    }

    destroy() {
      window.removeEventListener('pagehide', this.#onPageHide)
      window.removeEventListener('pageshow', this.#onPageShow)
      this.abort()
      super.destroy()
    }
  }
}

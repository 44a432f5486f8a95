import type HlsPlayer from 'hls.js'
import type {ErrorData, LoaderCallbacks, LoaderConfiguration, LoaderContext} from 'hls.js'
import {createQueuedHlsLoader} from './createQueuedHlsLoader'
import {dropUnplayableSound} from './dropUnplayableSound'
import {loadPlayerCode} from './loadPlayerCode'
import {readUptime} from './readUptime'
import {buildWebHlsConfig} from './webBufferSettings'
import type {WebEngineFailure, WebEngineOptions} from './webEngine.types'

/** A decoder that fails again so soon won't be helped by another start. */
const RECOVERY_PAUSE_MS = 5000

const loadHls = loadPlayerCode(() => import('hls.js').then(module => module.default))

/** The first channel shouldn't wait for the script that plays it; the start of the app shouldn't either. */
export const preloadWebHlsPlayer = () => void setTimeout(() => void loadHls().catch(() => {}), 5000)

type HlsLoader = typeof HlsPlayer.DefaultConfig.loader

let SegmentLoader: HlsLoader | undefined

export async function attachWebHlsPlayer(video: HTMLVideoElement, url: string, options: WebEngineOptions) {
  const Hls = await loadHls()
  const {buffer, isWanted, onFailure, onAttached} = options
  if (!isWanted()) return null
  SegmentLoader ??= createQueuedHlsLoader(Hls.DefaultConfig.loader as never)
  const hls = new Hls({
    ...buildWebHlsConfig(buffer),
    fLoader: SegmentLoader as never,
    pLoader: createListLoader(Hls.DefaultConfig.loader) as never,
  })

  hls.on(Hls.Events.MEDIA_ATTACHED, onAttached)
  let recoveredAt = 0
  let isRecovering = false
  hls.on(Hls.Events.FRAG_LOADED, () => {
    isRecovering = false
  })
  hls.on(Hls.Events.ERROR, (_, error) => {
    const isBroken = error.type === Hls.ErrorTypes.MEDIA_ERROR
    // What is left of a broken segment breaks too, before the next one is there.
    if (!error.fatal || (isBroken && isRecovering)) return
    if (isBroken && readUptime() - recoveredAt > RECOVERY_PAUSE_MS) {
      recoveredAt = readUptime()
      isRecovering = true
      hls.recoverMediaError()
      return
    }
    onFailure(describeFailure(error))
  })
  hls.loadSource(url)
  hls.attachMedia(video)
  return hls
}

const createListLoader = (BaseLoader: HlsLoader) =>
  class ListLoader extends BaseLoader {
    load(context: LoaderContext, config: LoaderConfiguration, callbacks: LoaderCallbacks<LoaderContext>) {
      super.load(context, config, {
        ...callbacks,
        onSuccess: (response, ...rest) => {
          // The script player takes no list that begins with an empty line.
          if (typeof response.data === 'string')
            response.data = dropUnplayableSound(response.data.trimStart())
          callbacks.onSuccess(response, ...rest)
        },
      })
    }
  }

function describeFailure({type, details, response}: ErrorData): WebEngineFailure {
  const nextEngine = details.startsWith('manifest') ? 'vod' : undefined
  const status = response?.code ?? 0
  if (status >= 400) return {message: `Response code: ${status}`}
  if (details.endsWith('TimeOut')) return {message: `Connect timeout (${details})`}
  if (type === 'networkError') return {message: `Failed to connect (${details})`, nextEngine}
  return {message: `Format or codec error (${details})`, nextEngine}
}

import {isBackendStreamFallbackEnabled} from '../config/appEnvironment'
import {log} from '../config/log'
import {isKeptFromPage} from './needsProxy'

let hasWarned = false

/** For whoever hosts the page: viewers only see that no channel plays, and one line tells it for all of them. */
export function warnOfKeptStream(url: string) {
  if (hasWarned || isBackendStreamFallbackEnabled() || !isKeptFromPage(url)) return
  hasWarned = true
  log.warn(
    '[tovix-frontend][stream] El navegador no deja que una página https cargue canales por http. ' +
      `Compile la web con TOVIX_BACKEND_STREAM_FALLBACK=1 para que los traiga el backend: ${url}`,
  )
}

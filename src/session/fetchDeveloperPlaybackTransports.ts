import {API_BASE} from '../config/appEnvironment'
import {fetchWithTimeout, readTextWithTimeout} from '../config/fetchWithTimeout'
import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {resolveApiBase, resolvePanelApiBase} from '../config/resolveApiBase'

/** The operator's word on one stream. */
export type PinnedTransport = {
  streamKey?: string | null
  streamUrl?: string | null
  /** "ok" when absent, or "fail". */
  verdict?: string | null
  /** "auto", "hidden" or a transport mode. */
  transport?: string | null
  name?: string | null
}

export type PinnedPlaybackTransports = {
  items: PinnedTransport[]
  /** Of the kinds below, only validated streams show. */
  useValidatedCatalog: boolean
  validatedKinds: string[]
}

/** The origin of the developer console's REST paths, without a trailing "/". */
export function resolveDeveloperBackendOrigin(companyKey?: string | null): string {
  const apiBase = resolveApiBase(companyKey)
  const panelBase = resolvePanelApiBase(companyKey)
  return stripTrailingSlashes((apiBase !== panelBase && apiBase) || panelBase || API_BASE)
}

export async function fetchDeveloperPlaybackTransports(
  companyKey: string,
  timeoutMs?: number,
): Promise<PinnedPlaybackTransports> {
  const key = companyKey.trim()
  const url = `${resolveDeveloperBackendOrigin(key)}/developer/playback-transports?companyKey=${encodeURIComponent(key)}`
  const response = await fetchWithTimeout(url, {credentials: 'omit'}, timeoutMs)
  const body = parseBody(await readTextWithTimeout(response, timeoutMs))
  if (!response.ok || body.ok !== true) {
    throw new Error(body.error || `Error ${response.status}: no se pudieron cargar los codecs fijados`)
  }
  return {
    items: Array.isArray(body.items) ? body.items : [],
    useValidatedCatalog: Boolean(body.useValidatedCatalog),
    validatedKinds: Array.isArray(body.validatedKinds) ? body.validatedKinds : [],
  }
}

function parseBody(text: string): Partial<PinnedPlaybackTransports> & {ok?: boolean; error?: string} {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

import {isTimeout} from '../config/fetchWithTimeout'
import {maskUrls} from '../config/maskUrls'
import {looksLikeHtmlErrorPage, stripHtmlForError} from './playlistBody'
import {redactUrlCredentials} from './redactUrlCredentials'

/** How much a failure says about the list itself; a later one never hides one that says more. */
export const FAILURE_WEIGHT = {network: 0, noProxy: 1, timeout: 2, noPlaylist: 3, list: 4, refusal: 5}
type FailureWeight = keyof typeof FAILURE_WEIGHT

/** Its message is a text for the user; servers and platforms quote the list's URL in theirs. */
export class PlaylistFetchError extends Error {
  override name = 'PlaylistFetchError'
  readonly weight: FailureWeight
  /** What the list's own server answered, if it did. */
  readonly status: number | undefined

  constructor(message: string, weight: FailureWeight, cause?: unknown, status?: number) {
    super(maskUrls(message), {cause})
    this.weight = weight
    this.status = status
  }

  /** True when nothing answered: the list itself may be fine. */
  get isNetwork(): boolean {
    return this.weight === 'network' || this.weight === 'timeout'
  }

  /** True when asking again soon does harm: a provider locks out who keeps asking, or has more to do than it can. */
  get needsPause(): boolean {
    return this.weight === 'refusal' || this.weight === 'timeout'
  }
}

export const NO_PLAYLIST_TEXT = 'La respuesta no parece una lista M3U ni XSPF válida.'
export const LONG_NO_PLAYLIST_TEXT =
  'La respuesta no parece una lista M3U (#EXTINF / #EXTM3U) ni XSPF (<playlist>).'
const MISSING_LIST_TEXT =
  'La URL de la lista no existe (404). Ábrala en el navegador del móvil; si también falla, use otro enlace M3U.'
const BLOCKED_LIST_TEXT =
  'El servidor de la lista bloqueó la descarga (403). Pruebe otra URL o un proveedor IPTV con usuario y contraseña.'
export const HTML_LIST_TEXT =
  'El servidor devolvió una página de error en lugar de la lista M3U. Compruebe la URL en el navegador.'
const HTML_PROXY_TEXT =
  'El servidor respondió con una página HTML de su alojamiento en lugar de /playlist-fetch. Compruebe que el ajuste del backend apunte al backend.'

const NETWORK_WORDS =
  /fetch failed|network request failed|failed to connect|unable to resolve host|failed to fetch|networkerror|network error|load failed/i

function isNetworkMessage(message: string): boolean {
  return NETWORK_WORDS.test(message)
}

export type PlaylistDownload = {
  isProxied: boolean
  /** The list's own URL, whatever URL is asked for it. */
  targetUrl: string
  /** The backends that can fetch lists, each with its closing slash. */
  proxyBases: string[]
}

/** Some providers have numbers of their own for too many connections. */
const REFUSALS = /^(?:401|403|429|458|509)$/

/** The proxy has a status of its own, and names the provider's in its text. */
function readNamedStatus(body: string): number | undefined {
  if (/acceso denegado/i.test(body)) return 403
  if (/no existe o fue movida/i.test(body)) return 404
  return Number(/\bhttp\s*(\d{3})\b/i.exec(body)?.[1]) || undefined
}

/** What an answer with an error status means. */
export function createHttpStatusError(
  status: number | undefined,
  body: string,
  {isProxied}: Pick<PlaylistDownload, 'isProxied'>,
): PlaylistFetchError {
  const snippet = stripHtmlForError(body) || body.trim().slice(0, 200)
  const isHtml = looksLikeHtmlErrorPage(body)
  const listStatus = isProxied ? readNamedStatus(body) : status
  const weight = [status, listStatus].some(code => REFUSALS.test(String(code))) ? 'refusal' : 'list'
  const createListError = (text: string) => new PlaylistFetchError(text, weight, undefined, listStatus)
  if (!isProxied) {
    if (status === 404) return createListError(MISSING_LIST_TEXT)
    if (status === 403) return createListError(BLOCKED_LIST_TEXT)
    if (isHtml) return createListError(HTML_LIST_TEXT)
  }
  if (isHtml) return new PlaylistFetchError(HTML_PROXY_TEXT, 'noProxy')
  if (status === 404) {
    return new PlaylistFetchError('El servidor de la app no encontró /playlist-fetch (404).', 'noProxy')
  }
  return createListError(snippet || describeStatus(status))
}

function describeStatus(status: number | undefined): string {
  if (status === 413) return 'La lista es demasiado grande.'
  if (status === 502) {
    return 'El proveedor IPTV no respondió o bloqueó la descarga. Compruebe la URL en el navegador.'
  }
  return `Error del servidor (${status ?? '?'}).`
}

/** What a request that got no answer means. */
export function createRequestError(error: unknown, download: PlaylistDownload): PlaylistFetchError {
  if (error instanceof PlaylistFetchError) return error
  const message = (error instanceof Error ? error.message : String(error ?? '')).trim()
  const weight = isTimeout(error) ? 'timeout' : isNetworkMessage(message) ? 'network' : 'list'
  return new PlaylistFetchError(formatPlaylistFetchError(message, weight, download), weight, error)
}

function formatPlaylistFetchError(
  message: string,
  weight: FailureWeight,
  download: PlaylistDownload,
): string {
  if (weight === 'timeout') {
    return 'La lista es grande y la descarga tardó demasiado. Use Wi‑Fi, espere hasta 2 minutos e inténtelo de nuevo.'
  }
  if (weight === 'network') return describeNetworkFailure(download)
  if (/http\s*404|no existe o fue movida/i.test(message)) return MISSING_LIST_TEXT
  if (/http\s*403|acceso denegado/i.test(message)) return BLOCKED_LIST_TEXT
  if (/^http(?:\s*\d{3}| error)/i.test(message)) {
    const detail = stripHtmlForError(message) || message.slice(0, 120)
    return `No se pudo descargar la lista (${detail}). Revise la URL, usuario y contraseña.`
  }
  if (/<html|<!doctype/i.test(message)) return HTML_LIST_TEXT
  const target = redactUrlCredentials(download.targetUrl).slice(0, 48)
  return stripHtmlForError(message) || `No se pudo descargar la lista (${target}…).`
}

function describeNetworkFailure({isProxied, proxyBases}: PlaylistDownload): string {
  if (!isProxied) {
    return 'No se pudo descargar la lista. En la web funciona vía el servidor de la app; en el móvil use Wi‑Fi y espere hasta 2 minutos.'
  }
  const server = proxyBases[0]?.replace(/\/$/, '') ?? ''
  const text = `No se pudo descargar la lista (servidor ${server}). Compruebe Wi‑Fi; las listas grandes pueden tardar hasta 2 minutos.`
  return proxyBases.length > 1
    ? `${text} Si usa el PC de desarrollo, confirme que tovix-backend está en marcha y el móvil en la misma red Wi‑Fi; la app también intentará el servidor demo en la nube.`
    : text
}

/** For a connection that was lost while an answer came in. */
export function createLostConnectionError(error: unknown, proxyBases: string[]): PlaylistFetchError {
  const message = error instanceof Error ? error.message : String(error)
  const publicBases = proxyBases
    .filter(base => base.startsWith('https://'))
    .map(base => base.replace(/\/$/, ''))
  const text = [
    `No se pudo descargar la lista por red (${message.trim().slice(0, 80)}).`,
    proxyBases.some(base => /^http:\/\/\d/.test(base)) &&
      'En un equipo de desarrollo, use la misma red Wi‑Fi en el móvil y compruebe que el backend esté en marcha y su puerto abierto.',
    publicBases.length > 0
      ? `También se probó: ${publicBases.join(', ')}.`
      : 'Compruebe la URL completa (http://…) y su conexión.',
  ]
  return new PlaylistFetchError(text.filter(Boolean).join(' '), 'network', error)
}

import {fetchWithTimeout, isTimeout, readTextWithTimeout} from '../config/fetchWithTimeout'
import {cacheFiles} from '../platform/cacheFiles'
import {withTimeout} from '../platform/withTimeout'
import {PlaylistDecoder} from './PlaylistDecoder'
import {
  createHttpStatusError,
  createLostConnectionError,
  createRequestError,
  HTML_LIST_TEXT,
  LONG_NO_PLAYLIST_TEXT,
  type PlaylistDownload,
  PlaylistFetchError,
} from './PlaylistFetchError'
import {looksLikeHtmlErrorPage, looksLikePlaylistBody} from './playlistBody'

const PROXY_HEADERS = {
  Accept: 'application/vnd.apple.mpegurl, audio/mpegurl, application/x-mpegURL, text/plain, */*',
  'Cache-Control': 'no-cache',
}
const DIRECT_HEADERS = {Accept: 'text/plain, application/vnd.apple.mpegurl, */*'}

const HTML_BODY_TEXT =
  'El servidor devolvió HTML (una página de error de un alojamiento o servidor web) en lugar de la lista; se probará otro backend.'
const SHORT_BODY = 120

/** One download of one URL. A device has two ways for it: by request, and into a file. */
export async function downloadPlaylistText(
  url: string,
  timeoutMs: number,
  download: PlaylistDownload,
): Promise<string> {
  const tryByFile = async () => (cacheFiles ? downloadByFile(url, timeoutMs).catch(() => null) : null)
  let text = download.isProxied ? null : await tryByFile()
  try {
    text ??= await downloadByRequest(url, timeoutMs, download)
  } catch (error) {
    if (download.isProxied) text = await tryByFile()
    // Of two failures the request's tells more.
    if (text === null) throw error
  }
  return assertPlaylistBody(text, download)
}

/** Unlike a download into a file, it ends with its timeout. */
export async function downloadByRequest(
  url: string,
  timeoutMs: number,
  download: PlaylistDownload,
): Promise<string> {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeoutMs)
  try {
    const headers = download.isProxied ? PROXY_HEADERS : DIRECT_HEADERS
    const options: RequestInit = {headers, credentials: 'omit', cache: 'no-store', signal: abort.signal}
    const response = await fetchWithTimeout(url, options, timeoutMs).catch(error => {
      throw createRequestError(error, download)
    })
    if (!response.ok) {
      throw createHttpStatusError(response.status, await response.text().catch(() => ''), download)
    }
    // Of an answer that breaks off, a device's `text()` gives the first part as if it were all.
    return await readTextWithTimeout(response, timeoutMs, new PlaylistDecoder())
  } catch (error) {
    if (error instanceof PlaylistFetchError) throw error
    throw isTimeout(error)
      ? createRequestError(error, download)
      : createLostConnectionError(error, download.proxyBases)
  } finally {
    clearTimeout(timer)
  }
}

let fileNumber = 0

/** A platform's own download lives through lists that a request can't hold. */
async function downloadByFile(url: string, timeoutMs: number): Promise<string> {
  if (!cacheFiles) throw new Error('No files here')
  const name = `tovix_m3u_${Date.now()}_${++fileNumber}.m3u`
  const loading = cacheFiles.download(url, name, PROXY_HEADERS, new PlaylistDecoder())
  const {status, text} = await withTimeout(loading, timeoutMs)
  if (status < 200 || status > 299) throw new Error(`HTTP ${status}`)
  return text
}

/** A short body passes: its caller says what it isn't. */
function assertPlaylistBody(text: string, {isProxied}: PlaylistDownload): string {
  if (looksLikeHtmlErrorPage(text)) {
    throw new PlaylistFetchError(isProxied ? HTML_BODY_TEXT : HTML_LIST_TEXT, 'noPlaylist')
  }
  if (text.trim().length > SHORT_BODY && !looksLikePlaylistBody(text)) {
    throw new PlaylistFetchError(LONG_NO_PLAYLIST_TEXT, 'noPlaylist')
  }
  return text
}

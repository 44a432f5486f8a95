import {PLAYLIST_FETCH_REMOTE_BACKENDS} from '../config/appEnvironment'
import {readBuildSetting} from '../config/buildSettings'
import {normalizeApiBase} from '../config/normalizeApiBase'
import {resolvePlaylistProxyOrigin} from '../config/proxyOrigins'
import {coerceNativeApiBase} from '../config/resolveApiBase'
import {buildSyntheticM3uFromDirectStreamUrl, UNREAD_MARK} from './buildSyntheticM3uFromDirectStreamUrl'
import {downloadByRequest, downloadPlaylistText} from './downloadPlaylistText'
import {createRequestError, FAILURE_WEIGHT, NO_PLAYLIST_TEXT, PlaylistFetchError} from './PlaylistFetchError'
import {parseHttpUrl} from './plainUrl'
import {looksLikePlaylistBody} from './playlistBody'
import {
  canFetchM3uListDirectly,
  isDirectPlayableStreamUrl,
  isXtreamLiveUrl,
  isXtreamPlaylistUrl,
  sanitizePlaylistInputUrl,
} from './streamUrls'

const DOWNLOAD_TIMEOUT_MS = 120000
const MANIFEST_TIMEOUT_MS = 30000

const inFlight = new Map<string, Promise<string>>()
/** By which backend each server's last list came; null without one. */
const baseByHost = new Map<string, string | null>()

/** The text of a list. Rejects with a `PlaylistFetchError`, whose message is a text for the user. */
export function fetchPlaylistTextFromUrl(url: string): Promise<string> {
  // Passwords differ in their letters' case.
  const key = sanitizePlaylistInputUrl(url)
  const running = inFlight.get(key)
  if (running) return running
  const download = fetchPlaylistText(url).finally(() => inFlight.delete(key))
  inFlight.set(key, download)
  return download
}

async function fetchPlaylistText(url: string): Promise<string> {
  const targetUrl = sanitizePlaylistInputUrl(url)
  if (!/^https?:\/\//i.test(targetUrl)) {
    throw new PlaylistFetchError('La URL debe comenzar con http:// o https://', 'list')
  }
  const proxyBases = listProxyBases()
  if (isDirectPlayableStreamUrl(targetUrl)) return readStream(targetUrl, proxyBases)

  const candidates = listCandidates(targetUrl)
  let failure: PlaylistFetchError | undefined
  const recordFailure = (error: PlaylistFetchError) => {
    if (!failure || FAILURE_WEIGHT[error.weight] >= FAILURE_WEIGHT[failure.weight]) failure = error
  }

  /** One source for all candidates; undefined when none gave a list. */
  const tryCandidates = async (urls: string[], base: string | null, triesAll = false) => {
    for (const candidate of urls) {
      const requestUrl = base === null ? candidate : playlistFetchProxyUrl(candidate, base)
      const download = {isProxied: base !== null, targetUrl, proxyBases}
      try {
        const text = await downloadPlaylistText(requestUrl, DOWNLOAD_TIMEOUT_MS, download)
        if (looksLikePlaylistBody(text)) {
          baseByHost.set(readHost(targetUrl), base)
          return text
        }
        recordFailure(new PlaylistFetchError(NO_PLAYLIST_TEXT, 'noPlaylist'))
      } catch (error) {
        const known = createRequestError(error, download)
        recordFailure(known)
        if (!triesAll && !isRetryablePlaylistCandidateError(known.message)) return undefined
      }
    }
    return undefined
  }

  if (canFetchM3uListDirectly(targetUrl)) {
    const text = await tryCandidates(candidates.filter(canFetchM3uListDirectly), null)
    if (text !== undefined) return text
  }
  if (proxyBases.length === 0) {
    recordFailure(
      new PlaylistFetchError(
        'Configure el origen del backend con el de la plataforma: las listas se descargan a través de /playlist-fetch.',
        'noProxy',
      ),
    )
    throw failure
  }
  for (const base of proxyBases) {
    const text = await tryCandidates(candidates, base)
    if (text !== undefined) return text
  }
  const text = await tryCandidates(candidates, null, true)
  if (text !== undefined) return text
  throw failure
}

const readHost = (url: string) => parseHttpUrl(url)?.host ?? ''

/** Asks a server that has just given another list, in the same way and only once. An answer may be any text. */
export async function askForPlaylist(url: string, timeoutMs: number): Promise<string> {
  const targetUrl = sanitizePlaylistInputUrl(url)
  if (isDirectPlayableStreamUrl(targetUrl) && isEndless(targetUrl)) throw new Error('A stream tells nothing.')
  const proxyBases = listProxyBases()
  const base = baseByHost.get(readHost(targetUrl)) ?? null
  const download = {isProxied: base !== null, targetUrl, proxyBases}
  const [typed, lowerCase] = listCandidates(targetUrl).map(candidate =>
    base === null ? candidate : playlistFetchProxyUrl(candidate, base),
  )
  return downloadByRequest(typed, timeoutMs, download).catch(failure => {
    if (!lowerCase || failure.status !== 404) throw failure
    return downloadByRequest(lowerCase, timeoutMs, download)
  })
}

const MANIFEST_NAME = /\.m3u8(?:\?|$)/i
const MANIFEST_TAG =
  /^#EXT-X-(?:TARGETDURATION|STREAM-INF|MEDIA-SEQUENCE|PLAYLIST-TYPE|ENDLIST|DISCONTINUITY|BYTERANGE|KEY|MAP)\b/m

/** It would take up the account's only connection, too. */
const isEndless = (streamUrl: string) => !MANIFEST_NAME.test(streamUrl) || isXtreamLiveUrl(streamUrl)

/** A list of one entry, unless the address leads to a list of channels that bears the name of a stream's manifest. */
async function readStream(targetUrl: string, proxyBases: string[]): Promise<string> {
  const stream = buildSyntheticM3uFromDirectStreamUrl(targetUrl)
  if (isEndless(targetUrl)) return stream
  for (const base of [...proxyBases.slice(0, 1), null]) {
    const requestUrl = base === null ? targetUrl : playlistFetchProxyUrl(targetUrl, base)
    const download = {isProxied: base !== null, targetUrl, proxyBases}
    try {
      const text = await downloadByRequest(requestUrl, MANIFEST_TIMEOUT_MS, download)
      if (MANIFEST_TAG.test(text)) return stream
      // An error page says nothing of the address: a list that is known stays.
      return /#EXTINF/i.test(text) ? text : stream + UNREAD_MARK
    } catch (error) {
      if (createRequestError(error, download).weight === 'timeout') break
    }
  }
  return stream + UNREAD_MARK
}

/** The URL as typed and, since some users' keyboards begin with a capital letter, with its path in lower case. */
function listCandidates(targetUrl: string): string[] {
  const parsed = isXtreamPlaylistUrl(targetUrl) ? null : parseHttpUrl(targetUrl)
  if (!parsed || parsed.pathname === parsed.pathname.toLowerCase()) return [targetUrl]
  parsed.pathname = parsed.pathname.toLowerCase()
  return [targetUrl, parsed.href]
}

/** Whether the next form of the URL may do better. */
function isRetryablePlaylistCandidateError(message: string): boolean {
  return /http\s*404|no existe|no parece una lista/i.test(message)
}

function listProxyBases(): string[] {
  const bases = [
    readBuildSetting('TOVIX_DEV_PLAYLIST_PROXY_BASE'),
    coerceNativeApiBase(resolvePlaylistProxyOrigin('')),
    ...PLAYLIST_FETCH_REMOTE_BACKENDS,
  ]
  return [...new Set(bases.map(normalizeApiBase))].filter(base => /^https?:\/\//i.test(base))
}

function playlistFetchProxyUrl(targetUrl: string, base: string): string {
  return `${base}playlist-fetch?url=${encodeURIComponent(targetUrl)}`
}

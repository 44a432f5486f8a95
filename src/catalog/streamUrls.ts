import {isPlainUrl, parseHttpUrl, splitHttpUrl} from './plainUrl'
import {DIRECT_FETCH_PUBLIC_HOSTS, KNOWN_IPTV_HOST_REWRITES, matchesHostPattern} from './providerHosts'

type MaybeText = string | null | undefined

const CONTROL_CHARACTERS = /[\x00-\x1f\x7f-\x9f]/g
const PLAIN_HTTP_PORTS = new Set(['8080', '8888', '25461'])

export function sanitizePlaylistInputUrl(url: MaybeText): string {
  const text = (url ?? '').trim().replace(CONTROL_CHARACTERS, '')
  if (KNOWN_IPTV_HOST_REWRITES.length === 0 && text.startsWith('http://') && isPlainUrl(text)) return text

  const parsed = parseHttpUrl(text)
  if (!parsed) return text
  const host = parsed.hostname.toLowerCase()
  for (const {aliases, target} of KNOWN_IPTV_HOST_REWRITES) {
    if (aliases.includes(host)) {
      parsed.hostname = target
      if (['', '80', '8888'].includes(parsed.port)) parsed.port = '8080'
    } else if (host === target && parsed.port === '8888') parsed.port = '8080'
  }
  if (parsed.protocol === 'https:' && PLAIN_HTTP_PORTS.has(parsed.port)) parsed.protocol = 'http:'
  return parsed.href
}

export function isXtreamPlaylistUrl(url: MaybeText): boolean {
  const text = sanitizePlaylistInputUrl(url).toLowerCase()
  return text.includes('get.php') && (text.includes('username=') || text.includes('password='))
}

/** The server's root with its closing slash, or an empty text. */
export function resolveXtreamServerOrigin(url: MaybeText): string {
  const parts = splitHttpUrl(sanitizePlaylistInputUrl(url))
  return parts ? `${parts.origin}/` : ''
}

/** True for a single stream, false for a list of them. */
export function isDirectPlayableStreamUrl(url: MaybeText): boolean {
  const text = sanitizePlaylistInputUrl(url).toLowerCase()
  if (!text.startsWith('http://') && !text.startsWith('https://')) return false
  if (text.includes('get.php')) return false
  if (/\.m3u(?:\?|$)/.test(text) && !text.includes('.m3u8')) return false
  return /\.(?:m3u8|ts)(?:\?|$)/.test(text) || text.includes('/live/')
}

/** Whether a playlist may be downloaded from its own host, without the backend between. */
export function canFetchM3uListDirectly(url: MaybeText): boolean {
  const text = sanitizePlaylistInputUrl(url)
  if (!/^https:\/\//i.test(text) || isXtreamPlaylistUrl(text) || isDirectPlayableStreamUrl(text)) return false
  const parsed = parseHttpUrl(text)
  if (!parsed) return /\.m3u(?:\?|$)/i.test(text)
  if (parsed.pathname.toLowerCase().endsWith('.m3u')) return true
  return DIRECT_FETCH_PUBLIC_HOSTS.some(pattern => matchesHostPattern(parsed.hostname.toLowerCase(), pattern))
}

export function buildXtreamPlaylistFetchCandidates(url: MaybeText): string[] {
  const text = sanitizePlaylistInputUrl(url)
  const parsed = isXtreamPlaylistUrl(text) ? parseHttpUrl(text) : null
  if (!parsed) return [text]
  const currentType = (parsed.searchParams.get('type') || 'm3u').toLowerCase()
  const currentOutput = (parsed.searchParams.get('output') || 'hls').toLowerCase()
  const candidates = [text]
  for (const type of ['m3u_plus', 'm3u', 'simple']) {
    for (const output of ['hls', 'mpegts']) {
      if (type === currentType && output === currentOutput) continue
      const variant = new URL(parsed.href)
      variant.searchParams.set('type', type)
      variant.searchParams.set('output', output)
      candidates.push(variant.href)
    }
  }
  return [...new Set(candidates)]
}

const NUMBER_AT_END = /\/\d+(?:\.m3u8|\.ts)?\/*(?:[?#]|$)/i

/** Server, user, password and stream number of an Xtream live URL; null for every other URL. */
function readXtreamLiveUrl(url: string) {
  // The number at the end is rare among other URLs and cheap to look for.
  if (!NUMBER_AT_END.test(url)) return null
  const parts = splitHttpUrl(url)
  const match =
    parts && /^\/+(?:live\/+)?(?!live\/)([^/]+)\/+([^/]+)\/+(\d+)(?:\.m3u8|\.ts)?\/*$/i.exec(parts.path)
  if (!match) return null
  const [, user, password, id] = match
  return {account: `${parts.origin}/${user}/${password}`, origin: parts.origin, user, password, id}
}

export const isXtreamLiveUrl = (url: MaybeText) => readXtreamLiveUrl((url ?? '').trim()) !== null

/**
 * The shortest form of an Xtream live URL, which its other forms are made from. Nothing but exactly user, password and
 * number is shortened: ".../a/b/c/720.m3u8" and "/movie/user/password/55.ts" don't play without their extension.
 */
export function normalizeXtreamMpegTsStreamUrl(url: MaybeText): string {
  const text = (url ?? '').trim()
  const live = readXtreamLiveUrl(text)
  return live ? `${live.account}/${live.id}` : text
}

const SESSION_KEYS = new Set(['token', 'session', 'sid', 'hash', 'session_id', 'play_token', 'auth', 'key'])
const MAYBE_SESSION_KEY =
  /[?&](?:token|session|sid|hash|session_id|play_token|auth|key|[^?=&#]*[%+][^?=&#]*)(?:[=&#]|$)/i

export function stripIptvStreamSessionQuery(url: MaybeText): string {
  const text = (url ?? '').trim()
  if (!text.includes('?') || !MAYBE_SESSION_KEY.test(text)) return text
  const parsed = parseHttpUrl(text)
  if (!parsed) return text
  const names = new Set(parsed.searchParams.keys())
  const dropped = [...names].filter(name => SESSION_KEYS.has(name.toLowerCase()))
  if (dropped.length === 0) return text
  for (const name of dropped) parsed.searchParams.delete(name)
  return parsed.href.replace(/\?$/, '')
}

/** The form of a stream URL that is played and compared. */
export function ensureLiveStreamManifestUrl(url: MaybeText): string {
  return stripIptvStreamSessionQuery(normalizeXtreamMpegTsStreamUrl(url))
}

export function deriveXtreamDirectHlsCandidates(url: MaybeText): string[] {
  const live = readXtreamLiveUrl((url ?? '').trim())
  return live ? [`${live.origin}/live/${live.user}/${live.password}/${live.id}.m3u8`] : []
}

export function deriveXtreamDirectTsCandidates(url: MaybeText): string[] {
  const text = (url ?? '').trim()
  const live = readXtreamLiveUrl(text)
  if (live) return [`${live.account}/${live.id}`, `${live.account}/${live.id}.ts`]
  return /^https?:\/\//i.test(text) ? [text] : []
}

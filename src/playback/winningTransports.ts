/*
 * Remembers, in memory only, which transport last worked for each stream, and uses that to reorder
 * the next list of transports. Addresses are reduced to a key, so that several forms of one stream
 * share an entry, and transports are compared in a normalised form. A remembered winner moves to
 * the front unless that would put it ahead of a kind that must be tried first.
 */
import {parseHttpUrl} from '../catalog/plainUrl'
import {endsInM3u8, playbackUrlLooksLikeVodHlsRemux, urlCarries} from './playbackUrlKinds'

const capacity = 400
/** The transport that last showed each stream's pictures; oldest first. */
const winners = new Map<string, string>()

export function rememberWinningTransport(streamUrl: string, transportUrl: string): void {
  const key = streamCacheKey(streamUrl)
  const url = transportUrl.trim()
  if (!key || !url) return
  // Setting an existing key in a Map keeps its old place, so it is deleted first to become the
  // newest. Without this, a stream in regular use could be the next one dropped.
  winners.delete(key)
  winners.set(key, url)
  if (winners.size > capacity) winners.delete(winners.keys().next().value!)
}

export function forgetWinningTransport(streamUrl: string): void {
  winners.delete(streamCacheKey(streamUrl))
}

/** Where to start in a list: at the transport that showed pictures the last time. */
export function resolveCachedTransportIndex(streamUrl: string, transports: string[]): number {
  const winner = winners.get(streamCacheKey(streamUrl))
  if (!winner || !transports?.length) return 0
  // `findIndex` gives -1 for a winner that is not in the list, which becomes 0. So 0 means either
  // "the first one" or "nothing known".
  return Math.max(
    0,
    transports.findIndex(url => isSameTransport(url, winner)),
  )
}

export function prioritizeCachedTransport(streamUrl: string, transports: string[]): string[] {
  // The index below refers to this filtered list, not to the one passed in.
  const list = transports.filter(Boolean)
  const index = list.length > 1 ? resolveCachedTransportIndex(streamUrl, list) : 0
  if (index === 0) return list
  const winner = list[index]
  if (mustStayBehind(winner, list)) return list
  return [winner, ...list.slice(0, index), ...list.slice(index + 1)]
}

/**
 * Gives the number that ends the path, or an empty string. An address that does not parse is
 * searched as plain text instead, and there '.mp4' is not accepted.
 */
export function extractXtreamStreamId(url: string): string {
  const path = parseHttpUrl(url.trim())?.pathname.replace(/\/+$/, '')
  if (path === undefined) return /\/(\d+)(?:\.m3u8|\.ts)?(?=[?#]|$)/i.exec(url)?.[1] ?? ''
  return /\/(\d+)(?:\.m3u8|\.ts|\.mp4)?$/i.exec(path)?.[1] ?? ''
}

/** Numbers belong to one server, and there a film and a channel may share one. */
function streamCacheKey(streamUrl: string): string {
  const url = streamUrl?.trim() ?? ''
  const id = extractXtreamStreamId(url)
  const host = id && parseHttpUrl(url)?.host
  const kind = /\/(movie|series|radio)\//i.exec(url)?.[1].toLowerCase() ?? 'live'
  return host ? `id:${host}:${kind}:${id}` : url && `url:${url.toLowerCase()}`
}

function isSameTransport(a: string, b: string): boolean {
  const [left, right] = [comparisonForm(a), comparisonForm(b)]
  if (!left || !right) return false
  return left === right || withoutTs(left) === withoutTs(right)
}

function comparisonForm(url: string): string {
  let text = url.trim().toLowerCase()
  try {
    // Decoding lets an encoded inner address match its plain form. Malformed escapes throw, and
    // then the lower-case text is used as it is.
    text = decodeURIComponent(text)
  } catch {}
  return text.replace(/\/$/, '')
}

const withoutTs = (url: string) => url.replace(/\.ts(?=[?#]|$)/, '')

/**
 * Keeps the given order in three cases: an MPEG-TS winner when the list has HLS, a winner that is
 * no remux when the list has remuxes, and a 'full' transcode when an 'aac' one is among them.
 */
function mustStayBehind(winner: string, list: string[]): boolean {
  if (list.some(isHlsForm) && isTsForm(winner) && !isHlsForm(winner)) return true
  const converted = list.filter(playbackUrlLooksLikeVodHlsRemux)
  if (converted.length === 0) return false
  if (!playbackUrlLooksLikeVodHlsRemux(winner)) return true
  return urlCarries(winner, 'transcode', 'full') && converted.some(url => urlCarries(url, 'transcode', 'aac'))
}

function isHlsForm(transport: string): boolean {
  const url = comparisonForm(transport)
  return endsInM3u8(url) || urlCarries(url, '(?:format|output)', 'hls')
}

function isTsForm(transport: string): boolean {
  const url = comparisonForm(transport)
  if (/\.ts(?=[?#]|$)/.test(url) || urlCarries(url, '(?:format|output)', 'mpegts')) return true
  // A transcoding address that does not ask for HLS counts as MPEG-TS even without the extension.
  return urlCarries(url, 'transcode', 'smart', 'full', 'aac') && !urlCarries(url, '(?:format|output)', 'hls')
}

/*
 * Builds the backend's stream URL for a provider's stream and reads or changes the start second it
 * carries. The upstream is first brought into the form the proxy should fetch, then packed into
 * the query with the headers inferred for it. The start second is kept apart from that, so a seek
 * can change it on a finished URL without building it again.
 */
import {inferStreamTransportHeaders} from '../catalog/inferStreamTransportHeaders'
import {parseHttpUrl} from '../catalog/plainUrl'
import {deriveXtreamDirectTsCandidates} from '../catalog/streamUrls'
import {API_BASE, isBackendStreamFallbackEnabled} from '../config/appEnvironment'
import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {resolveNativePlaybackStreamOrigin, resolveWebPlaybackStreamOrigin} from '../config/proxyOrigins'
import {isBrowser} from '../platform/device'
import type {StreamRequestContext} from './playbackController.types'
import {
  resolvePlaybackUpstreamRaw,
  resolveProxyUpstreamM3u8,
  rewriteKnownIptvPlaybackHost,
  sanitizePlaybackTransportUrl,
} from './playbackUpstream'
import {isProxyUrl, urlLooksLikeMpegTsStream} from './playbackUrlKinds'

export type TransportOptions = {channel?: StreamRequestContext | null; apiBase?: string}

/** The backend fetches the stream for the player. Empty while the build doesn't allow it. */
export function buildStreamProxyPlaybackUrl(
  streamUrl: string,
  {channel, apiBase}: TransportOptions = {},
): string {
  if (!isBackendStreamFallbackEnabled()) return ''
  const upstream = chooseProxyUpstream(rewriteKnownIptvPlaybackHost(streamUrl))
  const resolveOrigin = isBrowser ? resolveWebPlaybackStreamOrigin : resolveNativePlaybackStreamOrigin
  const origin = stripTrailingSlashes(resolveOrigin(apiBase || API_BASE))
  // Without an origin the caller gets the bare upstream, so a non-empty result is not necessarily
  // a proxy URL.
  if (!upstream || !origin) return upstream

  const {streamReferrer, rootReferrer, streamUserAgent} = inferStreamTransportHeaders(upstream, channel)
  const query = [
    ['url', upstream],
    ['ref', streamReferrer || upstream],
    ['root', rootReferrer],
    ['ua', streamUserAgent],
    ['client', 'native'],
  ]
  // Parameters without a value are left out. Encoding keeps the upstream's own ? and & from being
  // read as part of this query.
  return `${origin}/stream?${query
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')}`
}

/** The proxy works on MPEG-TS, so a numbered stream goes in that form. */
function chooseProxyUpstream(url: string): string {
  if (urlLooksLikeMpegTsStream(url)) return sanitizePlaybackTransportUrl(url)
  // The first form that isn't empty wins: the derived TS URL, then the m3u8 form, then the raw
  // upstream.
  return (
    sanitizePlaybackTransportUrl(deriveXtreamDirectTsCandidates(url)[0]) ||
    resolveProxyUpstreamM3u8(url) ||
    sanitizePlaybackTransportUrl(resolvePlaybackUpstreamRaw(url))
  )
}

/** Asks the proxy to begin at this second. Providers' own URLs know no such wish and stay as they are. */
export function appendStreamStartParam(url: string, seconds: number): string {
  const text = url.trim()
  if (!isProxyUrl(text)) return text
  // 12.9 becomes 12; a negative number or NaN becomes 0, which means no start parameter at all.
  const start = Math.max(0, Math.floor(Number(seconds) || 0))

  const parsed = parseHttpUrl(text)
  if (parsed) {
    if (start > 0) parsed.searchParams.set('start', String(start))
    else parsed.searchParams.delete('start')
    return parsed.href
  }
  // For text that did not parse as an HTTP URL: '/stream?url=x&start=30' is cut to
  // '/stream?url=x', and a start of 45 then gives '/stream?url=x&start=45'.
  const bare = text.replace(/([?&])start=\d+/gi, '$1').replace(/[?&]$/, '')
  return start > 0 ? `${bare}${bare.includes('?') ? '&' : '?'}start=${start}` : bare
}

export const stripStreamStartParam = (url: string) => appendStreamStartParam(url, 0)

/**
 * Gives 0 when there is none. A start inside the encoded upstream doesn't match, because its ? or
 * & is escaped there.
 */
export const readStreamStartSeconds = (url: string) => Number(/[?&]start=(\d+)/i.exec(url)?.[1] ?? 0)

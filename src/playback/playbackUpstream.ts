import {
  deriveXtreamDirectHlsCandidates,
  ensureLiveStreamManifestUrl,
  normalizeXtreamMpegTsStreamUrl,
  sanitizePlaylistInputUrl,
} from '../catalog/streamUrls'
import {elementPlaysHls, scriptFeedsVideo} from '../platform/hlsSupport'
import {
  endsInM3u8,
  isProxyUrl,
  playbackUrlLooksLikeHlsManifest,
  readUrlParameter,
  unwrapProxyUrl,
} from './playbackUrlKinds'

/** Undoes what lists and chats wrap around an address. Empty when no http(s) URL is left. */
export function sanitizePlaybackTransportUrl(url = ''): string {
  const bare = url
    .trim()
    .replaceAll('\\', '')
    .replace(/^<(.*)>$/s, '$1')
    .replace(/^\[[^\]]*\]\((https?:\/\/.*)\)$/is, '$1')
  const clean = sanitizePlaylistInputUrl(bare)
    .replace(/([?&])client=web&/gi, '$1')
    .replace(/[?&]client=web$/i, '')
    .replace('?&', '?')
    .replace(/\?$/, '')
  return /^https?:\/\//i.test(clean) ? clean : ''
}

/** Providers move: their old hosts and ports lead to the present ones. */
export const rewriteKnownIptvPlaybackHost = (url = '') => sanitizePlaylistInputUrl(url)

/** The provider's own URL behind whatever the catalog holds. */
export function resolvePlaybackUpstreamRaw(url = ''): string {
  const upstream = rewriteKnownIptvPlaybackHost(
    unwrapProxyUrl(sanitizePlaybackTransportUrl(url) || url.trim()),
  )
  return /[?&]token=/i.test(upstream)
    ? normalizeXtreamMpegTsStreamUrl(upstream)
    : ensureLiveStreamManifestUrl(upstream)
}

/** The HLS form of a stream; empty when it has none. */
export function resolveProxyUpstreamM3u8(url = ''): string {
  const asked = url.trim()
  if (endsInM3u8(asked)) return sanitizePlaybackTransportUrl(asked)
  const derived = deriveXtreamDirectHlsCandidates(asked)[0] ?? resolvePlaybackUpstreamRaw(asked)
  return endsInM3u8(derived) ? sanitizePlaybackTransportUrl(derived) : ''
}

/** What a transport plays, whichever way it takes: two transports of one channel have the same upstream. */
export function extractUpstreamFromPlaybackUrl(url = ''): string {
  const asked = url.trim()
  const upstream = readUrlParameter(asked) || (isProxyUrl(asked) ? '' : asked)
  return resolveProxyUpstreamM3u8(upstream) || upstream
}

export const browserSupportsNativeHls = (video?: unknown) => elementPlaysHls(video)

export const webCanUseHlsJsForUrl = (url: string) =>
  scriptFeedsVideo() && playbackUrlLooksLikeHlsManifest(url)

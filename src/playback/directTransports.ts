/*
 * Lists the URLs at which a stream can be had without the proxy. The general list orders MPEG-TS
 * and HLS forms by platform and is used only while direct playback is enabled; otherwise the
 * upstream alone remains. Two narrower lists give just one format, with known hosts rewritten.
 * What leaves through these resolvers has been trimmed, sanitized and rid of blanks.
 */
import {
  deriveXtreamDirectHlsCandidates,
  deriveXtreamDirectTsCandidates,
  ensureLiveStreamManifestUrl,
  sanitizePlaylistInputUrl,
} from '../catalog/streamUrls'
import {isDirectPlaybackEnabled} from '../config/appEnvironment'
import {isBrowser, isTvDevice} from '../platform/device'
import {isNativeHlsFirstEnabled} from './playbackSwitches'
import {
  resolvePlaybackUpstreamRaw,
  resolveProxyUpstreamM3u8,
  rewriteKnownIptvPlaybackHost,
  sanitizePlaybackTransportUrl,
} from './playbackUpstream'
import {endsInM3u8, endsInVideoFile} from './playbackUrlKinds'

export const isHttpUrl = (url: string) => /^https?:\/\//i.test(url)

/**
 * A Set keeps the first of equal URLs, so removing duplicates never changes which one is tried
 * first.
 */
export const uniqueUrls = (urls: string[]) => [...new Set(urls.map(url => url.trim()).filter(Boolean))]

const cleanUrls = (urls: string[]) => uniqueUrls(urls).map(sanitizePlaybackTransportUrl).filter(Boolean)

/** The forms in which a provider offers one stream, best first for what the app runs on. */
export function buildDirectPlaybackTransports(streamUrl: string): string[] {
  const stream = ensureLiveStreamManifestUrl(sanitizePlaylistInputUrl(streamUrl))
  if (!stream) return []
  // A video file has no second live form, and other schemes have nothing to derive from.
  if (!isHttpUrl(stream) || endsInVideoFile(stream)) return [stream]

  const ts = deriveXtreamDirectTsCandidates(stream)
  const hls = deriveXtreamDirectHlsCandidates(stream)
  // A type=m3u query marks a playlist whose path does not end in .m3u8.
  const isHls = endsInM3u8(stream) || /[?&]type=m3u/i.test(stream)
  // No video element plays a bare MPEG-TS stream.
  if (isBrowser) return uniqueUrls(isHls ? [stream, ...ts] : [...hls, ...ts])
  // Natively even a given HLS URL comes after the TS forms, and the HLS-first switch is not asked.
  if (isHls) return uniqueUrls([...ts, stream])
  if (isNativeHlsFirstEnabled()) return uniqueUrls([...hls, ...ts])
  // A television gets no HLS fallback here, unlike a phone, which tries HLS after TS.
  return isTvDevice() ? ts : uniqueUrls([...ts, ...hls])
}

/**
 * Works on the upstream, so a proxied URL is not itself taken for a direct one. Anything but http
 * and https is dropped, which may leave the list empty.
 */
export function resolveDirectPlaybackTransports(streamUrl: string): string[] {
  const upstream = resolvePlaybackUpstreamRaw(streamUrl)
  const forms = isDirectPlaybackEnabled() ? buildDirectPlaybackTransports(upstream) : [upstream]
  return cleanUrls(forms.filter(isHttpUrl))
}

/**
 * The playlist named by a proxy URL goes first, then the derived ones; where both are the same URL
 * it stays once.
 */
export const resolveDirectLiveHlsUrls = (streamUrl: string) =>
  cleanUrls(
    [resolveProxyUpstreamM3u8(streamUrl), ...deriveXtreamDirectHlsCandidates(streamUrl)].map(
      rewriteKnownIptvPlaybackHost,
    ),
  )

/**
 * Playlists are filtered out, so each URL left is tried as a plain TS stream.
 */
export const resolveDirectLiveTsUrls = (streamUrl: string) =>
  cleanUrls(
    deriveXtreamDirectTsCandidates(streamUrl)
      .filter(url => !endsInM3u8(url))
      .map(rewriteKnownIptvPlaybackHost),
  )

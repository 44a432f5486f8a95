import {
  endsInM3u8,
  isHlsLike,
  isProxyUrl,
  isVodLike,
  isVodPlaybackUrl,
  lastPathSegment,
  urlCarries,
  urlLooksLikeMpegTsStream,
  urlLooksLikeXtreamVod,
} from './playbackUrlKinds'

const isConverted = (url: string) => /[?&]transcode=/i.test(url)

/** How long a transport may take to its first picture before another try is worth more than waiting. */
export function transportTimeoutMs(url: string): number {
  const toHls = urlCarries(url, 'format', 'hls')
  if (toHls && isConverted(url)) return urlCarries(url, 'transcode', 'full') ? 50_000 : 25_000
  if (urlCarries(url, 'transcode', 'aac') && !urlLooksLikeXtreamVod(url)) return 12_000
  if (urlCarries(url, 'transcode', 'smart') && !urlLooksLikeXtreamVod(url)) return 8000
  if (isConverted(url)) return 25_000
  if (endsInM3u8(url)) return 6500
  if (isProxyUrl(url) && toHls) return 12_000
  if (isVodLike(url)) return 14_000
  if (isProxyUrl(url)) return 8000
  if (urlLooksLikeMpegTsStream(url) || /^\d+$/.test(lastPathSegment(url))) return 6000
  return 3500
}

/** When a stream without a picture counts as unavailable. */
export function unavailableAfterMs(url: string): number {
  const toHls = isProxyUrl(url) && urlCarries(url, 'format', 'hls')
  if (toHls && urlCarries(url, 'transcode', 'full')) return 50_000
  if (toHls && urlCarries(url, 'transcode', 'aac')) return 18_000
  if (isProxyUrl(url) && !toHls && urlCarries(url, 'transcode', 'smart')) return 6500
  if (isVodLike(url)) return 12_000
  return isHlsLike(url) ? 8000 : 6000
}

/**
 * A channel that its server starts on demand is refused at first, and so is one whose account still counts the former
 * connection. Asked again four times within 4.5 seconds; after that nothing is worth the wait.
 */
export const askAgainAfterMs = (refusals: number): number | undefined => [300, 600, 1200, 2400][refusals - 1]

/** How long a stream that has played may stand still. */
export function stallLimitMs(url: string, isPlaying: boolean): number {
  if (isVodPlaybackUrl(url)) return isPlaying ? 18_000 : 12_000
  if (isHlsLike(url)) return isPlaying ? 12_000 : 7000
  return isPlaying ? 6000 : 3500
}

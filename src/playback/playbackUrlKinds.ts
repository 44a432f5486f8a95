import {parseHttpUrl} from '../catalog/plainUrl'

// What a playback URL leads to, read from its text alone. Letter case never matters.

const videoFile = /\.(mp4|webm|mkv|mov|m4v|avi)(?=[?#]|$)/i

/** The proxy is told what to convert to in the query: `format=hls`, `transcode=aac`. */
export function urlCarries(url: string, name: string, ...values: string[]): boolean {
  return new RegExp(`[?&]${name}=(${values.join('|')})(?!\\w)`, 'i').test(url)
}

export const isProxyUrl = (url: string) => /\/stream\?/i.test(url)

/** A proxy URL that already names its upstream; the backend can end its sessions. */
export const isStreamProxyUrl = (url: string) => /\/stream\?url=/i.test(url)

export const endsInVideoFile = (url: string) => videoFile.test(url)

export const endsInM3u8 = (url: string) => /\.m3u8(?=[?#]|$)/i.test(url)

/** The `url` parameter of a proxy URL; empty without one. Providers' URLs come encoded twice. */
export function readUrlParameter(url: string): string {
  try {
    return decodeURIComponent(parseHttpUrl(url)?.searchParams.get('url') ?? '').trim()
  } catch {
    return ''
  }
}

/** Catalogs may hold proxy URLs of proxy URLs. */
export function unwrapProxyUrl(url: string): string {
  let inner = url
  for (let level = 0; level < 4 && isProxyUrl(inner); level++) {
    const next = readUrlParameter(inner)
    if (!next || next === inner) break
    inner = next
  }
  return inner
}

export const pathSegments = (url: string) => parseHttpUrl(url)?.pathname.split('/').filter(Boolean) ?? []

export const lastPathSegment = (url: string) => pathSegments(url).at(-1) ?? ''

export function urlLooksLikeHlsManifest(url = ''): boolean {
  return decodeOrKeep(url).toLowerCase().includes('.m3u8') || /[?&]type=m3u/i.test(url)
}

export function urlLooksLikeXtreamVod(url = ''): boolean {
  const inner = unwrapProxyUrl(url.trim())
  return endsInVideoFile(inner) || /\/movie\/|type=movie|\/series\/|type=series/i.test(inner)
}

export function playbackUrlIsHlsRemuxProxy(url = ''): boolean {
  if (!isStreamProxyUrl(url) || !urlCarries(url, '(?:format|output)', 'hls')) return false
  const upstream = readUrlParameter(url)
  return !endsInVideoFile(upstream) && !/\/(movie|series)\//i.test(upstream)
}

export function playbackUrlLooksLikeHlsManifest(url = ''): boolean {
  if (playbackUrlIsHlsRemuxProxy(url)) return true
  if (isStreamProxyUrl(url) && urlCarries(url, 'transcode', 'smart', 'full', 'aac')) return false
  return urlLooksLikeHlsManifest(url) || urlLooksLikeHlsManifest(readUrlParameter(url))
}

export function playbackUrlLooksLikeVodHlsRemux(url = ''): boolean {
  return isProxyUrl(url) && urlCarries(url, 'format', 'hls') && /[?&]transcode=/i.test(url)
}

export function urlLooksLikeMpegTsStream(url = ''): boolean {
  const isTranscoded = isStreamProxyUrl(url) && urlCarries(url, 'transcode', 'smart', 'full', 'aac')
  if (isTranscoded) return !urlCarries(url, '(?:format|output)', 'hls')

  const stream = readUrlParameter(url) || url.trim()
  if (!/^https?:\/\//i.test(stream)) return false
  if (urlLooksLikeHlsManifest(stream) || urlLooksLikeXtreamVod(stream)) return false
  return /\.ts(?=[?#]|$)/i.test(stream) || /^\d+$/.test(lastPathSegment(stream))
}

/** A film or an episode, straight or behind the proxy: it has a length and a place to come back to. */
export function isVodPlaybackUrl(url = ''): boolean {
  const paths = /\/(movie|series)\//i
  return urlLooksLikeXtreamVod(url) || paths.test(url) || paths.test(readUrlParameter(url))
}

/** Also finds the files that no provider's path gives away. */
export function isVodLike(url: string): boolean {
  return (
    urlLooksLikeXtreamVod(url) ||
    /\/(movie|series)\//i.test(url) ||
    /\.(mp4|mkv|avi|m4v|mov)(?=[?#]|$)/i.test(url)
  )
}

export const isHlsLike = (url: string) =>
  endsInM3u8(url) || (isProxyUrl(url) && urlCarries(url, 'format', 'hls'))

export const isLiveLike = (url: string) =>
  isHlsLike(url) || urlLooksLikeMpegTsStream(url) || /\/live\//i.test(url)

function decodeOrKeep(text: string): string {
  try {
    return decodeURIComponent(text.trim())
  } catch {
    return text.trim()
  }
}

/*
 * Turns a URL into the source object that a player takes, with as much as the URL reveals about
 * its format. The content type is worked out first, for all platforms alike. After that the ways
 * part: a browser source may name a script engine, and a native one may carry a user agent.
 */
import {inferStreamTransportHeaders} from '../catalog/inferStreamTransportHeaders'
import {isBrowser} from '../platform/device'
import type {VideoSource} from '../platform/video.types'
import type {StreamRequestContext} from './playbackController.types'
import {
  endsInVideoFile,
  isProxyUrl,
  readUrlParameter,
  urlCarries,
  urlLooksLikeHlsManifest,
} from './playbackUrlKinds'
import {warnOfKeptStream} from './warnOfKeptStream'
import {resolveWebPlaybackEngine} from './webPlaybackEngine'

export type NativeVideoSource = VideoSource

export function buildNativeVideoSource(
  transportUrl: string | null | undefined,
  stream?: StreamRequestContext | null,
): NativeVideoSource | null {
  const uri = (transportUrl ?? '').trim()
  if (!uri) return null
  const contentType = readContentType(uri)
  const source: NativeVideoSource = contentType ? {uri, contentType} : {uri}

  if (isBrowser) {
    warnOfKeptStream(uri)
    const {engine} = resolveWebPlaybackEngine(uri)
    // With no script engine the element gets the plain source.
    return engine === 'none' ? source : {...source, webEngine: engine}
  }
  // Headers are left off for the proxy, since it makes the upstream request itself.
  if (isProxyUrl(uri)) return source
  const userAgent = inferStreamTransportHeaders(uri, stream).streamUserAgent.trim()
  return userAgent ? {...source, headers: {'User-Agent': userAgent}} : source
}

/**
 * Undefined means undecided. A remuxing proxy always gives HLS, even for a film; a transcoding one
 * gives progressive, even if its upstream is an .m3u8.
 */
function readContentType(uri: string): NativeVideoSource['contentType'] {
  const isProxy = isProxyUrl(uri)
  const upstream = isProxy ? readUrlParameter(uri).trim() : ''
  const isRemux = isProxy && urlCarries(uri, 'format', 'hls')
  const isTranscodedTs = isProxy && /[?&]transcode=/i.test(uri) && !isRemux
  // The movie and series paths are looked for in the upstream only. So /movie/u/p/55.m3u8 counts
  // as HLS when direct, but stays undecided behind a proxy that converts nothing.
  const isVod = endsInVideoFile(upstream) || /\/(movie|series)\//i.test(upstream) || endsInVideoFile(uri)

  const looksLikeHls =
    /\.m3u8/i.test(uri) || urlLooksLikeHlsManifest(uri) || urlLooksLikeHlsManifest(upstream)
  if (isRemux || (looksLikeHls && !isTranscodedTs && !isVod)) return 'hls'
  return isTranscodedTs || isBareId(uri) || endsInVideoFile(uri) ? 'progressive' : undefined
}

/** A live stream by its number alone is endless MPEG-TS. */
function isBareId(uri: string) {
  // The query is cut off first: /u/p/123?x=1 is tested as /u/p/123 and matches, while
  // /stream/channel does not.
  return !isProxyUrl(uri) && !/\.m3u8/i.test(uri) && /\/\d+(\.ts)?$/i.test(uri.split(/[?#]/, 1)[0])
}

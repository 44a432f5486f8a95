/*
 * Decides which kind of player a web page should use for an address. The address is first reduced
 * to a set of flags, and the engine is then picked from those flags and from what the browser can
 * do. The result carries both, so a caller can see the flags behind the choice.
 */
import type {WebVideoEngine} from '../platform/video.types'
import {browserSupportsNativeHls, resolveProxyUpstreamM3u8, webCanUseHlsJsForUrl} from './playbackUpstream'
import {
  isProxyUrl,
  playbackUrlLooksLikeHlsManifest,
  readUrlParameter,
  urlCarries,
  urlLooksLikeMpegTsStream,
  urlLooksLikeXtreamVod,
} from './playbackUrlKinds'

export const WEB_ENGINE = {
  NONE: 'none',
  /** The plain element. */
  VOD: 'vod',
  HLS_NATIVE: 'hls-native',
  HLS_JS: 'hls-js',
  MPEGTS: 'mpegts',
} as const satisfies Record<string, WebVideoEngine | 'none'>

export type WebPlaybackClassification = {
  url: string
  hasTranscode: boolean
  wantsHls: boolean
  wantsMpegts: boolean
  isMpegTs: boolean
  isHls: boolean
  isVod: boolean
  isTranscodedTs: boolean
  chromeWebLive: false
}

const elementFile = /\.(mp4|webm|m4v|mov)(?=[?#]|$)/i
const audio = /\.(mp3|aac|m4a|ogg|oga|opus|flac|wav)(?=[?#]|$)|\/radio\/|[?&]type=radio/i

/**
 * The three outcomes exclude each other by order: transcoded MPEG-TS first, then HLS, then a file.
 * An address that fits none of them, such as a bare live id, has all three flags false and goes to
 * MPEGTS.
 */
export function classifyWebPlaybackUrl(streamUrl = ''): WebPlaybackClassification {
  const url = streamUrl.trim()
  const hasTranscode = urlCarries(url, 'transcode', 'smart', 'full', 'aac')
  const wantsHls = urlCarries(url, 'format', 'hls')
  const isMpegTs = urlLooksLikeMpegTsStream(url)
  // A transcoding address counts as MPEG-TS unless it asks for HLS: `transcode=aac` gives true,
  // `transcode=aac&format=hls` gives false.
  const isTranscodedTs = (isMpegTs || hasTranscode) && !wantsHls
  const isHls = !isTranscodedTs && looksLikeHls(url)
  const isFile = urlLooksLikeXtreamVod(url) || elementFile.test(url) || audio.test(url)
  return {
    url,
    hasTranscode,
    wantsHls,
    wantsMpegts: urlCarries(url, 'format', 'mpegts', 'ts'),
    isMpegTs,
    isHls,
    isVod: isFile && !isTranscodedTs && !isHls,
    isTranscodedTs,
    chromeWebLive: false,
  }
}

type ResolveOptions = {video?: unknown; allowVod?: boolean}

export function resolveWebPlaybackEngine(url = '', {video, allowVod = true}: ResolveOptions = {}) {
  const classification = classifyWebPlaybackUrl(url)
  return {engine: pickEngine(), classification}

  function pickEngine() {
    if (!classification.url) return WEB_ENGINE.NONE
    // A file that is not allowed gives NONE; it is not tried with another engine.
    if (classification.isVod) return allowVod ? WEB_ENGINE.VOD : WEB_ENGINE.NONE
    if (!classification.isHls) return WEB_ENGINE.MPEGTS
    if (browserSupportsNativeHls(video)) return WEB_ENGINE.HLS_NATIVE
    // HLS that neither the element nor hls.js can take still gets an engine, MPEGTS.
    return webCanUseHlsJsForUrl(classification.url) ? WEB_ENGINE.HLS_JS : WEB_ENGINE.MPEGTS
  }
}

function looksLikeHls(url: string) {
  // For a proxy address, the address it carries is examined as well as the proxy's own.
  const upstream = isProxyUrl(url) ? readUrlParameter(url) : url
  return playbackUrlLooksLikeHlsManifest(url) || resolveProxyUpstreamM3u8(upstream) !== ''
}

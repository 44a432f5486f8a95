/*
 * Turns one stream URL into the ordered list of URLs to try. A usable pin settles the plan;
 * without one, a VOD URL gets proxied transports or upstream seeds, and the rest get direct HLS,
 * direct TS, the proxy and the other direct transports. The build's fallback switch decides
 * whether the proxy may take part, and a URL that needs the proxy gets it in front of whatever
 * plan came out.
 */
import {isBackendStreamFallbackEnabled} from '../config/appEnvironment'
import {
  resolveDirectLiveHlsUrls,
  resolveDirectLiveTsUrls,
  resolveDirectPlaybackTransports,
  uniqueUrls,
} from './directTransports'
import {needsProxy} from './needsProxy'
import {isAacTranscodeFallbackEnabled} from './playbackSwitches'
import {rewriteKnownIptvPlaybackHost} from './playbackUpstream'
import {isProxyUrl, urlLooksLikeXtreamVod} from './playbackUrlKinds'
import {buildStreamProxyPlaybackUrl, type TransportOptions} from './streamProxyUrl'
import {DEV_TRANSPORT_MODES, readPinnedMode} from './transportModes'
import {buildVodPlaybackTransportPlan, resolveVodUpstreamSeeds} from './vodPlan'

/** The URLs that the player tries for a stream, in this order. */
export function resolveNativePlaybackTransports(streamUrl: string, options: TransportOptions = {}): string[] {
  const url = streamUrl?.trim() ?? ''
  if (!url) return []
  const plan = resolvePlan(url, options)
  if (!needsProxy(url, options.channel)) return plan
  return uniqueUrls([buildStreamProxyPlaybackUrl(url, options), ...plan])
}

function resolvePlan(url: string, options: TransportOptions): string[] {
  const allowsProxy = isBackendStreamFallbackEnabled()
  // With the fallback off, this still matters for a stream URL that is itself a proxy URL, since
  // 'direct' would put it back in the list.
  const pinned = resolvePinnedPlaybackTransportUrls(url, options)?.filter(
    transport => allowsProxy || !isProxyUrl(transport),
  )
  // A pin that is null or filtered down to nothing falls through to the automatic plan.
  if (pinned?.length) return pinned

  const direct = resolveDirectPlaybackTransports(url)
  if (!allowsProxy) return direct
  if (urlLooksLikeXtreamVod(url)) {
    const proxied = buildVodAacFallbackTransports(url, options)
    if (proxied.length > 0) return proxied
    const seeds = resolveVodUpstreamSeeds(url, buildXtreamVodPlaybackCandidates)
    // Without seeds a film gets just its first direct URL, not the whole direct list.
    return seeds.length > 0 ? seeds : direct.slice(0, 1)
  }
  return uniqueUrls([
    ...resolveDirectLiveHlsUrls(url),
    ...resolveDirectLiveTsUrls(url),
    buildStreamProxyPlaybackUrl(url, options),
    ...direct,
  ])
}

/** Null when nothing is pinned, or when the build can't do what is. */
export function resolvePinnedPlaybackTransportUrls(
  url: string,
  options: TransportOptions = {},
): string[] | null {
  const mode = readPinnedMode(options.channel?.playbackTransport)
  // An 'auto' pin arrives here as an empty string, matches no id and so ends as null, like an
  // unknown mode.
  if (!url.trim() || !DEV_TRANSPORT_MODES.some(({id}) => id === mode)) return null

  const hls = resolveDirectLiveHlsUrls(url)
  const ts = resolveDirectLiveTsUrls(url)
  // For 'ts-aac' the result is TS, HLS, proxy, then the URL itself; 'hls-aac' swaps the first two.
  const direct = mode === 'raw' || mode.startsWith('ts-') ? [...ts, ...hls] : [...hls, ...ts]
  if (mode === 'direct') return uniqueUrls([...direct, url])

  const proxy = buildStreamProxyPlaybackUrl(url, options)
  return proxy ? [...direct, proxy, url.trim()] : null
}

/** Films whose sound the device may not decode: the backend converts it. */
export function buildVodAacFallbackTransports(url: string, options: TransportOptions = {}): string[] {
  if (!isAacTranscodeFallbackEnabled() || !urlLooksLikeXtreamVod(url)) return []
  const proxied = new Map<string, string>()
  for (const {seed} of buildVodPlaybackTransportPlan(url, 'android', buildXtreamVodPlaybackCandidates)) {
    // Different seeds can lead to the same proxy URL. The lower-case key drops the repeats, the
    // first spelling stays, and the Map keeps the plan's order.
    const transport = buildStreamProxyPlaybackUrl(seed, options)
    if (transport && !proxied.has(transport.toLowerCase())) proxied.set(transport.toLowerCase(), transport)
  }
  return [...proxied.values()]
}

export const buildXtreamVodPlaybackCandidates = (url: string) => [rewriteKnownIptvPlaybackHost(url)]

export const pickNativeLivePreviewUrl = (transports: string[]) => uniqueUrls(transports)[0] ?? ''

/**
 * Order within each group is kept: proxyA, x, proxyB, y becomes x, y, proxyA, proxyB.
 */
export const reorderNativeTransportsDirectFirst = (transports: string[]) => [
  ...transports.filter(url => !isProxyUrl(url)),
  ...transports.filter(isProxyUrl),
]

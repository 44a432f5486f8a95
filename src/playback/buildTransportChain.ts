import {isSingleTransportAuditEnabled} from '../config/appEnvironment'
import {rewriteNativeLoopbackUrl} from '../config/proxyOrigins'
import {isHttpUrl} from './directTransports'
import {needsProxy} from './needsProxy'
import type {PlaybackControllerInput} from './playbackController.types'
import {sanitizePlaybackTransportUrl} from './playbackUpstream'
import {isProxyUrl} from './playbackUrlKinds'
import {
  reorderNativeTransportsDirectFirst,
  resolveNativePlaybackTransports,
} from './resolveNativePlaybackTransports'
import {readPinnedMode} from './transportModes'
import {prioritizeCachedTransport} from './winningTransports'

type ChainInput = Pick<
  PlaybackControllerInput,
  'playbackUrl' | 'nativePlaybackTransports' | 'streamApiBase' | 'playbackStreamHeaders'
>

const cleanTransports = (urls: string[]) =>
  urls.map(url => rewriteNativeLoopbackUrl(sanitizePlaybackTransportUrl(url))).filter(Boolean)

/** The URLs to try for an entry, the one that worked the last time first where it may be. */
export function buildTransportChain(
  streamUrl: string,
  input: ChainInput,
  isBackendReachable = true,
): string[] {
  const {playbackUrl, nativePlaybackTransports, streamApiBase, playbackStreamHeaders} = input
  const isPinned = readPinnedMode(playbackStreamHeaders?.playbackTransport) !== ''
  const given = cleanTransports(nativePlaybackTransports ?? [])
  const planned = cleanTransports(
    resolveNativePlaybackTransports(streamUrl, {apiBase: streamApiBase, channel: playbackStreamHeaders}),
  )
  let chain = isPinned ? (planned.length > 0 ? planned : given) : pickFullerPlan(given, planned)
  if (chain.length === 0) chain = cleanTransports([playbackUrl])

  if (!isBackendReachable && !needsProxy(streamUrl, playbackStreamHeaders)) {
    chain = reorderNativeTransportsDirectFirst(chain)
    if (chain.every(isProxyUrl) && isHttpUrl(streamUrl) && !isProxyUrl(streamUrl)) {
      chain = [...cleanTransports([streamUrl]), ...chain]
    }
  }
  if (!isPinned && streamUrl) chain = prioritizeCachedTransport(streamUrl, chain)
  return isSingleTransportAuditEnabled() ? chain.slice(0, 1) : chain
}

function pickFullerPlan(given: string[], planned: string[]): string[] {
  const isFuller =
    planned.length > given.length ||
    (planned.some(isProxyUrl) && !given.some(isProxyUrl)) ||
    (given.length < 3 && planned.length >= given.length)
  return isFuller ? planned : given
}

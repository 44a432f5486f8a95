/*
 * Builds the ordered list of URLs that playback tries for one entry. The resolver's list is
 * cleaned, moved towards direct URLs when the backend is down, and then headed by the remembered
 * winner unless the entry pins a mode. These steps depend on their order, because each one may
 * change which URL comes first.
 */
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

type ChainInput = Pick<PlaybackControllerInput, 'streamApiBase' | 'playbackStreamHeaders'>

/**
 * A URL that cleaning leaves empty is dropped, so the chain holds no blank attempts.
 */
const cleanTransports = (urls: string[]) =>
  urls.map(url => rewriteNativeLoopbackUrl(sanitizePlaybackTransportUrl(url))).filter(Boolean)

/** The URLs to try for an entry, the one that worked the last time first where it may be. */
export function buildTransportChain(
  streamUrl: string,
  input: ChainInput,
  isBackendReachable = true,
): string[] {
  const {streamApiBase, playbackStreamHeaders} = input
  const isPinned = readPinnedMode(playbackStreamHeaders?.playbackTransport) !== ''
  let chain = cleanTransports(
    resolveNativePlaybackTransports(streamUrl, {apiBase: streamApiBase, channel: playbackStreamHeaders}),
  )
  // If nothing survives, the entry's own URL is the last resort; the chain is empty only if that
  // is cleaned away too.
  if (chain.length === 0) chain = cleanTransports([streamUrl])

  // A stream that needs the proxy keeps its order, as going direct would not help it.
  if (!isBackendReachable && !needsProxy(streamUrl, playbackStreamHeaders)) {
    chain = reorderNativeTransportsDirectFirst(chain)
    // Reordering cannot help a list of proxies alone, so the direct URL is put in front and the
    // proxies stay behind it.
    if (chain.every(isProxyUrl) && isHttpUrl(streamUrl) && !isProxyUrl(streamUrl)) {
      chain = [...cleanTransports([streamUrl]), ...chain]
    }
  }
  // Runs after the reordering, so a remembered winner can still go ahead of the direct URLs. A
  // pinned mode is spared that.
  if (!isPinned && streamUrl) chain = prioritizeCachedTransport(streamUrl, chain)
  // Cut last, so that the single URL left is the one that would have been tried first.
  return isSingleTransportAuditEnabled() ? chain.slice(0, 1) : chain
}

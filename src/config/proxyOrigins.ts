/*
 * Chooses the address through which streams and playlists are fetched, on pages and on devices.
 * The preference depends on local mode, on the page's host and on whether PLAYLIST_PROXY_ORIGIN is
 * public. What is chosen for a device then goes through coerceNativeApiBase, because a loopback
 * host would lead back to the device.
 */
import {isBrowser} from '../platform/device'
import {readPageAddress} from '../platform/pageAddress'
import {API_BASE, BUILD_BACKEND_BASE, isLocalBackendDevMode, PLAYLIST_PROXY_ORIGIN} from './appEnvironment'
import {deriveBackendOriginFromWebOrigin} from './deriveBackendOriginFromWebOrigin'
import {isLoopbackApiUrl, isLoopbackHostname, isPrivateOrLocalApiBase} from './hostClasses'
import {normalizeApiBase} from './normalizeApiBase'
import {
  applyWebSameOriginIfNeeded,
  browserPublicOriginBase,
  coerceNativeApiBase,
  resolveApiBase,
} from './resolveApiBase'

const publicPlaylistProxy = isPrivateOrLocalApiBase(PLAYLIST_PROXY_ORIGIN) ? '' : PLAYLIST_PROXY_ORIGIN

export function resolveStreamProxyOrigin(apiBase?: string | null): string {
  const base = normalizeApiBase(apiBase)
  if (isLocalBackendDevMode() && isPrivateOrLocalApiBase(base)) return base
  return publicPlaylistProxy || base
}

export function resolvePlaylistProxyOrigin(companyKey?: string | null): string {
  if (!PLAYLIST_PROXY_ORIGIN) return resolveApiBase(companyKey)
  return coerceNativeApiBase(applyWebSameOriginIfNeeded(PLAYLIST_PROXY_ORIGIN))
}

export function resolveWebPlaybackStreamOrigin(apiBase?: string | null): string {
  if (isLocalBackendDevMode()) return BUILD_BACKEND_BASE
  const page = readPageAddress()
  // A page on localhost gets past the first step. At the last one no public proxy is left, so the
  // answer is the given base or API_BASE.
  return (
    browserPublicOriginBase() ||
    publicPlaylistProxy ||
    (page && deriveBackendOriginFromWebOrigin(page.origin)) ||
    resolveStreamProxyOrigin(apiBase || API_BASE)
  )
}

/** The settings alone decide; callers pass their API base to both of these alike. */
export function resolveNativePlaybackStreamOrigin(_apiBase?: string | null): string {
  return coerceNativeApiBase(PLAYLIST_PROXY_ORIGIN || BUILD_BACKEND_BASE)
}

/** On a device, a proxy address on "localhost" moves to the backend that the device reaches. */
export function rewriteNativeLoopbackUrl(url: string): string {
  if (isBrowser || !url.trim()) return url
  try {
    const address = new URL(url.trim())
    if (!isLoopbackHostname(address.hostname)) return url
    const replacement = coerceNativeApiBase(`${address.protocol}//${address.host}/`)
    // Swapping one loopback address for another would gain nothing.
    if (!replacement || isLoopbackApiUrl(replacement)) return url
    // Just the origin is exchanged, so path, query and fragment still reach the proxy as they
    // were.
    return new URL(replacement).origin + address.pathname + address.search + address.hash
  } catch {
    return url
  }
}

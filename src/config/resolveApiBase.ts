import {readDevServerAddress} from '../platform/appRecord'
import {isBrowser} from '../platform/device'
import {readPageAddress} from '../platform/pageAddress'
import {
  API_BASE,
  BUILD_BACKEND_BASE,
  isLocalBackendDevMode,
  LOCAL_BACKEND_BASE,
  NATIVE_DEV_API_FALLBACK,
  PANEL_BACKEND_BASE,
  WEB_APP_PUBLIC_ORIGIN,
} from './appEnvironment'
import {deriveBackendOriginFromWebOrigin} from './deriveBackendOriginFromWebOrigin'
import {
  isIpv4Address,
  isLocalhostApiUrl,
  isLocalhostHostname,
  isLoopbackApiUrl,
  isLoopbackHostname,
} from './hostClasses'
import {normalizeApiBase, stripTrailingSlashes} from './normalizeApiBase'

export const isNativeClient = () => !isBrowser

/** Every company has the same API base; the key inside a request tells them apart. */
export function resolveApiBase(_companyKey?: string | null): string {
  const page = readPageAddress()
  const isLocalPage = page !== null && isLocalhostHostname(page.hostname)
  return coerceNativeApiBase(applyWebSameOriginIfNeeded(API_BASE || (isLocalPage ? LOCAL_BACKEND_BASE : '')))
}

/** A page on a public host talks to its own origin, behind which the web server passes on to the backend. */
export function browserPublicOriginBase(): string {
  const page = readPageAddress()
  return page && !isLocalhostHostname(page.hostname) ? `${stripTrailingSlashes(page.origin)}/` : ''
}

export function coerceGraphqlApiBase(base: unknown): string {
  return browserPublicOriginBase() || coerceNativeApiBase(applyWebSameOriginIfNeeded(base))
}

/** The base of the company panel's requests. */
export function resolvePanelApiBase(companyKey?: string | null): string {
  const page = readPageAddress()
  const pageBackend = browserPublicOriginBase() || (page && deriveBackendOriginFromWebOrigin(page.origin))
  if (pageBackend) return normalizeApiBase(pageBackend)
  if (PANEL_BACKEND_BASE && !isLocalhostApiUrl(PANEL_BACKEND_BASE))
    return coerceNativeApiBase(PANEL_BACKEND_BASE)
  return resolveApiBase(companyKey) || API_BASE
}

/** The public address of the web app, without a trailing "/". */
export function resolveTovixWebAppOrigin(): string {
  return WEB_APP_PUBLIC_ORIGIN || stripTrailingSlashes(readPageAddress()?.origin)
}

export function applyWebSameOriginIfNeeded(base: unknown): string {
  const rewritten = rewriteWebDevLocalApiBase(base)
  const page = readPageAddress()
  const isPublicPage = page !== null && page.hostname !== '' && !isLocalhostHostname(page.hostname)
  if (!rewritten || !isPublicPage || !isLocalhostApiUrl(rewritten)) return rewritten
  return `${stripTrailingSlashes(page.origin)}/`
}

/** A page opened by this machine's address in the network finds the backend at that address too. */
export function rewriteWebDevLocalApiBase(base: unknown): string {
  const normalized = normalizeApiBase(base)
  const host = readPageAddress()?.hostname ?? ''
  if (!normalized || !isLocalhostApiUrl(normalized)) return normalized
  if (!isIpv4Address(host) || isLoopbackHostname(host)) return normalized
  return `http://${host}:${readPort(normalized) || '4100'}/`
}

/** On a phone or a TV box "localhost" is the device itself. */
export function coerceNativeApiBase(base: unknown): string {
  const normalized = normalizeApiBase(base)
  if (isBrowser) return normalized
  if (!isLocalBackendDevMode()) {
    return normalized && !isLoopbackApiUrl(normalized) ? normalized : NATIVE_DEV_API_FALLBACK
  }
  return rewriteLoopbackApiBaseToDevHost(BUILD_BACKEND_BASE || normalized)
}

export function rewriteLoopbackApiBaseToDevHost(base: unknown): string {
  const normalized = normalizeApiBase(base)
  // An Android emulator reaches its host machine under 10.0.2.2.
  const host = devMachineHost() || (isBrowser ? '' : '10.0.2.2')
  if (!normalized || !host || !isLoopbackApiUrl(normalized)) return normalized
  const scheme = normalized.match(/^(\w+:)\/\//)?.[1]
  return scheme ? normalizeApiBase(`${scheme}//${host}:${readPort(normalized) || '4100'}`) : normalized
}

export function devMachineHost(): string {
  const host = readDevServerAddress()
    .replace(/^.*:\/\//, '')
    .split(':')[0]
    .trim()
  return isIpv4Address(host) && !isLoopbackHostname(host) ? host : ''
}

function readPort(url: string) {
  try {
    return new URL(url).port
  } catch {
    return ''
  }
}

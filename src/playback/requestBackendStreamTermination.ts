import {parseHttpUrl} from '../catalog/plainUrl'
import {API_BASE, NATIVE_PROD_API_FALLBACK} from '../config/appEnvironment'
import {deriveBackendOriginFromWebOrigin} from '../config/deriveBackendOriginFromWebOrigin'
import {log} from '../config/log'
import {normalizeApiBase, stripTrailingSlashes} from '../config/normalizeApiBase'
import {resolveStreamProxyOrigin} from '../config/proxyOrigins'
import {browserPublicOriginBase} from '../config/resolveApiBase'
import {isBrowser} from '../platform/device'
import {readPageAddress} from '../platform/pageAddress'
import {readUptime} from '../platform/readUptime'
import {extractUpstreamFromPlaybackUrl, resolveProxyUpstreamM3u8} from './playbackUpstream'
import {isProxyUrl, isStreamProxyUrl, readUrlParameter} from './playbackUrlKinds'

export type StreamTermination = {
  proxyUrl?: string
  upstreamUrl?: string
  /** Only the connections of this client's own session. */
  sessionScope?: boolean
  requesterScope?: boolean
  killHls?: boolean
}

/** `terminated`: how many connections were closed. */
export type TerminationResult = {ok: boolean; terminated: number}

const repeatMs = 900
const nothingDone: TerminationResult = {ok: false, terminated: 0}

let lastRequest = {key: '', at: 0}

/** Asks the backend to end what it still holds open for a stream. Never fails: nobody waits for it to work. */
export async function requestBackendStreamTermination(
  request: StreamTermination,
): Promise<TerminationResult> {
  const proxyUrl = request.proxyUrl?.trim() ?? ''
  const isScoped = Boolean(request.sessionScope || request.requesterScope)
  const killHls = Boolean(request.killHls || isScoped)
  const upstreamUrl =
    request.upstreamUrl?.trim() || (isScoped ? extractUpstreamFromPlaybackUrl(proxyUrl) : '')
  if (!proxyUrl && !upstreamUrl) return nothingDone

  const key = `${proxyUrl}|${upstreamUrl}|${isScoped ? 1 : 0}`
  const now = readUptime()
  if (lastRequest.key === key && now - lastRequest.at < repeatMs) return {ok: true, terminated: 0}
  lastRequest = {key, at: now}

  const post = () => postStreamTerminateRequest({proxyUrl, upstreamUrl, sessionScope: isScoped, killHls})
  if (isScoped && isStreamProxyUrl(proxyUrl)) {
    const result = await post()
    if (result.ok || result.terminated > 0) return result
  }
  if (isScoped && upstreamUrl) return postSessionTerminate(upstreamUrl, proxyUrl)
  if (isStreamProxyUrl(proxyUrl)) return post()
  return upstreamUrl ? postSessionTerminate(upstreamUrl, proxyUrl) : nothingDone
}

/** Tries every backend that may hold the connection. */
export async function postStreamTerminateRequest(request: StreamTermination): Promise<TerminationResult> {
  const proxyUrl = request.proxyUrl?.trim() ?? ''
  const upstreamUrl = request.upstreamUrl?.trim() ?? ''
  const endpoints = resolveStreamTerminateEndpoints(proxyUrl)
  if ((!proxyUrl && !upstreamUrl) || endpoints.length === 0) return nothingDone

  const isScoped = Boolean(request.requesterScope || request.sessionScope)
  const body = JSON.stringify({
    ...JSON.parse(buildStreamTerminateBody({proxyUrl, includeUpstream: isScoped || upstreamUrl !== ''})),
    ...(upstreamUrl && {upstreamUrl}),
    ...(isScoped && {requesterScope: true}),
    ...((request.killHls || isScoped) && {killHls: true}),
  })

  let lastStatus = 0
  for (const endpoint of endpoints) {
    const answer = await postTerminateOnce(endpoint, body)
    lastStatus = answer.status
    if (answer.status === 404 || answer.status === 405 || !(answer.ok || answer.terminated > 0)) continue
    if (endpoint !== endpoints[0] && answer.terminated > 0) {
      log.info(`[VLC-KILL] ${endpoint}: ${answer.terminated} cerrada(s)`)
    }
    return {ok: answer.ok, terminated: answer.terminated}
  }
  if (isBrowser && endpoints.some(endpoint => sendTerminateBeacon(endpoint, body)))
    return {ok: true, terminated: 1}
  if (lastStatus === 404) log.warn('[VLC-KILL] POST /stream/terminate no encontrado')
  return nothingDone
}

export function resolveStreamTerminateEndpoints(url = ''): string[] {
  const parsed = parseHttpUrl(url.trim())
  const isOnBackend = parsed && (/\/stream\b/.test(parsed.pathname) || isProxyUrl(url))
  const pageOrigin = readPageAddress()?.origin
  const origins = [
    isOnBackend ? parsed.origin : '',
    normalizeApiBase(resolveStreamProxyOrigin(API_BASE) || NATIVE_PROD_API_FALLBACK),
    pageOrigin ? deriveBackendOriginFromWebOrigin(pageOrigin) : '',
    browserPublicOriginBase(),
  ]
  return [...new Set(origins.map(stripTrailingSlashes).filter(Boolean))].map(terminateEndpoint)
}

export function buildStreamTerminateBody(request: {proxyUrl: string; includeUpstream?: boolean}): string {
  const proxyUrl = request.proxyUrl.trim()
  const upstreamUrl = request.includeUpstream ? readUrlParameter(proxyUrl) : ''
  return JSON.stringify({proxyUrl, ...(upstreamUrl && {upstreamUrl})})
}

/** For a stream that the player got from its provider: the backend only holds this client's session for it. */
async function postSessionTerminate(upstream: string, proxyUrl: string): Promise<TerminationResult> {
  const upstreamUrl = resolveProxyUpstreamM3u8(upstream) || upstream
  const origin =
    (isProxyUrl(proxyUrl) && parseHttpUrl(proxyUrl)?.origin) || resolveStreamProxyOrigin(API_BASE) || API_BASE
  if (!upstreamUrl || !origin) return nothingDone
  const body = JSON.stringify({upstreamUrl, requesterScope: true, ...(proxyUrl && {proxyUrl})})
  const {ok, terminated} = await postTerminateOnce(terminateEndpoint(stripTrailingSlashes(origin)), body)
  return {ok, terminated}
}

const terminateEndpoint = (origin: string) => `${origin}/stream/terminate`

async function postTerminateOnce(
  endpoint: string,
  body: string,
): Promise<TerminationResult & {status: number}> {
  try {
    const response = await fetch(endpoint, {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body,
      keepalive: mayOutlivePage(),
      credentials: 'omit',
    })
    const answer = await response.json().catch(() => null)
    const terminated = Number(answer?.terminated)
    return {
      ok: response.ok || answer?.ok === true,
      terminated: Number.isFinite(terminated) ? terminated : 0,
      status: response.status,
    }
  } catch {
    return {...nothingDone, status: 0}
  }
}

/** Browsers up to Chromium 80 refuse JSON that does. The next one also brought this style, and nothing else tells. */
const mayOutlivePage = () => typeof CSS === 'undefined' || CSS.supports('color-scheme', 'dark')

function sendTerminateBeacon(endpoint: string, body: string): boolean {
  try {
    return navigator.sendBeacon(endpoint, new Blob([body], {type: 'application/json'}))
  } catch {
    return false
  }
}

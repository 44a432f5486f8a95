import {log} from '../config/log'
import {isBrowser, isTvDevice} from '../platform/device'
import type {OpenedStream} from './nextPlayback'
import {extractUpstreamFromPlaybackUrl} from './playbackUpstream'
import {isStreamProxyUrl} from './playbackUrlKinds'
import {postStreamTerminateRequest, requestBackendStreamTermination} from './requestBackendStreamTermination'

/** A channel change never waits longer, whoever doesn't answer. */
const longestWaitMs = 700

export const wait = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))

/** Providers count connections: the former stream must be gone before the next one is asked for. */
export async function endStreamSession(ending: OpenedStream, isZap: boolean): Promise<void> {
  if (isZap)
    log.info(`${isBrowser ? '[DISCONNECT] Cerrando canal: ' : '[VLC-KILL] Zap iOS/Android: '}${ending.url}`)
  const end = () => (isZap ? endFormerChannel(ending) : endFormerTransport(ending))
  // What a browser got from the provider itself ended with its player. The backend is only told, and the new stream's
  // requests go first.
  if (isBrowser && !isStreamProxyUrl(ending.url)) return void wait(500).then(end)
  await Promise.race([end(), wait(longestWaitMs)])
}

async function endFormerChannel({url, streamUrl}: OpenedStream) {
  const upstreamUrl = extractUpstreamFromPlaybackUrl(streamUrl) || extractUpstreamFromPlaybackUrl(url)
  const {terminated} = await requestBackendStreamTermination({proxyUrl: url, upstreamUrl, sessionScope: true})
  log.info(`[VLC-KILL] Backend zap: ${terminated} cerrada(s)`)
  if (isBrowser) return
  if (isStreamProxyUrl(url)) await wait(terminated > 0 ? 350 : longestWaitMs)
  else await wait(isTvDevice() ? 300 : 40)
}

async function endFormerTransport({url}: OpenedStream) {
  if (isStreamProxyUrl(url)) await postStreamTerminateRequest({proxyUrl: url})
}

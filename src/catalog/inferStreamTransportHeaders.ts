import type {CatalogChannel} from '../theme/catalogTypes'
import {splitHttpUrl} from './plainUrl'

export type StreamTransportHeaders = {
  /** Empty when none can be derived. */
  streamReferrer: string
  streamUserAgent: string
  streamOrigin: string
  /** The stream's own server, whatever referrer its entry names. */
  rootReferrer: string
}

export const ANDROID_STREAM_USER_AGENT =
  'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/124.0.0.0 Mobile Safari/537.36'

export function resolvePlatformStreamUserAgent(): string {
  return ANDROID_STREAM_USER_AGENT
}

export function inferStreamTransportHeaders(
  url: string | null | undefined,
  channel?: Pick<CatalogChannel, 'streamReferrer' | 'streamUserAgent'> | null,
): StreamTransportHeaders {
  const ownOrigin = splitHttpUrl((url ?? '').trim())?.origin
  const ownRoot = ownOrigin ? `${ownOrigin}/` : ''
  const streamReferrer = channel?.streamReferrer?.trim() || ownRoot
  return {
    streamReferrer,
    streamUserAgent: channel?.streamUserAgent?.trim() || resolvePlatformStreamUserAgent(),
    streamOrigin: splitHttpUrl(streamReferrer)?.origin ?? '',
    rootReferrer: ownRoot || streamReferrer,
  }
}

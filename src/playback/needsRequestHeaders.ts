import {splitHttpUrl} from '../catalog/plainUrl'
import {isBrowser} from '../platform/device'
import type {StreamRequestContext} from './playbackController.types'

/**
 * A browser sends its own name and page, whatever an entry asks for. Entries that name nothing carry the name of a
 * common player, so only a name of its own tells that the server looks at it.
 */
export function needsRequestHeaders(streamUrl: string, context?: StreamRequestContext | null): boolean {
  if (!isBrowser || !context) return false
  const referrer = splitHttpUrl(context.streamReferrer?.trim() ?? '')?.origin
  const isForeign = referrer !== undefined && referrer !== splitHttpUrl(streamUrl.trim())?.origin
  return isForeign || /^(?!Mozilla\/|VLC\/)\S/.test(context.streamUserAgent?.trim() ?? '')
}

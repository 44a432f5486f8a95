import {splitHttpUrl} from '../catalog/plainUrl'
import {sanitizePlaylistInputUrl} from '../catalog/streamUrls'
import {isBrowser} from '../platform/device'
import {readPageAddress} from '../platform/pageAddress'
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

/** A page that came over HTTPS gets nothing over plain HTTP, which is all that most providers speak. */
export const isKeptFromPage = (streamUrl: string) =>
  readPageAddress()?.protocol === 'https:' && /^http:/i.test(sanitizePlaylistInputUrl(streamUrl))

/** Only the backend can get this stream for a browser. */
export const needsProxy = (streamUrl: string, context?: StreamRequestContext | null) =>
  needsRequestHeaders(streamUrl, context) || isKeptFromPage(streamUrl)

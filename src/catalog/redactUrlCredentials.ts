import {maskUrls} from '../config/maskUrls'
import {sanitizePlaylistInputUrl} from './streamUrls'

/**
 * A URL as it may be logged, cached or shown. It is cleaned first: to compare a stored masked URL with a live one,
 * mask the live one too.
 */
export function redactUrlCredentials(url: string | null | undefined): string {
  const text = url?.trim() ?? ''
  return maskUrls(/^https?:\/\//i.test(text) ? sanitizePlaylistInputUrl(text) : text)
}

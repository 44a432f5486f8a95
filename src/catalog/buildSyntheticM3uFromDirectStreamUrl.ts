import {DEFAULT_STREAM_USER_AGENT} from './parsePersonalM3uCatalog'
import {parseHttpUrl} from './plainUrl'
import {redactUrlCredentials} from './redactUrlCredentials'
import {sanitizePlaylistInputUrl} from './streamUrls'

/** Ends the text of a stream that nobody could look at: it may be a list of channels after all. */
export const UNREAD_MARK = '#UNREAD'

/** A list of one entry, for a user who adds the URL of a stream in place of a list's. */
export function buildSyntheticM3uFromDirectStreamUrl(url: string): string {
  const streamUrl = sanitizePlaylistInputUrl(url)
  const parsed = parseHttpUrl(streamUrl)
  const lines = [
    '#EXTM3U',
    `#EXTINF:-1,${guessName(parseHttpUrl(redactUrlCredentials(streamUrl))).replace(/,/g, ' ')}`,
  ]
  if (parsed) lines.push(`#EXTVLCOPT:http-referrer=${parsed.origin}/`)
  lines.push(`#EXTVLCOPT:http-user-agent=${DEFAULT_STREAM_USER_AGENT}`, streamUrl, '')
  return lines.join('\n')
}

/** Reads the masked URL: the segment before an Xtream stream's number is the subscriber's password. */
function guessName(url: URL | null): string {
  if (!url) return 'Canal'
  const segments = url.pathname.split('/').filter(Boolean)
  const segment = /\.m3u8?$/i.test(segments.at(-1) ?? '') ? segments.at(-2) : segments.at(-1)
  const isName = segment && segment !== '***' && segment.toLowerCase() !== 'playlist'
  const source = isName ? segment.replace(/[-_]+/g, ' ') : url.hostname.split('.')[0]
  return source.replace(/\b[a-z]/g, letter => letter.toUpperCase()) || 'Canal'
}

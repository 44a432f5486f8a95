import type {CatalogChannel} from '../theme/catalogTypes'
import {buildSyntheticM3uFromDirectStreamUrl, UNREAD_MARK} from './buildSyntheticM3uFromDirectStreamUrl'
import type {MatchEntry} from './matchKnownEntries'
import {parsePersonalM3uCatalog} from './parsePersonalM3uCatalog'
import {parsePersonalM3uCatalogAsync, type SlicedM3uOptions} from './parsePersonalM3uCatalogAsync'
import {writeM3uParsedCache} from './personalPlaylistCache'
import {resolvePersonalM3uChannelLimit} from './personalPlaylistUrls'
import {isDirectPlayableStreamUrl} from './streamUrls'
import {detectPlaylistBodyFormat, parseXspfCatalogAsync} from './xspfCatalog'

/** The entries of a downloaded list, whichever of the two formats it has. */
export async function parsePersonalPlaylistCatalogAsync(
  text: string,
  options: SlicedM3uOptions = {},
): Promise<CatalogChannel[]> {
  return detectPlaylistBodyFormat(text, options.playlistSourceUrl) === 'xspf'
    ? parseXspfCatalogAsync(text, options)
    : parsePersonalM3uCatalogAsync(text, options)
}

/** Keeps a downloaded list, so that the home needs no second download. */
export async function primePersonalM3uCacheFromText(
  url: string,
  text: string,
  isStream = isDirectPlayableStreamUrl(url),
  isKnown?: MatchEntry,
): Promise<{channels: CatalogChannel[]; truncated: boolean}> {
  const playlistUrl = url.trim()
  const limit = resolvePersonalM3uChannelLimit()
  const channels = isStream
    ? parsePersonalM3uCatalog(buildSyntheticM3uFromDirectStreamUrl(playlistUrl), {limit: 1})
    : await parsePersonalPlaylistCatalogAsync(text, {
        ...{limit, isKnown, chunkSize: 220},
        playlistSourceUrl: playlistUrl,
      })
  if (channels.length > 0) await writeM3uParsedCache(playlistUrl, channels, !text.endsWith(UNREAD_MARK))
  return {channels, truncated: channels.length >= limit}
}

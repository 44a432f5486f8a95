import type {CatalogChannel} from '../theme/catalogTypes'
import {buildSyntheticM3uFromDirectStreamUrl} from './buildSyntheticM3uFromDirectStreamUrl'
import {parsePersonalM3uCatalog} from './parsePersonalM3uCatalog'
import {parsePersonalM3uCatalogAsync, type SlicedM3uOptions} from './parsePersonalM3uCatalogAsync'
import {balancePersonalCatalogByKind} from './personalM3uQuotas'
import {writeM3uParsedCache} from './personalPlaylistCache'
import {resolvePersonalM3uChannelLimit} from './personalPlaylistUrls'
import {isDirectPlayableStreamUrl} from './streamUrls'
import {detectPlaylistBodyFormat, parseXspfCatalogAsync} from './xspfCatalog'

/** The entries of a downloaded list, whichever of the two formats it has. */
export async function parsePersonalPlaylistCatalogAsync(
  text: string,
  options: SlicedM3uOptions = {},
): Promise<CatalogChannel[]> {
  if (detectPlaylistBodyFormat(text, options.playlistSourceUrl) !== 'xspf') {
    return parsePersonalM3uCatalogAsync(text, options)
  }
  const limit = Math.floor(Math.max(0, options.limit ?? 0)) || 0
  if (limit <= 1) return parseXspfCatalogAsync(text, {limit})
  // Reads more than it keeps, or the first kind in the list would be the only one.
  const entries = await parseXspfCatalogAsync(text, {limit: Math.min(20000, Math.max(8 * limit, 5000))})
  return balancePersonalCatalogByKind(entries, limit)
}

/** Keeps a downloaded list, so that the home needs no second download. */
export async function primePersonalM3uCacheFromText(
  url: string,
  text: string,
): Promise<{channels: CatalogChannel[]; truncated: boolean}> {
  const playlistUrl = url.trim()
  const limit = resolvePersonalM3uChannelLimit()
  const channels = isDirectPlayableStreamUrl(playlistUrl)
    ? parsePersonalM3uCatalog(buildSyntheticM3uFromDirectStreamUrl(playlistUrl), {limit: 1})
    : await parsePersonalPlaylistCatalogAsync(text, {limit, playlistSourceUrl: playlistUrl, chunkSize: 220})
  if (channels.length > 0) await writeM3uParsedCache(playlistUrl, channels)
  return {channels, truncated: channels.length >= limit}
}

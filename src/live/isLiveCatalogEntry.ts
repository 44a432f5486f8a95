import {readStreamUrl} from '../catalog/channelStreamKey'
import {inferContentCategory, isExplicitVodMovieOrSeries} from '../catalog/inferContentCategory'
import {isVideoFileUrl, readKindOfUrl} from '../catalog/streamUrlKinds'
import type {CatalogChannel} from '../theme/catalogTypes'

const otherKinds = ['movie', 'series', 'radio']

/**
 * A channel stored as live stays one unless its URL names a film: groups such as "Cine" or "Infantil" hold channels as
 * well as films. Names and groups decide only where neither is stored.
 */
export function isLiveCatalogEntry(entry: CatalogChannel | null | undefined): entry is CatalogChannel {
  if (!entry) return false
  const type = entry.streamType?.trim().toLowerCase() ?? ''
  if (otherKinds.includes(type)) return false
  if (type === 'live' && hasLinearUrl(entry)) return true
  if (isExplicitVodMovieOrSeries(entry)) return false
  return type === 'live' || inferContentCategory(entry.name, type, entry) === 'live'
}

function hasLinearUrl(entry: CatalogChannel) {
  const url = readStreamUrl(entry)
  if (!url) return false
  const kind = readKindOfUrl(url)
  return kind !== 'movie' && kind !== 'series' && !isVideoFileUrl(url)
}

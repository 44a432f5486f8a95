import {channelStreamKey} from '../catalog/channelStreamKey'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {CatalogChannel} from '../theme/catalogTypes'
import {buildChannelIndexMap} from './channelIndexMap'
import {isLiveCatalogEntry} from './isLiveCatalogEntry'

type MaybeCatalog = CatalogChannel[] | null | undefined

const noChannels: CatalogChannel[] = []
const sortedByCatalog = new WeakMap<CatalogChannel[], CatalogChannel[]>()

/** The channels of Live TV in their order; the same catalog gives the same list. */
export function getSortedLiveChannels(catalog: MaybeCatalog): CatalogChannel[] {
  if (!Array.isArray(catalog)) return noChannels
  let sorted = sortedByCatalog.get(catalog)
  if (!sorted) {
    sorted = sortChannelsByName(catalog.filter(isLiveCatalogEntry))
    sortedByCatalog.set(catalog, sorted)
  }
  return sorted
}

/** -1 for a channel that isn't in the list: a position in another list would start an unrelated one. */
export function resolveSortedLiveIndex(catalog: MaybeCatalog, channel: CatalogChannel | null | undefined) {
  const key = channelStreamKey(channel)
  return key ? (buildChannelIndexMap(getSortedLiveChannels(catalog)).get(key) ?? -1) : -1
}

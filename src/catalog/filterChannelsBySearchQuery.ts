import type {CatalogChannel} from '../theme/catalogTypes'
import {toSearchable, visitMatchingEntries} from './catalogSearchText'

export function filterChannelsBySearchQuery(
  channels: CatalogChannel[] | null | undefined,
  query: string,
): CatalogChannel[] {
  if (!Array.isArray(channels)) return []
  const wanted = toSearchable(query.trim())
  if (wanted === '') return channels
  const found: CatalogChannel[] = []
  visitMatchingEntries(channels, wanted, entry => found.push(entry) > 0)
  return found
}

import type {CatalogChannel} from '../theme/catalogTypes'
import {readNameSortKey} from './entryFacts'

/** A new list with "canal 2" before "canal 10" and "Ñandú" as "nandu"; equal names keep their order. */
export function sortChannelsByName(channels: CatalogChannel[] | null | undefined): CatalogChannel[] {
  if (!Array.isArray(channels)) return []
  if (channels.length < 2) return [...channels]
  return channels
    .map(entry => ({entry, key: entry ? readNameSortKey(entry) : ''}))
    .sort((first, second) => (first.key < second.key ? -1 : first.key === second.key ? 0 : 1))
    .map(({entry}) => entry)
}

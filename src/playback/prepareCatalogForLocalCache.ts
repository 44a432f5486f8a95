import {cutTitle, LONGEST_TITLE} from '../catalog/cleanTitle'
import {normalizeXtreamMpegTsStreamUrl} from '../catalog/streamUrls'
import {isRecord} from '../theme/readValue'

export const catalogLocalCacheTtlMs = () => 24 * 60 * 60 * 1000

export const prepareCatalogForLocalCache = <Entry>(entries: Entry[]): Entry[] =>
  Array.isArray(entries) ? entries.map(prepareCatalogChannelForCache) : []

const isLong = (text: unknown) => typeof text === 'string' && text.length > LONGEST_TITLE

/**
 * Old snapshots must find their streams again, so all store the shortest form. Most entries have it and come back
 * themselves: copying tens of thousands holds a television up for seconds.
 */
export function prepareCatalogChannelForCache<Entry>(entry: Entry): Entry {
  if (!isRecord(entry)) return entry
  const shortest = normalizeXtreamMpegTsStreamUrl(String(entry.streamUrl || entry.url || ''))
  const hasShortest = !shortest || (entry.streamUrl === shortest && (!entry.url || entry.url === shortest))
  if (hasShortest && !isLong(entry.name) && !isLong(entry.groupTitle)) return entry

  const kept: Record<string, unknown> = {...entry}
  for (const field of ['name', 'groupTitle']) {
    if (isLong(kept[field])) kept[field] = cutTitle(kept[field] as string)
  }
  if (shortest) {
    kept.streamUrl = shortest
    if (entry.url) kept.url = shortest
  }
  return kept as Entry
}

import {cutTitle, LONGEST_TITLE} from '../catalog/cleanTitle'
import {normalizeXtreamMpegTsStreamUrl} from '../catalog/streamUrls'
import {isRecord} from '../theme/readValue'

export const catalogLocalCacheTtlMs = () => 24 * 60 * 60 * 1000

export const prepareCatalogForLocalCache = <Entry>(entries: Entry[]): Entry[] =>
  Array.isArray(entries) ? entries.map(prepareCatalogChannelForCache) : []

/** Old snapshots must find their streams again, so all store the shortest form. */
export function prepareCatalogChannelForCache<Entry>(entry: Entry): Entry {
  if (!isRecord(entry)) return entry
  const kept: Record<string, unknown> = {...entry}
  for (const field of ['name', 'groupTitle']) {
    const text = kept[field]
    if (typeof text === 'string' && text.length > LONGEST_TITLE) kept[field] = cutTitle(text)
  }
  const stored = String(entry.streamUrl || entry.url || '').trim()
  if (!stored) return kept as Entry
  const streamUrl = normalizeXtreamMpegTsStreamUrl(stored)
  return {...kept, streamUrl, ...(entry.url && streamUrl ? {url: streamUrl} : {})} as Entry
}

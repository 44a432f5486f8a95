import {keyValueStore} from '../platform/keyValueStore'
import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {isRecord} from '../theme/readValue'
import {resolveCatalogEntryKind} from './inferContentCategory'
import {cacheUrlMatches, djb2HashLower, toPlaylistKey} from './personalPlaylistRecord'
import {redactUrlCredentials} from './redactUrlCredentials'

export type PersonalPlaylistSummary = {
  /** All entries, of whatever kind. */
  sampleCount: number
  grouped: Record<ContentKind, number>
  /** The first names of each kind. */
  samples: Record<ContentKind, string[]>
}

const SAMPLES_MAX = 4
const summariesByKey = new Map<string, PersonalPlaylistSummary>()
const toStoreKey = (url: string) => `tovix_m3u_summary_v1_${djb2HashLower(url)}`

export function summarizePersonalM3uChannels(entries: CatalogChannel[]): PersonalPlaylistSummary {
  const grouped = {live: 0, movie: 0, series: 0, radio: 0}
  const samples: Record<ContentKind, string[]> = {live: [], movie: [], series: [], radio: []}
  for (const entry of entries) {
    if (!entry) continue
    const kind = resolveCatalogEntryKind(entry)
    grouped[kind]++
    const name = entry.name?.trim()
    if (name && samples[kind].length < SAMPLES_MAX) samples[kind].push(name)
  }
  return {sampleCount: entries.length, grouped, samples}
}

export function writeM3uSummaryCache(url: string, summary: PersonalPlaylistSummary): void {
  if (!toPlaylistKey(url)) return
  summariesByKey.set(toPlaylistKey(url), summary)
  const record = {v: 2, url: redactUrlCredentials(url), at: Date.now(), summary}
  keyValueStore.set(toStoreKey(url), JSON.stringify(record))
}

/** Null when none is known or the known one counts no entry. */
export function readM3uSummaryCache(url: string): PersonalPlaylistSummary | null {
  const key = toPlaylistKey(url)
  if (!key) return null
  const known = summariesByKey.get(key)
  if (known && known.sampleCount > 0) return known
  try {
    const record: unknown = JSON.parse(keyValueStore.get(toStoreKey(url)) ?? 'null')
    if (!isRecord(record) || !cacheUrlMatches(url, record.url) || !isRecord(record.summary)) return null
    const summary = record.summary as PersonalPlaylistSummary
    if (!(summary.sampleCount > 0) || !isRecord(summary.grouped) || !isRecord(summary.samples)) return null
    // Earlier versions stored the URL with its password.
    if (record.url !== redactUrlCredentials(url)) writeM3uSummaryCache(url, summary)
    summariesByKey.set(key, summary)
    return summary
  } catch {
    return null
  }
}

export function forgetM3uSummary(url: string): void {
  summariesByKey.delete(toPlaylistKey(url))
  keyValueStore.remove(toStoreKey(url))
}

import type {CatalogChannel} from '../theme/catalogTypes'
import {canonicalStreamKey, channelStreamKey} from './channelStreamKey'
import {extractSeriesBaseTitle} from './extractSeriesBaseTitle'
import {foldText} from './foldText'

type EntryFacts = {foldedName?: string; canonicalKey?: string; seriesTitle?: string; seriesKey?: string}

/** What lists, rows and search derive from an entry, worked out once: entries are never changed in place. */
const factsByEntry = new WeakMap<CatalogChannel, EntryFacts>()

function readFacts(entry: CatalogChannel): EntryFacts {
  let facts = factsByEntry.get(entry)
  if (!facts) {
    facts = {foldedName: undefined, canonicalKey: undefined, seriesTitle: undefined, seriesKey: undefined}
    factsByEntry.set(entry, facts)
  }
  return facts
}

export function readFoldedName(entry: CatalogChannel): string {
  const facts = readFacts(entry)
  facts.foldedName ??= foldText((entry.name || (entry as {tvgName?: string}).tvgName || '').trim())
  return facts.foldedName
}

/** For comparing an entry with stored keys; its own identity is `channelStreamKey`. */
export function readCanonicalStreamKey(entry: CatalogChannel): string {
  const facts = readFacts(entry)
  facts.canonicalKey ??= canonicalStreamKey(channelStreamKey(entry))
  return facts.canonicalKey
}

export function readSeriesTitle(entry: CatalogChannel): string {
  const facts = readFacts(entry)
  facts.seriesTitle ??= extractSeriesBaseTitle(entry.name)
  return facts.seriesTitle
}

/** Episodes with the same key are of one series. */
export function readSeriesKey(entry: CatalogChannel): string {
  const facts = readFacts(entry)
  facts.seriesKey ??= readSeriesTitle(entry).toLowerCase()
  return facts.seriesKey
}

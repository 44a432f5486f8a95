import type {CatalogChannel} from '../theme/catalogTypes'
import {canonicalStreamKey, channelStreamKey} from './channelStreamKey'
import {extractSeriesBaseTitle} from './extractSeriesBaseTitle'
import {toNaturalSortKey} from './toNaturalSortKey'

type EntryFacts = {nameSortKey?: string; canonicalKey?: string; seriesTitle?: string; seriesKey?: string}

/** What lists, rows and search derive from an entry, worked out once: entries are never changed in place. */
const factsByEntry = new WeakMap<CatalogChannel, EntryFacts>()

function readFacts(entry: CatalogChannel): EntryFacts {
  let facts = factsByEntry.get(entry)
  if (!facts) {
    facts = {nameSortKey: undefined, canonicalKey: undefined, seriesTitle: undefined, seriesKey: undefined}
    factsByEntry.set(entry, facts)
  }
  return facts
}

export function readNameSortKey(entry: CatalogChannel): string {
  const facts = readFacts(entry)
  facts.nameSortKey ??= toNaturalSortKey(entry.name || (entry as {tvgName?: string}).tvgName || '')
  return facts.nameSortKey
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
  facts.seriesKey ??= toSeriesKey(readSeriesTitle(entry))
  return facts.seriesKey
}

let lastTitle = ''
let lastKey = ''

/** Episodes of one series stand together: with one text for all of them their keys are compared at once. */
function toSeriesKey(title: string): string {
  if (title !== lastTitle) {
    lastTitle = title
    lastKey = title.toLowerCase()
  }
  return lastKey
}

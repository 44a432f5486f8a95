import {foldLatin} from '../config/foldText'
import type {CatalogChannel} from '../theme/catalogTypes'
import {deriveInSlices, ENTRIES_IN_SLICE} from './deriveInSlices'

type SearchText = {text: string; starts: number[]}

/** Nobody looks for accents on a remote's keyboard. */
export const toSearchable = foldLatin

const searchTexts = deriveInSlices(joinSearchText)

/** For who is about to type. */
export const prepareSearch = searchTexts.prepare

/**
 * Visits the entries whose name, group or guide id contains the query, in order, until the visitor answers false. A
 * catalog is searched as one text: asking 50,000 entries one by one at each key stroke would be felt.
 */
export function visitMatchingEntries(
  catalog: CatalogChannel[],
  lowerQuery: string,
  visit: (entry: CatalogChannel, index: number) => boolean,
): void {
  const {text, starts} = searchTexts.read(catalog)
  let at = text.indexOf(lowerQuery)
  while (at >= 0) {
    const index = findEntryAt(starts, at)
    if (catalog[index] && !visit(catalog[index], index)) return
    if (index + 1 >= starts.length) return
    at = text.indexOf(lowerQuery, starts[index + 1])
  }
}

export const matchesSearch = (entry: CatalogChannel, lowerQuery: string) =>
  toSearchText(entry).includes(lowerQuery)

function toSearchText(entry: CatalogChannel | null): string {
  const name = entry?.name || (entry as {title?: string} | null)?.title || ''
  return toSearchable(`${name}\n${entry?.groupTitle ?? ''}\n${entry?.tvgId ?? ''}\n`)
}

function* joinSearchText(catalog: CatalogChannel[]): Generator<void, SearchText> {
  const starts: number[] = []
  const parts: string[] = []
  let length = 0
  for (const entry of catalog) {
    if (starts.push(length) % ENTRIES_IN_SLICE === 0) yield
    const part = toSearchText(entry)
    parts.push(part)
    length += part.length
  }
  return {text: parts.join(''), starts}
}

function findEntryAt(starts: number[], position: number): number {
  let low = 0
  let high = starts.length - 1
  while (low < high) {
    const middle = (low + high + 1) >> 1
    if (starts[middle] <= position) low = middle
    else high = middle - 1
  }
  return low
}

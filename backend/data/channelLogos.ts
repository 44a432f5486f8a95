import type {CatalogEntry, Company} from './company.types'

const addresses = new WeakMap<CatalogEntry[], Set<string>>()

/** Whether the company's catalogue has the stream, whatever its letter case. */
export function matchesStream(company: Company, streamUrl: string): boolean {
  const entries = company.catalog?.entries() ?? []
  let known = addresses.get(entries)
  if (!known) {
    known = new Set(entries.map(entry => entry.streamUrl.toLowerCase()))
    addresses.set(entries, known)
  }
  return known.has(streamUrl.trim().toLowerCase())
}

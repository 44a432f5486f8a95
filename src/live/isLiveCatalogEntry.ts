/*
 * Tells live channels from other catalog entries by their resolved kind; null and undefined fail.
 */
import {resolveCatalogEntryKind} from '../catalog/inferContentCategory'
import type {CatalogChannel} from '../theme/catalogTypes'

export function isLiveCatalogEntry(entry: CatalogChannel | null | undefined): entry is CatalogChannel {
  return Boolean(entry) && resolveCatalogEntryKind(entry as CatalogChannel) === 'live'
}

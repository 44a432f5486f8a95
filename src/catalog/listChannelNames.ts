import type {CatalogChannel} from '../theme/catalogTypes'

/** Above this many entries nobody reads a list of names: screens take them from the catalog. */
export const CHANNELS_LIST_LIMIT = 256

export function listChannelNames(catalog: CatalogChannel[]): string[] {
  return catalog.map(entry => String(entry?.name ?? '').trim()).filter(Boolean)
}

export function nameFewChannels(catalog: CatalogChannel[]): string[] {
  return catalog.length > CHANNELS_LIST_LIMIT ? [] : listChannelNames(catalog)
}

import {readStreamUrl} from '../catalog/channelStreamKey'
import {filterCatalogByModuleAccess, type ModuleAccess} from '../catalog/moduleAccess'
import {sanitizeChannelDisplayName} from '../catalog/sanitizeChannelDisplayName'
import {normalizeXtreamMpegTsStreamUrl} from '../catalog/streamUrls'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'

/** Longer catalogs come clean enough, and copying every entry would cost whatever was derived from them. */
const TIDIED_MAX = 800

/** What the viewer may browse. A long clean catalog comes back as the very same list. */
export function buildShellCatalog(
  catalog: HomeTheme['channelsCatalog'],
  names: HomeTheme['channelsList'],
  modules: ModuleAccess,
): CatalogChannel[] {
  return filterCatalogByModuleAccess(catalog?.length ? tidyCatalog(catalog) : listNamed(names), modules)
}

function tidyCatalog(catalog: CatalogChannel[]) {
  const isWhole = catalog.every(entry => entry?.name)
  const entries = isWhole ? catalog : catalog.filter(entry => entry?.name)
  return catalog.length > TIDIED_MAX ? entries : entries.map(tidyEntry)
}

function tidyEntry(entry: CatalogChannel): CatalogChannel {
  const name = sanitizeChannelDisplayName(entry.name)
  const url = readStreamUrl(entry).trim()
  const streamUrl = url && normalizeXtreamMpegTsStreamUrl(url)
  const hasCleanName = name === entry.name.trim()
  const hasCleanUrl = !url || streamUrl === entry.streamUrl
  if (hasCleanName && hasCleanUrl) return entry
  return {...entry, ...(!hasCleanName && {name}), ...(url && {streamUrl})}
}

function listNamed(names: HomeTheme['channelsList']): CatalogChannel[] {
  const cleanNames = Array.isArray(names) ? names.map(sanitizeChannelDisplayName).filter(Boolean) : []
  return cleanNames.map(name => ({name, streamUrl: '', tvgId: null}))
}

import {resolveCatalogEntryKind} from '../catalog/inferContentCategory'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {HomeSection} from '../home/homeSection'
import {getSortedLiveChannels} from '../live/getSortedLiveChannels'
import type {CatalogChannel} from '../theme/catalogTypes'

const noChannels: CatalogChannel[] = []

/** The open section's channels or stations in their order; nothing outside Live TV and Radio. */
export function listSectionChannels(section: HomeSection, catalog: CatalogChannel[]): CatalogChannel[] {
  if (section === 'live') return getSortedLiveChannels(catalog)
  if (section !== 'radio') return noChannels
  return sortChannelsByName(catalog.filter(entry => resolveCatalogEntryKind(entry) === 'radio'))
}

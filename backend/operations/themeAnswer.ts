import type {Company} from '../data/company.types'
import {defaultLook} from '../data/look'
import {shownEntries} from '../data/syncCatalog'

/** Catalogue and guide are functions: they cost something only when a document asks for them. */
export function themeAnswer(company: Company) {
  if (!company.look && !company.catalog) return null
  return {
    ...defaultLook,
    ...company.look,
    companyKey: company.companyToken,
    channelsList: () => shownEntries(company).map(({name}) => name),
    channelsCatalog: () => shownEntries(company),
    epgPrograms: () => company.catalog?.guide(Date.now()) ?? [],
    iptvPlaylistUrl: company.iptvPlaylistUrl,
    epgUrl: company.epgUrl,
    updatedAt: company.lookUpdatedAt,
  }
}

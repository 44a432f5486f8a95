import {useDeferredValue, useState} from 'react'
import type {HomeSection} from '../home/homeSection'
import type {CompanyModules} from '../session/companyModules'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {buildShellCatalog} from './buildShellCatalog'
import {listSectionChannels} from './listSectionChannels'
import {useFailedChannels} from './useFailedChannels'

export type ShellCatalogInput = {
  homeTheme: HomeTheme
  companyModules: CompanyModules
  homeSection: HomeSection
}

export type ShellCatalog = {
  moduleAccess: {live: boolean; series: boolean; movie: boolean; radio: boolean}
  /** What movies, series, search and continue watching read. */
  catalog: CatalogChannel[]
  /** The open section's channels or stations in their order; empty outside Live TV and Radio. */
  displayChannels: CatalogChannel[]
  channelSearchQuery: string
  setChannelSearchQuery: (query: string) => void
  isPlatformIncompatible: (entry: CatalogChannel | null | undefined) => boolean
  /** True when the entry wasn't marked yet. */
  markPlatformIncompatible: (entry: CatalogChannel | null | undefined) => boolean
}

/** What the company lets its viewers browse. */
export function useShellCatalog({homeTheme, companyModules, homeSection}: ShellCatalogInput): ShellCatalog {
  const {channelsCatalog, channelsList} = homeTheme
  const catalog = buildShellCatalog(channelsCatalog, channelsList, companyModules)
  const formerCatalog = useDeferredValue(catalog)
  // A channel that is chosen as soon as the home shows must find its list, or it would count as gone.
  const listedCatalog = formerCatalog.length > 0 ? formerCatalog : catalog
  const channels = listSectionChannels(homeSection, listedCatalog)
  const failedChannels = useFailedChannels(channels, channelsCatalog)

  // Another list: what was typed was meant for the one before.
  const searched = `${homeSection}:${catalog.length}`
  const [search, setSearch] = useState({list: searched, query: ''})

  return {
    moduleAccess: {
      live: companyModules.permitirTvEnVivo,
      series: companyModules.permitirSeries,
      movie: companyModules.permitirPeliculas,
      radio: companyModules.permitirRadio,
    },
    catalog,
    ...failedChannels,
    channelSearchQuery: search.list === searched ? search.query : '',
    setChannelSearchQuery: query => setSearch({list: searched, query}),
  }
}

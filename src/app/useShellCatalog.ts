import {useState} from 'react'
import type {HomeSection} from '../home/homeSection'
import type {CompanyModules} from '../session/companyModules'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'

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

export function useShellCatalog({homeTheme, companyModules}: ShellCatalogInput): ShellCatalog {
  const [channelSearchQuery, setChannelSearchQuery] = useState('')
  return {
    moduleAccess: {
      live: companyModules.permitirTvEnVivo,
      series: companyModules.permitirSeries,
      movie: companyModules.permitirPeliculas,
      radio: companyModules.permitirRadio,
    },
    catalog: homeTheme.channelsCatalog ?? [],
    displayChannels: [],
    channelSearchQuery,
    setChannelSearchQuery,
    isPlatformIncompatible: () => false,
    markPlatformIncompatible: () => false,
  }
}

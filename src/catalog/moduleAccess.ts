import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import type {ModuleSwitches} from '../theme/homeTheme'
import {isRecord} from '../theme/readValue'
import {resolveCatalogEntryKind} from './inferContentCategory'

/** A company's module switches, under the client's names and the backend's; only false switches off. */
export type ModuleAccess = ModuleSwitches & {[Kind in ContentKind]?: boolean | null}

const BACKEND_SWITCH = {
  live: 'permitirTvEnVivo',
  movie: 'permitirPeliculas',
  series: 'permitirSeries',
  radio: 'permitirRadio',
} as const

export function isKindEnabled(kind: ContentKind, modules: ModuleAccess): boolean {
  return modules[kind] !== false && modules[BACKEND_SWITCH[kind]] !== false
}

/** The very same list when nothing is switched off: what was derived from it stays valid. */
export function filterCatalogByModuleAccess(
  catalog: CatalogChannel[] | null | undefined,
  modules: ModuleAccess | null | undefined,
): CatalogChannel[] {
  if (!Array.isArray(catalog)) return []
  if (catalog.length === 0 || !isRecord(modules)) return catalog
  const access: ModuleAccess = modules
  const isEnabled = {
    live: isKindEnabled('live', access),
    movie: isKindEnabled('movie', access),
    series: isKindEnabled('series', access),
    radio: isKindEnabled('radio', access),
  }
  if (Object.values(isEnabled).every(Boolean)) return catalog
  return catalog.filter(entry => entry && isEnabled[resolveCatalogEntryKind(entry)])
}

export function catalogNeedsVodContentIndex(modules: ModuleAccess | null | undefined): boolean {
  if (!isRecord(modules)) return true
  return isKindEnabled('movie', modules) || isKindEnabled('series', modules)
}

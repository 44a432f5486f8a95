import type {ModuleSwitches} from '../theme/homeTheme'

export type CompanyModules = {
  permitirTvEnVivo: boolean
  permitirSeries: boolean
  permitirPeliculas: boolean
  permitirRadio: boolean
}

export const ALL_MODULES: CompanyModules = toCompanyModules(null)

/** Only false switches a module off. */
export function toCompanyModules(switches: ModuleSwitches | null | undefined): CompanyModules {
  return {
    permitirTvEnVivo: switches?.permitirTvEnVivo !== false,
    permitirSeries: switches?.permitirSeries !== false,
    permitirPeliculas: switches?.permitirPeliculas !== false,
    permitirRadio: switches?.permitirRadio !== false,
  }
}

export function haveSameModules(one: CompanyModules, other: CompanyModules): boolean {
  return Object.entries(one).every(([name, isOn]) => other[name as keyof CompanyModules] === isOn)
}

import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import type {AppConfig} from '../config/defaultConfig'
import {saveConfig} from '../theme/themeStorage'

/** What the company panel hands back of what it saved. */
export type CompanySettings = Partial<AppConfig>

type Company = {config: AppConfig; resolvedCompanyKey: string; routeCompanyKey: string}

/** Lays them over the app's settings, stores them and answers them. */
export function saveCompanySettings(settings: CompanySettings, company: Company): AppConfig {
  const merged = {...company.config, ...settings}
  for (const key of listCompanyNames(merged, company)) saveConfig(merged, key)
  return merged
}

/** Viewers open a company by any of its names, and each start looks only under the one in its address. */
function listCompanyNames(merged: AppConfig, company: Company): Set<string> {
  const own = [merged.companyKey, merged.claveEmpresa, merged.companyToken]
  const others = [
    company.resolvedCompanyKey,
    company.routeCompanyKey,
    company.config.companyKey,
    DEFAULT_COMPANY_TOKEN,
  ]
  const [ownNames, otherNames] = [own, others].map(keys => keys.map(key => key?.trim() ?? '').filter(Boolean))
  return new Set(ownNames.length ? ownNames : [otherNames[0] ?? ''])
}

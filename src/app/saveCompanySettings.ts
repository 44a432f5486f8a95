import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import type {AppConfig} from '../config/defaultConfig'
import {saveConfig} from '../theme/themeStorage'

/** What the company panel hands back of what it saved. */
export type CompanySettings = Partial<AppConfig>

type Company = {config: AppConfig; resolvedCompanyKey: string; routeCompanyKey: string}

/** Lays them over the app's settings, stores them under the company's name and answers them. */
export function saveCompanySettings(settings: CompanySettings, company: Company): AppConfig {
  const merged = {...company.config, ...settings}
  const keys = [
    merged.companyKey,
    merged.claveEmpresa,
    merged.companyToken,
    company.resolvedCompanyKey,
    company.routeCompanyKey,
    company.config.companyKey,
    DEFAULT_COMPANY_TOKEN,
  ]
  saveConfig(merged, keys.map(key => key?.trim()).find(Boolean))
  return merged
}

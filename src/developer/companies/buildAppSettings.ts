import {API_BASE, WEB_APP_PUBLIC_ORIGIN} from '../../config/appEnvironment'
import {resolveTovixWebAppOrigin} from '../../config/resolveApiBase'
import {resolveCompanyPublicOrigin} from '../../config/webCompanyKey'
import type {Client} from '../api/companies'

type CompanyReference = Pick<Client, 'companyToken' | 'clientKey' | 'name'>

const exampleOrigin = 'https://empresa.example.com'

export const readCompanyKey = ({companyToken, clientKey}: CompanyReference): string =>
  companyToken?.trim() || clientKey?.trim() || ''

/** Opens a company's own client. */
export function buildTvWebLink(company: CompanyReference): string {
  const key = readCompanyKey(company)
  return key && `${resolveCompanyPublicOrigin(company)}/?companyKey=${encodeURIComponent(key)}`
}

/** The settings for a build of the app for this company alone. */
export function buildAppSettings(company: CompanyReference): string {
  const origin = resolveCompanyPublicOrigin(company)
  const consoleOrigin = resolveTovixWebAppOrigin()
  const lines = [`TOVIX_BACKEND=${API_BASE.trim()}`, `TOVIX_COMPANY_TOKEN=${readCompanyKey(company)}`]
  if (origin) lines.push(`TOVIX_WEB_ORIGIN=${origin}`)
  if (origin && consoleOrigin && origin !== consoleOrigin) {
    lines.push(
      '',
      '# Origen del panel Developer (solo referencia; la app de esta empresa usa la línea anterior):',
      `# TOVIX_WEB_ORIGIN_PANEL=${consoleOrigin}`,
    )
  } else if (!origin && !WEB_APP_PUBLIC_ORIGIN) {
    lines.push(
      '',
      '# Defina el dominio público de esta empresa (no use el del panel si es distinto):',
      `# TOVIX_WEB_ORIGIN=${exampleOrigin}`,
    )
  }
  return lines.join('\n')
}

import {readBuildSetting} from './buildSettings'
import {companyKeyRefsEquivalent} from './companyKeyRefsEquivalent'
import {FLAGSHIP_APP_ID, matchPackagedAppIdByCompanyKey, resolvePackagedAppId} from './packagedApps'
import type {DomainCompanyMap} from './parseDomainCompanyMap'

/** An edition takes every company but those of the other packaged apps; the flagship only its build's own. */
export function deployCompanyTokenMatchesPackagedApp(
  token: unknown,
  appId: string = resolvePackagedAppId(),
): boolean {
  const trimmed = trim(token)
  if (!trimmed) return true
  if (appId !== FLAGSHIP_APP_ID) return belongsToEdition(trimmed, appId)
  const ownToken = readBuildSetting('TOVIX_COMPANY_TOKEN')
  return ownToken !== '' && companyKeyRefsEquivalent(trimmed, ownToken)
}

export function resolveDeployCompanyTokenForPackagedApp(
  token: unknown,
  appId: string = resolvePackagedAppId(),
): string {
  const trimmed = trim(token)
  return appId === FLAGSHIP_APP_ID || belongsToEdition(trimmed, appId) ? trimmed : ''
}

export function filterDomainCompanyMapForPackagedApp(
  map: DomainCompanyMap | null | undefined,
  appId: string = resolvePackagedAppId(),
): DomainCompanyMap {
  const accepted: DomainCompanyMap = {}
  if (typeof map !== 'object') return accepted
  for (const [host, value] of Object.entries(map ?? {})) {
    const token = trim(value)
    if (token && deployCompanyTokenMatchesPackagedApp(token, appId))
      accepted[host.trim().toLowerCase()] = token
  }
  return accepted
}

function belongsToEdition(token: string, appId: string) {
  const owner = matchPackagedAppIdByCompanyKey(token)
  return !owner || owner === appId
}

function trim(value: unknown) {
  return String(value ?? '').trim()
}

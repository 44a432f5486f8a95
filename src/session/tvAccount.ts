import {assertGraphql} from '../config/assertGraphql'
import {getGraphqlCacheEntry, invalidateGraphqlCacheKey, setGraphqlCacheEntry} from '../config/graphqlCache'
import {graphqlRequest} from '../config/graphqlRequest'
import {parseTvClientJwtSub} from './tvClientJwt'

export type LauncherExperienceSummary = {
  filterMode?: string | null
  /** The address that the server saw. */
  requesterIp?: string | null
  /** How access was granted, in words for the viewer. */
  authFilterLabel?: string | null
  anyActiveScreen?: boolean | null
  unreadNotificationCount?: number | null
}

export type TvClientAccountProfile = {
  usuarioCi?: string | null
  displayName?: string | null
  customerStatus?: string | null
  /** The account's own state; counts when `customerStatus` is empty. */
  estado?: string | null
  plan?: string | null
  serviceTier?: string | null
  servicesSummary?: string | null
  allowedScreens?: number | null
  activeSessionsCount?: number | null
  screensAvailable?: number | null
  screensManualOverride?: boolean | null
  /** "services", "manual" or anything else for the company's default. */
  limitSource?: string | null
  tvDigitalActivo?: boolean | null
  seriesActivo?: boolean | null
  peliculasActivo?: boolean | null
  serviceAffiliations?:
    | {
        id: string | number
        serviceName?: string | null
        serviceCode?: string | null
        screensPerService?: number | null
        quantity?: number | null
        totalScreens?: number | null
        serviceInfo?: string | null
      }[]
    | null
}

/** What is kept for a user is kept under that user: the next one on the device must not see it. */
function accountCacheKey(kind: 'launcherSummary' | 'tvProfile', companyKey: string, tvJwt?: string | null) {
  const token = tvJwt?.trim()
  return `${kind}:${companyKey.trim()}:${token ? `user:${parseTvClientJwtSub(token) || token}` : 'anon'}`
}

/** At login, logout and when a session was closed. */
export function forgetTvAccount(companyKey: string, tvJwt?: string | null): void {
  invalidateGraphqlCacheKey(accountCacheKey('launcherSummary', companyKey, tvJwt))
  invalidateGraphqlCacheKey(accountCacheKey('tvProfile', companyKey, tvJwt))
}

export async function fetchLauncherExperienceSummary(
  companyKey: string,
  tvJwt?: string | null,
  options: {forceRefresh?: boolean} = {},
): Promise<LauncherExperienceSummary | null> {
  const k = companyKey.trim()
  const cacheKey = accountCacheKey('launcherSummary', k, tvJwt)
  const cached = options.forceRefresh ? null : getGraphqlCacheEntry<LauncherExperienceSummary>(cacheKey)
  if (cached) return cached

  const query = `query ($k: String!) {
    launcherExperienceSummary(companyKey: $k) {
      filterMode requesterIp authFilterLabel anyActiveScreen unreadNotificationCount
    }
  }`
  const response = await graphqlRequest(query, {k}, {companyKey: k, tvJwt})
  const data = assertGraphql<{launcherExperienceSummary: LauncherExperienceSummary | null}>(response)
  const summary = data.launcherExperienceSummary ?? null
  if (summary) setGraphqlCacheEntry(cacheKey, summary, 180_000)
  return summary
}

export async function fetchTvClientAccountProfile(
  companyKey: string,
  tvJwt?: string | null,
): Promise<TvClientAccountProfile | null> {
  const k = companyKey.trim()
  const cacheKey = accountCacheKey('tvProfile', k, tvJwt)
  const cached = getGraphqlCacheEntry<TvClientAccountProfile>(cacheKey)
  if (cached) return cached

  const query = `query ($k: String!) {
    tvClientAccountProfile(companyKey: $k) {
      usuarioCi displayName customerStatus estado plan serviceTier servicesSummary
      allowedScreens activeSessionsCount screensAvailable screensManualOverride limitSource
      tvDigitalActivo seriesActivo peliculasActivo
      serviceAffiliations {id serviceName serviceCode screensPerService quantity totalScreens serviceInfo}
    }
  }`
  const response = await graphqlRequest(query, {k}, {companyKey: k, tvJwt})
  const data = assertGraphql<{tvClientAccountProfile: TvClientAccountProfile | null}>(response)
  const profile = data.tvClientAccountProfile ?? null
  if (profile) setGraphqlCacheEntry(cacheKey, profile, 60_000)
  return profile
}

/** Passwords go as typed, as they do at login. */
export async function changeTvClientPassword(change: {
  currentPassword: string
  newPassword: string
  tvJwt: string
}): Promise<{ok: boolean; message?: string | null}> {
  const query = `mutation ($cur: String!, $next: String!) {
    changeTvClientPassword(currentPassword: $cur, newPassword: $next) {ok message}
  }`
  const variables = {cur: change.currentPassword ?? '', next: change.newPassword ?? ''}
  const response = await graphqlRequest(query, variables, {tvJwt: change.tvJwt})
  const data = assertGraphql<{changeTvClientPassword: {ok: boolean; message?: string | null} | null}>(
    response,
  )
  const result = data.changeTvClientPassword
  if (!result?.ok) throw new Error(result?.message || 'No se pudo cambiar la contraseña')
  return result
}

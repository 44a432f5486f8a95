import {deployCompanyTokenMatchesPackagedApp} from './companyTokens'
import {foldWord} from './foldText'
import {FLAGSHIP_APP_ID, resolvePackagedAppId} from './packagedApps'

export function isLocalDevHost(hostname: unknown): boolean {
  return ['localhost', '127.0.0.1', '[::1]'].includes(foldWord(hostname))
}

/** Whether a page must ask the backend which company its host name stands for. */
export function needsAsyncHostnameCompanyResolve(page: {
  hostname?: string | null
  companyKeyFromSync?: string | null
}): boolean {
  const hostname = page.hostname?.trim() ?? ''
  const key = page.companyKeyFromSync?.trim() ?? ''
  if (key && deployCompanyTokenMatchesPackagedApp(key)) return false
  if (!hostname && key) return false
  if (!hostname || isLocalDevHost(hostname)) return resolvePackagedAppId() !== FLAGSHIP_APP_ID
  return true
}

export function hasExplicitCompanyKeyInUrl(query: unknown): boolean {
  return readCompanyKeyFromQuery(query) !== ''
}

/** A blank "companyKey" hides a given "companyToken". */
export function readCompanyKeyFromQuery(query: unknown): string {
  const params =
    query instanceof URLSearchParams ? query : new URLSearchParams(typeof query === 'string' ? query : '')
  return (params.get('companyKey') || params.get('companyToken') || '').trim()
}

/** While a company's own look is on its way no other may flash up. */
export function shouldDeferCompanyBrandingUntilApi(companyKey: unknown): boolean {
  return String(companyKey ?? '').trim() !== ''
}

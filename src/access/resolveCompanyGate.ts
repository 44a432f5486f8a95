import type {CompanyAccessBootstrap} from '../session/companyAccess'

type CompanyGate = 'home' | 'loader' | 'notFound' | 'geofence' | 'login'

export type CompanyGateInput = {
  previewMode: boolean
  themeReady: boolean
  loading: boolean
  error: string
  bootstrap: CompanyAccessBootstrap | null
  tvJwt: string
}

/** What stands between the viewer and the home. Only behind "home" may anything play. */
export function resolveCompanyGate(input: CompanyGateInput): CompanyGate {
  const {bootstrap} = input
  if (input.previewMode) return 'home'
  if (!input.themeReady || input.loading) return 'loader'
  if (bootstrap?.authType === 'NOT_FOUND') return 'notFound'
  if (bootstrap?.authType === 'OPEN') return 'home'
  if (input.error || !bootstrap) return 'loader'
  if (bootstrap.authType === 'IP_VALIDATION' && !bootstrap.ipAllowed) return 'geofence'
  return bootstrap.authType === 'USER_LOGIN' && !input.tvJwt ? 'login' : 'home'
}

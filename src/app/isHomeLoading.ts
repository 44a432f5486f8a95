import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {ViewerAccess} from './useViewerAccess'

type HomeLoadingInput = {
  client: Pick<ClientCompany, 'companyKey' | 'companyKeyPending'>
  home: Pick<CompanyHome, 'companyThemeReady' | 'isRefreshingLive'>
  viewer: Pick<ViewerAccess, 'companyAccessLoading'>
}

/** The home can't be drawn yet. It doesn't wait for its catalog. */
export function isHomeLoading({client, home, viewer}: HomeLoadingInput): boolean {
  const {companyThemeReady, isRefreshingLive} = home
  const isCompanyAwaited = client.companyKey !== '' && (!companyThemeReady || viewer.companyAccessLoading)
  return client.companyKeyPending || isCompanyAwaited || (isRefreshingLive && !companyThemeReady)
}

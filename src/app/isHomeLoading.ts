import type {CatalogChannel} from '../theme/catalogTypes'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {ViewerAccess} from './useViewerAccess'

type HomeLoadingInput = {
  client: Pick<ClientCompany, 'companyKey' | 'companyKeyPending'>
  home: Pick<CompanyHome, 'companyThemeReady' | 'isRefreshingLive'>
  viewer: Pick<ViewerAccess, 'companyAccessLoading'>
  catalog: CatalogChannel[]
}

/** The first picture of the home has yet to be complete. */
export function isHomeLoading({client, home, viewer, catalog}: HomeLoadingInput): boolean {
  const {companyThemeReady, isRefreshingLive} = home
  const isCompanyAwaited =
    client.companyKey !== '' &&
    (!companyThemeReady || viewer.companyAccessLoading || (isRefreshingLive && catalog.length === 0))
  return client.companyKeyPending || isCompanyAwaited || (isRefreshingLive && !companyThemeReady)
}

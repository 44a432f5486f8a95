import {DEFAULT_THEME} from '../config/defaultTheme'
import {ALL_MODULES} from '../session/companyModules'
import {useHomeData} from '../session/useHomeData'
import {fetchPersonalHome} from './lazySections'
import {useCatalogReload} from './useCatalogReload'
import type {ClientCompany} from './useClientCompany'

export type CompanyHome = ReturnType<typeof useCompanyHome>

/** The company's look and catalog, and the way to fetch them anew. */
export function useCompanyHome(client: ClientCompany, networkOnline: boolean) {
  const home = useHomeData({
    route: client.route,
    routeCompanyKey: client.resolvedCompanyKey || client.routeCompanyKey,
    configCompanyKey: client.config.companyKey,
    previewMode: client.accessPreviewMode,
    defaultTheme: DEFAULT_THEME,
    defaultModules: ALL_MODULES,
    fetchPersonalHome,
    initialTheme: client.initialTheme,
    companyKeyPending: client.companyKeyPending,
    deferBrandingUntilApi: client.deferBrandingUntilApi,
    enableThemeAppearanceSync: false,
    networkOnline,
  })
  return {
    ...home,
    ...useCatalogReload(home.handleRefreshLiveList),
    /** The home shows before its catalog is read: what needs that waits, and says nothing of an empty one. */
    isCatalogAwaited:
      home.isRefreshingLive &&
      !home.homeTheme.channelsCatalog?.length &&
      !home.homeTheme.channelsList?.length,
    /** Its own look can be drawn. */
    isCompanyReady: home.homeCompanyReady && home.companyThemeReady && !client.companyKeyPending,
  }
}

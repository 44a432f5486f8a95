import {type AppConfig, DEFAULT_CONFIG} from '../config/defaultConfig'
import {DEFAULT_THEME, STRUCTURAL_THEME_SHELL} from '../config/defaultTheme'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {resolveCompanyKeyFromWebSync} from '../config/webCompanyKey'
import {
  needsAsyncHostnameCompanyResolve,
  shouldDeferCompanyBrandingUntilApi,
} from '../config/webCompanyLookup'
import {readPageAddress} from '../platform/pageAddress'
import {recallCompanyLook} from '../theme/companyLook'
import type {HomeTheme} from '../theme/homeTheme'
import {mergeThemeLayers} from '../theme/mergeThemeLayers'
import {loadConfig} from '../theme/themeStorage'
import {resolveCompanyKeyFromWizardPath, resolveRouteFromPath, type WebRoute} from './webRoute'

export type WebStartState = {
  route: WebRoute
  companyKey: string
  accessPreviewMode: boolean
  config: AppConfig
  initialTheme: HomeTheme
  /** The company must still be looked up by host name. */
  companyKeyPending: boolean
}

/** What shows of a company before the backend tells its look: the one of the last time, if there was one. */
export function buildAwaitedCompanyTheme(companyKey: string): HomeTheme {
  const known = recallCompanyLook(companyKey)?.look
  return {...STRUCTURAL_THEME_SHELL, ...resolveCompanyThemeShell(companyKey), ...known}
}

export function resolveInitialWebAppState(
  config: AppConfig = DEFAULT_CONFIG,
  theme: HomeTheme = DEFAULT_THEME,
): WebStartState {
  const page = readPageAddress()
  if (!page) {
    return {
      route: 'home',
      companyKey: '',
      accessPreviewMode: false,
      config,
      initialTheme: theme,
      companyKeyPending: true,
    }
  }
  const path = page.pathname || '/'
  const {hostname, search} = page
  // The wizard writes the settings of the company in its path, whatever the host or the build would say.
  const wizardCompanyKey = resolveCompanyKeyFromWizardPath(path)
  const companyKey =
    wizardCompanyKey || resolveCompanyKeyFromWebSync({searchParams: search, hostname, pathname: path})
  return {
    route: resolveRouteFromPath(path),
    companyKey,
    accessPreviewMode: new URLSearchParams(search).get('tovix_preview') === '1',
    config: loadConfig(config, companyKey),
    initialTheme: shouldDeferCompanyBrandingUntilApi(companyKey)
      ? buildAwaitedCompanyTheme(companyKey)
      : mergeThemeLayers(theme),
    companyKeyPending:
      !wizardCompanyKey && needsAsyncHostnameCompanyResolve({hostname, companyKeyFromSync: companyKey}),
  }
}

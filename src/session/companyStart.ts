import {FREE_INSTANCE_COMPANY_KEY} from '../config/appEnvironment'
import {deployCompanyTokenMatchesPackagedApp} from '../config/companyTokens'
import type {AppConfig} from '../config/defaultConfig'
import {resolveNativeBootstrapHostnames} from '../config/nativeBootstrapHostnames'
import {resolvePackagedAppId} from '../config/packagedApps'
import {resolveCompanyThemeShell} from '../config/themeShells'
import {resolveNativeCompanyKeySync} from '../config/webCompanyKey'
import {shouldDeferCompanyBrandingUntilApi} from '../config/webCompanyLookup'
import {keyValueStore} from '../platform/keyValueStore'
import {readPageAddress} from '../platform/pageAddress'
import type {HomeTheme} from '../theme/homeTheme'
import {mergeThemeLayers} from '../theme/mergeThemeLayers'
import {enrichThemeWithSplash} from '../theme/splashTheme'
import {loadConfig} from '../theme/themeStorage'
import {buildAwaitedCompanyTheme, resolveInitialWebAppState, type WebStartState} from '../theme/webStartState'
import {fetchCompanyKeyByPublicHostnameWithTimeout} from './fetchCompanyKeyByPublicHostname'

export type StartCompany = Omit<WebStartState, 'route'>

type StartState = WebStartState & {
  /** The page's host may stand for another company by now, or for none: it is to be asked. */
  isFromLastTime?: true
}

/** In a browser the page's address names the company, on a device the build. */
export function resolveStartState(defaultConfig: AppConfig, defaultTheme: HomeTheme): StartState {
  const page = readPageAddress()
  if (page) {
    const start = resolveInitialWebAppState(defaultConfig, defaultTheme)
    const known = start.companyKeyPending ? recallCompanyOf(page.hostname) : ''
    if (!known) return start
    const company = startCompany(known, start.accessPreviewMode, defaultConfig, defaultTheme)
    return {...start, ...company, isFromLastTime: true}
  }

  const buildKey = resolveNativeCompanyKeySync()
  const companyKey = deployCompanyTokenMatchesPackagedApp(buildKey) ? buildKey : ''
  if (companyKey) return {route: 'home', ...startCompany(companyKey, false, defaultConfig, defaultTheme)}
  const appShell = resolveCompanyThemeShell(resolvePackagedAppId())
  return {
    route: 'home',
    companyKey: '',
    companyKeyPending: true,
    accessPreviewMode: false,
    config: loadConfig(defaultConfig),
    initialTheme: enrichThemeWithSplash(mergeThemeLayers(defaultTheme, appShell)),
  }
}

/** What a client starts from once its company is settled; the key may be empty. */
export function startCompany(
  companyKey: string,
  isPreview: boolean,
  defaultConfig: AppConfig,
  defaultTheme: HomeTheme,
): StartCompany {
  const key = companyKey.trim()
  return {
    companyKey: key,
    companyKeyPending: false,
    accessPreviewMode: isPreview,
    config: loadConfig(defaultConfig, key),
    initialTheme: shouldDeferCompanyBrandingUntilApi(key) ? buildAwaitedCompanyTheme(key) : defaultTheme,
  }
}

const hostKey = (hostname: string) => `tovix_company_of_host_v1:${hostname.toLowerCase()}`
const recallCompanyOf = (hostname: string) => keyValueStore.get(hostKey(hostname))?.trim() ?? ''

/**
 * Asks the backend for the company of the page's host or of the packaged app's public hosts, one after the other.
 * `isUnanswered` tells "nobody said no" from "there is none". A page then has no company at all: another one's home
 * would be wrong at this address.
 */
export async function lookUpStartCompany(): Promise<{companyKey: string | null; isUnanswered: boolean}> {
  const page = readPageAddress()
  let isUnanswered = false
  for (const hostname of page ? [page.hostname] : resolveNativeBootstrapHostnames()) {
    try {
      const answer = await fetchCompanyKeyByPublicHostnameWithTimeout(hostname)
      const companyKey = answer.companyKey?.trim() || answer.companyToken?.trim()
      if (answer.found && companyKey) {
        if (page) keyValueStore.set(hostKey(hostname), companyKey)
        return {companyKey, isUnanswered: false}
      }
      if (page) keyValueStore.remove(hostKey(hostname))
    } catch {
      isUnanswered = true
    }
  }
  return {companyKey: page && isUnanswered ? null : FREE_INSTANCE_COMPANY_KEY, isUnanswered}
}

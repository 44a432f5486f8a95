import {FREE_INSTANCE_COMPANY_KEY} from '../config/appEnvironment'
import {deployCompanyTokenMatchesPackagedApp} from '../config/companyTokens'
import type {AppConfig} from '../config/defaultConfig'
import type {GraphqlError} from '../config/GraphqlError'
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
import {
  fetchCompanyKeyByPublicHostname,
  fetchCompanyKeyByPublicHostnameWithTimeout,
  type HostnameLookup,
} from './fetchCompanyKeyByPublicHostname'
import {buildAwaitedCompanyTheme, resolveInitialWebAppState, type WebStartState} from './webStartState'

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
    const companyKey = known === NO_COMPANY ? FREE_INSTANCE_COMPANY_KEY : known
    const company = startCompany(companyKey, start.accessPreviewMode, defaultConfig, defaultTheme)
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

/** What is remembered of a host where viewers play their own lists. */
const NO_COMPANY = '-'
const hostKey = (hostname: string) => `tovix_company_of_host_v1:${hostname.toLowerCase()}`
const recallCompanyOf = (hostname: string) => keyValueStore.get(hostKey(hostname))?.trim() ?? ''

type CompanyLookup = {
  companyKey: string | null
  /** Tells "nobody said no" from "there is none". */
  isUnanswered: boolean
  /** The company that a slow answer names after all; on a page also that there is none. */
  late?: Promise<string>
}

/**
 * Asks the backend for the company of the page's host or of the packaged app's public hosts, one after the other. A page
 * whose host nobody answered for has no company at all: another one's home would be wrong at this address.
 */
export async function lookUpStartCompany(): Promise<CompanyLookup> {
  const page = readPageAddress()
  const unanswered: Promise<string | null>[] = []
  for (const hostname of page ? [page.hostname] : resolveNativeBootstrapHostnames()) {
    const lookup = fetchCompanyKeyByPublicHostname(hostname).catch(error => keepKnownCompany(hostname, error))
    const readKey = (answer: HostnameLookup) => {
      const companyKey = (answer.found && (answer.companyKey?.trim() || answer.companyToken?.trim())) || ''
      if (page) keyValueStore.set(hostKey(hostname), companyKey || NO_COMPANY)
      return companyKey
    }
    try {
      const companyKey = readKey(await fetchCompanyKeyByPublicHostnameWithTimeout(hostname, lookup))
      if (companyKey) return {companyKey, isUnanswered: false}
    } catch {
      unanswered.push(lookup.then(readKey).catch(() => null))
    }
  }
  if (unanswered.length === 0) return {companyKey: FREE_INSTANCE_COMPANY_KEY, isUnanswered: false}
  const late = new Promise<string>(resolve => {
    for (const answer of unanswered) {
      void answer.then(companyKey => {
        if (companyKey) resolve(companyKey)
        else if (page && companyKey !== null) resolve(FREE_INSTANCE_COMPANY_KEY)
      })
    }
  })
  return {companyKey: page ? null : FREE_INSTANCE_COMPANY_KEY, isUnanswered: true, late}
}

/** A backend that can't be asked for a host's company knows none by it, and takes none away. */
function keepKnownCompany(hostname: string, error: GraphqlError): HostnameLookup {
  if (!/cannot query field/i.test(error.graphqlMessage ?? '')) throw error
  const known = recallCompanyOf(hostname)
  return {found: known !== '' && known !== NO_COMPANY, companyKey: known}
}

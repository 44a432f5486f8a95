import {useEffect, useEffectEvent, useState, useSyncExternalStore} from 'react'
import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import {deployCompanyTokenMatchesPackagedApp} from '../config/companyTokens'
import {listenToForeground, listenToNetworkReturn} from '../platform/appState'
import {listenToPageMessage, listenToStoredChange} from '../platform/pageNews'
import type {HomeTheme} from '../theme/homeTheme'
import {TOVIX_THEME_DRAFT_MESSAGE} from '../theme/panelThemeDraft'
import {isRecord} from '../theme/readValue'
import {readThemeDraftAny, THEME_DRAFT_PREFIX} from '../theme/themeStorage'
import {HomeDataStore, type HomeDefaults} from './HomeDataStore'
import {CLOSED_CHECK_MS, useRetryWhile} from './useRetryWhile'
import type {WebRoute} from './webRoute'

export type HomeDataInput = HomeDefaults & {
  route: WebRoute
  routeCompanyKey?: string | null
  configCompanyKey?: string | null
  previewMode?: boolean
  initialTheme?: HomeTheme | null
  companyKeyPending?: boolean
  deferBrandingUntilApi?: boolean
  enableThemeAppearanceSync?: boolean
  /** Devices tell of a network's return only by this. */
  networkOnline?: boolean
}

/** The company whose home shows: the named one if this app may serve it, else the build's own. */
export function resolveHomeCompanyKey({
  routeCompanyKey,
  configCompanyKey,
  companyKeyPending,
}: Pick<HomeDataInput, 'routeCompanyKey' | 'configCompanyKey' | 'companyKeyPending'>): string {
  const named = routeCompanyKey?.trim() || configCompanyKey?.trim() || ''
  if (named && deployCompanyTokenMatchesPackagedApp(named)) return named
  const isOwnAccepted = !companyKeyPending && deployCompanyTokenMatchesPackagedApp(DEFAULT_COMPANY_TOKEN)
  return isOwnAccepted ? DEFAULT_COMPANY_TOKEN : ''
}

export function useHomeData(input: HomeDataInput) {
  const {route, previewMode = false, companyKeyPending = false, enableThemeAppearanceSync = true} = input
  const {defaultTheme, defaultModules, fetchPersonalHome, initialTheme, networkOnline = true} = input
  const isHome = route === 'home'
  const companyKey = resolveHomeCompanyKey(input)
  const isKeyAwaited = companyKeyPending && !companyKey

  const [store] = useState(
    () =>
      new HomeDataStore({defaultTheme, defaultModules, fetchPersonalHome, initialTheme, isHome, companyKey}),
  )
  const data = useSyncExternalStore(store.subscribe, store.getData, store.getData)

  const draftKeys = [companyKey, input.routeCompanyKey, input.configCompanyKey]
  const readDraft = useEffectEvent(() => (previewMode ? readThemeDraftAny(...draftKeys) : null))

  // biome-ignore lint/correctness/useExhaustiveDependencies: the preview opens its home anew
  useEffect(() => {
    if (!isHome) return store.leave()
    if (isKeyAwaited) return store.awaitCompany()
    return store.open({companyKey, syncAppearance: enableThemeAppearanceSync, readDraft: () => readDraft()})
  }, [store, isHome, companyKey, isKeyAwaited, previewMode, enableThemeAppearanceSync])

  useRetryWhile(isHome && data.missing !== '', store.retry, data.retryAfterMs || undefined)
  useRetryWhile(isHome && data.isGuideMissing, store.renewGuide)
  useEffect(() => listenToForeground(isForeground => isForeground && store.wake()), [store])
  useEffect(() => {
    if (networkOnline) store.beginAnew()
    return listenToNetworkReturn(store.beginAnew)
  }, [store, networkOnline])

  const {guideDueAt} = data
  useEffect(() => {
    if (guideDueAt === 0) return
    // biome-ignore lint/plugin: by the same clock a moment ago
    const timer = setTimeout(store.renewGuide, guideDueAt - Date.now())
    return () => clearTimeout(timer)
  }, [store, guideDueAt])

  const isClosedForMaintenance = isHome && companyKey !== '' && data.maintenanceModeActive
  useEffect(() => {
    if (!isClosedForMaintenance) return
    const timer = setInterval(store.checkStatus, CLOSED_CHECK_MS)
    return () => clearInterval(timer)
  }, [store, isClosedForMaintenance])

  const isOwnDraft = useEffectEvent((key: string) =>
    [...draftKeys, DEFAULT_COMPANY_TOKEN].some(own => own && key === THEME_DRAFT_PREFIX + own.trim()),
  )
  useEffect(() => {
    if (!previewMode) return
    const stopStorage = listenToStoredChange(key => {
      if (isOwnDraft(key)) store.showDraft()
    })
    const stopMessages = listenToPageMessage(message => {
      if (isRecord(message) && message.type === TOVIX_THEME_DRAFT_MESSAGE) store.showDraft()
    })
    return () => {
      stopStorage()
      stopMessages()
    }
  }, [store, previewMode])

  const {mode} = data.homeMaintenance
  const homeCompanyReady = !isHome || (!companyKeyPending && mode !== 'loading')
  return {
    homeTheme: data.homeTheme,
    companyModules: data.companyModules,
    homeMaintenance: data.homeMaintenance,
    maintenanceModeActive: data.maintenanceModeActive,
    isRefreshingLive: data.isRefreshingLive,
    homeCompanyReady,
    companyThemeReady: homeCompanyReady && mode !== 'company_load_error',
    handleRefreshLiveList: store.refresh,
    showStoredLists: store.showStoredLists,
    enterHome: store.enter,
  }
}

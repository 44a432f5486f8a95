import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {DEFAULT_COMPANY_TOKEN} from '../config/appEnvironment'
import {deployCompanyTokenMatchesPackagedApp} from '../config/companyTokens'
import {log} from '../config/log'
import {perfBegin, perfEnd} from '../config/perfMarks'
import {listenToForeground} from '../platform/appState'
import {listenToPageMessage, listenToStoredChange} from '../platform/pageNews'
import {TOVIX_THEME_DRAFT_MESSAGE} from '../theme/buildPanelThemeDraft'
import type {HomeTheme} from '../theme/homeTheme'
import {isRecord} from '../theme/readValue'
import {enrichThemeWithSplash} from '../theme/splashTheme'
import {readThemeDraftAny, THEME_DRAFT_PREFIX} from '../theme/themeStorage'
import type {WebRoute} from '../theme/webStartState'
import {buildAwaitedCompanyTheme} from '../theme/webStartState'
import {withoutPreviewModules} from './buildCompanyHomeTheme'
import {CATALOG_LOCAL_CACHE_TTL_MS} from './catalogLocalCache'
import type {CompanyModules} from './companyModules'
import {type HomeData, LOADING, READY} from './homeData.types'
import {
  type CompanyLoad,
  checkCompanyStatus,
  confirmSnapshot,
  loadCompanyHome,
  readMessage,
  renewSnapshot,
  syncCompanyCatalogFromNetwork,
} from './loadCompanyHome'
import {loadPersonalHome, showPersonalLists} from './loadPersonalHome'
import {useRetryWhile} from './useRetryWhile'

export type HomeDataInput = {
  route: WebRoute
  routeCompanyKey?: string | null
  configCompanyKey?: string | null
  previewMode?: boolean
  defaultTheme: HomeTheme
  defaultModules: CompanyModules
  initialTheme?: HomeTheme | null
  companyKeyPending?: boolean
  deferBrandingUntilApi?: boolean
  enableThemeAppearanceSync?: boolean
}

const MAINTENANCE_CHECK_MS = 60_000
const LONG_SLEEP_MS = 3_600_000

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
  const {defaultTheme, defaultModules} = input
  const companyKey = resolveHomeCompanyKey(input)
  const isKeyAwaited = companyKeyPending && !companyKey

  const [data, setData] = useState<HomeData>(() => ({
    homeTheme: enrichThemeWithSplash(input.initialTheme ?? defaultTheme),
    companyModules: defaultModules,
    homeMaintenance: LOADING,
    maintenanceModeActive: false,
    isRefreshingLive: route === 'home',
    catalogSavedAt: 0,
    missing: '',
  }))
  const [attempt, setAttempt] = useState(0)
  const latest = useRef(data)
  const current = useRef<{load: CompanyLoad; refresh?: Promise<void>} | null>(null)
  // Null until the first load: the initial theme is the company's already.
  const shownKey = useRef<string | null | undefined>(null)
  const askedAt = useRef(0)
  const show = (change: Partial<HomeData>) => {
    latest.current = {...latest.current, ...change}
    setData(latest.current)
  }

  const draftKeys = [companyKey, input.routeCompanyKey, input.configCompanyKey]
  const readDraft = useEffectEvent(() => (previewMode ? readThemeDraftAny(...draftKeys) : null))

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again; the defaults never change
  useEffect(() => {
    if (route !== 'home') {
      shownKey.current = undefined
      show({
        homeTheme: defaultTheme,
        companyModules: defaultModules,
        homeMaintenance: READY,
        isRefreshingLive: false,
      })
      return
    }
    if (isKeyAwaited) return show({homeMaintenance: LOADING, isRefreshingLive: true})

    let isAbandoned = false
    const load: CompanyLoad = {
      companyKey,
      syncAppearance: enableThemeAppearanceSync,
      readDraft: () => readDraft(),
      isAbandoned: () => isAbandoned,
      now: () => latest.current,
      show: change => {
        if (!isAbandoned) show(change)
      },
    }
    current.current = {load}
    askedAt.current = Date.now()
    const hasKeyChanged = shownKey.current !== null && shownKey.current !== companyKey
    shownKey.current = companyKey
    load.show({
      isRefreshingLive: true,
      missing: '',
      ...(hasKeyChanged && {
        homeMaintenance: LOADING,
        maintenanceModeActive: false,
        homeTheme: companyKey ? buildAwaitedCompanyTheme(companyKey) : defaultTheme,
      }),
    })
    if (companyKey) loadCompanyHome(load)
    else loadPersonalHome(load, defaultTheme)
    return () => {
      isAbandoned = true
      current.current = null
    }
  }, [route, companyKey, isKeyAwaited, previewMode, enableThemeAppearanceSync, attempt])

  useRetryWhile(route === 'home' && data.missing !== '', () => {
    const load = current.current?.load
    if (!load || data.missing === 'home') return setAttempt(now => now + 1)
    show({missing: ''})
    if (!companyKey) showPersonalLists(load, defaultTheme)
    else if (data.missing === 'catalog') renewSnapshot(load)
    else confirmSnapshot(load)
  })

  // A box that only sleeps never starts anew: coming back to it after a while is its start.
  const askAfterSleep = useEffectEvent((isForeground: boolean) => {
    const load = current.current?.load
    const hasSlept = Date.now() - askedAt.current > LONG_SLEEP_MS
    if (!isForeground || !hasSlept || !load?.companyKey || data.missing) return
    askedAt.current = Date.now()
    if (Date.now() - data.catalogSavedAt > CATALOG_LOCAL_CACHE_TTL_MS) renewSnapshot(load)
    else confirmSnapshot(load)
  })
  useEffect(() => listenToForeground(isForeground => askAfterSleep(isForeground)), [])

  const isClosedForMaintenance = route === 'home' && companyKey !== '' && data.maintenanceModeActive
  useEffect(() => {
    if (!isClosedForMaintenance) return
    const timer = setInterval(() => {
      if (current.current) checkCompanyStatus(current.current.load)
    }, MAINTENANCE_CHECK_MS)
    return () => clearInterval(timer)
  }, [isClosedForMaintenance])

  const showDraft = useEffectEvent(() => {
    const draft = readDraft()
    if (draft) show({homeTheme: {...latest.current.homeTheme, ...withoutPreviewModules(draft)}})
  })
  const isOwnDraft = useEffectEvent((key: string) =>
    [...draftKeys, DEFAULT_COMPANY_TOKEN].some(own => own && key === THEME_DRAFT_PREFIX + own.trim()),
  )
  useEffect(() => {
    if (!previewMode) return
    const stopStorage = listenToStoredChange(key => {
      if (isOwnDraft(key)) showDraft()
    })
    const stopMessages = listenToPageMessage(message => {
      if (isRecord(message) && message.type === TOVIX_THEME_DRAFT_MESSAGE) showDraft()
    })
    return () => {
      stopStorage()
      stopMessages()
    }
  }, [previewMode])

  /** Asks the backend again; resolves when it has answered or failed, and never fails itself. */
  const handleRefreshLiveList = (): Promise<void> => {
    const running = current.current
    if (!running) return Promise.resolve()
    if (running.refresh) return running.refresh
    running.refresh = refreshHome(running.load, defaultTheme).finally(() => {
      running.refresh = undefined
    })
    return running.refresh
  }

  const {mode} = data.homeMaintenance
  const homeCompanyReady = route !== 'home' || (!companyKeyPending && mode !== 'loading')
  return {
    homeTheme: data.homeTheme,
    companyModules: data.companyModules,
    homeMaintenance: data.homeMaintenance,
    maintenanceModeActive: data.maintenanceModeActive,
    isRefreshingLive: data.isRefreshingLive,
    homeCompanyReady,
    companyThemeReady: homeCompanyReady && mode !== 'company_load_error',
    handleRefreshLiveList,
  }
}

async function refreshHome(load: CompanyLoad, defaultTheme: HomeTheme) {
  const mark = perfBegin('home_refresh_catalog', {companyKey: load.companyKey})
  load.show({isRefreshingLive: true})
  try {
    if (load.companyKey) {
      await syncCompanyCatalogFromNetwork(load, {timeoutMs: 90_000, idleDelayMs: 400, isManual: true})
    } else {
      await showPersonalLists(load, defaultTheme, {refresh: true})
    }
    perfEnd(mark, {status: 'ok', mode: load.companyKey ? 'company-manual' : 'personal'})
  } catch (error) {
    perfEnd(mark, {status: 'error', error: readMessage(error) || 'refreshCatalogFromBackend'})
    if (!load.isAbandoned()) log.error('refreshCatalogFromBackend error', error)
  } finally {
    load.show({isRefreshingLive: false})
  }
}

import {type Dispatch, type SetStateAction, useEffect, useEffectEvent, useState} from 'react'
import {FREE_INSTANCE_COMPANY_KEY} from '../config/appEnvironment'
import {type AppConfig, DEFAULT_CONFIG} from '../config/defaultConfig'
import {DEFAULT_THEME} from '../config/defaultTheme'
import {shouldDeferCompanyBrandingUntilApi} from '../config/webCompanyLookup'
import type {HomeTheme} from '../theme/homeTheme'
import {lookUpStartCompany, resolveStartState, type StartCompany, startCompany} from './companyStart'
import {CLOSED_CHECK_MS, useRetryWhile} from './useRetryWhile'
import type {WebRoute} from './webRoute'

export type CompanyBootstrapState = {
  route: WebRoute
  setRoute: Dispatch<SetStateAction<WebRoute>>
  /** The company that the route was opened with. */
  routeCompanyKey: string
  /** The company in use; the access check may replace it by the server's name for it. */
  resolvedCompanyKey: string
  setResolvedCompanyKey: Dispatch<SetStateAction<string>>
  companyKeyPending: boolean
  /** A company is known: its own look is awaited, and no other may show before it. */
  deferBrandingUntilApi: boolean
  /** The company panel shows the client in a frame. */
  accessPreviewMode: boolean
  config: AppConfig
  setConfig: Dispatch<SetStateAction<AppConfig>>
  initialTheme: HomeTheme
  applyResolvedCompany: (companyKey: string, options?: {preview?: boolean}) => void
}

/** Settles which company this client serves, as far as possible before the first picture. */
export function useCompanyBootstrap({
  defaultConfig = DEFAULT_CONFIG,
  defaultTheme = DEFAULT_THEME,
}: {
  defaultConfig?: AppConfig
  defaultTheme?: HomeTheme
} = {}): CompanyBootstrapState {
  const [start] = useState(() => resolveStartState(defaultConfig, defaultTheme))
  const [route, setRoute] = useState(start.route)
  const [company, setCompany] = useState<StartCompany>(start)
  const [resolvedCompanyKey, setResolvedCompanyKey] = useState(start.companyKey)
  const [config, setConfig] = useState(start.config)
  const [lookup, setLookup] = useState<{isRunning: boolean; isUnanswered: boolean; late?: Promise<string>}>({
    isRunning: start.companyKeyPending || start.isFromLastTime === true,
    isUnanswered: false,
  })

  const applyResolvedCompany: CompanyBootstrapState['applyResolvedCompany'] = (companyKey, options = {}) => {
    const next = startCompany(companyKey, Boolean(options.preview), defaultConfig, defaultTheme)
    setCompany(next)
    setResolvedCompanyKey(next.companyKey)
    setConfig(next.config)
  }

  const [isCompanyLost, setIsCompanyLost] = useState(false)
  const takeFound = useEffectEvent((companyKey: string) => {
    if (!company.companyKeyPending && companyKey === company.companyKey) return
    setIsCompanyLost(company.companyKey !== '' && companyKey === FREE_INSTANCE_COMPANY_KEY)
    applyResolvedCompany(companyKey, {preview: start.accessPreviewMode})
  })

  useEffect(() => {
    if (!lookup.isRunning || route !== 'home') return
    let isClosed = false
    void lookUpStartCompany().then(found => {
      if (isClosed) return
      if (found.companyKey !== null) takeFound(found.companyKey)
      setLookup({isRunning: false, isUnanswered: found.isUnanswered, late: found.late})
    })
    return () => {
      isClosed = true
    }
  }, [lookup.isRunning, route])

  // A backend that always needs longer than the look-up waits would never be heard.
  const applyLate = useEffectEvent((companyKey: string) => {
    takeFound(companyKey)
    setLookup({isRunning: false, isUnanswered: false})
  })
  useEffect(() => {
    let isClosed = false
    void lookup.late?.then(companyKey => !isClosed && applyLate(companyKey))
    return () => {
      isClosed = true
    }
  }, [lookup.late])

  const lookUpAgain = () => setLookup({isRunning: true, isUnanswered: false})
  useRetryWhile(lookup.isUnanswered, lookUpAgain)
  // The backend may have forgotten the address for a moment only.
  useRetryWhile(isCompanyLost && !lookup.isRunning, lookUpAgain, CLOSED_CHECK_MS)

  return {
    route,
    setRoute,
    routeCompanyKey: company.companyKey,
    resolvedCompanyKey,
    setResolvedCompanyKey,
    companyKeyPending: company.companyKeyPending,
    deferBrandingUntilApi: shouldDeferCompanyBrandingUntilApi(company.companyKey),
    accessPreviewMode: company.accessPreviewMode,
    config,
    setConfig,
    initialTheme: company.initialTheme,
    applyResolvedCompany,
  }
}

/*
 * Puts together the panel of a company that has signed in. It joins the session from its props
 * with server data, navigation and the page's settings into one `PanelContext` value, and draws
 * the console frame inside that context and the look store. Server reads are keyed by the company
 * key, so another company gets its own. Opening the personalization page reads the company, its
 * access mode and the dashboard again.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import {Text} from 'react-native'
import {type AppConfig, DEFAULT_CONFIG} from '../config/defaultConfig'
import {log} from '../config/log'
import {resolvePanelCompanyKey} from '../config/resolvePanelCompanyKey'
import {loadConfig} from '../theme/themeStorage'
import {ConsoleFrame} from '../ui/console/ConsoleFrame'
import {useConsoleNavigation} from '../ui/console/consoleNavigation'
import {useServerData, useServerReload} from '../ui/console/serverData'
import {useOfficeI18n} from '../ui/console/useOfficeI18n'
import {LanguageToggle} from '../ui/LanguageToggle'
import {fetchClientAuthConfig} from './accessMode'
import {evaluarAccesoTv} from './companyOperations'
import type {SavedPersonalization} from './look/LookStore'
import {LookStoreProvider} from './look/lookContext'
import {PanelUserMenu} from './PanelUserMenu'
import {PanelContext, usePanelStyles} from './panelContext'
import {listPanelSections} from './panelSections'
import {useRenewal} from './useRenewal'

/**
 * Picked from the context's own type, because everything but `config`, `onSave` and `onCancel` is
 * spread unchanged into the context value.
 */
type SignedInPanelProps = Pick<
  PanelContext,
  | 'company'
  | 'onCompanyUpdated'
  | 'readCompanyAnew'
  | 'logoutPanel'
  | 'dashboardPeriodDays'
  | 'setDashboardPeriodDays'
> & {config: AppConfig; onSave: (saved: SavedPersonalization) => void; onCancel: () => void}

export function SignedInPanel({config, onSave, onCancel, ...session}: SignedInPanelProps) {
  const {t} = useOfficeI18n()
  const styles = usePanelStyles()
  const {company, onCompanyUpdated, readCompanyAnew} = session
  const companyKey = resolvePanelCompanyKey(company)
  const navigation = useConsoleNavigation('dashboard')

  const access = useServerData(companyKey, ['tvAccess'], () => evaluateAccess(companyKey), {isKept: true})
  const refreshGeoStatus = () => access.refetch()
  const mode = useServerData(companyKey, ['accessMode'], () => fetchClientAuthConfig(companyKey))
  // Letter case doesn't matter: "Login" counts as well. Until the mode has been read, or where the
  // server has none, this is false and the sections are listed without login mode.
  const hasLoginMode = mode.data?.authMode?.toLowerCase() === 'login'
  const isPersonalizing = navigation.place.section === 'personalizacion'
  const reload = useServerReload(companyKey)
  // An effect event sees the newest functions without being a dependency; otherwise a new `mode`
  // or `reload` on a later render could start the reads again.
  const readAnew = useEffectEvent(() => {
    // Others may have changed them since, and one editor exists only in one mode.
    void readCompanyAnew()
    void mode.refetch()
    void reload('dashboard')
  })
  // Runs when the page is entered, and on mount if it is already open. Leaving it also runs the
  // effect, but reads nothing.
  useEffect(() => {
    if (isPersonalizing) readAnew()
  }, [isPersonalizing])
  useRenewal(readCompanyAnew)

  // The page's settings may be those of another company, such as the one that was signed in before.
  const settings = loadConfig(config.companyKey === companyKey ? config : DEFAULT_CONFIG, companyKey)
  // Held above the frame, so it outlasts a change of section; null until something sets it.
  const [unsavedMaintenance, setUnsavedMaintenance] = useState<boolean | null>(null)
  const sections = listPanelSections(t, hasLoginMode)
  // A failed read counts as no status, even if data from an earlier one is still at hand.
  // `hasGeofencing` then rests on the company's own flag alone.
  const geoStatus = access.isError ? null : (access.data ?? null)
  const panel: PanelContext = {
    ...session,
    companyKey,
    config,
    navigation,
    geoStatus,
    refreshGeoStatus,
    hasGeofencing: Boolean(company.geofencingIpActivo || geoStatus?.geofencingEnabled),
    hasLoginMode,
    unsavedMaintenance,
    setUnsavedMaintenance,
  }
  return (
    <PanelContext value={panel}>
      <LookStoreProvider
        {...{company, onCompanyUpdated, onSave}}
        refreshGeoStatus={refreshGeoStatus}
        streamReconnectDelaySec={settings.streamReconnectDelaySec}
      >
        <ConsoleFrame
          title={company.name ?? ''}
          {...{sections, navigation, styles}}
          labelLines={2}
          sidebarHead={
            <>
              <Text numberOfLines={3} style={styles.sidebarCompanyName}>
                {company.name}
              </Text>
              <Text style={styles.sidebarTag}>{t('panel.sidebar.tag')}</Text>
            </>
          }
          sidebarFoot={[{label: t('panel.sidebar.backHome'), icon: '←', onPress: onCancel}]}
          actions={
            <>
              <LanguageToggle compact style={{alignSelf: 'center'}} />
              <PanelUserMenu {...{sections}} />
            </>
          }
        />
      </LookStoreProvider>
    </PanelContext>
  )
}

/**
 * An empty answer is turned into an error, so that the caller's `isError` covers it too. Both
 * kinds of failure are logged here and thrown on; swallowing them would make a failed check look
 * like a finished one.
 */
async function evaluateAccess(companyKey: string) {
  try {
    const evaluation = await evaluarAccesoTv(companyKey)
    if (!evaluation) throw new Error('No se pudo validar geofencing')
    return evaluation
  } catch (error) {
    log.error('refreshGeoStatus error', error)
    throw error
  }
}

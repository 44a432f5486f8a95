import {StatusBar, View} from 'react-native'
import {MinimalAccessLoader} from '../access/MinimalAccessLoader'
import {homeStyles} from '../home/homeStyles'
import {type AccessScreen, resolveAccessScreen} from '../theme/accessScreens'
import {CompanyAccessScreen} from '../theme/CompanyAccessScreen'
import {resolveMaintenanceScreen} from '../theme/notificationsConfig'
import {splashPropsFromTheme} from '../theme/splashTheme'
import {useShell} from '../ui/shellContext'
import {getShellRootStyle} from '../ui/useShellLayout'
import {ForceUpdateScreen} from './ForceUpdateScreen'
import type {ClientGate} from './resolveClientGate'
import type {ShellFrame} from './resolveShellFrame'
import type {CompanyHome} from './useCompanyHome'
import type {ForceUpdateNotice} from './useForceUpdate'
import type {ViewerAccess} from './useViewerAccess'

type ClientGateScreenProps = {
  gate: ClientGate
  home: Pick<CompanyHome, 'homeTheme'>
  viewer: Pick<ViewerAccess, 'screenLimitMessage'>
  frame: ShellFrame
  forceUpdate: ForceUpdateNotice | null
}

/** Stands in place of the home. */
export function ClientGateScreen({gate, home, viewer, frame, forceUpdate}: ClientGateScreenProps) {
  const {scaled} = useShell()
  const {homeTheme} = home
  if (gate === 'forceUpdate') {
    return (
      <>
        <StatusBar barStyle="light-content" />
        {forceUpdate && (
          <ForceUpdateScreen {...forceUpdate} backgroundColor={homeTheme.secondaryColor ?? ''} />
        )}
      </>
    )
  }
  if (gate === 'companyLoadError') {
    return (
      <>
        <StatusBar barStyle="light-content" />
        <MinimalAccessLoader splash={splashPropsFromTheme(homeTheme)} />
      </>
    )
  }
  const screens: Record<typeof gate, () => Partial<AccessScreen>> = {
    screenLimit: () => ({
      icon: 'tv-outline',
      title: 'Límite de pantallas',
      message: viewer.screenLimitMessage,
      backgroundColor: homeTheme.secondaryColor || '#121826',
      textColor: '#FFFFFF',
    }),
    maintenance: () => resolveMaintenanceScreen(homeTheme),
    offline: () => resolveAccessScreen(homeTheme, 'offline'),
  }
  return (
    <View style={[getShellRootStyle(), homeStyles.container, {paddingBottom: frame.bottomPadding}]}>
      <StatusBar barStyle="light-content" />
      <CompanyAccessScreen {...screens[gate]()} scale={scaled} />
    </View>
  )
}

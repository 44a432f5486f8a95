import {View} from 'react-native'
import {MinimalAccessLoader} from '../access/MinimalAccessLoader'
import {type AccessScreen, resolveAccessScreen} from '../theme/accessScreens'
import {CompanyAccessScreen} from '../theme/CompanyAccessScreen'
import type {HomeTheme} from '../theme/homeTheme'
import {resolveMaintenanceScreen} from '../theme/notificationsConfig'
import {splashPropsFromTheme} from '../theme/splashTheme'
import {getShellRootStyle} from '../ui/useShellLayout'
import type {ClientGate} from './resolveClientGate'

type ClientGateScreenProps = {
  gate: ClientGate
  homeTheme: HomeTheme
  screenLimitMessage: string
  bottomPadding: number
}

/** Stands in place of the home. */
export function ClientGateScreen(props: ClientGateScreenProps) {
  const {gate, homeTheme, screenLimitMessage, bottomPadding} = props
  if (gate === 'companyLoadError') return <MinimalAccessLoader splash={splashPropsFromTheme(homeTheme)} />
  const screens: Record<typeof gate, () => Partial<AccessScreen>> = {
    screenLimit: () => ({
      icon: 'tv-outline',
      title: 'Límite de pantallas',
      message: screenLimitMessage,
      backgroundColor: homeTheme.secondaryColor || '#121826',
      textColor: '#FFFFFF',
    }),
    maintenance: () => resolveMaintenanceScreen(homeTheme),
    offline: () => resolveAccessScreen(homeTheme, 'offline'),
  }
  return (
    <View style={[getShellRootStyle(), {paddingBottom: bottomPadding}]}>
      <CompanyAccessScreen {...screens[gate]()} />
    </View>
  )
}

import {StyleSheet, View} from 'react-native'
import {AuthGateShell} from '../access/AuthGateShell'
import {replacePagePath} from '../platform/pageAddress'
import type {WebRoute} from '../theme/webStartState'
import {AppPrimaryButton} from '../ui/AppPrimaryButton'
import {useI18n} from '../ui/LanguageProvider'
import {getShellRootStyle} from '../ui/useShellLayout'

const titles: Record<Exclude<WebRoute, 'home'>, string> = {
  panel: 'Panel de empresa',
  developer: 'Consola de desarrollador',
  crm_wizard: 'Integración CRM',
}

type BackOfficePageProps = {
  route: Exclude<WebRoute, 'home'>
  setRoute: (route: WebRoute) => void
  setHomeSection: (section: string) => void
}

export function BackOfficePage({route, setRoute, setHomeSection}: BackOfficePageProps) {
  const {t} = useI18n()
  const openHome = () => {
    setRoute('home')
    setHomeSection('')
    replacePagePath('/')
  }
  return (
    <View style={getShellRootStyle()}>
      <AuthGateShell
        title={titles[route]}
        message="Esta parte de la aplicación no está incluida en esta versión."
      >
        <View style={styles.action}>
          <AppPrimaryButton title={t('panel.sidebar.backHome')} onPress={openHome} />
        </View>
      </AuthGateShell>
    </View>
  )
}

const styles = StyleSheet.create({action: {alignSelf: 'stretch'}})

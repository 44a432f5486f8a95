import {StyleSheet, View} from 'react-native'
import {AuthGateShell} from '../access/AuthGateShell'
import {AppPrimaryButton} from '../ui/AppPrimaryButton'
import {useI18n} from '../ui/LanguageProvider'

/** Stands where a back office isn't part of this build. */
export function BackOfficePage({title, onBack}: {title: string; onBack: () => void}) {
  const {t} = useI18n()
  return (
    <AuthGateShell title={title} message="Esta parte de la aplicación no está incluida en esta versión.">
      <View style={styles.action}>
        <AppPrimaryButton title={t('panel.sidebar.backHome')} onPress={onBack} />
      </View>
    </AuthGateShell>
  )
}

const styles = StyleSheet.create({action: {alignSelf: 'stretch'}})

import {StyleSheet, View} from 'react-native'
import {initialWindowMetrics, SafeAreaProvider} from 'react-native-safe-area-context'
import {isTvDevice} from '../platform/device'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {AppInner} from './AppInner'
import {CrashGuard} from './CrashGuard'

/** Televisions draw to their edges from the first picture on; everywhere else the provider measures. */
const initialMetrics =
  isTvDevice() && initialWindowMetrics
    ? {...initialWindowMetrics, insets: {top: 0, right: 0, bottom: 0, left: 0}}
    : null

export function App() {
  return (
    <CrashGuard>
      <SafeAreaProvider initialMetrics={initialMetrics}>
        <LanguageProvider>
          <View style={styles.window}>
            <AppInner />
            <AppAlertHost />
          </View>
        </LanguageProvider>
      </SafeAreaProvider>
    </CrashGuard>
  )
}

const styles = StyleSheet.create({window: {flex: 1}})

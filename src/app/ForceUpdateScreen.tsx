import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {openLink} from '../platform/openLink'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {toColor, withHexAlpha} from '../theme/toColor'
import {Icon} from '../ui/Icon'
import {useI18n} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {TvFocusPressable} from '../ui/TvFocusPressable'
import {normalizeAppSemver} from './appSemver'
import type {ForceUpdateNotice} from './useForceUpdate'

type ForceUpdateScreenProps = ForceUpdateNotice & {backgroundColor?: string}

/** Stands in front of everything until the app has been updated. */
export function ForceUpdateScreen({currentVersion, minVersion, storeUrl, ...props}: ForceUpdateScreenProps) {
  const {t} = useI18n()
  const {scaled: scale} = useShell()
  const backgroundColor = toColor(props.backgroundColor) || '#0B1220'
  const color = pickReadableTextOn(backgroundColor, '#FFFFFF')
  const text = {color, fontSize: scale(15), lineHeight: scale(23)}
  const round = (side: number) => ({width: scale(side), height: scale(side), borderRadius: scale(side) / 2})
  const write = (version: string) => ({version: `v${normalizeAppSemver(version, version)}`})
  return (
    <ScrollView style={{backgroundColor}} contentContainerStyle={[styles.page, {padding: scale(24)}]}>
      <View style={[styles.glow, round(360), {backgroundColor: withHexAlpha(color, '18')}]} />
      <View style={[styles.column, {maxWidth: scale(440), gap: scale(18)}]}>
        <View style={[styles.badge, round(84), {borderColor: withHexAlpha(color, '44')}]}>
          <Icon name="cloud-download-outline" size={scale(40)} color={color} />
        </View>
        <Text role="heading" style={[styles.title, {color, fontSize: scale(24)}]}>
          {t('tv.forceUpdate.title')}
        </Text>
        <Text style={[styles.centred, text]}>{t('tv.forceUpdate.message')}</Text>
        <View
          style={[
            styles.versions,
            {padding: scale(14), borderRadius: scale(12), borderColor: withHexAlpha(color, '33')},
          ]}
        >
          <Text style={[styles.centred, text]}>
            {t('tv.forceUpdate.installedVersion', write(currentVersion))}
          </Text>
          <Text style={[styles.centred, text]}>{t('tv.forceUpdate.requiredVersion', write(minVersion))}</Text>
        </View>
        <View style={[styles.store, {maxWidth: scale(360)}, !storeUrl && styles.off]}>
          <TvFocusPressable
            variant="row"
            accessibilityLabel={t('tv.forceUpdate.ctaA11y')}
            hasTVPreferredFocus
            disabled={!storeUrl}
            onPress={() => openLink(storeUrl)}
            style={{borderRadius: scale(14)}}
          >
            <View style={[styles.storeFill, {gap: scale(10), minHeight: scale(52), borderRadius: scale(12)}]}>
              <Icon name="logo-google-playstore" size={scale(20)} color="#FFFFFF" />
              <Text style={[styles.storeText, {fontSize: scale(16)}]}>{t('tv.forceUpdate.cta')}</Text>
            </View>
          </TvFocusPressable>
        </View>
        {!storeUrl && <Text style={[styles.centred, text]}>{t('tv.forceUpdate.noStoreUrlHint')}</Text>}
      </View>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  glow: {position: 'absolute', top: '12%', alignSelf: 'center', pointerEvents: 'none', filter: 'blur(48px)'},
  column: {width: '100%', alignItems: 'center'},
  badge: {alignItems: 'center', justifyContent: 'center', borderWidth: 2},
  title: {fontWeight: '800', textAlign: 'center'},
  centred: {textAlign: 'center'},
  versions: {width: '100%', borderWidth: 1},
  store: {width: '100%'},
  off: {opacity: 0.45},
  storeFill: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2563EB',
  },
  storeText: {color: '#FFFFFF', fontWeight: '800'},
})

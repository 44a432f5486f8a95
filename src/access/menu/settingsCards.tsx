/*
 * Draws the two display-only cards of the settings pages: a banner with an icon beside its text,
 * and a metric with a label, a large value and a line below. Both stand on the same card style and
 * run their sizes through `scale`; neither keeps state nor reacts to a press.
 */
import {StyleSheet, Text, View} from 'react-native'
import {Icon} from '../../ui/Icon'
import {useSettingsWideLayout} from './settingsLayout'
import {settingsPalette as palette} from './settingsPalette'
import {MUTED, useMenuLook} from './useMenuLook'

export function TvSettingsInfoBanner({text}: {text: string}) {
  const {scale} = useMenuLook()
  return (
    <View style={[styles.card, styles.banner, {gap: scale(10), padding: scale(14), borderRadius: scale(12)}]}>
      <Icon name="information-circle-outline" size={scale(20)} color={MUTED} />
      <Text style={[styles.muted, styles.bannerText, {fontSize: scale(14), lineHeight: scale(20)}]}>
        {text}
      </Text>
    </View>
  )
}

type MetricCardProps = {label: string; value: string; sub: string; accent?: string; warn?: boolean}

export function TvSettingsMetricCard({label, value, sub, accent, warn = false}: MetricCardProps) {
  const {scale} = useMenuLook()
  // The flexible width applies only in the wide layout, where cards share a row; in a column the
  // same flex values would act on the height.
  const isWide = useSettingsWideLayout()
  // A warning outranks the caller's accent, and the palette's colour serves when neither is given.
  const color = warn ? '#fbbf24' : (accent ?? palette.metricAccent)
  return (
    <View
      style={[
        styles.card,
        isWide && styles.metric,
        {gap: scale(4), padding: scale(14), borderRadius: scale(12)},
        warn && styles.warning,
      ]}
    >
      <Text style={[styles.label, {fontSize: scale(11)}]}>{label}</Text>
      <Text maxFontSizeMultiplier={1} style={[styles.value, {color, fontSize: scale(24)}]}>
        {value}
      </Text>
      <Text style={[styles.muted, {fontSize: scale(12), lineHeight: scale(17)}]}>{sub}</Text>
    </View>
  )
}

/**
 * `metric` starts from a basis of 0, so cards in one row share its width equally whatever their
 * texts, down to 130 each. `warning` holds just a border colour and must come after `card` to
 * replace it.
 */
const styles = StyleSheet.create({
  card: {borderWidth: 1, borderColor: palette.cardBorder, backgroundColor: palette.cardBg},
  banner: {flexDirection: 'row', alignItems: 'center'},
  bannerText: {flex: 1},
  muted: {color: MUTED},
  metric: {flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 130},
  warning: {borderColor: 'rgba(245, 158, 11, 0.45)'},
  label: {color: MUTED, fontWeight: '700', letterSpacing: 0.6, textTransform: 'uppercase'},
  value: {fontWeight: '800'},
})

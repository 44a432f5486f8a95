/*
 * Draws the two signs of the health page, a number with its label and an alert banner, both
 * coloured from the same table of tones.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {HealthProbeJob} from '../api/operations'

/**
 * Each tone mixes styles for the box and the text. Both components take color out and put it on
 * each Text, because a View in React Native doesn't pass a text colour down.
 */
const tones = {
  ok: {backgroundColor: '#f0fdf4', borderColor: '#86efac', color: '#166534'},
  bad: {backgroundColor: '#fef2f2', borderColor: '#fecaca', color: '#b91c1c'},
  warn: {backgroundColor: '#fffbeb', borderColor: '#fcd34d', color: '#92400e'},
  neutral: {backgroundColor: '#f8fafc', borderColor: '#cbd5e1', color: '#334155'},
}

type SummaryChipProps = {label: string; value?: number | string | null; tone?: keyof typeof tones}

/**
 * Null and undefined show as 0, while a ready-made string such as '4/1' is shown as it is.
 */
export function SummaryChip({label, value, tone = 'neutral'}: SummaryChipProps) {
  const {color, ...surface} = tones[tone]
  return (
    <View style={[styles.chip, surface]}>
      <Text style={[styles.value, {color}]}>{value ?? 0}</Text>
      <Text style={[styles.label, {color}]}>{label}</Text>
    </View>
  )
}

/**
 * Only 'critical' gets the red look; any other severity is drawn as a warning. The double negation
 * turns an empty message into false, since a bare string mustn't end up directly inside a View.
 */
export function AlertBanner({alert}: {alert: NonNullable<HealthProbeJob['alerts']>[number]}) {
  const isCritical = alert.severity === 'critical'
  const {color, ...surface} = isCritical ? tones.bad : tones.warn
  return (
    <View role="alert" style={[styles.banner, surface]}>
      <Text style={[styles.headline, {color}]}>
        {isCritical ? '🚨 CRÍTICO' : '⚠️ AVISO'} · {alert.title}
      </Text>
      {!!alert.message && (
        <Text numberOfLines={2} style={[styles.message, {color}]}>
          {alert.message}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  chip: {flexGrow: 1, flexBasis: 130, gap: 2, padding: 12, borderRadius: 10, borderWidth: 1},
  value: {fontSize: 24, fontWeight: '800'},
  label: {fontSize: 11, fontWeight: '700', letterSpacing: 0.3, textTransform: 'uppercase'},
  banner: {gap: 4, padding: 12, borderRadius: 8, borderWidth: 1},
  headline: {fontSize: 13, fontWeight: '800'},
  message: {fontSize: 13, lineHeight: 18},
})

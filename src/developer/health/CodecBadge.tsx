/*
 * Draws a wrapping row of small coloured labels for one probe record. listCodecBadges chooses the
 * texts and tones, badgeTones turns each tone into three colours, and TechBadge draws a label from
 * them without knowing about tones or probes.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {HealthProbeRecord} from '../api/operations'
import {type BadgeTone, listCodecBadges} from './codecBadges'

type Colors = {bg: string; border: string; color: string}

/**
 * Typed as a Record over BadgeTone, so a tone added there doesn't compile until it has colours
 * here.
 */
export const badgeTones: Record<BadgeTone, Colors> = {
  red: {bg: '#fef2f2', border: '#fecaca', color: '#b91c1c'},
  grey: {bg: '#f3f4f6', border: '#d1d5db', color: '#4b5563'},
  orange: {bg: '#fff7ed', border: '#fdba74', color: '#9a3412'},
  green: {bg: '#f0fdf4', border: '#86efac', color: '#166534'},
  violet: {bg: '#f5f3ff', border: '#c4b5fd', color: '#5b21b6'},
  blue: {bg: '#eff6ff', border: '#93c5fd', color: '#1e40af'},
  slate: {bg: '#f8fafc', border: '#cbd5e1', color: '#334155'},
  cyan: {bg: '#ecfeff', border: '#67e8f9', color: '#155e75'},
  stone: {bg: '#fafaf9', border: '#d6d3d1', color: '#44403c'},
}

/**
 * A missing probe goes on to listCodecBadges unchecked. The texts serve as React keys, so the
 * badges of one probe must differ in text.
 */
export function CodecBadge({probe}: {probe?: HealthProbeRecord | null}) {
  return (
    <View style={styles.row}>
      {listCodecBadges(probe).map(({text, tone}) => (
        <TechBadge key={text} text={text} {...badgeTones[tone]} />
      ))}
    </View>
  )
}

export function TechBadge({text, bg, border, color}: Colors & {text: string}) {
  return (
    <View style={[styles.badge, {backgroundColor: bg, borderColor: border}]}>
      <Text numberOfLines={1} style={[styles.text, {color}]}>
        {text}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 4},
  badge: {maxWidth: '100%', paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4, borderWidth: 1},
  text: {fontSize: 11, fontWeight: '700'},
})

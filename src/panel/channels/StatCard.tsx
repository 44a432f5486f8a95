import {StyleSheet, Text, View} from 'react-native'

type StatCardProps = {label: string; value: string | number; hint?: string; isAccent?: boolean}

export function StatCard({label, value, hint, isAccent = false}: StatCardProps) {
  return (
    <View role="group" aria-label={label} style={[styles.card, isAccent && styles.accent]}>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, typeof value === 'string' && styles.words]}>{value}</Text>
      {!!hint && <Text style={styles.hint}>{hint}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 180,
    gap: 4,
    padding: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#f8fafc',
  },
  accent: {borderColor: '#bfdbfe', backgroundColor: '#eff6ff'},
  label: {
    color: '#64748b',
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.5,
    textTransform: 'uppercase',
  },
  value: {color: '#0f172a', fontSize: 24, fontWeight: '800'},
  words: {fontSize: 16, lineHeight: 22},
  hint: {color: '#64748b', fontSize: 12, lineHeight: 17},
})

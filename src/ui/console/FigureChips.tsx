import {StyleSheet, Text, View} from 'react-native'

/** Figures with their names below them. */
export function FigureChips({figures}: {figures: readonly {label: string; value: string | number}[]}) {
  return (
    <View style={styles.row}>
      {figures.map(({label, value}) => (
        <View key={label} style={styles.chip}>
          <Text style={styles.value}>{value}</Text>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: 14},
  chip: {
    flexGrow: 1,
    flexBasis: 100,
    padding: 12,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#f8fafc',
  },
  value: {color: '#0f172a', fontSize: 24, fontWeight: '800'},
  label: {color: '#64748b', fontSize: 13, lineHeight: 19},
})

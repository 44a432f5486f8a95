import {StyleSheet, Text} from 'react-native'

export function FieldLabel({text, required = false}: {text: string; required?: boolean}) {
  return (
    <Text style={styles.label}>
      {text}
      {required && <Text style={styles.required}> *</Text>}
    </Text>
  )
}

const styles = StyleSheet.create({
  label: {
    marginBottom: 6,
    color: '#0f172a',
    fontSize: 12,
    fontWeight: '600',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
  },
  required: {color: '#d22'},
})

import {StyleSheet, Text} from 'react-native'

type FieldNoteProps = {
  text?: string
  isError?: boolean
  /** Between a label and its control. */
  isAbove?: boolean
}

export function FieldNote({text, isError = false, isAbove = false}: FieldNoteProps) {
  if (!text) return null
  return (
    <Text
      role={isError ? 'alert' : undefined}
      style={[styles.note, isAbove ? styles.above : styles.below, isError && styles.error]}
    >
      {text}
    </Text>
  )
}

const styles = StyleSheet.create({
  note: {color: '#64748b', fontSize: 12, lineHeight: 17},
  above: {marginTop: -2, marginBottom: 8},
  below: {marginTop: 6},
  error: {color: '#b91c1c', fontWeight: '600'},
})

import type {ComponentProps} from 'react'
import {StyleSheet, TextInput} from 'react-native'

export function AppTextInput({multiline = false, style, ...props}: ComponentProps<typeof TextInput>) {
  return (
    <TextInput
      placeholderTextColor="#94a3b8"
      {...props}
      multiline={multiline}
      style={[styles.input, multiline ? styles.multiline : styles.singleLine, style]}
    />
  )
}

const styles = StyleSheet.create({
  input: {
    width: '100%',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#d1d5db',
    backgroundColor: '#FFFFFF',
    paddingHorizontal: 12,
    color: '#111827',
    fontSize: 14,
  },
  singleLine: {height: 44},
  multiline: {minHeight: 96, paddingVertical: 8, textAlignVertical: 'top'},
})

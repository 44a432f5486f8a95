import type {ComponentProps} from 'react'
import {StyleSheet, TextInput, useWindowDimensions} from 'react-native'
import {BREAKPOINTS} from './getResponsiveMetrics'

export function AppTextInput({multiline = false, style, ...props}: ComponentProps<typeof TextInput>) {
  // Whoever pressed Enter types on, such as the next search. On a phone the keyboard gives way to what it brought.
  const isPhone = useWindowDimensions().width <= BREAKPOINTS.mobileMax
  const staysOpen = !multiline && !isPhone && ({submitBehavior: 'submit', blurOnSubmit: false} as const)
  return (
    <TextInput
      placeholderTextColor="#94a3b8"
      {...staysOpen}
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

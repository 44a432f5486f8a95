/*
 * A text input with default colours, which the caller's props and style can override.
 */
import type {ComponentPropsWithRef} from 'react'
import {TextInput} from 'react-native'

export function BasicTextInput({style, ...props}: ComponentPropsWithRef<typeof TextInput>) {
  return <TextInput placeholderTextColor="#94a3b8" {...props} style={[{color: '#0f172a'}, style]} />
}

import {useState} from 'react'
import {TextInput, type TextInputProps} from 'react-native'
import {FIELD_FOCUS_RING} from './focusRing'
import {noOutline} from './noOutline'

/** A text field whose focus can be seen from the sofa. */
export function RingedTextInput({style, onFocus, onBlur, ...input}: TextInputProps) {
  const [isFocused, setIsFocused] = useState(false)
  return (
    <TextInput
      {...input}
      onFocus={event => {
        setIsFocused(true)
        onFocus?.(event)
      }}
      onBlur={event => {
        setIsFocused(false)
        onBlur?.(event)
      }}
      style={[style, noOutline, isFocused && FIELD_FOCUS_RING]}
    />
  )
}

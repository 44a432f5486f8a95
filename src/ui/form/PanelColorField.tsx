import {useState} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {AppTextInput} from '../AppTextInput'
import {FieldLabel} from '../FieldLabel'
import {FieldNote} from './FieldNote'

type PanelColorFieldProps = {
  label: string
  hint?: string
  value?: string | null
  /** Called with what was typed: whoever draws the colour judges it. */
  onChange: (value: string) => void
  inputStyle?: StyleProp<TextStyle>
  isRequired?: boolean
  disabled?: boolean
  /** The colour that takes an empty one's place. */
  placeholder?: string
  /** The same, written into the field as long as nobody empties it to type another. */
  unset?: string
}

export function PanelColorField({
  label,
  hint,
  value,
  onChange,
  inputStyle,
  isRequired,
  disabled,
  unset = '',
  placeholder = unset || '#000000',
}: PanelColorFieldProps) {
  const [isEmptied, setIsEmptied] = useState(false)
  return (
    <>
      <FieldLabel text={label} required={isRequired} />
      <FieldNote text={hint} isAbove />
      <AppTextInput
        aria-label={label}
        value={value || (isEmptied ? '' : unset)}
        onChangeText={typed => {
          setIsEmptied(!typed)
          onChange(typed)
        }}
        onBlur={() => setIsEmptied(false)}
        editable={!disabled}
        autoCapitalize="none"
        autoCorrect={false}
        placeholder={placeholder}
        style={[{minHeight: 44}, inputStyle]}
      />
      <FieldNote text="Escriba el color como # y 6 letras o números (ej. #000000)." />
    </>
  )
}

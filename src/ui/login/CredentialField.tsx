/*
 * Draws one text input with an icon before it, an optional label above and an optional node after
 * it. It keeps no state: the parent owns the text, passes it in as value and gets edits back
 * through onChangeText. The box has a border width but no colours, which come through the style
 * props.
 */
import type {ReactNode, Ref} from 'react'
import {
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import {Icon} from '../Icon'

export type CredentialFieldProps = {
  showLabel: boolean
  label: {text: string; style?: StyleProp<TextStyle>}
  wrapStyle?: StyleProp<ViewStyle>
  icon: string
  iconColor: string
  inputRef?: Ref<TextInput>
  inputStyle?: StyleProp<TextStyle>
  value: string
  onChangeText: (text: string) => void
  placeholder?: string
  placeholderTextColor?: string
  accessibilityLabel?: string
  trailing?: ReactNode
  /**
   * Spread last onto the input, so a key given here wins over the same one above. A style here
   * would replace the whole style array, including the flex that fills the row.
   */
  inputProps?: TextInputProps
}

export function CredentialField({
  showLabel,
  label,
  wrapStyle,
  icon,
  iconColor,
  inputRef,
  inputStyle,
  trailing,
  inputProps,
  ...field
}: CredentialFieldProps) {
  return (
    <View>
      {showLabel && <Text style={[styles.label, label.style]}>{label.text}</Text>}
      <View style={[styles.box, wrapStyle]}>
        <Icon name={icon} size={20} color={iconColor} />
        <TextInput ref={inputRef} style={[styles.input, inputStyle]} {...field} {...inputProps} />
        {trailing}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  label: {marginBottom: 6, fontSize: 13, fontWeight: '700'},
  box: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderRadius: 12,
    borderWidth: 1,
    paddingHorizontal: 14,
  },
  input: {flex: 1, minWidth: 0, alignSelf: 'stretch', paddingVertical: 12, fontSize: 16},
})

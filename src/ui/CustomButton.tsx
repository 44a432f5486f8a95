import {Pressable, type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle} from 'react-native'

const fills = {blue: '#0B79D0', green: '#1B8E5A', purple: '#505FA8', danger: '#C62828'}

type CustomButtonProps = {
  title: string
  /** Where the title alone doesn't say what it does. */
  accessibilityLabel?: string
  onPress?: () => void
  /** An unknown one is drawn blue. */
  variant?: keyof typeof fills | (string & {})
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  disabled?: boolean
}

export function CustomButton({
  title,
  accessibilityLabel = title,
  onPress,
  variant = 'blue',
  style,
  textStyle,
  disabled = false,
}: CustomButtonProps) {
  const backgroundColor = Object.hasOwn(fills, variant) ? fills[variant as keyof typeof fills] : fills.blue
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        {backgroundColor},
        style,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Text style={[styles.label, textStyle]}>{title}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 44,
    minWidth: 120,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  pressed: {opacity: 0.8},
  disabled: {opacity: 0.55},
  label: {color: '#FFFFFF', fontSize: 12, fontWeight: 'bold', textAlign: 'center'},
})

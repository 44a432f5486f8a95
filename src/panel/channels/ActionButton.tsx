/*
 * Draws a labelled button in one of four looks, with the label also serving as its accessible
 * name.
 */
import {Pressable, type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native'

type ActionButtonProps = {
  label: string
  look?: keyof typeof looks
  onPress: () => void
  disabled?: boolean
  style?: StyleProp<ViewStyle>
}

/**
 * Later styles win: the caller's `style` can override the look, while the opacity for pressed and
 * then disabled comes last and holds in every look.
 */
export function ActionButton({
  label,
  look = 'secondary',
  onPress,
  disabled = false,
  style,
}: ActionButtonProps) {
  const {box, text} = looks[look]
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        box,
        style,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Text style={[styles.label, text]}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 42,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 8,
    borderWidth: 1,
  },
  label: {fontSize: 13, fontWeight: '700', textAlign: 'center'},
  pressed: {opacity: 0.75},
  disabled: {opacity: 0.45},
})

/**
 * The keys of this table are the values the `look` prop accepts, so a new entry is at once a valid
 * look. Each needs both `box` and `text`. The table may stand below the component because it is
 * read only when a button is drawn.
 */
const looks = {
  primary: {box: {borderColor: '#2563eb', backgroundColor: '#2563eb'}, text: {color: '#FFFFFF'}},
  secondary: {box: {borderColor: '#cbd5e1', backgroundColor: '#FFFFFF'}, text: {color: '#334155'}},
  ghost: {box: {borderColor: 'transparent', backgroundColor: 'transparent'}, text: {color: '#64748b'}},
  danger: {box: {borderColor: '#fecaca', backgroundColor: '#fef2f2'}, text: {color: '#b91c1c'}},
}

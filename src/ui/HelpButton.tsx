import {Pressable, type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle} from 'react-native'
import {appAlert} from './appAlert'

type HelpButtonProps = {
  /** What the help is about. */
  title: string
  text?: string
  label?: string
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** A "?" that tells more; nothing where there is nothing to tell. */
export function HelpButton({title, text, label, style, textStyle}: HelpButtonProps) {
  const help = text?.trim()
  if (!help) return null
  return (
    <Pressable
      role="button"
      aria-label={label ?? `Ayuda: ${title}`}
      hitSlop={8}
      onPress={() => appAlert(title || 'Ayuda', help)}
      style={({pressed}) => [styles.button, style, pressed && styles.pressed]}
    >
      <Text style={[styles.mark, textStyle]}>?</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    flexShrink: 0,
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    borderWidth: 1,
    borderColor: '#cbd5e1',
    backgroundColor: '#f8fafc',
  },
  pressed: {borderColor: '#0f766e', backgroundColor: '#ccfbf1'},
  mark: {color: '#0f766e', fontSize: 13, fontWeight: '700'},
})

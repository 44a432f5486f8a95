/*
 * Draws the blue main button, with its title or, during a request, a spinner.
 */
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'

type AppPrimaryButtonProps = {
  /** "…" on a disabled button shows a spinner: a request runs. */
  title: string
  onPress?: () => void
  disabled?: boolean
}

export function AppPrimaryButton({title, onPress, disabled = false}: AppPrimaryButtonProps) {
  // Both conditions count: an enabled button titled "…" shows the text and can be pressed.
  const isBusy = disabled && title.trim() === '…'
  // The handler is called without the press event, and a missing one is harmless. The disabled
  // style comes last, so its grey wins over the pressed blue.
  return (
    <Pressable
      role="button"
      aria-label={title}
      aria-busy={isBusy}
      disabled={disabled}
      onPress={() => onPress?.()}
      style={({pressed}) => [styles.button, pressed && styles.pressed, disabled && styles.disabled]}
    >
      {isBusy ? <ActivityIndicator color="#FFFFFF" /> : <Text style={styles.label}>{title}</Text>}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    marginTop: 16,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    paddingHorizontal: 16,
    backgroundColor: '#2563eb',
  },
  pressed: {backgroundColor: '#1d4ed8'},
  disabled: {backgroundColor: '#9ca3af', opacity: 0.85},
  label: {color: '#FFFFFF', fontSize: 16, fontWeight: '600'},
})

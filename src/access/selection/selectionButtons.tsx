import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'
import {gradientStyle} from '../../ui/gradientStyle'
import {noOutline} from '../../ui/noOutline'
import {useFocusedPress} from '../../ui/useFocusedPress'

type SelectionButtonProps = {label: string; zoom: number; isBusy: boolean; onPress: () => void}

export function GradientButton(button: SelectionButtonProps) {
  return (
    <SelectionButton {...button} isPrimary>
      {button.isBusy && <ActivityIndicator color="#111111" />}
    </SelectionButton>
  )
}

export function GhostButton(button: SelectionButtonProps) {
  return <SelectionButton {...button} />
}

function SelectionButton({
  label,
  zoom,
  isBusy,
  onPress,
  isPrimary = false,
  children,
}: SelectionButtonProps & {isPrimary?: boolean; children?: React.ReactNode}) {
  const [isFocused, setIsFocused] = useState(false)
  const {pressProps} = useFocusedPress(onPress, setIsFocused)
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      {...pressProps}
      style={({pressed}) => [
        styles.button,
        {minHeight: (isPrimary ? 52 : 44) * zoom},
        isPrimary && gradientStyle('linear-gradient(135deg, #ffffff, #dcdcdc)'),
        isFocused ? styles.focused : noOutline,
        isBusy && styles.busy,
        pressed && styles.pressed,
      ]}
    >
      {children || (
        <Text style={[isPrimary ? styles.dark : styles.grey, {fontSize: 15 * zoom}]}>{label}</Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
  },
  focused: {outlineWidth: 3, outlineOffset: 3, outlineStyle: 'solid', outlineColor: '#FFFFFF'},
  busy: {opacity: 0.5},
  pressed: {transform: [{scale: 0.96}]},
  dark: {color: '#111111', fontWeight: '800'},
  grey: {color: '#B8B8B8', fontWeight: '700'},
})

import type {ReactNode} from 'react'
import {Pressable, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {TV_FOCUS_SEARCH_KEY_ACTIVE} from './focusRing'
import {useFocusedPress} from './useFocusedPress'
import {useFocusMark} from './useFocusMark'

type SearchKeyProps = {
  label: string
  onPress: () => void
  disabled?: boolean
  style: StyleProp<ViewStyle>
  children: ReactNode
}

/** A small button of the search: a letter, or what stands beside the field. */
export function SearchKey({label, onPress, disabled = false, style, children}: SearchKeyProps) {
  const [isFocused, setIsFocused] = useFocusMark(disabled)
  const ok = useFocusedPress(onPress)
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={ok.onPress}
      hitSlop={3}
      onFocus={() => {
        setIsFocused(true)
        if (!disabled) ok.takeOk()
      }}
      onBlur={() => {
        setIsFocused(false)
        ok.leaveOk()
      }}
      style={({pressed}) => [styles.key, style, (isFocused || pressed) && TV_FOCUS_SEARCH_KEY_ACTIVE]}
    >
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  key: {alignItems: 'center', justifyContent: 'center', borderRadius: 8},
})

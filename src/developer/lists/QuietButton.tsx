/*
 * Draws a small text button in the console's link style, faded to half while it is pressed or
 * turned off.
 */
import {Pressable, Text} from 'react-native'
import {styles} from '../developerTheme'

type QuietButtonProps = {title: string; label?: string; isOff?: boolean; onPress: () => void}

/**
 * The label is what a screen reader says; it falls back to the visible title.
 */
export function QuietButton({title, label = title, isOff = false, onPress}: QuietButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={isOff}
      onPress={onPress}
      style={({pressed}) => [styles.quickLinkBtn, (pressed || isOff) && {opacity: 0.5}]}
    >
      <Text style={styles.quickLinkText}>{title}</Text>
    </Pressable>
  )
}

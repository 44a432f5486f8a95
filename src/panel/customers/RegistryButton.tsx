/*
 * Draws the registry's buttons in one shape, coloured by kind, with an icon, a title or both. The
 * kind picks a pair of shared styles, and the states for small, on, pressed and disabled are laid
 * over them.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../../ui/Icon'
import {CR_COLORS, customerRegistryStyles} from './registryLook'

type ButtonKind =
  'Primary' | 'Secondary' | 'Danger' | 'Ghost' | 'Teal' | 'Grey' | 'Green' | 'SoftDanger' | 'Plain'

type RegistryButtonProps = {
  /** Left out where the icon says enough; then `label` names it. */
  title?: string
  /** Stands in the title's place while it works. The width stays, or a double press would hit the next button. */
  busyTitle?: string | false
  label?: string
  icon?: string
  kind?: ButtonKind
  /** What it opens is open. */
  isOn?: boolean
  isSmall?: boolean
  /**
   * A busyTitle alone doesn't block presses; the caller has to set this as well.
   */
  disabled?: boolean
  onPress: () => void
}

export function RegistryButton({
  title,
  busyTitle,
  label = title,
  icon,
  kind = 'Secondary',
  isOn,
  isSmall = false,
  disabled = false,
  onPress,
}: RegistryButtonProps) {
  // Each kind needs two shared styles, such as btnTeal for the box and btnTealText for the text;
  // the icon takes its colour from the second.
  const text = customerRegistryStyles[`btn${kind}Text`]
  // Later styles win, so isOn replaces the kind's border and background. The busy title lies over
  // the real one, which turns transparent but still gives the width.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-pressed={isOn}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        customerRegistryStyles[`btn${kind}`],
        isSmall && styles.small,
        isOn && styles.on,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {icon && <Icon name={icon} size={isSmall ? 16 : 18} color={text.color} />}
      {title && (
        <View>
          <Text style={[styles.text, text, !!busyTitle && styles.hidden]}>{title}</Text>
          {busyTitle && <Text style={[styles.text, text, styles.busy]}>{busyTitle}</Text>}
        </View>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: 44,
    minWidth: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 10,
    borderWidth: 1,
  },
  small: {minHeight: 36, paddingHorizontal: 10, paddingVertical: 5, borderRadius: 8},
  on: {borderColor: CR_COLORS.brand, backgroundColor: CR_COLORS.brandLight},
  pressed: {opacity: 0.7},
  disabled: {opacity: 0.45},
  text: {fontSize: 14, fontWeight: '600'},
  hidden: {opacity: 0},
  busy: {position: 'absolute', left: 0, right: 0, textAlign: 'center'},
})

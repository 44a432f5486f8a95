/*
 * Draws the controls that settings forms and lists are built from: a pressable row, a labelled
 * field, a text input and an action button. They keep no state of their own; values and callbacks
 * come from the caller. Rows and action buttons hand their presses to TvButton, while the input
 * adapts its submit key to whether a remote is in use. Sizes mostly go through `scale` from
 * useMenuLook, and colours come from the shared palette and the tones below.
 */
import type {ReactNode} from 'react'
import {
  ActivityIndicator,
  type StyleProp,
  StyleSheet,
  Text,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native'
import {isBrowser} from '../../platform/device'
import {Icon} from '../../ui/Icon'
import {RingedTextInput} from '../../ui/RingedTextInput'
import {useShell} from '../../ui/shellContext'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {TvButton} from '../../ui/TvButton'
import type {TvHostRef} from '../../ui/TvFocusPressable'
import {settingsPalette as palette} from './settingsPalette'
import {MUTED, useMenuLook} from './useMenuLook'

type RowProps = {
  icon: string
  title: string
  subtitle?: string
  onPress: () => void
  danger?: boolean
  /** In place of the arrow. */
  rightIcon?: string
  /**
   * Leaves out the line beneath, which otherwise parts a row from the next one.
   */
  last?: boolean
  /** On a television alone: elsewhere nothing has to move the focus. */
  hostRef?: TvHostRef
}

/**
 * The visible texts sit inside one button, whose spoken label is the title alone: a subtitle that
 * matters to a screen reader has to be said in the title too. An empty subtitle draws nothing, so
 * the title stays centred beside the icon.
 */
export function TvSettingsRow({icon, title, subtitle, onPress, danger, rightIcon, last, hostRef}: RowProps) {
  const {scale, tint} = useMenuLook()
  const side = scale(36)
  return (
    <TvButton
      variant="row"
      accessibilityLabel={title}
      hostRef={hostRef}
      onPress={onPress}
      style={[styles.rowButton, {borderRadius: scale(12)}]}
    >
      <View style={[styles.row, !last && styles.ruled, {gap: scale(14), paddingVertical: scale(10)}]}>
        <View
          style={[
            styles.iconTile,
            {width: side, height: side, borderRadius: scale(10)},
            danger && styles.dangerTile,
          ]}
        >
          <Icon name={icon} size={scale(18)} color={danger ? DANGER : palette.iconColor} />
        </View>
        <View style={styles.texts}>
          <Text style={[styles.bold, {color: danger ? DANGER : tint, fontSize: scale(15)}]}>{title}</Text>
          {subtitle ? <Text style={[styles.muted, {fontSize: scale(13)}]}>{subtitle}</Text> : null}
        </View>
        <Icon name={rightIcon ?? 'chevron-forward'} size={scale(18)} color={MUTED} />
      </View>
    </TvButton>
  )
}

/**
 * Stacks a label, the control and an optional hint. The label is plain text with no tie to the
 * control, so the control has to bring its own accessible name.
 */
export function TvSettingsField({
  label,
  hint,
  children,
}: {
  label: string
  hint?: string
  children: ReactNode
}) {
  const {scale, tint} = useMenuLook()
  return (
    <View style={{gap: scale(8)}}>
      <Text style={[styles.bold, {color: tint, fontSize: scale(15)}]}>{label}</Text>
      {children}
      {hint ? <Text style={[styles.muted, {fontSize: scale(13)}]}>{hint}</Text> : null}
    </View>
  )
}

type InputProps = TextInputProps & {
  /** What its button does, for whoever types: a remote's OK, which is the same key, must not send half a form. */
  onEnter?: () => void
}

/**
 * The caller's props are spread after the defaults and therefore replace them: an
 * `onSubmitEditing` passed in displaces `onEnter`, and an `aria-label` displaces the placeholder
 * as the spoken name. `style` is taken out beforehand and merged last, so it adjusts the base look
 * instead of wiping it out.
 */
export function TvSettingsInput({style, onEnter, ...input}: InputProps) {
  const isRemote = useTvRemote()
  const {tier} = useShell()
  const {scale} = useMenuLook()
  // `blurOnSubmit` is forced to false only in a browser, with a remote or outside the mobile tier.
  // Elsewhere it stays undefined, which leaves the platform's default in force.
  return (
    <RingedTextInput
      placeholderTextColor="#64748b"
      autoCorrect={false}
      aria-label={input.placeholder}
      onSubmitEditing={isRemote ? undefined : onEnter}
      // In a browser Enter would take the focus from the field, and give it to nothing. A phone's keyboard has to go.
      blurOnSubmit={isBrowser && (isRemote || tier !== 'mobile') ? false : undefined}
      {...input}
      style={[
        styles.input,
        // Below 16 an iPhone's browser zooms the page in.
        {minHeight: scale(46), paddingHorizontal: scale(14), borderRadius: scale(10), fontSize: scale(16)},
        style,
      ]}
    />
  )
}

type ActionButtonProps = {
  label: string
  /** Where the label alone says too little. */
  accessibilityLabel?: string
  onPress: () => void
  loading?: boolean
  /**
   * Falls back to `label`, so a button without it keeps its text and only gains the spinner.
   */
  loadingLabel?: string
  disabled?: boolean
  tone?: keyof typeof tones
  icon?: string
  style?: StyleProp<ViewStyle>
}

/**
 * While loading, the spinner takes the icon's place and the text changes to `loadingLabel`. An
 * explicit `accessibilityLabel` wins in both states, so a caller who sets one must change it to
 * have the loading announced. `disabled` and `loading` reach TvButton separately but share the
 * same faded look.
 */
export function TvSettingsActionButton(props: ActionButtonProps) {
  const {label, onPress, loading = false, loadingLabel = label, disabled = false, icon, style} = props
  const {scale} = useMenuLook()
  // Text colour is split off for the label, icon and spinner; what remains in `fill` is valid
  // style for a View.
  const {color, ...fill} = tones[props.tone ?? 'primary']
  // `actionOff` follows `fill`, so its background replaces the tone's while the tone's border
  // stays. The caller's `style` goes to the outer button, not to the coloured fill.
  return (
    <TvButton
      accessibilityLabel={props.accessibilityLabel ?? (loading ? loadingLabel : label)}
      disabled={disabled}
      isBusy={loading}
      onPress={onPress}
      style={[styles.action, {borderRadius: scale(12)}, style]}
    >
      <View
        style={[
          styles.actionFill,
          fill,
          (loading || disabled) && styles.actionOff,
          {minHeight: scale(46), gap: scale(8), paddingHorizontal: scale(16), borderRadius: scale(10)},
        ]}
      >
        {loading ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          icon && <Icon name={icon} size={scale(18)} color={color} />
        )}
        <Text style={[styles.bold, styles.centred, {color, fontSize: scale(15)}]}>
          {loading ? loadingLabel : label}
        </Text>
      </View>
    </TvButton>
  )
}

/**
 * Has to stand above `tones`, which reads it as the module loads; the row reads it only when it
 * draws.
 */
const DANGER = '#fca5a5'

/**
 * The keys are the values that `tone` accepts, so a new entry widens the prop by itself. Each
 * needs a `color`, because the button takes it out by name.
 */
const tones = {
  primary: {
    backgroundColor: palette.primaryBtn,
    borderWidth: 1,
    borderColor: palette.primaryBtnBorder,
    color: '#fff',
  },
  success: {backgroundColor: '#0f766e', color: '#fff'},
  link: {backgroundColor: '#2563eb', color: '#fff'},
  danger: {
    backgroundColor: 'rgba(127, 29, 29, 0.28)',
    borderWidth: 1,
    borderColor: 'rgba(248, 113, 113, 0.45)',
    color: DANGER,
  },
}

/**
 * In `rowButton` the margin of -4 and the padding of 4 cancel out: the button's box reaches 4
 * further on either side while its content stays in line with its neighbours. `texts` may shrink
 * to nothing, so a long title wraps rather than pushing the arrow out of the row.
 */
const styles = StyleSheet.create({
  rowButton: {alignSelf: 'stretch', marginHorizontal: -4, paddingHorizontal: 4},
  row: {width: '100%', flexDirection: 'row', alignItems: 'center'},
  ruled: {borderBottomWidth: 1, borderBottomColor: palette.rowBorder},
  iconTile: {alignItems: 'center', justifyContent: 'center', backgroundColor: palette.iconBg},
  dangerTile: {backgroundColor: 'rgba(239, 68, 68, 0.15)'},
  texts: {flex: 1, minWidth: 0, gap: 2},
  bold: {fontWeight: '700'},
  muted: {color: MUTED},
  centred: {flexShrink: 1, textAlign: 'center'},
  input: {
    width: '100%',
    borderWidth: 1,
    borderColor: palette.inputBorder,
    backgroundColor: palette.inputBg,
    color: '#f1f5f9',
  },
  action: {alignSelf: 'stretch', padding: 0},
  actionFill: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  actionOff: {backgroundColor: palette.primaryBtnDisabled, opacity: 0.8},
})

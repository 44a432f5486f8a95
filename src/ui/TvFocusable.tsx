/*
 * Draws one button in either of two ways: through `TvFocusPressable` while the focus ring applies
 * to the current remote mode, and as a `TouchableOpacity` otherwise. The first gets the control
 * props whole, the second only those picked out of them.
 */
import {TouchableOpacity} from 'react-native'
import {isBrowser} from '../platform/device'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusPressable, type TvFocusPressableProps} from './TvFocusPressable'
import {shouldUseTvFocusRing} from './tvModes'

export type TvFocusableProps = Omit<
  TvFocusPressableProps,
  'canReceiveFocus' | 'forcedFocus' | 'onPressIn' | 'onPressOut' | 'pressThrottleMs' | 'webTvRemote'
> & {
  /** Remote-control mode; without it the one of the screen. */
  tvRemote?: boolean
  activeOpacity?: number
}

/** A button for fingers, mice and remotes alike. */
export function TvFocusable({tvRemote, activeOpacity = 0.75, ...control}: TvFocusableProps) {
  const screenRemote = useTvRemote()
  // An explicit `false` also wins over the screen's mode, since `??` passes on only null and
  // undefined.
  const isRemote = tvRemote ?? screenRemote
  const {onPress, style, children, disabled = false, isBusy, accessibilityLabel, testID} = control

  // A disabled button takes the touch branch even under a remote, and there `focusable` is false.
  if (shouldUseTvFocusRing(isRemote) && !disabled) {
    return <TvFocusPressable {...control} webTvRemote={isRemote} />
  }
  return (
    <TouchableOpacity
      onPress={disabled || isBusy ? undefined : onPress}
      style={style}
      activeOpacity={activeOpacity}
      disabled={disabled}
      aria-busy={isBusy || undefined}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      testID={testID}
      // On a desk the tab key must reach it.
      focusable={isBrowser && !disabled}
    >
      {children}
    </TouchableOpacity>
  )
}

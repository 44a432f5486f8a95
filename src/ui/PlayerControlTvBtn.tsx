/*
 * Wraps a player control in one of two forms: a plain touchable, or a focusable one with a ring
 * when the remote calls for it. Both share the same focus and blur handlers, which reveal the
 * controls and store the button's view in the chrome's `preferredFocusRef`. The button also
 * follows whether the controls are hidden, so that it takes no focus then and does not claim the
 * first focus again when they return.
 */
import {type ReactNode, useRef, useState} from 'react'
import {Animated, type StyleProp, TouchableOpacity, type View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import {useTvRemote} from './TVNavigationProvider'
import {assignHost, TvFocusPressable, type TvFocusPressableProps} from './TvFocusPressable'
import {shouldUseTvFocusRing} from './tvModes'
import {useCardSpring} from './useCardSpring'
import {usePlayerControlsChromeContext} from './usePlayerControlsChrome'

/**
 * These props are left out because the button sets them itself, from the remote, the chrome and
 * its spring.
 */
type PlayerControlTvBtnProps = Omit<
  TvFocusPressableProps,
  'canReceiveFocus' | 'isAnimated' | 'onPressIn' | 'onPressOut' | 'variant' | 'webTvRemote'
> & {
  /** Stays as small as its style makes it. */
  compact?: boolean
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

const AnimatedTouchable = Animated.createAnimatedComponent(TouchableOpacity)

/** A button of the player: it keeps the controls up while it is used, and gets the focus back with them. */
export function PlayerControlTvBtn({
  compact = false,
  disabled = false,
  hasTVPreferredFocus = false,
  forcedFocus = false,
  style,
  onFocus,
  onBlur,
  hostRef,
  ...control
}: PlayerControlTvBtnProps) {
  const tvRemote = useTvRemote()
  // Outside the player's chrome there is no context. The defaults then make the button count as
  // visible, and focusing it reveals and stores nothing.
  const {
    revealControls,
    preferredFocusRef,
    tvPlayerMode = false,
    controlsVisible = false,
  } = usePlayerControlsChromeContext() ?? {}
  const spring = useCardSpring({focused: 1.06, pressed: 0.93})
  const host = useRef<View | null>(null)
  const hasRing = shouldUseTvFocusRing(tvRemote, {tvPlayerMode})
  const isHidden = tvPlayerMode && !controlsVisible
  // The last seen value is kept in state and compared while drawing, so React draws again at once,
  // before a stale focus wish reaches the screen. `isReturning` is set at the first hiding and
  // stays set, so `hasTVPreferredFocus` counts for the first showing only, if the chrome has a
  // ref.
  const [wasHidden, setWasHidden] = useState(isHidden)
  const [isReturning, setIsReturning] = useState(false)
  if (wasHidden !== isHidden) {
    setWasHidden(isHidden)
    if (isHidden) setIsReturning(true)
  }
  // When the controls come back, the chrome gives the focus to the button that had it last.
  const wantsFirstFocus = hasTVPreferredFocus && !isHidden && !(isReturning && preferredFocusRef)

  const animatedStyle = [style, spring.springStyle] as unknown as StyleProp<ViewStyle>

  // The view is needed twice: here, to store it on focus, and by the caller through `hostRef`.
  const setHost = (view: View | null) => {
    host.current = view
    assignHost(hostRef, view)
  }
  const onControlFocus: PlayerControlTvBtnProps['onFocus'] = event => {
    if (hasRing) spring.focus()
    revealControls?.()
    // `host.current` is null while no view is mounted, and the chrome's last button must not be
    // overwritten with that.
    if (host.current) assignHost(preferredFocusRef, host.current)
    onFocus?.(event)
  }
  const onControlBlur: PlayerControlTvBtnProps['onBlur'] = event => {
    spring.blur()
    onBlur?.(event)
  }

  // Only a few props of `control` are passed on by name here; the rest serve the focusable form.
  if (!hasRing) {
    return (
      <AnimatedTouchable
        ref={setHost}
        activeOpacity={0.72}
        accessibilityRole="button"
        accessibilityLabel={control.accessibilityLabel}
        testID={control.testID}
        onPress={control.onPress}
        onPressIn={spring.pressIn}
        onPressOut={spring.pressOut}
        onFocus={onControlFocus}
        onBlur={onControlBlur}
        disabled={disabled}
        // On a desk the tab key must reach it.
        focusable={isBrowser && !disabled}
        style={animatedStyle}
      >
        {control.children}
      </AnimatedTouchable>
    )
  }
  return (
    <TvFocusPressable
      {...control}
      isAnimated
      variant={compact ? 'transport' : 'control'}
      hostRef={setHost}
      style={animatedStyle}
      disabled={disabled}
      onPressIn={spring.pressIn}
      onPressOut={spring.pressOut}
      onFocus={onControlFocus}
      onBlur={onControlBlur}
      webTvRemote={hasRing}
      canReceiveFocus={!isHidden}
      hasTVPreferredFocus={wantsFirstFocus}
      forcedFocus={!isHidden && forcedFocus}
    />
  )
}

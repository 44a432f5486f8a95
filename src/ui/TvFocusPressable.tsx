import {type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {
  Animated,
  type BlurEvent,
  type FocusEvent,
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import {isBrowser} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {requestTvFocus, scrollWebFocusHostIntoView, setWebNextFocus} from '../platform/tvFocus'
import type {NextFocusTargets} from '../platform/tvFocus.types'
import {readLuminance} from '../theme/toColor'
import {
  resolveNativeTvFocusRingStyle,
  TV_FOCUS_CONTROL_ACTIVE,
  TV_FOCUS_CONTROL_IDLE,
  TV_FOCUS_GRID_TILE_ACTIVE,
  TV_FOCUS_ROW_ACTIVE,
  TV_FOCUS_ROW_IDLE,
  type TvFocusVariant,
} from './focusRing'
import {gradientStyle} from './gradientStyle'
import {endSelectPress, isSameSelectPress} from './selectPress'
import {createFocusToken, registerTvFocusedPress, unregisterTvFocusedPress} from './tvFocusedPress'
import {useFocusMark} from './useFocusMark'

/** Receives the control's view: a function or a holder. */
export type TvHostRef = ((host: View | null) => void) | RefObject<View | null> | null

export type TvFocusPressableProps = NextFocusTargets & {
  onPress?: () => void
  onPressIn?: (event: GestureResponderEvent) => void
  onPressOut?: (event: GestureResponderEvent) => void
  onFocus?: (event: FocusEvent) => void
  onBlur?: (event: BlurEvent) => void
  style?: StyleProp<ViewStyle>
  children?: ReactNode
  disabled?: boolean
  /** At work on its last press: it keeps the focus, and takes no other press until then. */
  isBusy?: boolean
  canReceiveFocus?: boolean
  hasTVPreferredFocus?: boolean
  variant?: TvFocusVariant
  hostRef?: TvHostRef
  accessibilityLabel?: string
  testID?: string
  /** Browsers: this control is used with a remote. */
  webTvRemote?: boolean
  /** Shortest time between two presses that count. */
  pressThrottleMs?: number
  /** Draws the ring and takes the remote's OK without having the focus. */
  forcedFocus?: boolean
  /** Handed over by rails and docks; nothing reads it, nor the two below. */
  focusRowKey?: string
  navPreferred?: boolean
  className?: string
  /** The style holds animated values. */
  isAnimated?: boolean
}

type KeyEvent = {
  nativeEvent: {key?: string; keyCode?: number; repeat?: boolean}
  preventDefault: () => void
  stopPropagation: () => void
}

const AnimatedPressable = Animated.createAnimatedComponent(Pressable)

const centred: ViewStyle = {alignItems: 'center', justifyContent: 'center'}

type FocusableLook = {focused: ViewStyle; resting: ViewStyle; layout: ViewStyle; throttleMs: number}

/** Around the white ring, for light companies and bright pictures. */
const DARK_EDGE = '0px 0px 0px 3px rgba(2, 6, 15, 0.7)'

const looks: Record<TvFocusVariant, FocusableLook> = {
  control: {
    ...makeRings('control', TV_FOCUS_CONTROL_ACTIVE, TV_FOCUS_CONTROL_IDLE),
    layout: {...centred, minWidth: 52, minHeight: 52, overflow: 'visible'},
    throttleMs: 220,
  },
  row: {
    ...makeRings('row', TV_FOCUS_ROW_ACTIVE, TV_FOCUS_ROW_IDLE),
    layout: {...centred, overflow: 'visible'},
    throttleMs: 0,
  },
  grid: {
    ...makeRings('grid', TV_FOCUS_GRID_TILE_ACTIVE, TV_FOCUS_ROW_IDLE),
    layout: {alignItems: 'stretch', justifyContent: 'flex-start', overflow: 'visible'},
    throttleMs: 220,
  },
  transport: {
    ...makeRings('transport', TV_FOCUS_CONTROL_ACTIVE, TV_FOCUS_CONTROL_IDLE),
    layout: {...centred, overflow: 'hidden'},
    throttleMs: 220,
  },
}

/** A control for the remote: takes the focus, draws its ring, presses on OK. */
export function TvFocusPressable({
  onPress,
  onPressIn,
  onPressOut,
  onFocus,
  onBlur,
  style,
  children,
  disabled = false,
  isBusy = false,
  canReceiveFocus = true,
  hasTVPreferredFocus = false,
  variant = 'control',
  hostRef,
  accessibilityLabel,
  testID,
  webTvRemote = false,
  pressThrottleMs,
  forcedFocus = false,
  isAnimated = false,
  nextFocusUp,
  nextFocusDown,
  nextFocusLeft,
  nextFocusRight,
}: TvFocusPressableProps) {
  const [hasFocus, setHasFocus] = useFocusMark(disabled)
  const [token] = useState(() => createFocusToken('tfp-'))
  const host = useRef<View>(null)
  const lastPressAt = useRef(Number.NEGATIVE_INFINITY)
  const look = looks[variant] ?? looks.control
  const canPress = !disabled && typeof onPress === 'function'
  const wantsFirstFocus = hasTVPreferredFocus && canReceiveFocus

  const press = () => {
    if (!canPress || isBusy) return
    const now = readUptime()
    if (now - lastPressAt.current < readThrottle(pressThrottleMs, look.throttleMs)) return
    lastPressAt.current = now
    onPress()
  }
  const latestPress = useRef(press)
  useLayoutEffect(() => {
    latestPress.current = press
  })
  const register = () => registerTvFocusedPress(() => latestPress.current(), token)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a control that is redrawn doesn't take the press back
  useEffect(() => {
    if (forcedFocus && canPress) register()
  }, [forcedFocus, canPress])
  useEffect(() => () => unregisterTvFocusedPress(token), [token])
  // Hidden controls lose the focus only a moment later, and must not press until then.
  useEffect(() => {
    if (!canReceiveFocus || disabled) unregisterTvFocusedPress(token)
  }, [canReceiveFocus, disabled, token])

  // Devices do both by themselves.
  useEffect(() => {
    if (!isBrowser || !webTvRemote || !wantsFirstFocus || disabled) return
    // A modal that opens first notes who had the focus, to give it back.
    const timer = setTimeout(() => requestTvFocus(host.current))
    return () => clearTimeout(timer)
  }, [webTvRemote, wantsFirstFocus, disabled])
  useEffect(() => {
    setWebNextFocus(host.current, {nextFocusUp, nextFocusDown, nextFocusLeft, nextFocusRight})
  }, [nextFocusUp, nextFocusDown, nextFocusLeft, nextFocusRight])

  // A browser tells only the control that has the focus. Without this one the next mouse press would be taken for the key's.
  const isKeyDown = useRef(false)
  useEffect(
    () => () => {
      if (isBrowser && isKeyDown.current) endSelectPress()
    },
    [],
  )
  const onKeyUp = () => {
    isKeyDown.current = false
    endSelectPress()
  }
  const onKeyDown = (event: KeyEvent) => {
    if (disabled || !isSelectKey(event.nativeEvent)) return
    isKeyDown.current = true
    event.preventDefault()
    event.stopPropagation()
    if (!event.nativeEvent.repeat && !isSameSelectPress('key')) press()
  }

  const Host = isAnimated ? AnimatedPressable : Pressable

  return (
    <Host
      ref={(view: View | null) => {
        host.current = view
        assignHost(hostRef, view)
      }}
      onPress={() => {
        if (!isSameSelectPress('platform')) press()
      }}
      onPressIn={disabled ? undefined : onPressIn}
      onPressOut={disabled ? undefined : onPressOut}
      onFocus={event => {
        setHasFocus(true)
        if (canPress) register()
        if (webTvRemote) scrollWebFocusHostIntoView(host.current)
        onFocus?.(event)
      }}
      onBlur={event => {
        setHasFocus(false)
        unregisterTvFocusedPress(token)
        onBlur?.(event)
      }}
      {...{onKeyDown, onKeyUp}}
      disabled={disabled}
      aria-busy={isBusy || undefined}
      {...(isBrowser
        ? {tabIndex: !disabled && canReceiveFocus ? 0 : -1}
        : {focusable: !disabled && canReceiveFocus})}
      {...(!isBrowser && {
        hasTVPreferredFocus: wantsFirstFocus,
        nextFocusUp,
        nextFocusDown,
        nextFocusLeft,
        nextFocusRight,
      })}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      testID={testID}
      android_ripple={{color: 'rgba(255, 255, 255, 0.18)', borderless: false}}
      style={[
        style,
        look.layout,
        keepShape(hasFocus || forcedFocus ? look.focused : look.resting, style),
        disabled && styles.disabled,
        isBrowser && styles.noOutline,
      ]}
    >
      {variant === 'grid' ? (
        <View
          style={styles.tile}
          pointerEvents="box-none"
          collapsable={false}
          importantForAccessibility="no-hide-descendants"
        >
          {children}
        </View>
      ) : (
        children
      )}
    </Host>
  )
}

/** A browser's codes name other keys: 66 is the letter B there. */
function isSelectKey({key, keyCode}: KeyEvent['nativeEvent']) {
  if (key && key !== 'Unidentified') return ['Enter', 'Select', 'DPAD_CENTER', ' '].includes(key)
  return keyCode === 23 || keyCode === 66 || keyCode === 160
}

/** The focus moves nothing: corners are the same with and without it, and border and padding add up to the same. */
function makeRings(variant: TvFocusVariant, active: ViewStyle, idle: ViewStyle) {
  const {backgroundColor: fill, ...focused} = resolveNativeTvFocusRingStyle(true, active, variant)
  const resting = resolveNativeTvFocusRingStyle(false, idle, variant)
  const room = Number(focused.padding ?? 0) + Number(focused.borderWidth)
  return {
    focused: {
      ...focused,
      borderRadius: idle.borderRadius,
      boxShadow: DARK_EDGE,
      // Over the control's own ground, which its text was chosen for.
      ...(fill && gradientStyle(`linear-gradient(${String(fill)}, ${String(fill)})`)),
    },
    resting: {...resting, padding: room - Number(resting.borderWidth)},
  }
}

/** A control's own corners and padding win. */
function keepShape({padding, borderRadius, ...ring}: ViewStyle, style: StyleProp<ViewStyle>): ViewStyle {
  const own = StyleSheet.flatten(style) ?? {}
  const hasPadding = Object.keys(own).some(name => name.startsWith('padding'))
  return {
    ...ring,
    borderRadius: own.borderRadius ?? borderRadius,
    ...(!hasPadding && {padding}),
    ...(ring.boxShadow && isLight(own.backgroundColor) && {boxShadow: `${DARK_EDGE}, inset ${DARK_EDGE}`}),
  }
}

/** A white ring would be lost on it. Through a pale tint the page still shows. */
function isLight(ground: unknown) {
  return !/^rgba/i.test(String(ground)) && readLuminance(String(ground)) > 0.55
}

function readThrottle(given: number | undefined, byVariant: number) {
  return given !== undefined && Number.isFinite(given) && given >= 0 ? given : byVariant
}

export function assignHost(hostRef: TvHostRef | undefined, view: View | null) {
  if (typeof hostRef === 'function') hostRef(view)
  else if (hostRef) hostRef.current = view
}

const styles = StyleSheet.create({
  disabled: {opacity: 0.5},
  tile: {width: '100%', alignSelf: 'stretch'},
  // The ring says it already.
  noOutline: {outlineStyle: 'none'} as unknown as ViewStyle,
})

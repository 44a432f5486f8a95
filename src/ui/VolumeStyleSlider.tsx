/*
 * Draws a horizontal slider and turns touches, arrow keys and screen reader actions into proposed
 * values. Its only state is the measured width: what it shows is derived from `value` on each
 * render. Touches are converted by `getSliderValue`, while keys and accessibility actions go
 * through `nudge`, one step from the shown value.
 */
import {useState} from 'react'
import {type GestureResponderEvent, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {isBrowser} from '../platform/device'
import {clamp} from '../theme/readValue'

type SliderRange = {min: number; max: number; step: number}

type VolumeStyleSliderProps = Partial<SliderRange> & {
  value: number
  /** The slider shows a new value only when it comes back as `value`. */
  onValueChange?: (value: number) => void
  accentColor?: string
  disabled?: boolean
  'aria-label'?: string
  trackStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
}

/**
 * A key that is not listed gives undefined, and `followKey` then leaves it to the browser, so Tab
 * still moves on.
 */
const keyDirections: Record<string, 1 | -1 | undefined> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
}

export function VolumeStyleSlider({
  value,
  onValueChange,
  min = 0,
  max = 100,
  step = 1,
  accentColor = '#0B3D91',
  disabled = false,
  'aria-label': label,
  trackStyle,
  style,
}: VolumeStyleSliderProps) {
  const [measuredWidth, setMeasuredWidth] = useState(0)
  // Before the first layout the width counts as 1, which keeps the thumb at the left edge: at a
  // ratio of 0.5 its place is Math.max(0, 0.5 - 10) = 0.
  const width = measuredWidth || 1
  const shown = clamp(Number(value) || min, min, max)
  // A range without extent would divide 0 by 0, so it is drawn as empty.
  const ratio = max === min ? 0 : (shown - min) / (max - min)

  const followTouch = (event: GestureResponderEvent) => {
    // A share of an unmeasured track cannot be worked out, as it would divide by 0.
    if (!measuredWidth) return
    onValueChange?.(getSliderValue(event.nativeEvent.locationX / measuredWidth, {min, max, step}))
  }
  // Keys and accessibility actions need the disabled check here; touches are already refused by
  // the responder callbacks. A step of 0 means no rounding for touches, but would not move
  // anything here, so it counts as 1.
  const nudge = (direction: 1 | -1) => {
    if (!disabled) onValueChange?.(clamp(shown + direction * (step || 1), min, max))
  }

  const followKey = (event: {nativeEvent: {key: string}; preventDefault: () => void}) => {
    const direction = keyDirections[event.nativeEvent.key]
    if (!direction) return
    // Keeps the arrow key from scrolling the page as well.
    event.preventDefault()
    nudge(direction)
  }

  return (
    <View
      accessible
      {...(isBrowser && {tabIndex: disabled ? -1 : 0, onKeyDown: followKey})}
      role="slider"
      aria-label={label}
      aria-disabled={disabled}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={shown}
      accessibilityActions={[{name: 'increment'}, {name: 'decrement'}]}
      onAccessibilityAction={event => nudge(event.nativeEvent.actionName === 'increment' ? 1 : -1)}
      onLayout={event => setMeasuredWidth(event.nativeEvent.layout.width)}
      onStartShouldSetResponder={() => !disabled}
      onMoveShouldSetResponder={() => !disabled}
      onResponderTerminationRequest={() => false}
      onResponderGrant={followTouch}
      onResponderMove={followTouch}
      style={[styles.box, style]}
    >
      <View style={[styles.track, trackStyle, disabled && styles.trackDisabled]}>
        <View style={[styles.fill, {width: `${ratio * 100}%`, backgroundColor: accentColor}]} />
      </View>
      <View style={[styles.thumb, {left: Math.max(0, ratio * width - 10), borderColor: accentColor}]} />
    </View>
  )
}

/** The value under a touch at a share of the track. Steps count from 0, not from `min`. */
export function getSliderValue(ratio: number, {min, max, step}: SliderRange): number {
  // At 0.1 of a track from 30 to 120 with step 2 this is 39; 39 / 2 = 19.5 rounds to 20, which
  // gives 40.
  const raw = min + clamp(ratio, 0, 1) * (max - min)
  // Cutting to six decimals removes floating-point remains: 3 * 0.1 is 0.30000000000000004 and
  // becomes 0.3.
  const stepped = step > 0 ? Number((Math.round(raw / step) * step).toFixed(6)) : raw
  // Rounding can leave the range: with `min` 3 and `step` 10 a touch at the start rounds to 0 and
  // is brought back to 3.
  return clamp(stepped, min, max)
}

const styles = StyleSheet.create({
  box: {width: '100%', height: 36, justifyContent: 'center'},
  // A touch reports its place in the view it hits, so only the box may be hit.
  track: {
    height: 6,
    overflow: 'hidden',
    borderRadius: 999,
    backgroundColor: '#cbd5e1',
    pointerEvents: 'none',
  },
  trackDisabled: {opacity: 0.45},
  fill: {height: '100%'},
  thumb: {
    position: 'absolute',
    top: 8,
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    backgroundColor: '#FFFFFF',
    pointerEvents: 'none',
  },
})

/*
 * Draws an upright slider that holds no value of its own: it shows `value` and reports touches
 * through `onChange` as a number from 0 to 1. A touch's place on the page is turned into that
 * number with the track's measured top and height, kept in a ref.
 */
import {useRef} from 'react'
import {type GestureResponderEvent, StyleSheet, useWindowDimensions, View} from 'react-native'
import {Icon} from '../ui/Icon'

const TRACK_HEIGHT = 160

type VerticalSliderProps = {
  /**
   * From 0 to 1; the drawing clamps what lies outside.
   */
  value: number
  onChange: (value: number) => void
  icon: string
  accessibilityLabel: string
  side: 'left' | 'right'
  edgeOffset: number
}

export function VerticalSlider({
  value,
  onChange,
  icon,
  accessibilityLabel,
  side,
  edgeOffset,
}: VerticalSliderProps) {
  // A height of 390 gives a full track of 160 and a top of min(109.2, 80) = 80; 340 gives a track
  // of 140 and a top of 52.
  const {height: windowHeight} = useWindowDimensions()
  const track = useRef<View>(null)
  // Used until the first measurement arrives. A ref, since a new measurement needs no redraw.
  const place = useRef({top: 0, height: TRACK_HEIGHT})
  // On the lowest phones it would reach the progress bar.
  const trackHeight = Math.min(TRACK_HEIGHT, windowHeight - 200)
  const percent = Math.round(Math.min(1, Math.max(0, value)) * 100)

  const measure = () => {
    // The result comes by callback. A top that isn't finite leaves the last place standing, and
    // the height is at least 1 because it's divided by later.
    track.current?.measureInWindow?.((_x, top, _width, height) => {
      if (Number.isFinite(top)) place.current = {top, height: Math.max(1, height || TRACK_HEIGHT)}
    })
  }
  const report = (event: GestureResponderEvent) =>
    onChange(readSliderValue(event.nativeEvent.pageY, place.current))

  // The touch area claims a touch and refuses to yield it, so a parent's gesture can't take over
  // mid-drag.
  return (
    <View style={[styles.slider, {[side]: edgeOffset, top: getSliderTop(windowHeight)}]}>
      <Icon name={icon} size={20} color="#ffffff" />
      <View
        ref={track}
        style={[styles.touchArea, {height: trackHeight}]}
        role="slider"
        aria-label={accessibilityLabel}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        onLayout={measure}
        onStartShouldSetResponder={() => true}
        onMoveShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={event => {
          // Reports with the place already known; the fresh measurement serves the moves that
          // follow.
          report(event)
          measure()
        }}
        onResponderMove={report}
      >
        <View style={styles.track}>
          <View style={[styles.fill, {height: `${percent}%`}]} />
        </View>
        <View style={[styles.knob, {bottom: `${percent}%`}]} />
      </View>
    </View>
  )
}

/** On a low phone the progress bar is nearer. */
const getSliderTop = (windowHeight: number) => Math.max(52, Math.min(windowHeight * 0.28, windowHeight - 310))

/** The top of the track is 1, its bottom 0. */
function readSliderValue(pageY: number, {top, height}: {top: number; height: number}): number {
  // With top 200 and height 160, a touch at 240 gives 1 - 40 / 160 = 0.75.
  return Math.min(1, Math.max(0, 1 - (pageY - top) / height))
}

/**
 * The knob's margin of -7 is half its height, which centres it on the value.
 */
const styles = StyleSheet.create({
  slider: {position: 'absolute', alignItems: 'center', gap: 10},
  touchArea: {width: 36, alignItems: 'center', cursor: 'pointer'},
  track: {
    width: 4,
    height: '100%',
    borderRadius: 2,
    overflow: 'hidden',
    justifyContent: 'flex-end',
    backgroundColor: 'rgba(255,255,255,0.35)',
    pointerEvents: 'none',
  },
  fill: {width: '100%', backgroundColor: '#ffffff'},
  knob: {
    position: 'absolute',
    width: 14,
    height: 14,
    marginBottom: -7,
    borderRadius: 7,
    backgroundColor: '#ffffff',
    pointerEvents: 'none',
  },
})

/*
 * Draws a track, a fill and a knob, and reports touches on them. The caller owns the ratio; the
 * only state here is whether a finger is down, which thickens the fill, shows the knob and
 * switches off the glide. Touch events are passed on as they come and no ratio is worked out from
 * them, so the caller has trackRef and onLayout to measure with.
 */
import {type Ref, useState} from 'react'
import {
  type ColorValue,
  type GestureResponderEvent,
  type LayoutChangeEvent,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native'
import {GlideView} from '../platform/GlideView'
import {nativeShadowStyle} from '../ui/nativeShadowStyle'

/**
 * Used for both the thicker fill and the appearing knob, so that the two run together.
 */
const GROW_MS = 180

type Scrub = (event: GestureResponderEvent) => void

export type PlayerProgressBarProps = {
  /** Played share, 0 to 1. */
  ratio?: number
  accent?: ColorValue
  trackColor?: ColorValue
  knobColor?: ColorValue
  knobSize?: number
  height?: number
  marginBottom?: number
  /**
   * Widens the touch area without changing the drawn track: a height of 8 with a padding of 10 can
   * be touched over 28 points.
   */
  hitPaddingVertical?: number
  /**
   * Goes to the inner track and not to the padded touch area around it.
   */
  trackRef?: Ref<View>
  onLayout?: (event: LayoutChangeEvent) => void
  onScrubStart?: Scrub
  onScrub?: Scrub
  onScrubEnd?: Scrub
  /** What a screen reader and a keyboard need. */
  sliderProps?: ViewProps
}

export function PlayerProgressBar({
  ratio = 0,
  accent = '#f8fafc',
  trackColor = 'rgba(255,255,255,0.14)',
  knobColor = '#f8fafc',
  knobSize = 12,
  height = 5,
  marginBottom = 12,
  hitPaddingVertical = 0,
  trackRef,
  onLayout,
  onScrubStart,
  onScrub,
  onScrubEnd,
  sliderProps,
}: PlayerProgressBarProps) {
  const [isScrubbing, setIsScrubbing] = useState(false)
  const target = clampRatio(ratio)
  // Under the finger it goes where the finger goes.
  const glideMs = isScrubbing ? 0 : 240

  // Serves both release and termination, so the bar can't stay thick when the touch is taken away.
  const endScrub: Scrub = event => {
    setIsScrubbing(false)
    onScrubEnd?.(event)
  }

  // sliderProps is spread first, so the bar's own layout handler, style and touch handlers win
  // over it. A parent that asks for the touch, such as a scrolling list, is refused while a scrub
  // is on.
  return (
    <View
      {...sliderProps}
      onLayout={onLayout}
      style={[styles.touchArea, {paddingVertical: hitPaddingVertical, marginBottom}]}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={event => {
        // Set as soon as the touch is granted, so a tap without any movement also brings up the
        // knob.
        setIsScrubbing(true)
        onScrubStart?.(event)
      }}
      onResponderMove={onScrub}
      onResponderRelease={endScrub}
      onResponderTerminate={endScrub}
    >
      <View ref={trackRef} style={{height, justifyContent: 'center', pointerEvents: 'none'}}>
        <View style={[styles.track, {height, backgroundColor: trackColor}]} />
        <GlideView to={{scaleY: isScrubbing ? 1.6 : 1}} durationMs={GROW_MS}>
          <GlideView
            to={{width: target}}
            durationMs={glideMs}
            style={{height, borderRadius: 999, backgroundColor: accent}}
          />
        </GlideView>
        <GlideView to={{left: target}} durationMs={glideMs} style={styles.knobPlace}>
          <GlideView
            to={{opacity: isScrubbing ? 1 : 0, scale: isScrubbing ? 1 : 0.6}}
            durationMs={GROW_MS}
            style={[
              styles.knob,
              {
                width: knobSize,
                height: knobSize,
                marginLeft: -knobSize / 2,
                borderRadius: knobSize / 2,
                backgroundColor: knobColor,
              },
            ]}
          />
        </GlideView>
      </View>
    </View>
  )
}

/**
 * Takes anything and gives a number from 0 to 1. undefined and NaN become 0, -0.2 becomes 0, 1.4
 * and Infinity become 1.
 */
export function clampRatio(value: unknown): number {
  return Math.min(1, Math.max(0, Number(value) || 0))
}

/**
 * knobPlace sets no top, so the centring of its parent puts the knob on the middle of the track.
 */
const styles = StyleSheet.create({
  touchArea: {width: '100%', cursor: 'pointer'},
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    borderRadius: 999,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.08)',
  },
  knobPlace: {position: 'absolute'},
  knob: {
    ...nativeShadowStyle({color: '#000000', opacity: 0.4, radius: 6, offsetY: 2, elevation: 3}),
  },
})

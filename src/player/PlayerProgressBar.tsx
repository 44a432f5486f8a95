import {type Ref, useEffect, useState} from 'react'
import {
  Animated,
  type ColorValue,
  Easing,
  type GestureResponderEvent,
  type LayoutChangeEvent,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native'
import {nativeShadowStyle} from '../ui/nativeShadowStyle'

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
  hitPaddingVertical?: number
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
  const [fill] = useState(() => new Animated.Value(target))
  const [knob] = useState(() => new Animated.Value(0))

  useEffect(() => {
    if (!isScrubbing) return animate(fill, target, 240, Easing.out(Easing.cubic))
    // Under the finger it goes where the finger goes.
    fill.setValue(target)
  }, [fill, target, isScrubbing])
  useEffect(() => animate(knob, isScrubbing ? 1 : 0, 180, Easing.out(Easing.quad)), [knob, isScrubbing])

  const endScrub: Scrub = event => {
    setIsScrubbing(false)
    onScrubEnd?.(event)
  }
  const left = fill.interpolate({inputRange: [0, 1], outputRange: ['0%', '100%']})

  return (
    <View
      {...sliderProps}
      onLayout={onLayout}
      style={[styles.touchArea, {paddingVertical: hitPaddingVertical, marginBottom}]}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={event => {
        setIsScrubbing(true)
        onScrubStart?.(event)
      }}
      onResponderMove={onScrub}
      onResponderRelease={endScrub}
      onResponderTerminate={endScrub}
    >
      <View ref={trackRef} style={{height, justifyContent: 'center', pointerEvents: 'none'}}>
        <View style={[styles.track, {height, backgroundColor: trackColor}]} />
        <Animated.View
          style={[
            styles.fill,
            {
              width: left,
              height,
              backgroundColor: accent,
              transform: [{scaleY: knob.interpolate({inputRange: [0, 1], outputRange: [1, 1.6]})}],
            },
          ]}
        />
        <Animated.View
          style={[
            styles.knob,
            {
              left,
              width: knobSize,
              height: knobSize,
              marginLeft: -knobSize / 2,
              borderRadius: knobSize / 2,
              backgroundColor: knobColor,
              opacity: knob,
              transform: [{scale: knob.interpolate({inputRange: [0, 1], outputRange: [0.6, 1]})}],
            },
          ]}
        />
      </View>
    </View>
  )
}

export function clampRatio(value: unknown): number {
  return Math.min(1, Math.max(0, Number(value) || 0))
}

function animate(value: Animated.Value, toValue: number, duration: number, easing: (at: number) => number) {
  const animation = Animated.timing(value, {toValue, duration, easing, useNativeDriver: false})
  animation.start()
  return () => animation.stop()
}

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
  fill: {position: 'absolute', left: 0, borderRadius: 999},
  knob: {
    position: 'absolute',
    ...nativeShadowStyle({color: '#000000', opacity: 0.4, radius: 6, offsetY: 2, elevation: 3}),
  },
})

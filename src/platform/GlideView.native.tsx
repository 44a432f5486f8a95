import {useEffect, useState} from 'react'
import {Animated, Easing} from 'react-native'
import type {Glide, GlideViewComponent} from './GlideView.types'

const members = ['width', 'left', 'opacity', 'scale', 'scaleY'] as const

export const GlideView: GlideViewComponent = ({to, durationMs, style, children}) => {
  const [values] = useState(() => members.map(member => new Animated.Value(to[member] ?? 0)))
  // biome-ignore lint/correctness/useExhaustiveDependencies: callers make a new record at each drawing; its members count
  useEffect(() => {
    const glide = Animated.parallel(
      members.map((member, index) =>
        Animated.timing(values[index], {
          toValue: to[member] ?? 0,
          duration: durationMs,
          easing: Easing.out(Easing.cubic),
          // Widths and distances are beyond the native driver.
          useNativeDriver: false,
        }),
      ),
    )
    glide.start()
    return () => glide.stop()
  }, [values, durationMs, ...members.map(member => to[member])])

  const [width, left, opacity, scale, scaleY] = values
  const has = (member: keyof Glide) => to[member] !== undefined
  return (
    <Animated.View
      style={[
        style,
        has('width') && {width: toPercent(width)},
        has('left') && {left: toPercent(left)},
        has('opacity') && {opacity},
        has('scale') && {transform: [{scale}]},
        has('scaleY') && {transform: [{scaleY}]},
      ]}
    >
      {children}
    </Animated.View>
  )
}

const toPercent = (share: Animated.Value) =>
  share.interpolate({inputRange: [0, 1], outputRange: ['0%', '100%']})

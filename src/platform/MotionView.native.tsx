import {useEffect, useState} from 'react'
import {Animated, Easing} from 'react-native'
import type {MotionEasing, MotionViewComponent, Pose} from './MotionView.types'

const curves: Record<Exclude<MotionEasing, 'spring'>, (value: number) => number> = {
  sine: Easing.inOut(Easing.sin),
  cubic: Easing.inOut(Easing.cubic),
  out: Easing.out(Easing.cubic),
  in: Easing.in(Easing.cubic),
}

export const MotionView: MotionViewComponent = props => {
  const {poses, durationMs, easing, repeats = false, style, children} = props
  const [way] = useState(() => new Animated.Value(0))
  const posesKey = JSON.stringify(poses)

  // biome-ignore lint/correctness/useExhaustiveDependencies: callers make new poses at each drawing; what they say counts
  useEffect(() => {
    way.setValue(0)
    const ways = poses.length - 1
    const steps = poses.slice(1).map((_, index) => {
      const step = {toValue: index + 1, useNativeDriver: true}
      return easing === 'spring'
        ? Animated.spring(way, {...step, friction: 7, tension: 52})
        : Animated.timing(way, {...step, duration: durationMs / ways, easing: curves[easing]})
    })
    const motion = repeats ? Animated.loop(Animated.sequence(steps)) : Animated.sequence(steps)
    motion.start()
    return () => motion.stop()
  }, [way, posesKey, durationMs, easing, repeats])

  const follow = (member: keyof Pose) =>
    way.interpolate({
      inputRange: poses.map((_, index) => index),
      outputRange: poses.map(pose => pose[member] ?? 0),
    })
  const [{opacity, x, y, scale}] = poses
  const transform = [
    ...(x === undefined ? [] : [{translateX: follow('x')}]),
    ...(y === undefined ? [] : [{translateY: follow('y')}]),
    ...(scale === undefined ? [] : [{scale: follow('scale')}]),
  ]
  return (
    <Animated.View style={[style, opacity !== undefined && {opacity: follow('opacity')}, {transform}]}>
      {children}
    </Animated.View>
  )
}

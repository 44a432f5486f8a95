import {useEffect, useState} from 'react'
import {Animated, Easing} from 'react-native'
import {isBrowser} from '../platform/device'

export type EntranceOptions = {
  active?: boolean
  /** Milliseconds of delay for each position. */
  step?: number
  duration?: number
  /** How far the block rises into its place. */
  distance?: number
  /** The last position that still adds delay. */
  maxStagger?: number
}

export function useEntranceAnimation(index = 0, options: EntranceOptions = {}) {
  const {active = true, step = 90, duration = 420, distance = 18, maxStagger = 6} = options
  const [anim] = useState(() => new Animated.Value(0))

  useEffect(() => {
    if (!active) {
      anim.setValue(0)
      return
    }
    const position = Math.min(Math.max(0, Math.trunc(Number(index)) || 0), maxStagger)
    const entrance = Animated.timing(anim, {
      toValue: 1,
      duration,
      delay: position * step,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: !isBrowser,
      isInteraction: false,
    })
    entrance.start()
    return () => entrance.stop()
  }, [anim, active, duration, index, maxStagger, step])

  const translateY = anim.interpolate({inputRange: [0, 1], outputRange: [distance, 0]})
  return {anim, style: {opacity: anim, transform: [{translateY}]}}
}

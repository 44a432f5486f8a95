import {useEffect, useState} from 'react'
import {Animated} from 'react-native'
import {isBrowser} from '../platform/device'

type CardEntrance = {fromScale: number; fadeMs: number}

/** A card over the picture fades in and grows to its size, each time anew. */
export function useCardEntrance(isShown: boolean, {fromScale, fadeMs}: CardEntrance) {
  const [opacity] = useState(() => new Animated.Value(0))
  const [scale] = useState(() => new Animated.Value(fromScale))
  useEffect(() => {
    if (!isShown) {
      opacity.setValue(0)
      scale.setValue(fromScale)
      return
    }
    const entrance = Animated.parallel([
      Animated.timing(opacity, {toValue: 1, duration: fadeMs, useNativeDriver: !isBrowser}),
      Animated.spring(scale, {toValue: 1, friction: 8, tension: 40, useNativeDriver: !isBrowser}),
    ])
    entrance.start()
    return () => entrance.stop()
  }, [opacity, scale, isShown, fromScale, fadeMs])
  return {opacity, scale}
}

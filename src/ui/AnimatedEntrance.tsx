/*
 * Wraps its children in an animated view whose movement comes from useEntranceAnimation.
 */
import type {ReactNode} from 'react'
import {Animated, type StyleProp, type ViewStyle} from 'react-native'
import {type EntranceOptions, useEntranceAnimation} from './useEntranceAnimation'

type AnimatedEntranceProps = EntranceOptions & {
  index?: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

export function AnimatedEntrance({index = 0, style, children, ...options}: AnimatedEntranceProps) {
  const entrance = useEntranceAnimation(index, options)
  // The entrance style comes last, so it wins where the caller sets the same property.
  return <Animated.View style={[style, entrance.style]}>{children}</Animated.View>
}

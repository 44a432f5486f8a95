import {useRef} from 'react'
import type {GestureResponderEvent, GestureResponderHandlers} from 'react-native'

type SwipeOptions = {
  enabled?: boolean
  onSwipeLeft?: () => void
  onSwipeRight?: () => void
  minDistance?: number
  /** Points for each millisecond. A quick flick needs only half of the distance. */
  minVelocity?: number
  /** How much more horizontal than vertical a swipe must be. */
  axisRatio?: number
}

type Touch = {x: number; y: number; at: number}

/** Tells a swipe when the finger leaves; a press and a vertical scroll go on beneath it. */
export function useHorizontalSwipe({
  enabled = true,
  onSwipeLeft,
  onSwipeRight,
  minDistance = 42,
  minVelocity = 0.28,
  axisRatio = 1.1,
}: SwipeOptions): GestureResponderHandlers {
  const start = useRef<Touch | null>(null)

  const measure = (event: GestureResponderEvent) => {
    const {pageX, pageY, timestamp} = event.nativeEvent
    const from = start.current ?? {x: pageX, y: pageY, at: timestamp}
    return {x: pageX - from.x, y: pageY - from.y, ms: Math.max(1, timestamp - from.at)}
  }

  return {
    onStartShouldSetResponderCapture: event => {
      start.current = {
        x: event.nativeEvent.pageX,
        y: event.nativeEvent.pageY,
        at: event.nativeEvent.timestamp,
      }
      return false
    },
    onMoveShouldSetResponderCapture: event => {
      const {x, y} = measure(event)
      return enabled && Math.abs(x) > 10 && Math.abs(x) > Math.abs(y) * axisRatio
    },
    onResponderTerminationRequest: () => false,
    onResponderRelease: event => {
      const {x, y, ms} = measure(event)
      start.current = null
      const isFlick = Math.abs(x) / ms >= minVelocity && Math.abs(x) >= minDistance / 2
      if (!enabled || Math.abs(x) <= Math.abs(y) * axisRatio) return
      if (Math.abs(x) < minDistance && !isFlick) return
      if (x < 0) onSwipeLeft?.()
      else onSwipeRight?.()
    },
  }
}

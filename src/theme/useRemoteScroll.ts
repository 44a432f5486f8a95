import {useEffect, useRef} from 'react'
import type {ScrollView, ScrollViewProps} from 'react-native'
import {isTvDevice} from '../platform/device'
import {listenToHardwareKeys} from '../platform/hardwareKeys'

const arrowKeys: Record<string, string> = {ArrowUp: 'up', ArrowDown: 'down'}

/** A remote moves from control to control; a page of mere text has none, so its keys scroll it. Spread on the view. */
export function useRemoteScroll(step: number): ScrollViewProps & {ref: React.Ref<ScrollView>} {
  const ref = useRef<ScrollView>(null)
  const offset = useRef(0)

  useEffect(() => {
    if (!isTvDevice()) return
    return listenToHardwareKeys(
      ({eventType, eventKeyAction}) => {
        if (eventType !== 'up' && eventType !== 'down') return false
        const y = offset.current + (eventType === 'up' ? -step : step)
        if (eventKeyAction !== 1) ref.current?.scrollTo({y: Math.max(0, y)})
        return true
      },
      ({key = ''}) => arrowKeys[key],
    )
  }, [step])

  return {
    ref,
    scrollEventThrottle: 16,
    onScroll: event => {
      offset.current = event.nativeEvent.contentOffset.y
    },
  }
}

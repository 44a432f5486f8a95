import {useRef, useState} from 'react'
import {Animated} from 'react-native'
import {isBrowser} from '../platform/device'
import {useHorizontalSwipe} from './useHorizontalSwipe'

type PagedSwipeOptions = {
  enabled?: boolean
  pageIndex?: number
  totalPages?: number
  setPage?: (page: number) => void
}

export function usePagedSwipeTransition({
  enabled = true,
  pageIndex = 0,
  totalPages = 1,
  setPage,
}: PagedSwipeOptions) {
  const [opacity] = useState(() => new Animated.Value(1))
  const [shift] = useState(() => new Animated.Value(0))
  const isBusy = useRef(false)

  const animateTo = (duration: number, toOpacity: number, toShift: number) =>
    Animated.parallel([
      Animated.timing(opacity, {toValue: toOpacity, duration, useNativeDriver: !isBrowser}),
      Animated.timing(shift, {toValue: toShift, duration, useNativeDriver: !isBrowser}),
    ])

  const goTo = (page: number) => {
    const current = Math.max(0, Number(pageIndex) || 0)
    const last = Math.max(0, (Number(totalPages) || 1) - 1)
    const target = Math.min(last, Math.max(0, page))
    if (target === current || isBusy.current || typeof setPage !== 'function') return

    const direction = target > current ? 1 : -1
    isBusy.current = true
    animateTo(110, 0.25, -36 * direction).start(() => {
      setPage(target)
      shift.setValue(36 * direction)
      animateTo(150, 1, 0).start(() => {
        isBusy.current = false
      })
    })
  }
  const goPrev = () => goTo((Number(pageIndex) || 0) - 1)
  const goNext = () => goTo((Number(pageIndex) || 0) + 1)

  return {
    goPrev,
    goNext,
    swipeHandlers: useHorizontalSwipe({
      enabled,
      onSwipeLeft: goNext,
      onSwipeRight: goPrev,
      minDistance: 42,
      minVelocity: 0.28,
      axisRatio: 1.1,
    }),
    animatedStyle: {flex: 1, minHeight: 0, opacity, transform: [{translateX: shift}]},
  }
}

import {useEffect, useRef, useState} from 'react'
import type {FlatList, NativeScrollEvent, NativeSyntheticEvent} from 'react-native'
import {listenToScrollRest} from '../platform/scrollRest'

type HeroPagerSettings = {
  enabled?: boolean
  index?: number
  setIndex?: (update: (previous: number) => number) => void
  /** Hears true from the first touch of a drag until its page has settled. */
  setPaused?: (isPaused: boolean) => void
  pageWidth?: number
  itemCount?: number
}

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>

/** Keeps a paged list and a slide index in step, whichever of them moves. */
export function useMobileHeroPager({
  enabled = true,
  index = 0,
  setIndex,
  setPaused,
  pageWidth = 0,
  itemCount = 0,
}: HeroPagerSettings) {
  const list = useRef<FlatList | null>(null)
  const isFromSwipe = useRef(false)
  const isDragging = useRef(false)
  const isOwnScroll = useRef(false)
  const lastWidth = useRef(0)
  const shownPage = useRef(0)

  useEffect(() => {
    if (!enabled || !list.current || !(itemCount >= 1) || !(pageWidth >= 2)) return
    const isResized = lastWidth.current > 0 && lastWidth.current !== pageWidth
    lastWidth.current = pageWidth
    if (isFromSwipe.current) {
      isFromSwipe.current = false
      return
    }
    if (isDragging.current) return
    const page = clampPage(Number(index) || 0, itemCount)
    // A list that is there already doesn't scroll, and would never report its rest.
    isOwnScroll.current = isResized || page !== shownPage.current
    shownPage.current = page
    list.current.scrollToOffset({offset: pageWidth * page, animated: !isResized})
  }, [enabled, index, itemCount, pageWidth])

  const beginDrag = () => {
    isDragging.current = true
    isOwnScroll.current = false
    setPaused?.(true)
  }
  const settle = (offset: number) => {
    isDragging.current = false
    const page = clampPage(Math.round(offset / Math.max(1, Number(pageWidth) || 1)), itemCount)
    shownPage.current = page
    setIndex?.(previous => {
      if (previous === page) return previous
      isFromSwipe.current = true
      return page
    })
    setPaused?.(false)
  }
  const latest = useRef({beginDrag, settle})
  useEffect(() => {
    latest.current = {beginDrag, settle}
  })
  const [bindPager] = useState(() => (pager: FlatList | null) => {
    list.current = pager
    if (!pager) return
    const stopListening = listenToScrollRest(pager, {
      onStart: () => isOwnScroll.current || latest.current.beginDrag(),
      onRest: offset => {
        isOwnScroll.current = false
        latest.current.settle(offset)
      },
    })
    return () => {
      stopListening()
      list.current = null
    }
  })

  return {
    pagerRef: bindPager,
    onScrollBeginDrag: beginDrag,
    onScrollEndDrag: ({nativeEvent}: ScrollEvent) => {
      // A faster one glides on, and settles when its momentum ends.
      if (Math.abs(nativeEvent.velocity?.x ?? 0) <= 0.08) settle(nativeEvent.contentOffset?.x ?? 0)
    },
    onMomentumScrollEnd: ({nativeEvent}: ScrollEvent) => settle(nativeEvent.contentOffset?.x ?? 0),
    getItemLayout: (_: unknown, at: number) => ({length: pageWidth, offset: pageWidth * at, index: at}),
    onScrollToIndexFailed: ({index: failed}: {index: number}) =>
      list.current?.scrollToOffset({offset: pageWidth * (failed || 0), animated: false}),
  }
}

function clampPage(page: number, itemCount: number) {
  return Math.min(Math.max(0, (Number(itemCount) || 0) - 1), Math.max(0, page))
}

import {type RefObject, useEffect, useRef} from 'react'
import {primeWebTvFocus, requestTvFocus} from '../platform/tvFocus'

type ReturningFocusInput = {
  /** Something lies over the page. */
  isCovered: boolean
  isActive?: boolean
  /** Takes the focus where nothing had it before. */
  firstFocus?: RefObject<unknown>
}

/** A page that was covered goes on at the control that it was left at. Answers what to call with each focused one. */
export function useReturningFocus({isCovered, isActive = true, firstFocus}: ReturningFocusInput) {
  const focused = useRef<unknown>(null)
  const isLeft = useRef(false)
  useEffect(() => {
    if (isCovered) isLeft.current = true
    if (!isActive || isCovered || !isLeft.current) return
    const timer = setTimeout(() => {
      isLeft.current = false
      const host = focused.current ?? firstFocus?.current
      // A film that was seen to its end has left its rail.
      if (host && !requestTvFocus(host)) primeWebTvFocus()
    })
    return () => clearTimeout(timer)
  }, [isCovered, isActive, firstFocus])
  return (host: unknown) => {
    // Between the pages over it, and as they close, it may get the focus for a moment.
    if (!isLeft.current) focused.current = host
  }
}

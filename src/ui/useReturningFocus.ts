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
  const wasCovered = useRef(false)
  useEffect(() => {
    if (isCovered) wasCovered.current = true
    if (!isActive || isCovered || !wasCovered.current) return
    const timer = setTimeout(() => {
      const host = focused.current ?? firstFocus?.current
      // A film that was seen to its end has left its rail.
      if (host && !requestTvFocus(host)) primeWebTvFocus()
    })
    return () => clearTimeout(timer)
  }, [isCovered, isActive, firstFocus])
  return (host: unknown) => {
    focused.current = host
  }
}

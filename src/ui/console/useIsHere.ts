import {useEffect, useRef} from 'react'

/** Tells a late answer whether the window or page that asked is still open. */
export function useIsHere(): () => boolean {
  const isHere = useRef(true)
  useEffect(() => {
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])
  return () => isHere.current
}

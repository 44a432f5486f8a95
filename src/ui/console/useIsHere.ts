import {useEffect, useRef} from 'react'

/** Tells a late answer whether the window or page that asked is still open, and in sight. */
export function useIsHere(isShown = true): () => boolean {
  const isHere = useRef(isShown)
  useEffect(() => {
    isHere.current = isShown
    return () => {
      isHere.current = false
    }
  }, [isShown])
  return () => isHere.current
}

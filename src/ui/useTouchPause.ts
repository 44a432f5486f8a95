import {useEffect, useState} from 'react'

const SECOND_TAP_MS = 500

/**
 * True for a moment after a screen has opened or closed. The second tap of a double one must not press what is new
 * under the finger: it would start a channel that nobody chose.
 */
export function useTouchPause(isOpen: boolean): boolean {
  const [wasOpen, setWasOpen] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setWasOpen(isOpen), SECOND_TAP_MS)
    return () => clearTimeout(timer)
  }, [isOpen])
  return wasOpen !== isOpen
}

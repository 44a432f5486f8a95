import {useEffect, useState} from 'react'
import {isBrowser} from '../platform/device'

const SECOND_TAP_MS = 500

/**
 * Devices: true for a moment after a screen has opened or closed. The second tap of a double one must not press what is
 * new under the finger: it would start a channel that nobody chose. In browsers `stopStrayPresses` sees to it.
 */
export function useTouchPause(isOpen: boolean): boolean {
  const [wasOpen, setWasOpen] = useState(false)
  useEffect(() => {
    if (isBrowser) return
    const timer = setTimeout(() => setWasOpen(isOpen), SECOND_TAP_MS)
    return () => clearTimeout(timer)
  }, [isOpen])
  return !isBrowser && wasOpen !== isOpen
}

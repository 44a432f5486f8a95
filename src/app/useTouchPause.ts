import {useEffect, useState} from 'react'

const SECOND_TAP_MS = 500

/**
 * True for a moment after the screen has changed. The second tap of a double one must not press what is new under the
 * finger: it would start another channel on the way out of the player.
 */
export function useTouchPause(screen: string): boolean {
  const [settled, setSettled] = useState(screen)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(screen), SECOND_TAP_MS)
    return () => clearTimeout(timer)
  }, [screen])
  return settled !== screen
}

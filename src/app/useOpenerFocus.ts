import {useEffect, useRef} from 'react'
import {notePresses, returnFocusToPressed} from '../platform/openerFocus'

/** At a desk the focus comes back from the player to what opened it. A remote's way is each section's own. */
export function useOpenerFocus(isPlaying: boolean, tvRemote: boolean): void {
  const wasPlaying = useRef(false)
  useEffect(() => {
    if (tvRemote) return
    if (isPlaying) {
      wasPlaying.current = true
      return
    }
    const stopReturn = wasPlaying.current ? returnFocusToPressed() : undefined
    const stopNotes = notePresses()
    return () => {
      stopReturn?.()
      stopNotes()
    }
  }, [isPlaying, tvRemote])
}

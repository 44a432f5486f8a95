import {useEffect, useRef} from 'react'
import {notePresses, returnFocusToPressed} from '../platform/openerFocus'

/** At a desk the focus comes back from the player to what opened it. A remote's way is each section's own. */
export function useOpenerFocus(
  isPlaying: boolean,
  {isLetIn, tvRemote}: {isLetIn: boolean; tvRemote: boolean},
): void {
  const wasPlaying = useRef(false)
  useEffect(() => {
    if (tvRemote) return
    // The login that follows a closed session has nothing that was pressed, only fields in its place.
    if (!isLetIn) {
      wasPlaying.current = false
      return
    }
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
  }, [isPlaying, isLetIn, tvRemote])
}

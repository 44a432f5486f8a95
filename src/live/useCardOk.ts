import {useEffect} from 'react'
import {listenToHardwareKeys} from '../platform/hardwareKeys'
import {mapWebKeyboardEventToPlayerAction} from '../ui/remoteKeys'
import {useFocusedPress} from '../ui/useFocusedPress'

type CardActions = {onPress: () => void; onLongPress: () => void}

const holdMs = 600

let held: {onPress: () => void; timer: ReturnType<typeof setTimeout>} | undefined

function holdOk({onPress, onLongPress}: CardActions) {
  dropOk()
  const timer = setTimeout(() => {
    held = undefined
    onLongPress()
  }, holdMs)
  held = {onPress, timer}
}

function dropOk() {
  clearTimeout(held?.timer)
  held = undefined
}

/**
 * Gives a card a long press with the remote's OK, which else presses as soon as it goes down. Call `takeOk` when the
 * card gets the focus, after its own handler.
 */
export function useCardOk(actions: CardActions) {
  const {takeOk, leaveOk} = useFocusedPress(() => holdOk(actions))
  return {takeOk, leaveOk}
}

/** Hears OK come up again. The screen that holds the cards needs it once. */
export function useOkRelease(enabled: boolean): void {
  useEffect(() => {
    if (!enabled) return
    const stop = listenToHardwareKeys(
      ({eventType, eventKeyAction}) => {
        if (eventType === 'select' && eventKeyAction === 1 && held) {
          const {onPress} = held
          dropOk()
          onPress()
        }
        return false
      },
      // An arrow that this listener names would move the focus a second time.
      key => (mapWebKeyboardEventToPlayerAction(key) === 'select' ? 'select' : undefined),
    )
    return () => {
      stop()
      dropOk()
    }
  }, [enabled])
}

import {TextInput, TVEventHandler} from 'react-native'
import {isTvDevice} from './device'
import type {HardwareKeys} from './hardwareKeys.types'
import {readUptime} from './readUptime'

// A held key repeats at least this often; a longer silence means that its release got lost.
const HELD_FOR_MS = 700

// Elsewhere than on a television the player's media session takes them, and both would undo each other.
const sessionKeys = /^(playPause|play|pause|stop)$/

export const stopRepeatedPresses: HardwareKeys['stopRepeatedPresses'] = () => {}

export const listenToHardwareKeys: HardwareKeys['listenToHardwareKeys'] = handler => {
  const pressedAt = new Map<string, number>()
  let reportsPresses = false

  const subscription = TVEventHandler?.addListener(event => {
    const {eventType, isHeld} = nameKey(event.eventType)
    if (!isTvDevice() && sessionKeys.test(eventType)) return
    const isRelease = event.eventKeyAction === 1
    // The system reports what is typed too, and a digit would change the channel.
    if (TextInput.State.currentlyFocusedInput()) {
      pressedAt.clear()
      if (isRelease) handler({...event, eventType})
      return
    }
    const now = readUptime()

    if (!isRelease) {
      const isRepeat = now - (pressedAt.get(eventType) ?? -Infinity) < HELD_FOR_MS
      // Of a held key every system tells while it is down.
      reportsPresses ||= !isHeld
      pressedAt.set(eventType, now)
      handler({...event, eventType, isRepeat})
      return
    }
    // Without the build's switch for key presses the system reports releases alone.
    if (!reportsPresses && !pressedAt.has(eventType)) handler({...event, eventType, eventKeyAction: 0})
    pressedAt.delete(eventType)
    handler({...event, eventType})
  })
  return () => subscription?.remove()
}

/** "7" is a digit, and "longUp" is the key "up" held down. */
function nameKey(eventType: string) {
  if (/^\d$/.test(eventType)) return {eventType: `digit${eventType}`, isHeld: false}
  const held = /^long([A-Z])(\w*)$/.exec(eventType)
  return {eventType: held ? held[1].toLowerCase() + held[2] : eventType, isHeld: held !== null}
}

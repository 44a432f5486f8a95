import type {ListenToBackButton} from './backButton.types'
import {isTextField} from './isTextField'

type Listener = Parameters<ListenToBackButton>

let listeners: Listener[] = []
let pressedKey = ''

export const listenToBackButton: ListenToBackButton = (...listener) => {
  if (!listeners.length) {
    window.addEventListener('keydown', onKeyDown, true)
    window.addEventListener('keyup', onKeyUp)
  }
  listeners = [...listeners, listener]
  return () => {
    listeners = listeners.filter(other => other !== listener)
    if (listeners.length) return
    window.removeEventListener('keydown', onKeyDown, true)
    window.removeEventListener('keyup', onKeyUp)
  }
}

function onKeyDown(event: KeyboardEvent) {
  const isEditing = event.key === 'Backspace' && isTextField(event.target)
  const isPlain = !event.ctrlKey && !event.metaKey && !event.altKey && !event.isComposing
  pressedKey = isPlain && !isEditing ? event.key : ''
}

/** Leaving the browser's fullscreen with Escape sends a release without a press: that one closes nothing else. */
function onKeyUp(event: KeyboardEvent) {
  const isPress = pressedKey === event.key
  pressedKey = ''
  if (!isPress) return
  const isUsed = [...listeners].reverse().some(([handler, isBackKey]) => isBackKey(event.key) && handler())
  if (isUsed) event.preventDefault()
}

import {isTextField} from './isTextField'
import type {StopStrayMarks, StopStrayPresses} from './strayPresses.types'

const DOUBLE_PRESS_MS = 500
const SAME_PLACE_PX = 30

export const stopStrayPresses: StopStrayPresses = () => {
  let last: {target: EventTarget | null; at: number; x: number; y: number} | undefined

  const isStray = (event: MouseEvent) => {
    if (!last || !(last.target instanceof Node) || last.target.isConnected) return false
    // A mouse counts its presses at one place; a finger may not.
    const isCounted = event.detail > 1 || (event as PointerEvent).pointerType === 'touch'
    const isSamePlace = Math.hypot(event.clientX - last.x, event.clientY - last.y) < SAME_PLACE_PX
    return isCounted && isSamePlace && event.timeStamp - last.at < DOUBLE_PRESS_MS
  }
  const onClick = (event: MouseEvent) => {
    if (isStray(event)) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = {target: event.target, at: event.timeStamp, x: event.clientX, y: event.clientY}
  }
  window.addEventListener('click', onClick, true)
  return () => window.removeEventListener('click', onClick, true)
}

export const stopStrayMarks: StopStrayMarks = () => {
  let first: EventTarget | null = null
  const onMouseDown = (event: MouseEvent) => {
    if (event.detail < 2) first = event.target
    else if (event.target !== first && !isTextField(event.target)) event.preventDefault()
  }
  window.addEventListener('mousedown', onMouseDown, true)
  return () => window.removeEventListener('mousedown', onMouseDown, true)
}

import type {StopStrayPresses} from './strayPresses.types'

const DOUBLE_PRESS_MS = 500

export const stopStrayPresses: StopStrayPresses = () => {
  let last: {target: EventTarget | null; at: number} = {target: null, at: 0}
  const onClick = (event: MouseEvent) => {
    const isGone = last.target instanceof Node && !last.target.isConnected
    // A mouse counts its clicks at one place; fingers don't always.
    const isAgain = event.detail > 1 || (event as PointerEvent).pointerType === 'touch'
    if (isGone && isAgain && event.timeStamp - last.at < DOUBLE_PRESS_MS) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = {target: event.target, at: event.timeStamp}
  }
  window.addEventListener('click', onClick, true)
  return () => window.removeEventListener('click', onClick, true)
}

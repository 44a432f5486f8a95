import {isTextField} from './isTextField'
import type {StopStrayPresses} from './strayPresses.types'

const DOUBLE_PRESS_MS = 500
const SAME_PLACE_PX = 30

export const stopStrayPresses: StopStrayPresses = () => {
  let first: (Press & {at: number}) | undefined
  let isFinger = false
  let touched: Press | undefined
  let isStray = false

  const isMeant = (event: MouseEvent) => {
    if (!first || event.timeStamp - first.at >= DOUBLE_PRESS_MS || isTextField(event.target)) return true
    if (Math.hypot(event.clientX - first.x, event.clientY - first.y) >= SAME_PLACE_PX) return true
    return isStillThere(first, event)
  }
  const onStart = (event: MouseEvent) => {
    if (event.type === 'pointerdown') {
      isFinger = (event as PointerEvent).pointerType !== 'mouse'
      const {clientX: x, clientY: y} = event
      touched = {control: findControl(document.elementFromPoint(x, y)), x, y}
      isStray = isFinger && !isMeant(event)
    }
    // A mouse counts its presses at one place by itself.
    if (event.type === 'mousedown' && !isFinger) isStray = event.detail > 1 && !isMeant(event)
    // A finger's click comes when its touch has ended, which may have brought a player's buttons to that place.
    if (event.type === 'mousedown' && isFinger && touched) isStray ||= !isStillThere(touched, event)
    if (!isStray) return
    event.stopImmediatePropagation()
    // It would mark a word of the page that the first press opened.
    if (event.type === 'mousedown') event.preventDefault()
  }
  const onClick = (event: MouseEvent) => {
    // Keys and scripts press without a place.
    if (!event.detail) return
    const {timeStamp: at, clientX: x, clientY: y} = event
    if (!isStray) {
      first = {control: findControl(event.target), at, x, y}
      return
    }
    if (first) first.at = at
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const type of ['pointerdown', 'touchstart', 'mousedown'] as const)
    window.addEventListener(type, event => onStart(event as MouseEvent), true)
  window.addEventListener('click', onClick, true)
}

type Press = {control: Element | null; x: number; y: number}

/** Small controls stand close together: the one beside the first is meant, as long as that is still in its place. */
function isStillThere({control, x, y}: Press, {target}: Event) {
  return [target, document.elementFromPoint(x, y)].some(element => findControl(element) === control)
}

/** What is drawn inside a control may change with each press. */
function findControl(target: EventTarget | null) {
  return target instanceof Element ? target.closest('[tabindex], a, button, input') : null
}

import {isTextField} from './isTextField'
import type {StopStrayPresses} from './strayPresses.types'

const DOUBLE_PRESS_MS = 500
/** Who goes on pressing for longer means it, and would find an app that hangs. */
const LONGEST_SERIES_MS = 1500
const SAME_PLACE_PX = 30
/** The mouse's own count of presses bears less. */
const SLIP_PX = 12

export const stopStrayPresses: StopStrayPresses = () => {
  /** The last press that counted; those dropped since then begin the pause anew. */
  let first: (Press & {at: number; restlessAt: number}) | undefined
  let isFinger = false
  let touched: Press | undefined
  let isStray = false

  const isMeant = (event: MouseEvent) => {
    if (!first || isTextField(event.target) || measureSlip(first, event) >= SAME_PLACE_PX) return true
    const {timeStamp: now} = event
    if (now - first.restlessAt >= DOUBLE_PRESS_MS || now - first.at >= LONGEST_SERIES_MS) return true
    return isStillThere(first, event)
  }
  const isAnother = (event: MouseEvent) => {
    const slip = first ? measureSlip(first, event) : 0
    return event.detail > 1 || (slip > 0 && slip < SLIP_PX)
  }
  const onStart = (event: MouseEvent) => {
    if (event.type === 'pointerdown') {
      isFinger = (event as PointerEvent).pointerType !== 'mouse'
      const {clientX: x, clientY: y} = event
      touched = {control: findControl(document.elementFromPoint(x, y)), x, y}
      isStray = isFinger && !isMeant(event)
    }
    // A mouse counts its presses at one place by itself, unless the hand moved a little between them.
    if (event.type === 'mousedown' && !isFinger) isStray = isAnother(event) && !isMeant(event)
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
      first = {control: findControl(event.target), at, restlessAt: at, x, y}
      return
    }
    if (first) first.restlessAt = at
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const type of ['pointerdown', 'touchstart', 'mousedown'] as const)
    window.addEventListener(type, event => onStart(event as MouseEvent), true)
  window.addEventListener('click', onClick, true)
  // Who scrolls between two presses means the next row at the same place. A touch that scrolls is cancelled.
  const forget = () => {
    first = undefined
  }
  for (const type of ['wheel', 'pointercancel'])
    window.addEventListener(type, forget, {capture: true, passive: true})
}

type Press = {control: Element | null; x: number; y: number}

const measureSlip = ({x, y}: Press, {clientX, clientY}: MouseEvent) => Math.hypot(clientX - x, clientY - y)

/** Small controls stand close together: the one beside the first is meant, as long as that is still in its place. */
function isStillThere({control, x, y}: Press, {target}: Event) {
  return [target, document.elementFromPoint(x, y)].some(element => findControl(element) === control)
}

/** What is drawn inside a control may change with each press. */
function findControl(target: EventTarget | null) {
  return target instanceof Element ? target.closest('[tabindex], a, button, input') : null
}

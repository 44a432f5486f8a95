import {isTextField} from './isTextField'
import type {RestMovedControls} from './movedControls.types'

const REST_MS = 500

type Places = ReadonlyMap<Element, DOMRect>

export const restMovedControls: RestMovedControls = rows => {
  const list = rows as Element
  const resting = new Map<Element, number>()
  let shown: Places = new Map()
  let hasMovedByItself = false
  let frame = 0

  const rest = (control: Element) => {
    const {style} = control as HTMLElement
    clearTimeout(resting.get(control))
    style.setProperty('pointer-events', 'none', 'important')
    const wake = () => {
      style.removeProperty('pointer-events')
      resting.delete(control)
    }
    resting.set(control, window.setTimeout(wake, REST_MS))
  }
  const compare = () => {
    cancelAnimationFrame(frame)
    frame = 0
    const now = readPlaces(list)
    if (hasMovedByItself) for (const control of listMoved(shown, now)) rest(control)
    shown = now
    hasMovedByItself = false
  }
  const compareSoon = () => {
    frame ||= requestAnimationFrame(compare)
  }
  const observer = new MutationObserver(() => {
    hasMovedByItself ||= !isByHand(shown)
    compareSoon()
  })
  const onScroll = () => {
    hasMovedByItself = false
    compareSoon()
  }
  const onClick = (event: MouseEvent) => {
    // It may come between a change and its first picture.
    if (frame) compare()
    const pressed = event.target as Element
    // The focus has moved along.
    const isKey = !event.detail && pressed.matches(':focus')
    if (isKey || ![...resting.keys()].some(control => control.contains(pressed))) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  compareSoon()
  // A line that comes above the list moves it, too.
  observer.observe(document.body, {subtree: true, childList: true, characterData: true, attributes: true})
  window.addEventListener('click', onClick, true)
  for (const type of ['scroll', 'resize']) window.addEventListener(type, onScroll, true)
  return () => {
    cancelAnimationFrame(frame)
    observer.disconnect()
    window.removeEventListener('click', onClick, true)
    for (const type of ['scroll', 'resize']) window.removeEventListener(type, onScroll, true)
  }
}

/** What a press or a key changes at once, such as the page of a list, was meant, unless its own row went with it. */
function isByHand(shown: Places) {
  const {event} = window
  if (!(event instanceof UIEvent)) return false
  const pressed = event.target as Node
  return pressed.isConnected || ![...shown.keys()].some(control => control.contains(pressed))
}

function readPlaces(list: Element): Places {
  const controls = [...list.querySelectorAll('[tabindex], a, button, input')]
  const places = controls.map(control => [control, control.getBoundingClientRect()] as const)
  // Zoomed by fingers, a window may count only what it shows of the page.
  const end = Math.max(innerHeight, document.documentElement.clientHeight)
  // A hand reaches only what is in sight. Each is compared with all others: hundreds would hold the page up.
  return new Map(places.filter(([, {width, top, bottom}]) => width > 0 && bottom > 0 && top < end))
}

/** Those that a hand would reach now where it aims at another one's middle, and wouldn't have reached before. */
function listMoved(before: Places, now: Places) {
  const others = [...before]
  const moved = [...now].filter(([control, place]) => {
    const former = before.get(control)
    return others.some(
      ([other, its]) =>
        !isSameRow(other, control) && isInMiddle(place, its) && !(former && isInMiddle(former, its)),
    )
  })
  return moved.map(([control]) => control).filter(control => !isTextField(control))
}

/** A row may be a control itself, with others inside. */
const isSameRow = (one: Element, other: Element) => one.contains(other) || other.contains(one)

const isInMiddle = ({left, right, top, bottom}: DOMRect, of: DOMRect) =>
  right > of.left + of.width / 4 &&
  left < of.right - of.width / 4 &&
  bottom > of.top + of.height / 4 &&
  top < of.bottom - of.height / 4

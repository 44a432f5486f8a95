import type {OpenerFocus} from './openerFocus.types'
import {collectWebTvFocusables, findNearest} from './tvFocus.web'

type Pressed = {label: string | null; place: DOMRect}

let pressed: Pressed | undefined

export const notePresses: OpenerFocus['notePresses'] = () => {
  const note = (event: Event) => {
    if (event instanceof KeyboardEvent && event.key !== 'Enter' && event.key !== ' ') return
    // A finger leaves no focus behind.
    const isTouch = event instanceof PointerEvent && event.pointerType === 'touch'
    const control =
      !isTouch && event.target instanceof Element && event.target.closest('[tabindex], button, input')
    pressed = control ? {label: readLabel(control), place: control.getBoundingClientRect()} : undefined
  }
  // A control may be gone once its press has been answered.
  window.addEventListener('pointerdown', note, true)
  window.addEventListener('keydown', note, true)
  return () => {
    window.removeEventListener('pointerdown', note, true)
    window.removeEventListener('keydown', note, true)
  }
}

export const returnFocusToPressed: OpenerFocus['returnFocusToPressed'] = () => {
  const opener = pressed
  if (!opener) return () => {}
  const delaysMs = [0, 150, 500]
  const timers = delaysMs.map((delayMs, at) =>
    setTimeout(() => {
      // Cards that fade in can't be seen at first.
      const isLast = at === delaysMs.length - 1
      if (focusOpener(opener, isLast)) for (const timer of timers) clearTimeout(timer)
    }, delayMs),
  )
  return () => {
    for (const timer of timers) clearTimeout(timer)
  }
}

function focusOpener({label, place}: Pressed, isLast: boolean) {
  const controls = collectWebTvFocusables() as HTMLElement[]
  const same = controls.filter(control => label && readLabel(control) === label)
  if (!same.length && !isLast) return false
  const control = findNearest(same.length ? same : controls, place)
  control?.focus()
  return document.activeElement === control
}

const readLabel = (control: Element) => control.getAttribute('aria-label') || control.textContent

import type {OpenerFocus} from './openerFocus.types'
import {collectWebTvFocusables, findNearest} from './tvFocus.web'

type Pressed = {label: string | null; place: DOMRect}

const OPEN_MODAL = '[aria-modal="true"]'

/** What lies over the page, such as its search, may be gone with all its controls once the player is left. */
let pressed: {onPage?: Pressed; inModal?: Pressed} = {}

export const notePresses: OpenerFocus['notePresses'] = () => {
  const note = (event: Event) => {
    if (event instanceof KeyboardEvent && event.key !== 'Enter' && event.key !== ' ') return
    // A finger leaves no focus behind.
    if (event instanceof PointerEvent && event.pointerType === 'touch') pressed = {}
    else if (event.target instanceof Element) {
      const control = event.target.closest('[tabindex], button, input')
      if (!control) return
      const press = {label: readLabel(control), place: control.getBoundingClientRect()}
      pressed = control.closest(OPEN_MODAL) ? {...pressed, inModal: press} : {onPage: press}
    }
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
  const {onPage, inModal} = pressed
  const delaysMs = [0, 150, 500]
  const timers = delaysMs.map((delayMs, at) =>
    setTimeout(() => {
      const isModalOpen = document.querySelector(OPEN_MODAL) !== null
      // A title's page comes back a moment after the player has gone.
      if (inModal && !isModalOpen && at === 0) return
      const opener = isModalOpen ? (inModal ?? onPage) : onPage
      // Cards that fade in can't be seen at first.
      const isLast = at === delaysMs.length - 1
      if (opener && focusOpener(opener, isLast)) for (const timer of timers) clearTimeout(timer)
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
  // The home's search is gone with the home: the section goes on, not the bar.
  const rest = controls.filter(control => !control.closest('[role="banner"], [role="navigation"]'))
  const control = findNearest(same.length ? same : rest, place)
  control?.focus()
  return document.activeElement === control
}

const readLabel = (control: Element) => control.getAttribute('aria-label') || control.textContent

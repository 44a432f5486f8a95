import {readUptime} from '../platform/readUptime'

/**
 * Who presses OK twice means the first control. The second press must not reach what the first one brought under the
 * focus, such as the player's next channel. Only focus that moves by itself tells of a new page: who steers sees
 * where it goes.
 */
const PAGE_STANDS_MS = 500
/** What moves the focus later than this has another reason. */
const PAGE_FOLLOWS_MS = 5000
/** Who goes on pressing for longer means it, and would find a television that hangs. */
const LONGEST_SERIES_MS = 1500

const never = Number.NEGATIVE_INFINITY

let pressed: {control?: string; at: number} = {at: never}
let changedAt = never
/** The change, or the last press that came too early after it. */
let restlessAt = never

/** An OK that counts, and the control that it was meant for. */
export function notePress(control?: string): void {
  pressed = {control, at: readUptime()}
  changedAt = never
}

/** Any other key, or an OK that left its page as it was. */
export function noteSteering(): void {
  pressed = {at: never}
  changedAt = never
}

/** Without a control: the one that had the focus lost it or is gone. */
export function noteFocus(control?: string): void {
  if (isWithin(PAGE_FOLLOWS_MS, pressed.at))
    changedAt = restlessAt = control && control === pressed.control ? never : readUptime()
}

/** Asked by each press. One that came too early begins the wait anew, or the third of a quick series would count. */
export function isPageNew(): boolean {
  const isNew = isWithin(LONGEST_SERIES_MS, changedAt) && isWithin(PAGE_STANDS_MS, restlessAt)
  if (isNew) restlessAt = readUptime()
  return isNew
}

const isWithin = (milliseconds: number, start: number) => readUptime() - start < milliseconds

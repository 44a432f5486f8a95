import type {BackSteps} from './backSteps.types'

/** What a press opens in place of what it closed comes a moment later, and takes over its entry. */
const REST_MS = 300
/** To a browser these are no presses. */
const SILENT_KEYS = ['Alt', 'AltGraph', 'CapsLock', 'Control', 'Escape', 'Meta', 'Shift']

type Step = {close: () => void}

let steps: Step[] = []
/** Where the page stands in the browser's history: 0 is the page itself, each step has one entry above it. */
let entry = 0
/** The entry that our own way back leads to. Until it is reached, another way would lead too far. */
let target: number | null = null
/** Comes once the target is reached. */
let nextAddress: string | null = null
/** Since the viewer last went back or forward. Browsers skip entries that come without a press, and what lies below them. */
let hasPressed = false
let isLeaving = false
let rest: ReturnType<typeof setTimeout> | undefined

export const startBackSteps: BackSteps['startBackSteps'] = () => {
  entry = readEntry()
  // Before those who ask for the page's address.
  window.addEventListener('popstate', onMove, true)
  window.addEventListener('pointerup', onPress, true)
  window.addEventListener('keydown', onPress, true)
  window.addEventListener('beforeunload', waitNoLonger)
  return () => {
    waitNoLonger()
    window.removeEventListener('popstate', onMove, true)
    window.removeEventListener('pointerup', onPress, true)
    window.removeEventListener('keydown', onPress, true)
    window.removeEventListener('beforeunload', waitNoLonger)
  }
}

/** A way back of our own would end a reload, or the way to another page. */
const waitNoLonger = () => clearTimeout(rest)

export const addBackStep: BackSteps['addBackStep'] = close => {
  const step = {close}
  steps = [...steps, step]
  settle()
  return () => {
    steps = steps.filter(other => other !== step)
    settle()
  }
}

export const pushAddress: BackSteps['pushAddress'] = path => {
  if (target === null) window.history.pushState('', '', path)
  else nextAddress = path
}

export const leavePage: BackSteps['leavePage'] = () => {
  isLeaving = true
  settle()
}

function onPress(event: Event) {
  if (event instanceof KeyboardEvent && SILENT_KEYS.includes(event.key)) return
  hasPressed = true
  settle()
}

function onMove() {
  const reached = readEntry()
  if (target !== null && reached > target) return
  const back = (target ?? entry) - reached
  target = null
  entry = reached
  if (back !== 0) hasPressed = false
  if (back > 0) {
    if (back > steps.length) isLeaving = true
    for (const {close} of steps.slice(-back).reverse()) close()
  }
  if (nextAddress !== null) pushAddress(nextAddress)
  nextAddress = null
  settle()
}

/** Brings the history in step with what is open. */
function settle() {
  clearTimeout(rest)
  if (target !== null) return
  entry = readEntry()
  if (isLeaving) {
    if (entry > 0) return goTo(0)
    isLeaving = false
    hasPressed = false
    return window.history.back()
  }
  while (hasPressed && entry < steps.length) window.history.pushState(`step:${++entry}`, '')
  if (entry > steps.length) rest = setTimeout(closeGap, REST_MS)
}

/** Meanwhile the page may have gone on to another of its addresses, which lies above all entries. */
function closeGap() {
  entry = readEntry()
  if (entry > steps.length) goTo(steps.length)
}

function goTo(next: number) {
  target = next
  window.history.go(next - entry)
}

function readEntry() {
  return Number(/^step:(\d+)$/.exec(String(window.history.state))?.[1] ?? 0)
}

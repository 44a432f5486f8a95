import {getNextFocus} from '@bbc/tv-lrud-spatial'
import {isTextField} from './isTextField'
import {readUptime} from './readUptime'
import type {NextFocusTargets, TvFocus, TvFocusDirection} from './tvFocus.types'

const FOCUSABLE_SELECTOR = '[tabindex], a[href], button, input, textarea, select'
const OPEN_MODAL = '[aria-modal="true"]'
const SIDE_MENU = '[role="navigation"]'
const IGNORED_CLASS = 'lrud-ignore'
const CARDS_FOLLOW_MS = 150
const LISTS_REST_MS = 600
const SCROLL_MARGIN = 72
// Key codes, which is how the library names directions.
const arrowCodes = {up: 38, down: 40, left: 37, right: 39}
const nextFocusNames = {
  up: 'nextFocusUp',
  down: 'nextFocusDown',
  left: 'nextFocusLeft',
  right: 'nextFocusRight',
} as const

const nextFocus = new WeakMap<object, NextFocusTargets>()
let lastPlace: DOMRect | undefined
/** Of the page and of each modal: who closes one goes on where it was opened. */
const lastPlaces = new WeakMap<Element, DOMRect>()
let movedAt = 0
let scrolledTo: HTMLElement | undefined
let rest: ReturnType<typeof setTimeout> | undefined

export const requestTvFocus: TvFocus['requestTvFocus'] = host => {
  if (!(host instanceof HTMLElement) || !host.isConnected) return false
  const target = isFocusable(host)
    ? host
    : [...host.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].find(isFocusable)
  return !!target && getScope().contains(target) && focusElement(target)
}

export const moveWebTvSpatialFocus: TvFocus['moveWebTvSpatialFocus'] = direction => {
  const scope = getScope()
  const current = document.activeElement
  if (!(current instanceof HTMLElement) || current === document.body || !scope.contains(current)) {
    return primeWebTvFocus()
  }

  const wired = nextFocus.get(current)?.[nextFocusNames[direction]]
  if (wired instanceof HTMLElement && wired !== current && requestTvFocus(wired)) return true
  // A side menu's end is no way into the page next to it.
  const isVertical = direction === 'up' || direction === 'down'
  const menu = isVertical ? current.closest<HTMLElement>(SIDE_MENU) : null
  const focusNext = () => {
    const next = findNeighbour(current, direction, menu ?? scope)
    return !!next && focusElement(next)
  }
  if (focusNext()) return true
  const list = isVertical ? findScrolledList(current, direction) : undefined
  if (!list) return false
  // What stands past the last control can be read too, window by window. Rails that are just being drawn have none yet.
  setTimeout(() => {
    if (document.activeElement !== current || focusNext()) return
    scrolledTo = undefined
    const distance = 0.8 * list.clientHeight
    list.scrollBy({top: direction === 'up' ? -distance : distance, behavior: 'smooth'})
  }, CARDS_FOLLOW_MS)
  return true
}

export const primeWebTvFocus: TvFocus['primeWebTvFocus'] = part => {
  const scope = getScope()
  const current = document.activeElement
  if (current && current !== document.body && scope.contains(current) && isReachable(current)) return false
  const all = collectFocusables(scope).filter(element => !isCovered(element))
  const near = part instanceof HTMLElement ? all.filter(element => part.contains(element)) : []
  const reachable = near.length > 0 ? near : all
  const place = lastPlaces.get(scope) ?? lastPlace
  const nearest = place ? findNearest(reachable, place) : reachable[0]
  return !!nearest && focusElement(nearest)
}

export const activateWebTvFocusedControl: TvFocus['activateWebTvFocusedControl'] = (
  target = document.activeElement,
) => {
  if (!(target instanceof HTMLElement) || target === document.body || !isFocusable(target)) return false
  target.click()
  return true
}

export const collectWebTvFocusables: TvFocus['collectWebTvFocusables'] = () => collectFocusables(getScope())

/** Nothing is remembered: the page is asked at each move. */
export const invalidateWebTvFocusCache: TvFocus['invalidateWebTvFocusCache'] = () => {}

export const setWebNextFocus: TvFocus['setWebNextFocus'] = (host, targets) => {
  if (host instanceof HTMLElement) nextFocus.set(host, targets)
}

export const scrollWebFocusHostIntoView: TvFocus['scrollWebFocusHostIntoView'] = host => {
  // A favourite that goes takes its card along, whose place is nowhere then.
  if (!(host instanceof HTMLElement) || !host.isConnected) return
  scrolledTo = host
  // Also of a control that got the focus without an arrow, such as a dialog's opener.
  notePlace(host)
  // Held arrows outrun a smooth scroll.
  const isHurried = readUptime() - movedAt < 250
  scrollLists(host, isHurried ? 'auto' : 'smooth')
}

/**
 * Each list by itself: in televisions' browsers, up to Chromium 119 at least, the page's smooth scroll to a card would
 * end at once when the card's rail scrolls to a place of its own.
 */
function scrollLists(host: HTMLElement, behavior: ScrollBehavior) {
  const lists: [list: HTMLElement, scrollLeft: number, scrollTop: number][] = []
  for (let list = host.parentElement; list; list = list.parentElement) {
    lists.push([list, list.scrollLeft, list.scrollTop])
  }
  host.scrollIntoView({block: 'nearest', inline: 'nearest'})
  const place = host.getBoundingClientRect()
  for (const [list, scrollLeft, scrollTop] of lists) {
    const {scrollLeft: left, scrollTop: top} = list
    if (left === scrollLeft && top === scrollTop) continue
    // They know the margin only within the card's rail, and that of 2020 not at all.
    const frame = list.getBoundingClientRect()
    const sides = [place.top - frame.top, frame.bottom - place.bottom]
    const [ahead, behind] = top > scrollTop ? sides.reverse() : sides
    const missing = Math.max(0, Math.min(SCROLL_MARGIN - ahead, behind))
    if (behavior === 'smooth') Object.assign(list, {scrollLeft, scrollTop})
    // React Native Web puts a `scrollTo` of its own in the place of the browser's.
    list.scroll({left, top: top + Math.sign(top - scrollTop) * missing, behavior})
  }
}

export const scrollWebFocusEventTargetIntoView: TvFocus['scrollWebFocusEventTargetIntoView'] = event =>
  scrollWebFocusHostIntoView((event as {target?: unknown} | null)?.target)

export const webTabIndexWhenTv: TvFocus['webTabIndexWhenTv'] = (tvRemote, {enabled = true} = {}) =>
  tvRemote ? {tabIndex: enabled ? 0 : -1} : {}

export const webTvFocusScopeProps: TvFocus['webTvFocusScopeProps'] = (scope, {inert = false} = {}) => ({
  dataSet: {tvFocusScope: scope},
  inert: inert || undefined,
})

/** An open modal keeps the focus, also before it has faded in: a quick arrow would press on beneath it. */
function getScope(): HTMLElement {
  const modals = document.querySelectorAll<HTMLElement>(OPEN_MODAL)
  return [...modals].reverse().find(modal => isVisible(modal, {opacityProperty: false})) ?? document.body
}

function focusElement(element: HTMLElement) {
  addScrollMargin()
  scrolledTo = undefined
  element.focus({preventScroll: true})
  if (document.activeElement !== element) return false
  // A control may have scrolled when it got the focus, and its list after it, with a place of its own in mind.
  if (scrolledTo !== element) scrollWebFocusHostIntoView(element)
  movedAt = readUptime()
  notePlace(element)
  clearTimeout(rest)
  rest = setTimeout(() => returnIntoView(element), LISTS_REST_MS)
  return true
}

/**
 * Browsers may end a former smooth scroll after quick arrows, or drop one: the focused card would be out of sight. A slow
 * television may still be on its way to it, though, so it has to stand still for some frames.
 */
function returnIntoView(element: HTMLElement, former?: DOMRect, framesAtRest = 0) {
  if (document.activeElement !== element || scrolledTo !== element) return
  const place = element.getBoundingClientRect()
  const isAtRest = place.left === former?.left && place.top === former.top
  if (!isAtRest || framesAtRest < 5) {
    requestAnimationFrame(() => returnIntoView(element, place, isAtRest ? framesAtRest + 1 : 0))
    return
  }
  for (let list = element.parentElement; list; list = list.parentElement) {
    const {overflowX, overflowY} = getComputedStyle(list)
    const frame = list.getBoundingClientRect()
    const isOutAcross = place.left < frame.left || place.right > frame.right
    const isOutAlong = place.top < frame.top || place.bottom > frame.bottom
    if ((isOutAcross && /auto|scroll/.test(overflowX)) || (isOutAlong && /auto|scroll/.test(overflowY)))
      return scrollWebFocusHostIntoView(element)
  }
}

function notePlace(element: HTMLElement) {
  lastPlace = element.getBoundingClientRect()
  lastPlaces.set(element.closest(OPEN_MODAL) ?? document.body, lastPlace)
}

function collectFocusables(scope: HTMLElement) {
  return [...scope.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].filter(isReachable)
}

/** The library knows neither hidden parts nor what lies on top, so these carry its mark while it looks. */
function findNeighbour(current: HTMLElement, direction: TvFocusDirection, scope: HTMLElement) {
  // The mark covers all that an element holds, and a list that takes no focus holds cards that do.
  const others = [...scope.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].filter(
    element => element !== current && element.tabIndex >= 0,
  )
  const isSideways = direction === 'left' || direction === 'right'
  // What a list has scrolled away lies behind the bar above it, which would seem nearer.
  const list = isSideways ? undefined : findScrolledList(current, direction)
  if (list) finishScroll(current, direction, list)
  const reachable = others.filter(element => isReachable(element) && isBeside(element, current, direction))
  const ignored = others.filter(element => !reachable.includes(element))
  for (const element of ignored) element.classList.add(IGNORED_CLASS)
  try {
    for (let part = list && scope.contains(list) ? list : scope; ; ) {
      const next = getNextFocus(current, arrowCodes[direction], part)
      if (!next && part === scope) return next
      if (!next) part = scope
      else if (!isCovered(next)) {
        const near = reachable.filter(element => part.contains(element))
        const found = findPassedOver(current, next, direction, near) ?? next
        return !isSideways && isTextField(current) ? findRowStart(current, found, direction, near) : found
      } else {
        next.classList.add(IGNORED_CLASS)
        ignored.push(next)
      }
    }
  } finally {
    for (const element of ignored) element.classList.remove(IGNORED_CLASS)
  }
}

/**
 * While a slow television still scrolls to a control, that lies behind the bar, whose buttons would seem the next. What
 * lies on the other side was left there to read on.
 */
function finishScroll(element: HTMLElement, direction: TvFocusDirection, list: HTMLElement) {
  const place = element.getBoundingClientRect()
  const frame = list.getBoundingClientRect()
  const isOnItsWay = direction === 'up' ? place.top < frame.top : place.bottom > frame.bottom
  if (isOnItsWay) element.scrollIntoView({block: 'nearest', inline: 'nearest'})
}

/** The list around an element, if it goes on out of sight in that direction. */
function findScrolledList(element: HTMLElement, direction: TvFocusDirection) {
  for (let list = element.parentElement; list; list = list.parentElement) {
    const hidden =
      direction === 'up' ? list.scrollTop : list.scrollHeight - list.clientHeight - list.scrollTop
    if (hidden > 1 && /auto|scroll/.test(getComputedStyle(list).overflowY)) return list
  }
}

/**
 * Only a part of the page that reaches past the control, on the arrow's side, is entered: what a list has scrolled away
 * lies behind the menu or the bar next to it. Sideways it must lie beside the control, too: at the end of a row the
 * focus stays. Nor is the page's end a way into a side menu.
 */
function isBeside(element: HTMLElement, current: HTMLElement, direction: TvFocusDirection) {
  let part = element
  while (part.parentElement && !part.parentElement.contains(current)) part = part.parentElement
  const from = measureAlong(current, direction)
  const to = measureAlong(part, direction)
  const isOnSide = to.far > from.far
  const isSideways = direction === 'left' || direction === 'right'
  if (!isSideways) return isOnSide && element.closest(SIDE_MENU) === current.closest(SIDE_MENU)
  return isOnSide && to.start < from.end && to.end > from.start
}

/**
 * The library measures from the middle of a control's edge. Under a wide one that may be nearer to the next row but
 * one than to a small button at the start of the next.
 */
function findPassedOver(
  current: HTMLElement,
  next: HTMLElement,
  direction: TvFocusDirection,
  elements: HTMLElement[],
) {
  const from = measureAlong(current, direction)
  const to = measureAlong(next, direction)
  return elements
    .map(element => ({element, ...measureAlong(element, direction)}))
    .filter(
      ({near, far, start, end}) =>
        near >= from.far - 1 && far <= to.near + 1 && start < from.end && end > from.start,
    )
    .sort((a, b) => a.near - b.near || Math.abs(a.middle - from.middle) - Math.abs(b.middle - from.middle))
    .find(({element}) => !isCovered(element))?.element
}

/** What was typed leads to the first result, not to the one under the middle of a wide field. */
function findRowStart(
  field: HTMLElement,
  found: HTMLElement,
  direction: TvFocusDirection,
  elements: HTMLElement[],
) {
  const from = measureAlong(field, direction)
  const row = measureAlong(found, direction)
  return (
    elements
      .map(element => ({element, ...measureAlong(element, direction)}))
      .filter(({near, start, end}) => Math.abs(near - row.near) < 8 && start < from.end && end > from.start)
      .sort((a, b) => a.start - b.start)
      .find(({element}) => !isCovered(element))?.element ?? found
  )
}

/** An element's place as one sees it who looks in a direction: how far it lies, and from where to where across. */
function measureAlong(element: HTMLElement, direction: TvFocusDirection) {
  const {left, right, top, bottom} = element.getBoundingClientRect()
  const isVertical = direction === 'up' || direction === 'down'
  const [start, end] = isVertical ? [left, right] : [top, bottom]
  const [low, high] = isVertical ? [top, bottom] : [left, right]
  const isForward = direction === 'down' || direction === 'right'
  return {near: isForward ? low : -high, far: isForward ? high : -low, start, end, middle: (start + end) / 2}
}

function isReachable(element: Element) {
  return isFocusable(element) && isVisible(element)
}

function isFocusable(element: Element) {
  return (
    (element as HTMLElement).tabIndex >= 0 &&
    !element.matches('[disabled], [aria-disabled="true"]') &&
    !element.closest('[inert], [aria-hidden="true"]')
  )
}

function isVisible(element: Element, {opacityProperty = true} = {}) {
  const {width, height} = element.getBoundingClientRect()
  if (!width || !height) return false
  // Up to Chromium 120 its options have only these names, and up to 104 there is no such test.
  return (
    element.checkVisibility?.({checkOpacity: opacityProperty, checkVisibilityCSS: true}) ??
    (getComputedStyle(element).visibility === 'visible' &&
      !(opacityProperty && element.closest('[style*="opacity: 0;"]')))
  )
}

/** A page that fills the window hides what is beneath it, even where its author didn't make that inert. */
function isCovered(element: Element) {
  const {left, top, width, height} = element.getBoundingClientRect()
  let cover = document.elementFromPoint(left + width / 2, top + height / 2)
  if (!cover || element.contains(cover)) return false
  while (cover && !cover.contains(element)) {
    const {width: coverWidth, height: coverHeight} = cover.getBoundingClientRect()
    if (coverWidth >= innerWidth && coverHeight >= innerHeight) return true
    cover = cover.parentElement
  }
  return false
}

export function findNearest(elements: HTMLElement[], place: DOMRect) {
  const measure = (element: HTMLElement) => {
    const {left, top} = element.getBoundingClientRect()
    return Math.hypot(left - place.left, top - place.top)
  }
  return elements
    .map(element => ({element, distance: measure(element)}))
    .sort((a, b) => a.distance - b.distance)[0]?.element
}

let hasScrollMargin = false

/** What comes next should show at the edge of a list before the focus gets there. */
function addScrollMargin() {
  if (hasScrollMargin) return
  hasScrollMargin = true
  const style = document.createElement('style')
  style.textContent = `:focus{scroll-margin:${SCROLL_MARGIN}px}`
  document.head.append(style)
}

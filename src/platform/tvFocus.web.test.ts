/** @jest-environment jsdom */

import type {TvFocusDirection} from './tvFocus.types'
import {moveWebTvSpatialFocus} from './tvFocus.web'

/** Left, top, width, height: there is no layout here. */
const places: Record<string, [number, number, number, number]> = {
  menu: [0, 0, 540, 1080],
  topTab: [58, 20, 421, 66],
  tab: [58, 213, 421, 66],
  page: [540, 0, 1380, 1080],
  farBehind: [-225, 200, 375, 211],
  behind: [160, 200, 375, 211],
  card: [550, 200, 375, 211],
  lowerCard: [550, 500, 375, 211],
}

beforeEach(() => {
  document.elementFromPoint = () => null
  Reflect.deleteProperty(HTMLElement.prototype, 'checkVisibility')
  HTMLElement.prototype.getBoundingClientRect = function () {
    const [left, top, width, height] = places[this.id] ?? [0, 0, 1920, 1080]
    return {left, top, width, height, right: left + width, bottom: top + height, x: left, y: top} as DOMRect
  }
  HTMLElement.prototype.scrollIntoView = () => {}
})

test.each<[string, TvFocusDirection, string]>([
  ['tab', 'left', 'tab'],
  ['tab', 'right', 'card'],
  ['tab', 'down', 'tab'],
  ['card', 'left', 'behind'],
  ['card', 'down', 'lowerCard'],
  ['card', 'up', 'card'],
])('from %s the arrow %s leads to %s', (from, direction, to) => {
  document.body.innerHTML = `<div role="navigation" id="menu"><button id="topTab"></button><button id="tab"></button></div>
    <main id="page"><button id="farBehind"></button><button id="behind"></button><button id="card"></button>
      <button id="lowerCard"></button></main>`
  document.getElementById(from)?.focus()
  moveWebTvSpatialFocus(direction)
  expect(document.activeElement?.id).toBe(to)
})

test.each<[string, TvFocusDirection, string]>([
  ['a bar at the bottom', 'down', 'bottomBar'],
  ['a bar at the top', 'up', 'topBar'],
])('%s keeps the focus: what lies past it has only been scrolled away', (_, direction, bar) => {
  document.body.innerHTML = `<div id="topBar"><button id="topTab"></button></div>
    <main id="shown"><button id="above"></button><button id="inView"></button><button id="below"></button></main>
    <div id="bottomBar"><button id="bottomTab"></button></div>`
  Object.assign(places, {topBar: [0, 0, 1920, 90], topTab: [140, 20, 90, 40], shown: [0, 90, 1920, 900]})
  Object.assign(places, {
    above: [140, -400, 260, 300],
    inView: [140, 300, 260, 300],
    below: [140, 1100, 260, 300],
  })
  Object.assign(places, {bottomBar: [0, 990, 1920, 90], bottomTab: [140, 1010, 90, 40]})
  const tab = document.querySelector<HTMLElement>(`#${bar} button`)!
  tab.focus()
  moveWebTvSpatialFocus(direction)
  expect(document.activeElement).toBe(tab)
  moveWebTvSpatialFocus(direction === 'down' ? 'up' : 'down')
  expect(document.activeElement?.id).toBe('inView')
})

test('an arrow that comes before the list has scrolled to its control leads to the bar above, not past it', () => {
  document.body.innerHTML = `<button id="tab"></button><button id="bar"></button>
    <main id="list" style="overflow-y: auto"><button id="field"></button></main>`
  Object.assign(places, {tab: [1130, 20, 130, 40], bar: [140, 100, 1640, 60], list: [140, 160, 1640, 900]})
  places.field = [1130, 120, 330, 70]
  HTMLElement.prototype.scrollIntoView = function (options) {
    if ((options as ScrollIntoViewOptions).behavior !== 'smooth')
      places[this.id][1] = Math.max(places[this.id][1], 232)
  }
  document.getElementById('list')!.scrollTop = 300
  document.getElementById('field')?.focus()
  moveWebTvSpatialFocus('up')
  expect(document.activeElement?.id).toBe('bar')
})

test('whoever has read on past the last control goes further down, not back to it', () => {
  document.body.innerHTML = `<main id="list" style="overflow-y: auto"><button id="last"></button></main>`
  Object.assign(places, {list: [140, 160, 1640, 900], last: [140, -500, 1640, 60]})
  Object.defineProperties(document.getElementById('list'), {
    scrollHeight: {value: 3000},
    clientHeight: {value: 900},
  })
  document.getElementById('last')?.focus()
  const scrollBack = jest.spyOn(HTMLElement.prototype, 'scrollIntoView')
  const scrollOn = jest.fn()
  HTMLElement.prototype.scrollBy = scrollOn
  jest.useFakeTimers()
  moveWebTvSpatialFocus('down')
  jest.runAllTimers()
  expect(scrollBack).not.toHaveBeenCalled()
  expect(scrollOn).toHaveBeenCalledWith(expect.objectContaining({top: 720}))

  // A rail whose cards are still being drawn is no text to read.
  scrollOn.mockClear()
  moveWebTvSpatialFocus('down')
  document.getElementById('list')?.insertAdjacentHTML('beforeend', '<button id="late"></button>')
  places.late = [140, 700, 260, 300]
  jest.runAllTimers()
  expect(document.activeElement?.id).toBe('late')
  expect(scrollOn).not.toHaveBeenCalled()
  jest.useRealTimers()
})

test('an arrow steers nothing beneath a page that is still fading in', () => {
  document.body.innerHTML = `<main id="page"><button id="card"></button><button id="lowerCard"></button></main>
    <div aria-modal="true" id="opening"><button></button></div>`
  HTMLElement.prototype.checkVisibility = function (options) {
    return !options?.checkOpacity || !this.closest('#opening')
  }
  document.getElementById('card')?.focus()
  moveWebTvSpatialFocus('down')
  expect(document.activeElement?.id).toBe('card')
})

test('each list scrolls to a card by itself, the page with room for the next row', () => {
  document.body.innerHTML = `<button id="bar"></button>
    <main id="list"><div id="rail"><button id="lowCard"></button></div></main>`
  Object.assign(places, {bar: [140, 20, 90, 40], list: [0, 90, 1920, 900], rail: [0, 690, 1920, 300]})
  places.lowCard = [140, 690, 260, 300]
  const list = document.getElementById('list')!
  const rail = document.getElementById('rail')!
  HTMLElement.prototype.scrollIntoView = () => {
    list.scrollTop = 300
    rail.scrollLeft = 50
  }
  const scrolls: unknown[] = []
  HTMLElement.prototype.scroll = function (this: HTMLElement, options?: unknown) {
    scrolls.push([this.id, this.scrollLeft, this.scrollTop, options])
  } as typeof list.scroll
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 1000)
  document.getElementById('bar')?.focus()
  moveWebTvSpatialFocus('down')
  expect(scrolls).toEqual([
    ['rail', 0, 0, {left: 50, top: 0, behavior: 'smooth'}],
    ['list', 0, 0, {left: 0, top: 372, behavior: 'smooth'}],
  ])
})

test.each([
  ['lacks the test of what shows', undefined],
  [
    'knows its options by their old names',
    function (this: Element, options?: CheckVisibilityOptions) {
      return !options?.checkVisibilityCSS || getComputedStyle(this).visibility === 'visible'
    },
  ],
])('the focus stays out of a hidden page in a browser that %s', (_, checkVisibility) => {
  document.body.innerHTML = `<main style="visibility: hidden"><button id="card"></button></main>
    <button id="lowerCard"></button>`
  Object.assign(HTMLElement.prototype, {checkVisibility})
  document.getElementById('lowerCard')?.focus()
  moveWebTvSpatialFocus('up')
  expect(document.activeElement?.id).toBe('lowerCard')
  if (checkVisibility) return
  document.querySelector('main')?.setAttribute('style', 'opacity: 0;')
  moveWebTvSpatialFocus('up')
  expect(document.activeElement?.id).toBe('lowerCard')
})

test.each([
  ['its rail', 'first', {first: [-237, 500, 262, 300]}],
  ['the page', 'first', {first: [13, 1000, 262, 300]}],
])('a card that a former scroll leaves out of %s comes back into view', (_, id, moved) => {
  jest.useFakeTimers()
  document.body.innerHTML = `<main id="page" style="overflow-y: auto"><div id="rail" style="overflow-x: auto">
    <button id="first"></button><button id="second"></button></div></main>`
  Object.assign(places, {rail: [0, 500, 1920, 300], first: [13, 500, 262, 300], second: [290, 500, 262, 300]})
  places.page = [0, 0, 1920, 1080]
  document.getElementById('second')?.focus()
  moveWebTvSpatialFocus('left')
  expect(document.activeElement?.id).toBe(id)
  Object.assign(places, moved)
  const scrollBack = jest.spyOn(HTMLElement.prototype, 'scrollIntoView')
  scrollBack.mockClear()
  jest.runAllTimers()
  expect(scrollBack.mock.contexts).toEqual([document.getElementById('first')])
  jest.useRealTimers()
})

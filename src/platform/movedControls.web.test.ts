/** @jest-environment jsdom */

import {restMovedControls} from './movedControls.web'

const ROW_PX = 40

let pressed: string[] = []
/** How high what stands above the rows is. */
let headPx = 0
/** How often two places were compared. */
let comparisons = 0
/** There is no layout here: the buttons stand below one another. */
Element.prototype.getBoundingClientRect = function () {
  const top = headPx + [...list().children].indexOf(this.closest('.row')!) * ROW_PX
  const place = {
    get left() {
      comparisons++
      return 0
    },
    ...{width: 30, right: 30, top, height: 30, bottom: top + 30},
  }
  return place as DOMRect
}

const list = () => document.querySelector('#list')!
const draw = (name: string) => {
  const row = document.createElement('div')
  row.className = 'row'
  row.innerHTML = `<button id="${name}"></button>`
  row.onclick = ({target}) => pressed.push((target as Element).id)
  return row
}
const find = (name: string) => document.getElementById(name)!
const rowOf = (name: string) => find(name).closest('.row')!

/** A mouse reaches nothing on which the pointer has no effect. */
const press = (name: string) => {
  if (find(name).style.pointerEvents !== 'none') find(name).click()
}
const grow = (px: number) => {
  headPx = px
  document.querySelector('p')!.append('…')
}
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)

/** Browsers name the press that they are answering. */
const doByHand = async (pressed: Element, change: () => void) => {
  const event = Object.defineProperty(new MouseEvent('click'), 'target', {value: pressed})
  const naming = jest.spyOn(window, 'event', 'get').mockReturnValue(event)
  change()
  await pass(0)
  naming.mockRestore()
}

let stop = () => {}
beforeEach(async () => {
  jest.useFakeTimers()
  pressed = []
  headPx = 0
  document.body.innerHTML = '<p></p><div id="list"></div><button id="pager"></button>'
  list().append(...['ana', 'beto', 'carla'].map(draw))
  stop = restMovedControls(list())
  await pass(1000)
})
afterEach(() => {
  stop()
  jest.useRealTimers()
})

test.each<[string, () => void, string]>([
  ['a row came above', () => list().prepend(draw('new')), 'ana'],
  ['a row above is gone', () => rowOf('ana').remove(), 'beto'],
  ['a line came above the list', () => grow(30), 'beto'],
  ['other rows took their place', () => list().replaceChildren(draw('dora')), 'dora'],
])('%s: a press there means the former row, and counts after a moment', async (_, change, name) => {
  change()
  // Between the change and its first picture.
  await pass(0)
  press(name)
  for (const ms of [20, 450]) {
    await pass(ms)
    press(name)
  }
  expect(pressed).toEqual([])
  await pass(100)
  press(name)
  expect(pressed).toEqual([name])
})

test.each<[string, () => unknown, string]>([
  ['what stayed in its place', () => rowOf('ana').after(draw('new')), 'ana'],
  ['what has hardly moved', () => grow(8), 'beto'],
  ['what came where nothing stood', () => list().append(draw('new')), 'new'],
  [
    'a page that the hand has turned to',
    () => doByHand(document.querySelector('#pager')!, () => list().replaceChildren(draw('dora'))),
    'dora',
  ],
])('a quick press counts on %s', async (_, change, name) => {
  await change()
  await pass(20)
  press(name)
  expect(pressed).toEqual([name])
})

test('a key counts: its focus has moved along', async () => {
  find('beto').focus()
  rowOf('ana').remove()
  await pass(20)
  find('beto').click()
  expect(pressed).toEqual(['beto'])
})

test('what moves up when the hand removes a row takes no quick press', async () => {
  const ana = find('ana')
  await doByHand(ana, () => rowOf('ana').remove())
  await pass(20)
  press('beto')
  expect(pressed).toEqual([])
})

test('of a long list only what is in sight is compared, and what comes up into it takes no quick press', async () => {
  const rows = Array.from({length: 100}, (_, index) => draw(`row${index}`))
  list().replaceChildren(...rows)
  await pass(1000)
  comparisons = 0
  const below = rows.find(row => row.getBoundingClientRect().top >= innerHeight)!
  rows[0].remove()
  await pass(20)
  expect(comparisons).toBeLessThan(10 * rows.length)
  press(below.firstElementChild!.id)
  expect(pressed).toEqual([])
})

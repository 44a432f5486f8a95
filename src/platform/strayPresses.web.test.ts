/** @jest-environment jsdom */

import {stopStrayPresses} from './strayPresses.web'

let pressed: unknown[] = []
let now = 0
let clicks = 0

beforeAll(() => {
  Object.defineProperty(Event.prototype, 'timeStamp', {get: () => now})
  // There is no layout here: what is shown stands in one row of 20 pixels each.
  document.elementFromPoint = x => document.body.children[Math.floor(x / 20)] ?? document.body
  window.addEventListener('click', ({target}) => pressed.push((target as Element).closest('[id]')?.id))
  stopStrayPresses()
})
beforeEach(() => {
  pressed = []
  now += 5000
  clicks = 0
})

const show = (...names: string[]) => {
  document.body.innerHTML = names.map(name => `<button id="${name}"><i></i></button>`).join('')
}

type PointerKind = 'touch' | 'mouse'

function press(afterMs: number, x = 10, pointerType: PointerKind = 'touch', onTouchEnd = () => {}) {
  now += afterMs
  clicks = afterMs < 500 ? clicks + 1 : 1
  for (const type of ['pointerdown', 'mousedown', 'click']) {
    if (type === 'mousedown') onTouchEnd()
    const control = document.elementFromPoint(x, 0)!
    // A browser counts a mouse's presses at one place, and not always those of a finger.
    const detail = pointerType === 'mouse' ? clicks : 1
    const event = new MouseEvent(type, {bubbles: true, cancelable: true, clientX: x, detail})
    const target = control.querySelector('i') ?? control
    target.dispatchEvent(Object.assign(event, {pointerType}))
  }
}

test.each<PointerKind>(['touch', 'mouse'])(
  'by %s, quick presses reach nothing that the first one brought',
  kind => {
    show('card')
    press(1000, 10, kind)
    show('restart')
    for (const afterMs of [200, 400, 400]) press(afterMs, 10, kind)
    expect(pressed).toEqual(['card'])
    press(500, 10, kind)
    expect(pressed).toEqual(['card', 'restart'])
  },
)

test.each<PointerKind>(['touch', 'mouse'])('by %s, who presses on without a pause gets through', kind => {
  show('welcome')
  press(1000, 10, kind)
  show('home')
  for (let presses = 0; presses < 4; presses++) press(300, 10, kind)
  expect(pressed).toEqual(['welcome'])
  press(300, 10, kind)
  expect(pressed).toEqual(['welcome', 'home'])
})

test('a double click that slips a little is still one', () => {
  show('card')
  press(1000, 10, 'mouse')
  show('restart')
  clicks = 0
  press(200, 15, 'mouse')
  expect(pressed).toEqual(['card'])
})

test.each(['wheel', 'pointercancel'])('who scrolls (%s) between two presses means the next row', scroll => {
  show('first')
  press(1000)
  document.body.dispatchEvent(new Event(scroll, {bubbles: true}))
  show('next')
  press(200)
  expect(pressed).toEqual(['first', 'next'])
})

test.each<[string, () => void, number, string]>([
  [
    'the same control, whose icon has changed',
    () => first().replaceChildren(document.createElement('i')),
    10,
    'first',
  ],
  ['the one beside it', () => {}, 25, 'second'],
  ['a field that came instead', () => first().replaceWith(field()), 10, 'field'],
  ['what lies elsewhere', () => show('', '', 'third'), 50, 'third'],
])('a quick second press counts for %s', (_, change, x, name) => {
  show('first', 'second')
  press(1000)
  change()
  press(200, x)
  expect(pressed).toEqual(['first', name])
})

test('a finger presses nothing that the end of its own touch has brought', () => {
  show('picture')
  press(1000, 10, 'touch', () => show('full screen'))
  expect(pressed).toEqual([])
  press(1000)
  expect(pressed).toEqual(['full screen'])
})

test('a key counts, whatever was pressed before', () => {
  show('first')
  press(1000)
  show('next')
  first().click()
  expect(pressed).toEqual(['first', 'next'])
})

const first = () => document.body.firstElementChild as HTMLElement
const field = () => Object.assign(document.createElement('input'), {id: 'field'})

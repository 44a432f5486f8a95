/** @jest-environment jsdom */
import {mapWebKeyboardEventToPlayerAction} from '../ui/remoteKeys'
import {listenToBackButton} from './backButton.web'
import {listenToHardwareKeys} from './hardwareKeys.web'
import {moveWebTvSpatialFocus} from './tvFocus'

// Answers true, as if a neighbour had been found and focused; jsdom has no layout in which to look
// for one.
jest.mock('./tvFocus', () => ({moveWebTvSpatialFocus: jest.fn(() => true)}))

const isBackKey = (key: string) => ['Escape', 'Backspace'].includes(key)
/**
 * A failed expectation would skip a stop at the end of a test, so listeners are collected here and
 * ended in afterEach. One left over would hear the keys of the next test.
 */
let stop: (() => void)[] = []

beforeEach(() => {
  document.body.innerHTML =
    '<input id="field" value="Cine"><input id="range" type="range"><button id="button">'
})

afterEach(() => {
  for (const end of stop) end()
  stop = []
})

/** Answers whether the browser may still do what it does with the key. */
function press(id: string, key: string, options: KeyboardEventInit & {keyCode?: number} = {}) {
  const target = document.getElementById(id)!
  // dispatchEvent answers false once a listener has called preventDefault on a cancelable event.
  const isFree = target.dispatchEvent(
    new KeyboardEvent('keydown', {key, bubbles: true, cancelable: true, ...options}),
  )
  target.dispatchEvent(new KeyboardEvent('keyup', {key, bubbles: true, ...options}))
  return isFree
}

// The keys in the text field and the one with Ctrl must reach nobody. A range is an input too but
// takes no text, so its digit counts like one on the button.
test.each([
  ['typing R', 'field', 'r', {keyCode: 82}, []],
  ['typing a digit', 'field', '5', {keyCode: 53}, []],
  ['typing a blank', 'field', ' ', {}, []],
  ['reloading the page', 'button', '5', {ctrlKey: true}, []],
  ['a digit elsewhere', 'button', '5', {keyCode: 53}, ['digit5']],
  ['a digit on a slider', 'range', '5', {keyCode: 53}, ['digit5']],
])('%s on a %s', (_, id, key, options, expected) => {
  const seen: unknown[] = []
  stop.push(
    listenToHardwareKeys(event => {
      // Each press sends keydown and keyup; counting action 0 alone keeps the release from adding
      // a second entry.
      if (event.eventKeyAction === 0) seen.push(event.eventType)
      return false
    }, mapWebKeyboardEventToPlayerAction),
  )
  press(id, key, options)
  expect(seen).toEqual(expected)
})

test('an arrow moves the focus unless somebody used it, and never scrolls the page', () => {
  stop.push(listenToHardwareKeys(event => event.eventType === 'up', mapWebKeyboardEventToPlayerAction))
  // The listener uses up, so only down is left to move the focus. The browser loses both, else it
  // would scroll.
  expect([press('button', 'ArrowUp'), press('button', 'ArrowDown')]).toEqual([false, false])
  expect(jest.mocked(moveWebTvSpatialFocus).mock.calls).toEqual([['down']])
})

test('an arrow leaves a text field by one step, however many listen', () => {
  const listen = (name?: string) =>
    stop.push(
      listenToHardwareKeys(
        () => false,
        () => name,
      ),
    )
  // One listener has no name for the key, the other calls it select, and neither uses it. The
  // focus must still move once, not once per listener.
  listen()
  listen('select')
  // The mock may still hold the call from the arrow test.
  jest.mocked(moveWebTvSpatialFocus).mockClear()
  expect(press('field', 'ArrowDown')).toBe(false)
  expect(moveWebTvSpatialFocus).toHaveBeenCalledTimes(1)
})

test('back: the latest listener first, and deleting a letter is no back', () => {
  const asked: string[] = []
  const listen = (name: string, isUsed: boolean) =>
    stop.push(
      listenToBackButton(() => {
        asked.push(name)
        return isUsed
      }, isBackKey),
    )
  listen('home', true)
  listen('player', true)
  listen('panel', false)

  // In a text field Backspace edits, so not even the latest listener is asked.
  press('field', 'Backspace')
  expect(asked).toEqual([])
  press('button', 'Backspace')
  // The panel was added last and declines, so the player is asked; it accepts, and home never
  // hears of it.
  expect(asked).toEqual(['panel', 'player'])
})

test('leaving the browser fullscreen with Escape closes nothing else', () => {
  const onBack = jest.fn(() => true)
  stop.push(listenToBackButton(onBack, isBackKey))
  // Only the release arrives, without a press before it. A listener that acted on releases alone
  // would go back here.
  window.dispatchEvent(new KeyboardEvent('keyup', {key: 'Escape'}))
  expect(onBack).not.toHaveBeenCalled()
})

/*
 * Checks the wiring of the dock's row with plain named objects for views and fake timers for the
 * delay. The tests share one scope name, collect the maps a listener is given, and move the clock
 * by the full 80 ms before they look. Scopes outlive a test, so the row is released after each
 * one.
 */
import type {View} from 'react-native'
import {createPlayerDockFocus, type DockNavMap, releasePlayerDockFocus} from './playerDockFocus'

const view = (name: string) => ({name}) as unknown as View
const [chPrev, play, chNext, header] = ['chPrev', 'play', 'chNext', 'header'].map(view)

/** Who lies where, by name. */
const readNames = (map?: DockNavMap) =>
  map &&
  Object.fromEntries(
    Object.entries(map).map(([key, targets]) => [
      key,
      Object.fromEntries(
        Object.entries(targets).map(([side, target]) => [side, (target as unknown as {name: string}).name]),
      ),
    ]),
  )

/**
 * Names chPrev in the order without registering it, and registers the other two in reverse, so the
 * maps show that setOrder decides the row and not the order of registration.
 */
function openDock() {
  const heard: DockNavMap[] = []
  const dock = createPlayerDockFocus('dock')
  dock.subscribe(map => heard.push(map))
  dock.setOrder(['chPrev', 'play', 'chNext'])
  dock.register('chNext')(chNext)
  dock.register('play')(play)
  return {dock, heard}
}

beforeEach(() => void jest.useFakeTimers())
afterEach(() => releasePlayerDockFocus('dock'))

test('the row wraps at its ends, skips what is missing and is wired once for a burst of changes', () => {
  const {dock, heard} = openDock()
  jest.advanceTimersByTime(80)
  // In a row of two, both neighbours of a button are the other button.
  expect(heard.map(readNames)).toEqual([
    {play: {left: 'chNext', right: 'chNext'}, chNext: {left: 'play', right: 'play'}},
  ])

  dock.register('chPrev')(chPrev)
  dock.setUp(header)
  jest.advanceTimersByTime(80)
  expect(readNames(heard[1])).toMatchObject({
    chPrev: {left: 'chNext', right: 'play', up: 'header'},
    chNext: {left: 'play', right: 'chPrev', up: 'header'},
  })

  // React calls a ref callback with null when the view goes away.
  dock.register('play')(null)
  jest.advanceTimersByTime(80)
  expect(readNames(heard[2])).toMatchObject({chPrev: {right: 'chNext'}})
  expect(dock.has('play')).toBe(false)
})

test('listeners hear of changes only, a late one of the last map at once', () => {
  const {dock, heard} = openDock()
  jest.advanceTimersByTime(80)
  // The same order still starts the timer, but the rebuilt map equals the last one and is not
  // sent.
  dock.setOrder(['chPrev', 'play', 'chNext'])
  jest.advanceTimersByTime(80)
  expect(heard).toHaveLength(1)

  const late = jest.fn()
  // The same name gives the same scope, so no timer has to run before this listener is called.
  createPlayerDockFocus('dock').subscribe(late)
  expect(late).toHaveBeenCalledWith(heard[0])
})

test('a released row is forgotten, with what was still to be wired', () => {
  const {heard} = openDock()
  releasePlayerDockFocus('dock')
  jest.advanceTimersByTime(80)
  expect(heard).toEqual([])
  expect(createPlayerDockFocus('dock').has('play')).toBe(false)
})

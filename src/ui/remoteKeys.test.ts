/*
 * Checks the two translators of key events, one for a remote and one for a browser, by tables of
 * event and expected action. An expected undefined means that the key is left to others.
 */
import {digitFromKeyCode, mapAndroidHwKeyEvent, mapWebKeyboardEventToPlayerAction} from './remoteKeys'

// The first row has a known name and a known code, so nothing but the release can make it
// undefined. The select row shows that blanks around a name are cut off.
test.each([
  ['a release acts on nothing', {eventType: 'up', eventKeyAction: 1, keyCode: 19}, undefined],
  ['a press needs no action', {eventType: ' select '}, 'select'],
  ['stop pauses', {eventType: 'stop'}, 'pause'],
  ['fast forward steps', {eventType: 'fastForward'}, 'next'],
  ['the name wins over the code', {eventType: 'tvContents', keyCode: 178}, 'tvContents'],
  ['the code serves a key without a name', {keyCode: 178}, 'menu'],
  ['the code serves an unknown name', {eventType: 'red', keyCode: 19}, 'up'],
  ['back is no key of the player', {keyCode: 4}, undefined],
  ['first digit of the top row', {keyCode: 7}, 'digit0'],
  ['last digit of the number pad', {keyCode: 153}, 'digit9'],
  ['nothing known', {}, undefined],
])('a remote: %s', (_, event, action) => expect(mapAndroidHwKeyEvent(event)).toBe(action))

// The same code gives different results by its key: 82 is a menu key without a name, and nothing
// with 'r'.
test.each([
  ['blank plays and pauses', {key: ' ', keyCode: 32}, 'playPause'],
  ['a digit', {key: '5', keyCode: 53}, 'digit5'],
  ['a digit of the number pad', {key: 'Numpad7'}, 'digit7'],
  ['a television without key names', {keyCode: 82}, 'menu'],
  ['a television whose key is unidentified', {key: 'Unidentified', keyCode: 166}, 'channelUp'],
  ['the letter R is no menu key', {key: 'r', keyCode: 82}, undefined],
  ['browser keys of a keyboard are no channel keys', {key: 'BrowserBack', keyCode: 166}, undefined],
  ['channel up by its own code', {key: 'Unknown', keyCode: 427}, 'channelUp'],
  ['back is told apart elsewhere', {key: 'Escape', keyCode: 27}, undefined],
])('a browser: %s', (_, event, action) => expect(mapWebKeyboardEventToPlayerAction(event)).toBe(action))

test('codes next to the digits are no digits', () => {
  // The digits' codes run from 7 to 16 and from 144 to 153, so these four lie just outside each
  // end.
  expect([6, 17, 143, 154].filter(code => digitFromKeyCode(code) !== undefined)).toEqual([])
})

/*
 * Pins exact shades: at step 7 of 20 yellow's 255 falls to 166 and its 214 to 139, while a
 * readable name returns as typed.
 */
import {pickReadableAccentOn} from './pickReadableAccentOn'

test.each([
  ['what can be read stays as it was written', '#000000', 'tomato', 'tomato'],
  ['yellow on white gets darker, and stays yellow', '#FFFFFF', '#FFD600', '#a68b00'],
  ['navy on black gets lighter', '#000000', '#0b1d51', '#546185'],
  ['white on cream', '#FFF8E7', '#FFFFFF', '#8c8c8c'],
  ['the ground itself', '#767676', '#767676', '#2f2f2f'],
])('%s', (_, ground, accent, shade) => {
  expect(pickReadableAccentOn(ground, accent)).toBe(shade)
})

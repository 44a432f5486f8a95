/*
 * Pins where text flips between dark and white: the neighbouring greys 8C and 8D lie on either
 * side of the 0.55 limit, and an unreadable background counts as black.
 */
import {pickReadableTextOn} from './pickReadableTextOn'

test.each([
  ['too close to the background', '#000000', '#111111', '#FFFFFF'],
  ['far enough', '#FFFFFF', '#111111', '#111111'],
  ['white on yellow', '#FFFF00', '#FFFFFF', '#0F172A'],
  ['just dark', '#8C8C8C', '', '#FFFFFF'],
  ['just light', '#8D8D8D', '', '#0F172A'],
  ['a light background in another notation', 'rgb(255, 255, 255)', '', '#0F172A'],
  ['free text is black', 'blanco', 'nada', '#FFFFFF'],
])('text on a background: %s', (_, background, preferred, text) =>
  expect(pickReadableTextOn(background, preferred)).toBe(text),
)

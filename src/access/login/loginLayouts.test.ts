/*
 * Pins the login's pure functions to worked values: which layout a window gets, how wide the card
 * is, how far two columns shrink, and which colours keep texts readable. Nothing is rendered.
 */
import {readLuminance} from '../../theme/toColor'
import {resolveLoginPalette} from './loginPalette'
import {resolveMobileCard} from './resolveMobileCard'
import {resolveRowScale} from './resolveTvLoginFrame'
import {shouldUseMobileLoginView} from './shouldUseMobileLoginView'

// 800 by 500 is wider than high, yet its short side is within 520; 1280 by 800 misses both
// conditions.
test.each([
  [400, 800, true],
  [600, 900, true],
  [800, 500, true],
  [1280, 800, false],
])('a window of %i by %i: upright layout %s', (width, height, isMobile) =>
  expect(shouldUseMobileLoginView(width, height)).toBe(isMobile),
)

test.each([
  ['a phone', 390, 844, 334],
  ['a small phone', 320, 568, 264],
  ['a phone held sideways', 844, 390, 620],
  ['a tablet held upright', 800, 1280, 620],
])('the card of %s', (_, width, height, card) => expect(resolveMobileCard(width, height).width).toBe(card))

// The window leaves 540 - 28 = 512. A row of 500 would grow, so it is held at 1; one of 700 would
// fall to about 0.73, so it stops at 0.8.
test('two columns shrink to a low window, and stay readable', () => {
  expect([500, 600, 700].map(rowHeight => resolveRowScale(rowHeight, 540))).toEqual([1, 512 / 600, 0.8])
})

test.each(['phone', 'tv'] as const)('a company in white can be read: %s', layout => {
  const white = {
    cardBg: '#ffffff',
    loginBoxColor: '#ffffff',
    accent: '#ffffff',
    title: '#ffffff',
    inputBg: '#fff',
  }
  const palette = resolveLoginPalette(layout, white)
  const {title, subtitle, label, errorText, inputText, accentText} = palette
  for (const text of [title, subtitle, label, errorText, inputText, accentText]) {
    expect(readLuminance(text)).toBeLessThan(0.5)
  }
})

test.each([
  ['#ffffff', 'rgba(255, 255, 255, 0.92)'],
  ['#101828', 'rgba(16, 24, 40, 0.45)'],
])('the dark page shines through a hint on %s only where its texts stay light', (cardBg, ground) =>
  expect(resolveLoginPalette('tv', {cardBg}).helperBg).toBe(ground),
)

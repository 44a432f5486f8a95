import {
  clampLogoBackgroundPercent,
  clampLogoSize,
  normalizeLogoPosition,
  resolveLogoBackgroundContainerStyle,
  resolveLogoBackgroundImageStyle,
  resolveLogoBoxPx,
  resolveLogoPlacementStyle,
} from './logoPlacement'

test.each([
  [10, 24],
  [1000, 400],
  ['68.5', 69],
  ['abc', 68],
  [undefined, 68],
  [null, 24],
])('a logo size of %p is %p', (value, size) => expect(clampLogoSize(value)).toBe(size))

test('sizes and positions of odd themes', () => {
  expect(clampLogoBackgroundPercent(500)).toBe(120)
  expect(resolveLogoBoxPx({logoSize: 100}, {scale: size => size * 1.5})).toEqual({width: 150, height: 150})
  expect(normalizeLogoPosition(' Top-Right ')).toBe('top-right')
  expect(normalizeLogoPosition('middle')).toBe('top-left')
})

test.each([
  ['bottom-right', {}, {zIndex: 8, bottom: 12, right: 12}],
  ['top-left', {inset: 0, zIndex: 0}, {zIndex: 0, top: 0, left: 0}],
  [
    'center',
    {inset: 5},
    {zIndex: 8, top: 5, left: 5, right: 5, bottom: 5, alignItems: 'center', justifyContent: 'center'},
  ],
])('overlay at %s', (position, options, style) =>
  expect(resolveLogoPlacementStyle(position, options)).toEqual({position: 'absolute', ...style}),
)

test('the watermark layer pads the sides of its corner', () => {
  expect(resolveLogoBackgroundContainerStyle('bottom-left', 20)).toMatchObject({
    alignItems: 'flex-start',
    justifyContent: 'flex-end',
    paddingBottom: 20,
    paddingLeft: 20,
    pointerEvents: 'none',
  })
})

test.each([
  ['a corner', {}, {opacity: 0.395, width: 68, height: 68}],
  ['never under 40', {logoSize: 24, logoBackgroundSize: 30}, {opacity: 0.295, width: 40, height: 40}],
  ['a big one', {logoBackgroundSize: 120}, {opacity: 0.52, width: 117, height: 117}],
  [
    'the centre follows the window',
    {logoPosition: 'center'},
    {opacity: 0.395, width: 756, height: 756, aspectRatio: 1, maxWidth: 720, maxHeight: 520},
  ],
])('watermark: %s', (_, theme, style) => {
  const shown = resolveLogoBackgroundImageStyle(theme, {shell: {width: 1920, height: 1080}})
  expect({...shown, opacity: Number(Number(shown.opacity).toFixed(3))}).toEqual(style)
})

test('a centred watermark without a window is sized by its parent', () => {
  expect(resolveLogoBackgroundImageStyle({logoPosition: 'center'})).toEqual({
    opacity: expect.closeTo(0.395),
    width: '70%',
    aspectRatio: 1,
  })
})

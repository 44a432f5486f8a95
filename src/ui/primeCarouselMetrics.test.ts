/*
 * Pins the tile sizes of the carousel for phone, desktop and television shells, and the icon that
 * a rail gets from its key, title and module type. The expected numbers are whole pixels, so a
 * change in rounding shows up here.
 */
import {
  type PrimeCarouselAspect,
  primeCarouselItemStride,
  primeCarouselTileHeight,
  primeCarouselTileWidth,
  primeDensityTileWidth,
} from './primeCarouselMetrics'
import {resolvePrimeCarouselMeta} from './resolvePrimeCarouselMeta'

const phone = {tier: 'mobile'} as const
const desktop = {tier: 'desktop'} as const
const tv = {isTVLike: true, tier: 'tv'} as const

// Posters are half as tall again as wide, 163 giving 244.5 and so 245; live and video tiles are 16
// to 9, 220 giving 124. The stride equals the width except for television posters, where tiles of
// 168 stand in cells of 240.
test.each<[object, number | undefined, PrimeCarouselAspect, number, number, number]>([
  [phone, 390, 'poster', 126, 189, 126],
  [phone, 390, 'live', 159, 89, 159],
  [phone, 360, 'poster', 118, 177, 118],
  [desktop, 1280, 'poster', 163, 245, 163],
  [desktop, 1280, 'video', 220, 124, 220],
  [desktop, 1920, 'poster', 180, 270, 180],
  [desktop, undefined, 'live', 190, 107, 190],
  [tv, 1920, 'poster', 168, 252, 240],
  [tv, 960, 'live', 240, 135, 240],
])('%j, %p wide, %s: %i by %i in cells of %i', (shell, windowWidth, aspect, width, height, stride) => {
  expect(primeCarouselTileWidth(shell, windowWidth, aspect)).toBe(width)
  expect(primeCarouselTileHeight(width, aspect, shell)).toBe(height)
  expect(primeCarouselItemStride(shell, width)).toBe(stride)
})

test('without a number of tiles 5.4 fit', () => {
  expect(primeDensityTileWidth(1024)).toBe(171)
  expect(primeDensityTileWidth(1024, {visible: -1})).toBe(171)
})

// A title without a match of its own leaves the choice to the module type, as "Acción" with series
// does. "toString" is a name every plain object inherits, so a bare lookup would find a function
// instead of the fallback icon.
test.each([
  ['Deportes', '', 'movie', 'football-outline'],
  ['genre-1', 'Ver Todo', 'movie', 'grid-outline'],
  ['Categorías', '', 'movie', 'albums-outline'],
  ['genre-terror', '', 'movie', 'skull-outline'],
  ['', 'Acción', 'series', 'tv-outline'],
  ['', 'Fútbol', 'movie', 'football-outline'],
  ['', '', 'radio', 'radio-outline'],
  ['', '', 'toString', 'layers-outline'],
])('the rail %p titled %p of %s wears %s', (key, label, moduleType, icon) =>
  expect(resolvePrimeCarouselMeta(key, label, moduleType).icon).toBe(icon),
)

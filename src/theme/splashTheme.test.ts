/*
 * Follows the splash block from JSON text through the merged form and the enriched theme to the
 * props of the splash. Along the way it pins which source wins, what counts as unset, and how a
 * theme's main logo and size stand in for missing ones.
 */
import {
  createDefaultSplashThemeForm,
  enrichThemeWithSplash,
  mergeSplashThemeForm,
  parseSplashThemeJson,
  serializeSplashThemeJson,
  splashPropsFromTheme,
} from './splashTheme'

const inlineImage = (length: number) => 'data:image/png;base64,'.padEnd(length, 'A')

// Zero stands for automatic, so what is no positive number gives 0 and not the lower bound of 48;
// fractions stay unrounded.
test.each([
  [10, 48],
  [500, 320],
  [90.5, 90.5],
  [-3, 0],
  [null, 0],
  ['grande', 0],
])('a logo size of %p reads as %p', (size, read) =>
  expect(parseSplashThemeJson({logoSize: size}).logoSize).toBe(read),
)

test('older key names are read, the newer ones first', () => {
  expect(parseSplashThemeJson({backgroundColor: '#111', subtitle: 'Hola', title: 'No'})).toMatchObject({
    splashBackgroundColor: '#111',
    splashText: 'Hola',
  })
  expect(parseSplashThemeJson({splashText: 'Nuevo', title: 'Viejo'}).splashText).toBe('Nuevo')
})

test('a block is written whole, or not at all when it says nothing', () => {
  // A text of blanks counts as empty and useMainLogo is on by default, so nothing is left to
  // write.
  expect(serializeSplashThemeJson({...createDefaultSplashThemeForm(), splashText: '  '})).toBeNull()
  expect(serializeSplashThemeJson(undefined)).toBeNull()
  // Switching the main logo off says something by itself, so every key is written, with empty
  // texts for the unset ones.
  expect(serializeSplashThemeJson({useMainLogo: false})).toBe(
    '{"useMainLogo":false,"splashBackgroundColor":"","splashSpinnerColor":"","splashTextColor":"","splashText":"","splashLogoUrl":"","logoSize":0}',
  )
})

test('broken JSON text resets the block', () => {
  expect(mergeSplashThemeForm('{broken', {splashText: 'Hola'})).toEqual(createDefaultSplashThemeForm())
  expect(mergeSplashThemeForm(' ', {splashText: 'Hola'}, {splashTextColor: '#fff'})).toMatchObject({
    splashText: 'Hola',
    splashTextColor: '#fff',
  })
})

// The theme's size of 400 passes unclamped, also when its logo is switched off; the limit of 320
// holds for the block's own size.
test.each([
  [
    'an empty block shows the main logo',
    {splashThemeJson: '{}'},
    {splashLogoUrl: 'http://a/l.png', splashLogoSize: 400},
  ],
  ['unless it is switched off', {splashThemeJson: '{"useMainLogo":false}'}, {splashLogoSize: 400}],
  [
    'its own logo and size win',
    {splashThemeJson: '{"splashLogoUrl":"http://a/s.png","logoSize":100}'},
    {splashLogoUrl: 'http://a/s.png', splashLogoSize: 100},
  ],
  ['without a block nothing is added', {splashThemeJson: ' '}, {}],
])('splash of a theme: %s', (_, block, added) => {
  const theme = {logoUrl: ' http://a/l.png ', logoSize: 400, ...block}
  expect(enrichThemeWithSplash(theme)).toEqual({...theme, ...added})
})

test('the main logo reaches the splash whole or not at all, never cut', () => {
  const splashOf = (logoUrl: string) =>
    splashPropsFromTheme(enrichThemeWithSplash({logoUrl, splashThemeJson: '{}'}))
  // 300,000 characters lie under the limit of 512,000 for inline images, 600,000 above it.
  expect(splashOf(inlineImage(300_000)).logoUrl).toHaveLength(300_000)
  expect(splashOf(inlineImage(600_000))).toEqual({})
})

test('what is no theme passes, and a theme gets its player colours too', () => {
  expect(enrichThemeWithSplash(null)).toBeNull()
  expect(enrichThemeWithSplash('text')).toBe('text')
  expect(enrichThemeWithSplash({playerUiJson: '{"stageBg":"#123"}'})).toMatchObject({
    playerUi: {stageBg: '#123'},
  })
})

test('free text never becomes a colour of the splash', () => {
  const theme = {
    splashBackgroundColor: 'azul',
    splashTextColor: 'ffeedd',
    splashLogoSize: '90' as unknown as number,
  }
  // The word azul drops out, six digits without their sign gain one, and the text 90 becomes a
  // number.
  expect(splashPropsFromTheme(theme)).toEqual({textColor: '#ffeedd', logoSize: 90})
})

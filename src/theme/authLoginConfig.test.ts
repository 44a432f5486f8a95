/*
 * Checks the texts, colours and logo that a login screen gets from a theme, for both modes and
 * with or without the platform's defaults. The themes are kept tiny, so each expected value can be
 * traced to one setting or one fallback.
 */
import {APP_BRAND_NAME} from '../config/brand'
import {resolveAppLogoSource} from '../config/packagedLogos'
import {resolveAuthLoginConfig, resolveLoginLogoImageSource} from './authLoginConfig'

test('an empty theme gives the platform its look, a company login none of it', () => {
  const platform = resolveAuthLoginConfig(null)
  expect(platform).toMatchObject({
    appName: APP_BRAND_NAME,
    title: 'Inicia sesión',
    usernameLabel: 'Usuario',
    submitLabel: 'Iniciar sesión',
    logoHeight: 88,
    showPlatformFooter: true,
    palette: {
      pageBg: '#000000',
      accent: '#000000',
      glow: 'rgba(0, 0, 0, 0.18)',
      cardBg: 'rgba(8, 18, 36, 0.94)',
      loginBoxColor: '#121212',
      submitBtn: '#4f5d73',
    },
  })
  // Eleven fixed colours and fourteen resolved ones; adding a colour to the palette means raising
  // this number.
  expect(Object.keys(platform.palette)).toHaveLength(25)

  const company = resolveAuthLoginConfig({}, 'tv', {suppressPlatformDefaults: true})
  expect(company).toMatchObject({appName: '', showPlatformFooter: false})
  const {accent, pageBg, inputBg, submitBtn, glow, loginBoxColor} = company.palette
  expect([accent, pageBg, inputBg, submitBtn]).toEqual(['', '', '', ''])
  // These two don't go empty with the rest: the glow of an empty accent is made from a fallback
  // blue, and the login box has a last colour that suppression doesn't touch.
  expect([glow, loginBoxColor]).toEqual(['rgba(11, 121, 208, 0.18)', '#121212'])
})

// The primary colour becomes the accent once it is readable; the last row isn't, and ends at the
// platform's black.
test.each([
  ['hex digits get their sign', '5c3564', '#5c3564'],
  ['an rgba colour stays one', 'rgba(1, 2, 3, 0.5)', 'rgba(1, 2, 3, 0.5)'],
  ['a colour name stays one', 'Tomato', 'tomato'],
  ['free text is no colour', 'mi color', '#000000'],
])('accent: %s', (_, primaryColor, accent) =>
  expect(resolveAuthLoginConfig({primaryColor}).palette.accent).toBe(accent),
)

test('own colours count only in an enabled block that does not inherit', () => {
  const own = {accentColor: '#123456', cardBgColor: '#abcdef'}
  // Keys of the argument replace those of `own`, which lets the last case empty the accent.
  const paletteOf = (loginTheme: object) =>
    resolveAuthLoginConfig({primaryColor: '#ff0000', loginTheme: {...own, ...loginTheme}}).palette
  expect(paletteOf({enabled: true, inheritColors: true}).accent).toBe('#ff0000')
  expect(paletteOf({enabled: false, inheritColors: false}).accent).toBe('#ff0000')
  expect(paletteOf({enabled: true, inheritColors: false})).toMatchObject({
    accent: '#123456',
    submitBtn: '#123456',
    loginBoxColor: '#abcdef',
  })
  // Without an own accent the accent goes back to the theme's red, but the button skips that red
  // and takes the platform's colour.
  expect(paletteOf({enabled: true, inheritColors: false, accentColor: ''})).toMatchObject({
    accent: '#ff0000',
    submitBtn: '#4f5d73',
  })
})

// `Clave` and `Yo` are ignored because the block isn't enabled, while both titles come through.
// The panel accent is its platform default, and the pill text follows it.
test('a block that is off still gives the titles, nothing else', () => {
  const loginTheme = {titleTv: 'Hola', passwordLabel: 'Clave', titlePanel: 'Panel', usernameLabel: 'Yo'}
  expect(resolveAuthLoginConfig({loginTheme})).toMatchObject({title: 'Hola', passwordLabel: 'Contraseña'})
  expect(resolveAuthLoginConfig({loginTheme}, 'panel')).toMatchObject({
    title: 'Panel',
    usernameLabel: 'Usuario del panel',
    submitLabel: 'Entrar al panel',
    palette: {pageBg: '#F1F5F9', accent: '#5c3564', brandPillText: '#5c3564'},
  })
})

// The address is trimmed before use. `toBe` compares by identity, so this also needs
// `resolveAppLogoSource` to give the same value on each call.
test('a logo that did not load gives way to the packaged one', () => {
  const request = {logoUrl: ' http://a/l.png '}
  expect(resolveLoginLogoImageSource(request)).toEqual({uri: 'http://a/l.png'})
  expect(resolveLoginLogoImageSource({...request, remoteLogoFailed: true})).toBe(resolveAppLogoSource())
})

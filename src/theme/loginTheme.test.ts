import {
  createDefaultLoginThemeForm,
  parseLoginThemeJson,
  resolveLoginLogoUrlForTheme,
  serializeLoginThemeJson,
} from './loginTheme'

jest.mock('../platform/packagedImage', () => ({resolvePackagedImageUri: () => 'packaged'}))

const inlineImage = (length: number) => 'data:image/png;base64,'.padEnd(length, 'A')

test.each(['', '  ', null, undefined, [], '[]', '{broken', '5'])('%p reads as the default block', value =>
  expect(parseLoginThemeJson(value)).toEqual(createDefaultLoginThemeForm()),
)

test.each([
  [
    {titleTv: null, subtitleTv: null},
    {titleTv: 'Inicia sesión', subtitleTv: ''},
  ],
  [
    {enabled: 'false', inheritColors: 'false'},
    {enabled: true, inheritColors: true},
  ],
  [{logoHeight: 10}, {logoHeight: 40}],
  [{logoHeight: 95.5}, {logoHeight: 95.5}],
  [{logoHeight: null}, {logoHeight: 40}],
  [{logoHeight: 'alto'}, {logoHeight: 88}],
  [{appName: {toString: 'broken'}}, {appName: ''}],
])('%j reads as %j', (stored, read) => expect(parseLoginThemeJson(stored)).toMatchObject(read))

test('every key is written, empty texts as null, and the text reads back the same', () => {
  const form = {...createDefaultLoginThemeForm(), enabled: true, titleTv: ' ', appName: ` ${'a'.repeat(130)}`}
  const json = serializeLoginThemeJson(form)
  expect(Object.keys(JSON.parse(json))).toEqual(Object.keys(form))
  expect(JSON.parse(json)).toMatchObject({titleTv: null, accentColor: null, appName: 'a'.repeat(120)})
  expect(serializeLoginThemeJson(parseLoginThemeJson(json))).toBe(
    json.replace('"titleTv":null', '"titleTv":"Inicia sesión"'),
  )
})

test('an inline logo is kept whole or dropped; a plain address is cut', () => {
  const saved = (logoUrl: string) => parseLoginThemeJson(serializeLoginThemeJson({logoUrl})).logoUrl
  expect(saved(inlineImage(512_000))).toHaveLength(512_000)
  expect(saved(inlineImage(512_001))).toBe('')
  expect(saved(`http://a/${'b'.repeat(3000)}`)).toHaveLength(2000)
})

test.each([
  ['an own logo', {enabled: true, logoUrl: 'own'}, 'own'],
  ['the main logo', {enabled: true}, 'main'],
  [
    'a switched-off block gives way to the main logo',
    {enabled: false, logoUrl: 'own', useMainLogo: false},
    'main',
  ],
])('login logo: %s', (_, loginTheme, logo) =>
  expect(resolveLoginLogoUrlForTheme({loginTheme, logoUrl: 'main'})).toBe(logo),
)

test('without a logo of its own a company gets the packaged one', () => {
  const loginTheme = {enabled: true, useMainLogo: false}
  expect(resolveLoginLogoUrlForTheme({loginTheme, logoUrl: 'main'}, 'vantorotv__x1')).toBe('packaged')
})

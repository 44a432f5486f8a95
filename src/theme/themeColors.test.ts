/*
 * Pins the colours, radii and gradients that the theme resolvers give, and the home style sheet
 * with a theme applied. Most resolver rows pass a theme with one or two keys, so each shows a
 * single rule or fallback. The sheet tests lay a theme over small base sheets and mostly look at
 * the merged style, since a themed entry is an array of base and override.
 */
import {StyleSheet} from 'react-native'
import {buildThemedHomeStyles} from './buildThemedHomeStyles'
import {
  clampBorderRadius,
  colorWithAlpha,
  hexToRgbaAccent,
  isNearBlackHex,
  resolveAppBackgroundColor,
  resolveChannelCardBackground,
  resolveChannelCardMediaBackground,
  resolveChannelsPanelColor,
  resolveHeroOverlayColors,
  resolveNavBarColor,
  resolvePlayerAccentColor,
  resolvePlayerBackgroundColor,
  resolvePrimaryColor,
  resolveTextColor,
  resolveVisibleAccent,
} from './themeColors'

// Results are compared as exact text, so letter case counts: a background of #FFFFFF comes back in
// small letters, while #FFAA00 as the primary colour keeps its capitals. The dark blue #0a1220
// gives way to black as a background but stands as the primary colour. A text colour that is set
// stays on cream, while an unset one turns dark there.
test.each([
  [resolveAppBackgroundColor, undefined, '#000000'],
  [resolveAppBackgroundColor, {backgroundColor: ' #FFFFFF '}, '#ffffff'],
  [resolveAppBackgroundColor, {backgroundColor: ' #0A1220'}, '#000000'],
  [resolveAppBackgroundColor, {backgroundColor: '#0a1220ff'}, '#0a1220ff'],
  [resolveAppBackgroundColor, {backgroundColor: 'red; } body {'}, '#000000'],
  [resolveNavBarColor, null, '#0A0A0A'],
  [resolveChannelsPanelColor, {secondaryColor: '#050a14'}, '#0A0A0A'],
  [resolveChannelsPanelColor, {secondaryColor: '#333'}, '#333'],
  [resolveChannelCardBackground, undefined, '#000000'],
  [resolveChannelCardBackground, {backgroundColor: '#ffffff'}, '#ebebeb'],
  [resolveChannelCardBackground, {backgroundColor: 'rgb(20,20,20)'}, '#0A0A0A'],
  [resolveChannelCardMediaBackground, {channelsPanelColor: '#FFF'}, '#e0e0e0'],
  [resolveChannelCardMediaBackground, {channelsPanelColor: 'rgb(10,20,30)'}, 'rgb(10,20,30)'],
  [resolveChannelCardMediaBackground, {backgroundColor: 'rgb(20,20,20)'}, '#050505'],
  [resolvePrimaryColor, {primaryColor: ' #FFAA00 '}, '#FFAA00'],
  [resolvePrimaryColor, {primaryColor: '#0a1220'}, '#0a1220'],
  [resolveVisibleAccent, {primaryColor: '#000000'}, '#6366f1'],
  [resolveVisibleAccent, {primaryColor: '#FFAA00'}, '#FFAA00'],
  [resolveVisibleAccent, {primaryColor: '#000000', backgroundColor: '#FFFFFF'}, '#000000'],
  [resolveVisibleAccent, {primaryColor: '#FFD600', backgroundColor: '#FFFFFF'}, '#a68b00'],
  [resolveTextColor, {}, '#EAF2FF'],
  [resolveTextColor, {backgroundColor: '#FFF8E7'}, '#0F172A'],
  [resolveTextColor, {backgroundColor: '#FFF8E7', textColor: '#EAF2FF'}, '#EAF2FF'],
  [resolvePlayerAccentColor, {primaryColor: '#123456'}, '#123456'],
  [resolvePlayerBackgroundColor, {playerColor: '#123456'}, '#0A0A0A'],
])('%p of %j', (resolve, theme, color) => expect(resolve(theme)).toBe(color))

// Three digits are doubled, so a becomes aa, which is 170. With eight digits the colour's own
// alpha gives way to the one asked for; four digits and rgb texts come out black.
test.each([
  ['#abc', 'rgba(170,187,204,0.5)'],
  ['#112233aa', 'rgba(17,34,51,0.5)'],
  ['#abcd', 'rgba(0,0,0,0.5)'],
  ['rgb(1,2,3)', 'rgba(0,0,0,0.5)'],
])('%s with alpha', (color, withAlpha) => expect(colorWithAlpha(color, 0.5)).toBe(withAlpha))

test('accents take six digits only', () => {
  expect(hexToRgbaAccent('#3b82f6')).toBe('rgba(59,130,246,0.28)')
  // Three digits give the same blue as above, written with spaces and with the alpha that was
  // passed.
  expect(hexToRgbaAccent('#fff', 0.5)).toBe('rgba(59, 130, 246, 0.5)')
})

// The first two rows differ by one step of blue, 45 against 46, and that decides.
test.each([
  ['#1f1f2d', true],
  ['#1f1f2e', false],
  [' #000 ', true],
  ['black', false],
  ['', false],
])('%p is near black: %p', (color, expected) => expect(isNearBlackHex(color)).toBe(expected))

// Radii are rounded and kept between 0 and 32. null reads as 0, but undefined and unreadable text
// give 12.
test.each([
  ['40', 32],
  [-3, 0],
  [7.5, 8],
  ['abc', 12],
  [undefined, 12],
  [null, 0],
])('a radius of %p is %p', (value, radius) => expect(clampBorderRadius(value)).toBe(radius))

test('browser gradients run from the surface to nothing', () => {
  expect(resolveHeroOverlayColors({backgroundColor: '#102030'}).gradientBottomWeb).toBe(
    'linear-gradient(to top, #102030 0%, rgba(16,32,48,0.72) 32%, transparent 78%)',
  )
})

const base = {
  container: {flex: 1},
  primeHomeScroll: {},
  movieMainStage: {},
  primePosterCard: {},
  other: {flex: 2},
}
/**
 * Merges base and override into one object, the later one winning. It needs a name that the theme
 * overrides, since an untouched style is no array and can't be spread here.
 */
const styleOf = (theme: object, name: keyof typeof base) =>
  Object.assign({}, ...(buildThemedHomeStyles(base, theme)[name] as object[]))

test('the home sheet takes the theme over the base, which stays as it was', () => {
  const sheet = buildThemedHomeStyles(base, {backgroundColor: '#111111'})
  expect(sheet.container).toEqual([{flex: 1}, {backgroundColor: '#111111'}])
  expect(sheet.other).toBe(base.other)
  expect(base.container).toEqual({flex: 1})
  // Themed names appear even when the base lacks them, so a themed style added to the sheet
  // changes this count.
  expect(Object.keys(buildThemedHomeStyles({}, null))).toHaveLength(39)
  expect(buildThemedHomeStyles({primeHeroBtnMain: {}}, null).primeHeroBtnMain).toEqual([
    {},
    {backgroundColor: '#000000', borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.42)'},
  ])
})

// The dark theme text turns white in the search input and the active sidebar label over #0A0A0A,
// but stays #111111 in primeRowTitle. The light #EAF2FF stands as it is.
test.each([
  ['primeHeroBrandPillText', {primaryColor: '#FFD600'}, '#0F172A'],
  ['primeHeroBrandPillText', {primaryColor: '#1D8A99'}, '#FFFFFF'],
  ['channelsSearchInput', {textColor: '#111111', secondaryColor: '#0A0A0A'}, '#FFFFFF'],
  ['homeSidebarItemLabelActive', {textColor: '#111111', secondaryColor: '#0A0A0A'}, '#FFFFFF'],
  ['homeSidebarItemLabelActive', {textColor: '#EAF2FF', secondaryColor: '#0A0A0A'}, '#EAF2FF'],
  ['primeRowTitle', {textColor: '#111111', secondaryColor: '#0A0A0A'}, '#111111'],
])('%s of %j can be read on its ground', (name, theme, color) => {
  expect(StyleSheet.flatten(buildThemedHomeStyles({[name]: {}}, theme)[name])).toMatchObject({color})
})

// The launcher turns transparent for a centred logo that is set and not switched off; the stage
// needs logoBackgroundOutside as well.
test.each([
  ['a centred logo shows through the launcher', {}, 'transparent', '#111111'],
  ['and through the stages on request', {logoBackgroundOutside: true}, 'transparent', 'transparent'],
  [
    'not while the logo is switched off',
    {logoOverlayEnabled: false, logoBackgroundOutside: true},
    '#111111',
    '#111111',
  ],
  ['nor without a logo', {logoUrl: ' '}, '#111111', '#111111'],
])('%s', (_, change, launcher, stage) => {
  const theme = {backgroundColor: '#111111', logoUrl: 'l', logoPosition: 'CENTER', ...change}
  expect(styleOf(theme, 'primeHomeScroll').backgroundColor).toBe(launcher)
  expect(styleOf(theme, 'movieMainStage').backgroundColor).toBe(stage)
  // The container keeps the background in every row, also where launcher and stage both turn
  // transparent.
  expect(styleOf(theme, 'container').backgroundColor).toBe('#111111')
})

test('without borders cards have none', () => {
  // Switching borders off leaves the radius in force, which still comes down from 50 to the limit
  // of 32.
  expect(styleOf({showBorders: false, borderRadius: 50}, 'primePosterCard')).toMatchObject({
    borderWidth: 0,
    borderColor: 'transparent',
    borderRadius: 32,
  })
})

import {StyleSheet} from 'react-native'
import {buildThemedHomeStyles} from '../theme/buildThemedHomeStyles'
import {translate} from '../ui/translate'
import {getShellLayout} from '../ui/useShellLayout'
import {resolveSplash, resolveSplashLogoSize} from './AppBrandSplash'
import {formatClock, formatDay} from './AppDateTimeBadge'
import {buildPrimeModuleTabs, resolveActiveTabColors} from './buildPrimeModuleTabs'
import {homeStyles} from './homeStyles'
import {mergeResponsiveHomeStyles} from './mergeResponsiveHomeStyles'

const phone = getShellLayout(390, 844)
const tablet = getShellLayout(820, 1180)

test('the window’s sizes lie over the company’s colours, and the sheet keeps its own', () => {
  const themed = buildThemedHomeStyles(homeStyles, {primaryColor: '#ff8800'})
  const onPhone = mergeResponsiveHomeStyles(themed, phone)
  expect(StyleSheet.flatten(onPhone.primeHero)).toMatchObject({minHeight: 176, justifyContent: 'flex-end'})
  expect(StyleSheet.flatten(onPhone.homeSidebar)).toMatchObject({paddingHorizontal: '3%'})
  expect(StyleSheet.flatten(onPhone.homeSidebarItemActive)).toMatchObject({
    backgroundColor: 'rgba(255,136,0,0.28)',
  })
  const onTablet = mergeResponsiveHomeStyles(themed, tablet)
  expect(StyleSheet.flatten(onTablet.primeHero)).toMatchObject({minHeight: 280})
  expect(StyleSheet.flatten(onTablet.primeHeroTitle).fontSize).toBe(tablet.metrics.fontTitle + 4)
  expect(StyleSheet.flatten(homeStyles.primeHero).minHeight).toBe(280)
  expect(mergeResponsiveHomeStyles(themed, {})).toBe(themed)
})

test('tabs keep the app’s words and take the company’s colours', () => {
  const buttons = [{key: 'live' as const, color: ' #112233 '}, {key: 'radio' as const}]
  const t = (key: string) => translate('es', key)
  expect(buildPrimeModuleTabs(buttons, t).map(tab => [tab.label, tab.section, tab.color])).toEqual([
    ['Inicio', '', null],
    ['TV en vivo', 'live', '#112233'],
    ['Radio', 'radio', null],
  ])
  expect(buildPrimeModuleTabs(buttons, t, {compact: true})[1].label).toBe('TV')
})

test.each([
  ['without a colour of its own', {color: null, textColor: null}, {background: 'ground', text: '#ffffff'}],
  ['in its colour', {color: '#ff8800', textColor: '#000000'}, {background: '#ff8800', text: '#000000'}],
  ['in a dark colour', {color: '#1d8a99', textColor: null}, {background: '#1d8a99', text: '#ffffff'}],
  ['in white', {color: '#ffffff', textColor: null}, {background: '#ffffff', text: '#0F172A'}],
  ['near black', {color: '#101010', textColor: null}, {background: 'rgba(16,16,16,0.22)', text: '#ffffff'}],
])('the open tab %s', (_, tab, colors) => expect(resolveActiveTabColors(tab, 'ground')).toEqual(colors))

test.each([
  ['nothing chosen', {}, {text: '#F8FAFC', isPlain: false}],
  ['a white ground', {backgroundColor: '#FFFFFF'}, {text: '#0F172A', isPlain: true}],
  [
    'a dark text on cream',
    {backgroundColor: '#FFF8E7', textColor: '#3B2F20'},
    {text: '#3B2F20', isPlain: true},
  ],
  [
    'a white text on cream, with a black accent',
    {backgroundColor: '#FFF8E7', textColor: '#FFFFFF', accentColor: '#000000'},
    {text: '#FFFFFF', isPlain: false, accent: '#FFFFFF'},
  ],
  [
    'yellow on a white ground',
    {backgroundColor: '#FFFFFF', accentColor: '#FFD600'},
    {isPlain: true, accent: '#a68b00'},
  ],
])('a splash can be read: %s', (_, chosen, shown) => expect(resolveSplash(chosen)).toMatchObject(shown))

test.each([
  [40, false, 88],
  [500, false, 200],
  [0, false, 124],
  ['nada', true, 96],
  [40, true, 72],
])('a splash logo of %s (compact: %s) is %s wide', (size, isCompact, width) =>
  expect(resolveSplashLogoSize(size, isCompact)).toBe(width),
)

test.each(['es-ES', 'en-US'] as const)('the clock writes as %s does, at each hour and day', locale => {
  const hours = {hour: '2-digit', minute: '2-digit', hour12: locale === 'en-US'} as const
  const days = {weekday: 'short', day: 'numeric', month: 'short'} as const
  for (let day = 0; day < 366; day++) {
    const now = new Date(2026, 0, day, day % 24, day % 60)
    const [clock, date] = [hours, days].map(form => new Intl.DateTimeFormat(locale, form).format(now))
    expect(formatClock(now, locale)).toBe(clock.replace(/\s/, ' '))
    expect(formatDay(now, locale)).toBe(date)
  }
})

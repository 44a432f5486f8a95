import {officeDictionaryEn} from './console/officeDictionaryEn'
import {officeDictionaryEs} from './console/officeDictionaryEs'
import {dictionaryEn} from './dictionaryEn'
import {dictionaryEs} from './dictionaryEs'
import {translate} from './translate'

test.each([
  ['en', 'tv.home.welcome', {appName: 'X'}, 'Welcome to X'],
  ['es', 'tv.home.welcome', {appName: 'X'}, 'Bienvenido a X'],
  ['es', 'tv.screens.minutesAgo', undefined, 'hace {{count}} min'],
  ['es', 'tv.settings.profileServiceScreens', {per: 2, qty: 3, total: 6}, '2 pant./u. × 3 = 6 pantallas'],
  ['en', 'tv.home.welcome', {appName: '$& {{appName}}'}, 'Welcome to $& {{appName}}'],
  ['en', 'tv.home.heroHint', undefined, ''],
  ['en', 'tv.home', undefined, 'tv.home'],
  ['en', 'common.language.more', undefined, 'common.language.more'],
  ['en', 'constructor', undefined, 'constructor'],
  ['en', 'no.such.{{name}}', {name: 'key'}, 'no.such.key'],
] as const)('%s %s', (language, key, params, text) => expect(translate(language, key, params)).toBe(text))

test.each([
  ['viewers', dictionaryEn, dictionaryEs],
  ['the back offices', officeDictionaryEn, officeDictionaryEs],
])('both languages of %s have the same placeholders', (_, english, spanish) => {
  const listTexts = (group: object, path = ''): [string, string][] =>
    Object.entries(group).flatMap(([name, entry]) =>
      typeof entry === 'string'
        ? [[path + name, entry] as [string, string]]
        : listTexts(entry, `${path}${name}.`),
    )
  const listPlaceholders = (dictionary: object) =>
    listTexts(dictionary).map(([key, text]) => [key, (text.match(/{{\w+}}/g) ?? []).sort()])
  expect(listPlaceholders(english)).toEqual(listPlaceholders(spanish))
})

import type {CatalogChannel} from '../theme/catalogTypes'
import {
  collectMovieGenresFromCatalog,
  collectSeriesGenresFromCatalog,
  getCatalogContentIndex,
  listMoviesInGenreUnlimited,
  listSeriesCardsInGenreUnlimited,
} from './catalogContentIndex'
import {parseXmltvTime, pickCurrentEpgTitle} from './epgProgrammes'
import {filterChannelsBySearchQuery} from './filterChannelsBySearchQuery'
import {catalogNeedsVodContentIndex, filterCatalogByModuleAccess} from './moduleAccess'
import {sortChannelsByName} from './sortChannelsByName'

let nextId = 0
const make = (streamType: string, name: string, groupTitle = '', more = {}): CatalogChannel => ({
  name,
  streamUrl: `http://a/${nextId++}`,
  streamType,
  groupTitle,
  ...more,
})

const catalog = [
  make('live', 'Uno', 'Noticias'),
  make('movie', 'B', 'accion'),
  make('movie', 'A', 'Acción'),
  make('movie', 'C', ' Terror '),
  make('series', 'Show S01E01', 'Drama', {logoUrl: 'img/a.png'}),
  make('series', 'SHOW S01E02', 'Drama', {tvgLogo: 'http://img.example/t/250px-b.png'}),
  make('series', 'Otra 10 S01E01'),
  make('series', 'Otra 2 S01E01', 'Drama'),
]

test('lists genres with their films and with their distinct series', () => {
  expect(collectMovieGenresFromCatalog(catalog)).toEqual([
    {key: '__ALL__', label: 'Todas', count: 3},
    {key: 'accion', label: 'accion', count: 1},
    {key: 'Acción', label: 'Acción', count: 1},
    {key: 'Terror', label: 'Terror', count: 1},
  ])
  expect(collectSeriesGenresFromCatalog(catalog).map(({key, count}) => [key, count])).toEqual([
    ['__ALL__', 3],
    ['Drama', 2],
  ])
  expect(listMoviesInGenreUnlimited(catalog, 'Terror')).toEqual([catalog[3]])
  expect(collectMovieGenresFromCatalog(null)).toEqual([{key: '__ALL__', label: 'Todas', count: 0}])
})

test('makes one card of a series', () => {
  const cards = listSeriesCardsInGenreUnlimited(catalog, '')
  expect(cards.map(card => card.title)).toEqual(['Otra 2', 'Otra 10', 'Show'])
  expect(cards[2]).toMatchObject({key: 'show', count: 2, coverUrl: 'http://img.example/t/420px-b.png'})
  expect(cards[2].episodes).toEqual([catalog[4], catalog[5]])
})

test('works once for each catalog object', () => {
  expect(getCatalogContentIndex(catalog)).toBe(getCatalogContentIndex(catalog))
  expect(getCatalogContentIndex([...catalog])).not.toBe(getCatalogContentIndex(catalog))
})

test('hides the kinds that a company has switched off, and else gives the same object', () => {
  expect(filterCatalogByModuleAccess(catalog, {permitirRadio: true, live: null})).toBe(catalog)
  const kinds = filterCatalogByModuleAccess(catalog, {permitirPeliculas: false, series: false}).map(
    entry => entry.streamType,
  )
  expect(kinds).toEqual(['live'])
  expect(catalogNeedsVodContentIndex({movie: false, permitirSeries: false})).toBe(false)
  expect(catalogNeedsVodContentIndex({movie: false})).toBe(true)
})

test.each([
  ['numbers by value', ['Canal 10', 'canal 2', 'Canal 1'], ['Canal 1', 'canal 2', 'Canal 10']],
  ['accents', ['Ola', 'Ñandú', 'Nube'], ['Ñandú', 'Nube', 'Ola']],
  ['equal names in their order', ['canal 01', 'Canal 1', 'Canal 0'], ['Canal 0', 'canal 01', 'Canal 1']],
  ['a number before more letters', ['Canal Sur', 'Canal+', 'Canal2'], ['Canal2', 'Canal Sur', 'Canal+']],
  ['no name first', ['A', '', '1'], ['', '1', 'A']],
])('sorts %s', (_, names, sorted) => {
  const channels = names.map(name => make('live', name))
  expect(sortChannelsByName(channels).map(channel => channel.name)).toEqual(sorted)
  expect(channels.map(channel => channel.name)).toEqual(names)
})

test('finds channels by name, group and guide id, each for itself', () => {
  const channels = [
    make('live', 'Uno', 'Cine'),
    make('live', 'Dos', '', {tvgId: 'CINE.tv'}),
    make('live', 'Tres'),
  ]
  expect(filterChannelsBySearchQuery(channels, ' cine ')).toEqual([channels[0], channels[1]])
  expect(filterChannelsBySearchQuery(channels, 'unocine')).toEqual([])
  expect(filterChannelsBySearchQuery(channels, ' ')).toBe(channels)
})

test.each([
  ['20240102030405 +0000', Date.UTC(2024, 0, 2, 3, 4, 5)],
  ['20240102030405 -0330', Date.UTC(2024, 0, 2, 6, 34, 5)],
  ['20240102030405+02:00', Date.UTC(2024, 0, 2, 1, 4, 5)],
  ['20240102030405', new Date(2024, 0, 2, 3, 4, 5).getTime()],
  ['2024010203040', Number.NaN],
  ['2024010203xx05', Number.NaN],
])('reads the programme time "%s"', (text, time) => expect(parseXmltvTime(text)).toBe(time))

test('names the programme on air, else the last one that began', () => {
  const at = (hour: number) =>
    `2024010${1 + Math.floor(hour / 24)}${String(hour % 24).padStart(2, '0')}0000 +0000`
  const now = (hour: number, minute = 0) => Date.UTC(2024, 0, 1, hour, minute)
  const programmes = [
    {channel: 'uno', start: 'soon', stop: '', title: 'Unreadable'},
    {channel: 'uno', start: at(8), stop: at(10), title: 'Morning'},
    {channel: 'uno', start: at(12), stop: '', title: 'Noon'},
    {channel: 'dos', start: at(8), stop: at(20), title: 'Other'},
  ]
  const titleAt = (ms: number) => pickCurrentEpgTitle(programmes, ' uno ', 'dos', ms)
  expect([now(7), now(9), now(11), now(12, 59), now(15)].map(titleAt)).toEqual([
    null,
    'Morning',
    'Morning',
    'Noon',
    'Noon',
  ])
  expect(pickCurrentEpgTitle(programmes, '', 'dos', now(9))).toBe('Other')
  expect(pickCurrentEpgTitle(programmes, 'tres', 'dos', now(9))).toBeNull()
})

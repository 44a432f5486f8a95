import type {CatalogChannel} from '../theme/catalogTypes'
import {mapHistoryToGlobalSearchRows, searchGlobalCatalog} from './searchGlobalCatalog'

const make = (streamType: string, name: string, more = {}): CatalogChannel => ({
  name,
  streamUrl: `http://a/${name}`,
  streamType,
  ...more,
})

const catalog = [
  make('live', 'Luna TV', {tvgLogo: 'https://a/l', coverUrl: 'img/l.png'}),
  make('series', 'Luna S01E01', {groupTitle: 'Drama'}),
  make('series', 'LUNA S01E02'),
  make('movie', 'Luna 10'),
  make('movie', 'Luna 2'),
  make('radio', 'Otra', {groupTitle: 'Luna'}),
  // Its stored kind counts, as in every list.
  make('live', 'Lunes (1999)'),
]

test('finds titles, with one row for a series', () => {
  const rows = searchGlobalCatalog(catalog, ' LUN ')
  expect(rows.map(row => [row.kindLabel, row.title, row.subtitle, row.index])).toEqual([
    ['Serie', 'Luna', 'Drama', 1],
    ['Película', 'Luna 2', 'Película', 4],
    ['Película', 'Luna 10', 'Película', 3],
    ['Canal', 'Luna TV', 'Canal en vivo', 0],
    ['Canal', 'Lunes (1999)', 'Canal en vivo', 6],
    ['Radio', 'Otra', 'Luna', 5],
  ])
  expect(rows[3]).toMatchObject({id: 'live:http://a/Luna TV', coverUrl: 'https://a/l', channel: catalog[0]})
  expect(rows[0].id).toBe('series:luna')
  expect(searchGlobalCatalog(catalog, ' ')).toEqual([])
})

test.each(['cami\u00f3n', 'Camion', 'CAMIO\u0301N'])(
  'finds a title however its list or the viewer writes an accent: %s',
  query => {
    const found = searchGlobalCatalog(
      [make('movie', 'Camio\u0301n'), make('movie', 'Cami\u00f3n 2'), make('movie', 'Camion 3')],
      query,
    )
    expect(found).toHaveLength(3)
  },
)

test('stops at the limit in catalog order, not counting what is switched off', () => {
  const rows = searchGlobalCatalog(catalog, 'lun', {live: false, series: null}, {limit: 2})
  expect(rows.map(row => row.title)).toEqual(['Luna', 'Luna 10'])
})

test('offers unfinished titles, the newest first', () => {
  const items = [
    {streamKey: 'a', kind: 'movie', name: 'Uno', updatedAt: 1, progressRatio: 0.5},
    {streamKey: 'b', kind: 'Series', updatedAt: 3, channel: catalog[0]},
    {streamKey: 'c', kind: 'live', name: 'Tres', updatedAt: 2},
    {streamKey: 'd', kind: 'movie', updatedAt: 4},
  ]
  const rows = mapHistoryToGlobalSearchRows(items)
  expect(rows.map(row => [row.id, row.title, row.subtitle, row.coverUrl, row.progressRatio])).toEqual([
    ['hist:series:b', 'Luna TV', 'Continuar viendo · Serie', 'https://a/l', 0],
    ['hist:movie:a', 'Uno', 'Continuar viendo · Película', '', 0.5],
  ])
  expect(rows[1].historyItem).toBe(items[0])
  const many = Array.from({length: 25}, (_, index) => ({...items[0], streamKey: `${index}`}))
  expect(mapHistoryToGlobalSearchRows(many)).toHaveLength(20)
})

/*
 * Checks how rows of play statistics are matched to catalog entries, which spelling wins, how the
 * limit is bounded and what is shown without statistics. The catalog holds two copies of one film
 * and two episodes of one series, so a match has to settle on the first.
 */
import type {CatalogChannel} from '../theme/catalogTypes'
import {buildTopMoviesFromStats, buildTopSeriesFromStats, listTopTitles} from './topTitles'

const make = (streamType: string, name: string, tvgLogo = ''): CatalogChannel => ({
  name,
  streamType,
  streamUrl: `http://a/${encodeURIComponent(name)}`,
  tvgLogo,
})
const catalog = [
  make('movie', 'El Faro (2011)', 'http://a/faro.jpg'),
  make('movie', 'El faro [4K]'),
  make('series', 'Río Negro S01E02'),
  make('series', 'Río Negro S01E01'),
]

test('the statistics name films in their own way; the first of the catalog is meant', () => {
  // "el faro" and "El Faro (2011)" come down to one key and the empty title is skipped, so four
  // rows leave two.
  const stats = ['el faro', 'El Faro (2011)', '', 'Sin copia'].map(title => ({title, playDevices: 3}))
  const rows = buildTopMoviesFromStats({stats, catalog})
  expect(rows.map(({title, channel}) => [title, channel])).toEqual([
    ['El Faro (2011)', catalog[0]],
    ['Sin copia', undefined],
  ])
  // "Sin copia" has no entry to play, and this list leaves such films out.
  expect(listTopTitles('movie', {stats, catalog})).toHaveLength(1)
})

test('a series is found by an episode', () => {
  const [row] = buildTopSeriesFromStats({stats: [{title: 'Río Negro S03E09'}], catalog})
  expect(row).toMatchObject({title: 'Río Negro', channel: catalog[2]})

  // Cutting an episode number off would harm this title, so it must also be found as it stands.
  const numbered = [make('series', '9-1-1 S01E01')]
  const rows = buildTopSeriesFromStats({stats: [{title: '9-1-1'}], catalog: numbered})
  expect(rows).toMatchObject([{title: '9-1-1', channel: numbered[0]}])
})

test.each([
  [0, 10],
  [25, 20],
  [-3, 1],
  [3.9, 3],
])('a limit of %s gives %s rows', (limit, rows) => {
  // Thirty different titles are more than the upper bound, so only the limit decides the count.
  const stats = Array.from({length: 30}, (_, number) => ({title: `Film ${number}`}))
  expect(buildTopMoviesFromStats({stats, catalog, limit})).toHaveLength(rows)
})

test('without statistics titles with a cover come first', () => {
  const films = [make('movie', 'A'), make('movie', 'B', 'http://a/b.jpg'), make('movie', 'C')]
  // "B" has the only cover; "A" fills the second place and "C" no longer fits.
  expect(listTopTitles('movie', {catalog: films, limit: 2}).map(({title}) => title)).toEqual(['B', 'A'])
})

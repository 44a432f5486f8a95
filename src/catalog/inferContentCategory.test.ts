import type {ContentKind} from '../theme/catalogTypes'
import {cleanTitle} from './cleanTitle'
import {extractSeriesBaseTitle} from './extractSeriesBaseTitle'
import {
  inferContentCategory,
  isExplicitVodMovieOrSeries,
  resolveCatalogEntryKind,
} from './inferContentCategory'

type Case = [
  what: string,
  kind: ContentKind,
  entry: {name?: string; streamUrl?: string; groupTitle?: string; streamType?: string},
]

test.each<Case>([
  [
    'a film folder wins over all',
    'movie',
    {streamUrl: 'http://a/movie/u/p/1', name: 'X S01E01', streamType: 'live'},
  ],
  ['a live folder over an episode name', 'live', {streamUrl: 'http://a/live/u/p/1', name: 'X S01E01'}],
  ['of two folders the series one', 'series', {streamUrl: 'http://a/movie/series/1.mkv'}],
  ['an episode code', 'series', {name: 'Serie S01 E02'}],
  ['an episode in words, with an accent', 'series', {name: 'Nórdicos Episódio 3'}],
  ['a Spanish episode code', 'series', {name: 'Nórdicos T1 E3'}],
  ['an episode code with a word', 'series', {name: 'Nórdicos S01 EP03', groupTitle: 'Acción'}],
  ['a Spanish one', 'series', {name: 'Nórdicos T1 Cap 3', groupTitle: 'Acción'}],
  ['a film with a number like a season’s', 'movie', {name: 'T2 Trainspotting', groupTitle: 'Cine'}],
  ['a film that counts', 'movie', {name: 'Padre e 2 hijas: los 4x4', groupTitle: 'Comedia'}],
  ['a year in a series group', 'movie', {name: 'Matrix (1999)', groupTitle: 'Series'}],
  ['a series group joined by an underscore', 'series', {name: 'Algo', groupTitle: 'Drama_Series'}],
  ['a shared genre', 'movie', {name: 'Algo', groupTitle: 'Acción'}],
  ['a sports group with a genre word', 'live', {name: 'Algo', groupTitle: 'Deportes Acción'}],
  ['a cinema channel group', 'live', {name: 'Algo', groupTitle: 'Cine en vivo'}],
  ['a cinema group', 'movie', {name: 'Algo', groupTitle: 'Cine | 2020'}],
  ['a video file', 'movie', {name: 'Algo', streamUrl: 'http://a/b/algo.mkv?x'}],
  ['a chapter without a group', 'movie', {name: 'Capítulo 3'}],
  ['a station', 'radio', {name: 'La FM 98'}],
  [
    'a declared series with a live URL',
    'live',
    {name: 'Algo', streamType: 'tvshow', streamUrl: 'http://a/u/p/1'},
  ],
  [
    'a declared series with a number in one folder',
    'series',
    {name: 'Algo', streamType: 'tvshow', streamUrl: 'http://a/u/1'},
  ],
  ['a declared series', 'series', {name: 'Algo', streamType: 'TvShow'}],
  ['nothing to go by', 'live', {name: 'Algo'}],
])('%s: %s', (_, kind, entry) => expect(inferContentCategory('', '', entry)).toBe(kind))

test('a stored kind counts before what an entry looks like', () => {
  expect(resolveCatalogEntryKind({streamType: ' Radio ', streamUrl: 'http://a/movie/u/p/1'})).toBe('radio')
  expect(resolveCatalogEntryKind({streamType: 'vod', streamUrl: 'http://a/movie/u/p/1'})).toBe('movie')
})

test.each<Case>([
  ['a film folder', 'movie', {name: 'Algo', streamUrl: 'http://a/movie/u/p/1'}],
  ['a video file', 'movie', {name: 'Algo', streamUrl: 'http://a/algo.mkv'}],
  ['an episode in a video file', 'series', {name: 'Algo S01E02', streamUrl: 'http://a/2.mkv'}],
  ['an episode without an address', 'series', {name: 'Algo S01E02'}],
  [
    'a channel named like a film',
    'live',
    {name: 'Canal 2000', groupTitle: 'Cine', streamUrl: 'http://a/u/p/1'},
  ],
])('a list that calls everything live: %s', (_, kind, entry) =>
  expect(resolveCatalogEntryKind({...entry, streamType: 'live'})).toBe(kind),
)

test.each([
  ['a live folder', false, {name: 'X S01E01', streamUrl: 'http://a/live/u/p/1'}],
  ['an episode marked as live', true, {name: 'X S01E01', streamType: 'live'}],
  ['a video file', true, {name: 'Algo', streamUrl: 'http://a/algo.mp4'}],
  [
    'a declared series with a live URL',
    false,
    {name: 'Algo', streamType: 'series', streamUrl: 'http://a/u/p/1'},
  ],
  ['a channel', false, {name: 'Canal 2', groupTitle: 'Nacionales'}],
])('keeps out of live lists: %s: %s', (_, isOut, entry) =>
  expect(isExplicitVodMovieOrSeries(entry)).toBe(isOut),
)

test.each([
  ['Show Name T02E05 [HD] - 4K', 'Show Name'],
  ['Show Name S1.E2', 'Show Name'],
  ['Show Name 1x02 FHD', 'Show Name'],
  ['Show Name Temporada 2 Capítulo 12', 'Show Name'],
  ['Show Name - 07', 'Show Name'],
  ['Show Name S01E01 El regreso', 'Show Name'],
  ['Show Name - 1x01 - Piloto', 'Show Name'],
  ['Show Name (S01E01) Piloto', 'Show Name'],
  ['Show Name (2019) S10E01 Piloto', 'Show Name (2019)'],
  ['Show Name S01.E01.Piloto', 'Show Name'],
  ['Show Name S02 EP01', 'Show Name'],
  ['Show Name T1 Cap. 1 La boda', 'Show Name'],
  ['Show Name T2: Episodio 3', 'Show Name'],
  ['Show Name Season 1 Episode 2 Pilot', 'Show Name'],
  ['Show Name Temporada 1 S01E02 Piloto', 'Show Name'],
  ['Show Name 1x02 S01E02 Piloto', 'Show Name'],
  ['Show Name Cap. 12 La boda', 'Show Name'],
  ['24 S01E02', '24'],
  ['24 Temporada 1 Capítulo 2', '24'],
  ['The 100 S01E01 Pilot', 'The 100'],
  ['1883 1x01', '1883'],
  ['9-1-1 S01E01', '9-1-1'],
  ['Apartamento 9x12 S01E03 La llave', 'Apartamento 9x12'],
  ['Padre e 2 hijas', 'Padre e 2 hijas'],
  ['S01E01', 'S01E01'],
  ['S01E01 Show Name', 'Show Name'],
  ['[ES] S01E01 Show Name', 'Show Name'],
  ['Temporada 1 Show Name S01E01', 'Show Name'],
  [' ', 'Serie'],
])('the series of "%s" is "%s"', (name, title) => expect(extractSeriesBaseTitle(name)).toBe(title))

test('an absurd name holds nothing up: titles are read up to 500 letters', () => {
  const name = '['.repeat(50_000)
  expect([cleanTitle(name), extractSeriesBaseTitle(name)]).toEqual(Array(2).fill(name.slice(0, 500)))
})

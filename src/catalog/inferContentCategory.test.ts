import type {ContentKind} from '../theme/catalogTypes'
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
  ['S01E01', 'S01E01'],
  [' ', 'Serie'],
])('the series of "%s" is "%s"', (name, title) => expect(extractSeriesBaseTitle(name)).toBe(title))

/*
 * Turns play statistics into cards of the most watched titles, in the order of the statistics.
 * Their titles are reduced to keys, without duplicates and up to the limit; then one pass over the
 * catalog finds the first entry for each key. Films and series share this path and differ in how
 * keys are made and entries listed. When no cards come of it, the catalog's own titles stand in,
 * those with covers first.
 */
import type {CatalogChannel} from '../theme/catalogTypes'
import {
  listMoviesInGenreUnlimited,
  listSeriesInGenreUnlimited,
  MOVIE_GENRE_ALL,
  SERIES_GENRE_ALL,
} from './catalogContentIndex'
import {cutTitle} from './cleanTitle'
import {readSeriesKey} from './entryFacts'
import {extractSeriesBaseTitle} from './extractSeriesBaseTitle'
import {pickCoveredTitles, type TitleCard, toTitleCard} from './titleCards'
import type {TitleKind} from './titleMetadata'

/** How many devices played a film or a series, which the statistics name in their own way. */
export type PlayStatRow = {title?: string | null; playDevices?: number | null}

type TopTitlesInput = {
  stats?: readonly PlayStatRow[] | null
  catalog?: CatalogChannel[] | null
  limit?: number
}

const DEFAULT_LIMIT = 10

/**
 * Both sides go through the same key function, so a year or a quality tag on either doesn't
 * prevent a match.
 */
export function buildTopMoviesFromStats(input: TopTitlesInput): TitleCard[] {
  return buildTopTitles(
    'movie',
    input,
    toMovieKey,
    movie => toMovieKey(movie.name),
    () => listMoviesInGenreUnlimited(input.catalog, MOVIE_GENRE_ALL),
  )
}

export function buildTopSeriesFromStats(input: TopTitlesInput): TitleCard[] {
  return buildTopTitles('series', input, toSeriesKey, readSeriesKey, () =>
    listSeriesInGenreUnlimited(input.catalog, SERIES_GENRE_ALL),
  )
}

/** The statistics' titles in their order, also those that the catalog lacks. */
function buildTopTitles(
  kind: TitleKind,
  {stats, limit}: TopTitlesInput,
  toKey: (title: string) => string,
  readKey: (entry: CatalogChannel) => string,
  listEntries: () => CatalogChannel[],
): TitleCard[] {
  // Missing, 0 and NaN become 10; the rest is cut to a whole number and held between 1 and 20: 3.9
  // gives 3, -3 gives 1, 25 gives 20.
  const most = Math.min(20, Math.max(1, Math.trunc(Number(limit) || DEFAULT_LIMIT)))
  const titles = new Map<string, string>()
  for (const row of Array.isArray(stats) ? stats : []) {
    const title = row?.title?.trim() ?? ''
    const key = title && toKey(title)
    // The first spelling of a title wins, and the map's insertion order keeps the ranking.
    if (key && !titles.has(key)) titles.set(key, title)
    // Counts different titles, not rows, so duplicates don't use up the limit.
    if (titles.size === most) break
  }
  // The catalog is listed only after this point, so empty statistics don't cost a pass over it.
  if (titles.size === 0) return []

  // As it stands first: in "9-1-1" the last number belongs to the title.
  const keys = new Map<string, string>()
  // Both the reduced key and the lower-case spelling lead to the reduced key, under which the
  // entry is then stored.
  for (const [key, title] of titles) keys.set(key, key).set(title.toLowerCase(), key)
  const entries = new Map<string, CatalogChannel>()
  for (const entry of listEntries()) {
    const key = keys.get(readKey(entry))
    if (key !== undefined && !entries.has(key)) entries.set(key, entry)
    // Once each title has its entry the rest of the catalog needn't be read.
    if (entries.size === titles.size) break
  }
  // Goes through the titles, not the entries found, because those lie in catalog order. A matched
  // card takes key and name from its entry; an unmatched one keeps the statistics' key and has no
  // channel.
  return [...titles].map(([key, title]) => {
    const entry = entries.get(key)
    if (entry) return toTitleCard(kind, entry)
    return {key, kind, title: kind === 'series' ? extractSeriesBaseTitle(title) : title, coverUrl: ''}
  })
}

/**
 * After lower-casing, "el faro (2011) [4k]" loses the year and the tag to spaces, and trimming
 * leaves "el faro".
 */
function toMovieKey(title: string | null | undefined): string {
  return cutTitle(title)
    .toLowerCase()
    .replace(/\(\d{4}\)|\[[^\]]*\]/g, ' ')
    .replace(/\s+/g, ' ')
    .trim()
}

function toSeriesKey(title: string): string {
  return extractSeriesBaseTitle(title).toLowerCase()
}

/** "Lo más visto": by the statistics, or the catalog's own pick while there are none. */
export function listTopTitles(kind: TitleKind, input: TopTitlesInput): TitleCard[] {
  // Films that the catalog lacks are dropped, series stay even without a channel. The filter runs
  // after the limit, so fewer films than asked for may remain.
  const fromStats =
    kind === 'series'
      ? buildTopSeriesFromStats(input)
      : buildTopMoviesFromStats(input).filter(({channel}) => channel)
  return fromStats.length > 0 ? fromStats : pickCoveredTitles(kind, input.catalog, input.limit)
}

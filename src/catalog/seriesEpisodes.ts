import type {CatalogChannel} from '../theme/catalogTypes'
import {listSeriesInGenreUnlimited, SERIES_GENRE_ALL} from './catalogContentIndex'
import {matchesSearch, toSearchable} from './catalogSearchText'
import {readNameSortKey, readSeriesKey, readSeriesTitle} from './entryFacts'
import {CROSSED_MARK, LOOSE_EPISODE_MARK, SEASON_MARK, SPELLED_MARK} from './episodeMarks'

export type SeriesEpisode = {
  entry: CatalogChannel /** Null when its name tells none. */
  episode: number | null
}
export type SeriesSeason = {season: number; episodes: SeriesEpisode[]}

const EMPTY_BRACKETS = /\(\s*\)|\[\s*\]/g
const EVERY_MARK = [SPELLED_MARK, CROSSED_MARK, SEASON_MARK, LOOSE_EPISODE_MARK].map(
  mark => new RegExp(mark, 'gi'),
)

export function extractSeasonEpisode(name: string | null | undefined): {
  season: number
  episode: number | null
} {
  const text = name ?? ''
  for (const mark of [SPELLED_MARK, CROSSED_MARK]) {
    const match = text.match(mark)
    if (match) return {season: Number(match[1]) || 1, episode: Number(match[2]) || null}
  }
  const [season, episode] = [SEASON_MARK, LOOSE_EPISODE_MARK].map(mark => Number(text.match(mark)?.[1]))
  return {season: season || 1, episode: episode || null}
}

/** The name without what `extractSeasonEpisode` reads. */
export function removeSeasonEpisode(name: string): string {
  return EVERY_MARK.reduce((text, mark) => text.replace(mark, ' '), name).replace(EMPTY_BRACKETS, ' ')
}

/** By season, in each by number; episodes without one follow by name. */
export function listSeriesSeasons(entries: readonly CatalogChannel[]): SeriesSeason[] {
  const bySeason = new Map<number, SeriesEpisode[]>()
  for (const entry of entries) {
    const {season, episode} = extractSeasonEpisode(entry.name)
    const ofSeason = bySeason.get(season)
    if (ofSeason) ofSeason.push({entry, episode})
    else bySeason.set(season, [{entry, episode}])
  }
  return [...bySeason]
    .map(([season, episodes]) => ({season, episodes: episodes.sort(compareEpisodes)}))
    .sort((first, second) => first.season - second.season)
}

function compareEpisodes(first: SeriesEpisode, second: SeriesEpisode): number {
  const firstNumber = first.episode ?? Number.MAX_SAFE_INTEGER
  const secondNumber = second.episode ?? Number.MAX_SAFE_INTEGER
  if (firstNumber !== secondNumber) return firstNumber - secondNumber
  const firstName = readNameSortKey(first.entry)
  const secondName = readNameSortKey(second.entry)
  return firstName < secondName ? -1 : firstName === secondName ? 0 : 1
}

/** The first one is where a series begins. */
export function orderSeriesEpisodes(entries: readonly CatalogChannel[]): CatalogChannel[] {
  return listSeriesSeasons(entries).flatMap(({episodes}) => episodes.map(({entry}) => entry))
}

export function listSeriesEpisodesByTitle(
  catalog: CatalogChannel[] | null | undefined,
  title: string,
): CatalogChannel[] {
  const key = title.trim().toLowerCase()
  return listSeriesInGenreUnlimited(catalog, SERIES_GENRE_ALL).filter(entry => readSeriesKey(entry) === key)
}

/** Where the series of an entry begins; after a search, of its episodes that match. */
export function findFirstEpisode(
  catalog: CatalogChannel[] | null | undefined,
  entry: CatalogChannel,
  query = '',
): CatalogChannel {
  const wanted = toSearchable(query.trim())
  const episodes = listSeriesEpisodesByTitle(catalog, readSeriesTitle(entry))
  return orderSeriesEpisodes(episodes.filter(episode => matchesSearch(episode, wanted)))[0] ?? entry
}

import type {CatalogChannel} from '../theme/catalogTypes'
import {deriveInSlices, ENTRIES_IN_SLICE} from './deriveInSlices'
import {readSeriesKey, readSeriesTitle} from './entryFacts'
import {pickFirstHttpUrl, resizeCatalogImage} from './entryPictures'
import {resolveCatalogEntryKind} from './inferContentCategory'
import {compareSpanish, sortByTitle} from './spanishOrder'

/** The genre key of all movies and of all series. */
export const MOVIE_GENRE_ALL = '__ALL__'
export const SERIES_GENRE_ALL = '__ALL__'

export type GenreListItem = {
  key: string
  label: string
  /** Movies, or distinct series. */
  count: number
}

export type SeriesCard = {
  key: string
  title: string
  episodes: CatalogChannel[]
  count: number
  /** Empty when no episode has a cover. */
  coverUrl: string
}

/** One catalog's movies and series by genre. Its lists are shared: nobody may change them. */
export type CatalogContentIndex = {
  moviesAll: CatalogChannel[]
  seriesAll: CatalogChannel[]
  moviesByGenre: Map<string, CatalogChannel[]>
  seriesByGenre: Map<string, CatalogChannel[]>
  movieGenres: GenreListItem[]
  seriesGenres: GenreListItem[]
  /** Filled when a genre is first asked for. */
  seriesCardsByGenreKey: Map<string, SeriesCard[]>
}

type MaybeCatalog = CatalogChannel[] | null | undefined

const EMPTY_CATALOG: CatalogChannel[] = []
const indices = deriveInSlices(buildIndex)

export function getCatalogContentIndex(catalog: MaybeCatalog): CatalogContentIndex {
  return indices.read(Array.isArray(catalog) ? catalog : EMPTY_CATALOG)
}

/** False while the next question about this catalog would first sort it all. */
export const hasCatalogContentIndex = indices.isReady

/** Builds the index ahead of its use. */
export const warmCatalogContentIndex = indices.prepare

function* buildIndex(catalog: CatalogChannel[]): Generator<void, CatalogContentIndex> {
  const moviesAll: CatalogChannel[] = []
  const seriesAll: CatalogChannel[] = []
  const moviesByGenre = new Map<string, CatalogChannel[]>()
  const seriesByGenre = new Map<string, CatalogChannel[]>()
  let count = 0
  for (const entry of catalog) {
    if (++count % ENTRIES_IN_SLICE === 0) yield
    if (!entry) continue
    const kind = resolveCatalogEntryKind(entry)
    if (kind !== 'movie' && kind !== 'series') continue
    const [all, byGenre] = kind === 'movie' ? [moviesAll, moviesByGenre] : [seriesAll, seriesByGenre]
    all.push(entry)
    // The genres count their series by it.
    if (kind === 'series') readSeriesKey(entry)
    const genre = entry.groupTitle?.trim()
    if (!genre) continue
    const inGenre = byGenre.get(genre)
    if (inGenre) inGenre.push(entry)
    else byGenre.set(genre, [entry])
  }
  return {
    moviesAll,
    seriesAll,
    moviesByGenre,
    seriesByGenre,
    movieGenres: listGenres(moviesAll, moviesByGenre, movies => movies.length),
    seriesGenres: listGenres(seriesAll, seriesByGenre, countSeries),
    seriesCardsByGenreKey: new Map(),
  }
}

function countSeries(episodes: CatalogChannel[]): number {
  return new Set(episodes.map(readSeriesKey)).size
}

function listGenres(
  all: CatalogChannel[],
  byGenre: Map<string, CatalogChannel[]>,
  count: (entries: CatalogChannel[]) => number,
): GenreListItem[] {
  const genres = [...byGenre].map(([key, entries]) => ({key, label: key, count: count(entries)}))
  genres.sort((first, second) => compareSpanish(first.label, second.label))
  return [{key: MOVIE_GENRE_ALL, label: 'Todas', count: count(all)}, ...genres]
}

export function collectMovieGenresFromCatalog(catalog: MaybeCatalog): GenreListItem[] {
  return getCatalogContentIndex(catalog).movieGenres
}

export function collectSeriesGenresFromCatalog(catalog: MaybeCatalog): GenreListItem[] {
  return getCatalogContentIndex(catalog).seriesGenres
}

export function listMoviesInGenreUnlimited(catalog: MaybeCatalog, genre: string): CatalogChannel[] {
  const {moviesAll, moviesByGenre} = getCatalogContentIndex(catalog)
  return genre === MOVIE_GENRE_ALL ? moviesAll : (moviesByGenre.get(genre.trim()) ?? [])
}

export function listSeriesInGenreUnlimited(catalog: MaybeCatalog, genre: string): CatalogChannel[] {
  const {seriesAll, seriesByGenre} = getCatalogContentIndex(catalog)
  return genre === SERIES_GENRE_ALL ? seriesAll : (seriesByGenre.get(genre.trim()) ?? [])
}

export function listSeriesCardsInGenreUnlimited(catalog: MaybeCatalog, genre?: string | null): SeriesCard[] {
  const {seriesCardsByGenreKey} = getCatalogContentIndex(catalog)
  const key = genre?.trim() || SERIES_GENRE_ALL
  let cards = seriesCardsByGenreKey.get(key)
  if (!cards) {
    cards = groupSeriesEpisodesIntoCards(listSeriesInGenreUnlimited(catalog, key))
    seriesCardsByGenreKey.set(key, cards)
  }
  return cards
}

export function groupSeriesEpisodesIntoCards(episodes: MaybeCatalog): SeriesCard[] {
  const episodesByKey = new Map<string, CatalogChannel[]>()
  for (const episode of Array.isArray(episodes) ? episodes : EMPTY_CATALOG) {
    if (!episode) continue
    const known = episodesByKey.get(readSeriesKey(episode))
    if (known) known.push(episode)
    else episodesByKey.set(readSeriesKey(episode), [episode])
  }
  const cards = [...episodesByKey].map(([key, ofSeries]) => ({
    key,
    title: readSeriesTitle(ofSeries[0]),
    episodes: ofSeries,
    count: ofSeries.length,
    coverUrl: pickSeriesCover(ofSeries),
  }))
  return sortByTitle(cards)
}

function pickSeriesCover(episodes: CatalogChannel[]): string {
  for (const episode of episodes) {
    const cover = pickFirstHttpUrl(episode)
    if (cover) return resizeCatalogImage(cover)
  }
  return ''
}

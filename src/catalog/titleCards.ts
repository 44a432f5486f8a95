import type {CatalogChannel} from '../theme/catalogTypes'
import {resolvePrimeCarouselMeta} from '../ui/resolvePrimeCarouselMeta'
import {
  collectMovieGenresFromCatalog,
  collectSeriesGenresFromCatalog,
  type GenreListItem,
  listMoviesInGenreUnlimited,
  listSeriesInGenreUnlimited,
  MOVIE_GENRE_ALL,
} from './catalogContentIndex'
import {channelStreamKey} from './channelStreamKey'
import {readSeriesKey, readSeriesTitle} from './entryFacts'
import {pickFirstHttpUrl, resizeCatalogImage} from './entryPictures'
import type {TitleKind} from './titleMetadata'

/** A film or a series as heroes and rails show it. */
export type TitleCard = {
  key: string
  kind: TitleKind
  title: string
  /** The film, or one episode. A series that only the statistics know has none. */
  channel?: CatalogChannel
  /** The catalog's; empty when it has none. */
  coverUrl: string
  /** Of a half-seen one. */
  continueFrom?: ContinuePosition
}

export type ContinuePosition = {progressRatio: number; positionMillis: number; durationMillis: number}

type ContinueItem = ContinuePosition & {
  streamKey: string
  kind: TitleKind
  name: string
  coverUrl: string
  channel?: CatalogChannel | null
}

export type GenreTile = GenreListItem & {
  icon: string
  accent: string
  /** The title whose poster stands in while there is no cover; empty for a genre without entries. */
  sampleName: string
  coverUrl: string
}

const MOST_SCANNED_FOR_COVER = 48

const kinds = {
  movie: {
    list: listMoviesInGenreUnlimited,
    listGenres: collectMovieGenresFromCatalog,
    readKey: channelStreamKey,
    readTitle: (movie: CatalogChannel) => movie.name?.trim() ?? '',
  },
  series: {
    list: listSeriesInGenreUnlimited,
    listGenres: collectSeriesGenresFromCatalog,
    readKey: readSeriesKey,
    readTitle: readSeriesTitle,
  },
}

export function toTitleCard(kind: TitleKind, channel: CatalogChannel): TitleCard {
  const {readKey, readTitle} = kinds[kind]
  const coverUrl = resizeCatalogImage(pickFirstHttpUrl(channel))
  return {key: readKey(channel), kind, title: readTitle(channel), channel, coverUrl}
}

/** What the viewer began, as it goes on: the episode itself, not its series. */
export function listContinueCards(items: readonly ContinueItem[]): TitleCard[] {
  return items.flatMap(({channel, streamKey, kind, name, coverUrl, ...continueFrom}) => {
    if (!channel) return []
    const cover = resizeCatalogImage(coverUrl || pickFirstHttpUrl(channel))
    // A film stands once among others; an episode doesn't stand for its series.
    const key = kind === 'movie' ? channelStreamKey(channel) : streamKey
    return [{key, kind, title: name, channel, coverUrl: cover, continueFrom}]
  })
}

/** The catalog's first titles that have a cover, and others only where those are too few. */
export function pickCoveredTitles(
  kind: TitleKind,
  catalog: CatalogChannel[] | null | undefined,
  limit = 10,
): TitleCard[] {
  const {list, readKey} = kinds[kind]
  const seen = new Set<string>()
  const covered: TitleCard[] = []
  const bare: TitleCard[] = []
  for (const entry of list(catalog, MOVIE_GENRE_ALL)) {
    const key = readKey(entry)
    if (seen.has(key)) continue
    seen.add(key)
    const hasCover = pickFirstHttpUrl(entry) !== ''
    if (hasCover) covered.push(toTitleCard(kind, entry))
    else if (bare.length < limit) bare.push(toTitleCard(kind, entry))
    if (covered.length === limit) break
  }
  return [...covered, ...bare].slice(0, limit)
}

const tilesByGenres = new WeakMap<GenreListItem[], GenreTile[]>()

/** "Todas" first, then the genres by name; the same catalog gives the same list. */
export function listGenreTiles(kind: TitleKind, catalog: CatalogChannel[] | null | undefined): GenreTile[] {
  const genres = kinds[kind].listGenres(catalog)
  let tiles = tilesByGenres.get(genres)
  if (!tiles) {
    tiles = genres
      .filter(({count}) => count > 0)
      .map(genre => ({
        ...genre,
        ...resolvePrimeCarouselMeta(genre.key, genre.label, kind),
        ...pickGenreCover(kind, kinds[kind].list(catalog, genre.key)),
      }))
    tilesByGenres.set(genres, tiles)
  }
  return tiles
}

function pickGenreCover(kind: TitleKind, entries: CatalogChannel[]) {
  const covered = entries.slice(0, MOST_SCANNED_FOR_COVER).find(entry => pickFirstHttpUrl(entry))
  const sample = covered ?? entries[0]
  return {
    sampleName: sample ? kinds[kind].readTitle(sample) : '',
    coverUrl: covered ? resizeCatalogImage(pickFirstHttpUrl(covered)) : '',
  }
}

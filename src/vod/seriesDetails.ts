import {pickFirstHttpUrl, resizeCatalogImage} from '../catalog/entryPictures'
import {listSeriesEpisodesByTitle, orderSeriesEpisodes} from '../catalog/seriesEpisodes'
import {isTvDevice} from '../platform/device'
import type {CatalogChannel} from '../theme/catalogTypes'

/** What the details page shows: a film and others like it, or a series' first episode under its name and all episodes. */
export type TitleDetails = {movie: CatalogChannel & {coverUrl?: string}; related: CatalogChannel[]}

/** A series as it was opened. Its list may still grow: `useSeriesDetails` makes the page of it. */
export type SeriesDetails = {
  title: string
  coverUrl: string
  /** Of the grid that it was opened from; else the first episode's own holds. */
  genreLabel: string
  episodes: CatalogChannel[]
}

type OpenedCard = {
  title: string
  coverUrl: string
  /** A genre's card has them all. */
  episodes?: CatalogChannel[]
  /** One that the catalog may not list under this title. */
  channel?: CatalogChannel
}

export function openSeriesCard(
  card: OpenedCard,
  catalog: CatalogChannel[] | null | undefined,
  genreLabel = '',
): SeriesDetails {
  const {episodes = card.channel ? [card.channel] : []} = card
  const title = card.title.trim()
  const known = episodes.length > 1 ? [] : listSeriesEpisodesByTitle(catalog, title)
  return {title, coverUrl: card.coverUrl, genreLabel, episodes: known.length > 0 ? known : episodes}
}

/** Null for a series without episodes. */
export function showSeries(series: SeriesDetails, episodes: CatalogChannel[]): TitleDetails | null {
  const related = orderSeriesEpisodes(episodes)
  const first = related[0]
  if (!first) return null
  const coverUrl = series.coverUrl || resizeCatalogImage(pickFirstHttpUrl(first), isTvDevice() ? 780 : 420)
  const groupTitle = series.genreLabel || first.groupTitle
  return {movie: {...first, name: series.title, coverUrl, groupTitle}, related}
}

import {listMoviesInGenreUnlimited, MOVIE_GENRE_ALL} from '../catalog/catalogContentIndex'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {TitleDetails} from './seriesDetails'

const MOST_RELATED = 36
const TOO_FEW = 4

/** A film's page, with others of the list that it was opened from; a short one is filled up from the film's genre. */
export function showMovie(
  movie: CatalogChannel,
  listed: readonly CatalogChannel[],
  catalog: CatalogChannel[],
): TitleDetails {
  const related = listed.slice(0, MOST_RELATED)
  if (related.length < TOO_FEW) {
    const seen = new Set(related.map(readIdentity))
    const genre = movie.groupTitle?.trim() || MOVIE_GENRE_ALL
    for (const other of listMoviesInGenreUnlimited(catalog, genre)) {
      if (related.length === MOST_RELATED) break
      const identity = readIdentity(other)
      if (!identity || seen.has(identity) || other.name === movie.name) continue
      seen.add(identity)
      related.push(other)
    }
  }
  return {movie, related: sortChannelsByName(related)}
}

const readIdentity = (movie: CatalogChannel) => channelStreamKey(movie) || movie.name

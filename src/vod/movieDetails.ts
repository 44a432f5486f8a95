/*
 * Builds a film's page from the list it was opened from. Films of its genre in that list are taken
 * first; when they are fewer than four, the catalog fills them up to 36. The result is sorted by
 * name.
 */
import {listMoviesInGenreUnlimited, MOVIE_GENRE_ALL} from '../catalog/catalogContentIndex'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {TitleDetails} from './seriesDetails'

const MOST_RELATED = 36
const TOO_FEW = 4

/** A film's page, with others of its genre: first those of the list that it was opened from. */
export function showMovie(
  movie: CatalogChannel,
  listed: readonly CatalogChannel[],
  catalog: CatalogChannel[],
): TitleDetails {
  const genre = movie.groupTitle?.trim()
  const alike = genre ? listed.filter(other => other.groupTitle?.trim() === genre) : listed
  // The slice is a copy, so the pushes below don't alter the caller's `listed`.
  const related = alike.slice(0, MOST_RELATED)
  if (related.length < TOO_FEW) {
    const seen = new Set(related.map(readIdentity))
    for (const other of listMoviesInGenreUnlimited(catalog, genre || MOVIE_GENRE_ALL)) {
      if (related.length === MOST_RELATED) break
      const identity = readIdentity(other)
      // Skips entries with neither stream key nor name, repeats, and the opened film under another
      // stream.
      if (!identity || seen.has(identity) || other.name === movie.name) continue
      seen.add(identity)
      related.push(other)
    }
  }
  return {movie, related: sortChannelsByName(related)}
}

const readIdentity = (movie: CatalogChannel) => channelStreamKey(movie) || movie.name

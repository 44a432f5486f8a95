/*
 * Runs the film section: it fills the shared module frame with a genre grid and a details page,
 * both opened and closed through useTitlePages. A film pressed in the frame, the grid or a related
 * row opens its details, and playing from there either starts it or first asks whether to go on
 * from a saved place. The answer goes to the parent, whose selected film comes back as a prop and
 * drives the pages.
 */
import {listMoviesInGenreUnlimited} from '../catalog/catalogContentIndex'
import {channelStreamKey, readStreamUrl} from '../catalog/channelStreamKey'
import {cutTitle} from '../catalog/cleanTitle'
import {resizeCatalogImage} from '../catalog/entryPictures'
import {COVER_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import type {PlayStatRow} from '../catalog/topTitles'
import {askToContinue, isHalfSeen} from '../session/askToContinue'
import type {CatalogChannel} from '../theme/catalogTypes'
import {extractYearFromTitle} from '../ui/extractYearFromTitle'
import {CatalogGenreGridModal} from './CatalogGenreGridModal'
import {MovieDetailsScreen} from './MovieDetailsScreen'
import {showMovie} from './movieDetails'
import type {TitleDetails} from './seriesDetails'
import {TitleModuleFrame} from './TitleModuleFrame'
import type {TitleModuleProps} from './titleModule.types'
import {useTitlePages} from './useTitlePages'

export type MovieModuleProps = TitleModuleProps & {
  selectedMovieChannel: CatalogChannel | null
  onSelectMovieChannel: (movie: CatalogChannel) => void
  onClearMoviePlayback: () => void
  topMovieStats?: PlayStatRow[]
}

export function MovieModuleScreen(props: MovieModuleProps) {
  const {channelsCatalog, continueWatchingItems, selectedMovieChannel, apiBase} = props
  const pages = useTitlePages<TitleDetails>(selectedMovieChannel)
  const {grid, details} = pages
  const movies = useGenreMovies(channelsCatalog, grid?.genre)

  // The list the film was chosen from goes along with the whole catalog, and showMovie makes the
  // page's content from both.
  const openMovie = (movie: CatalogChannel, listed: readonly CatalogChannel[]) =>
    pages.openDetails(showMovie(movie, listed, channelsCatalog))

  const play = (entry: CatalogChannel) => {
    const streamUrl = readStreamUrl(entry).trim()
    if (!streamUrl) return
    // The address may have been found outside streamUrl. The copy puts it there for the parent; an
    // entry that has one passes unchanged.
    const movie = entry.streamUrl ? entry : {...entry, streamUrl}
    const saved = continueWatchingItems.find(item => item.streamKey === streamUrl)
    const startOver = () => props.onSelectMovieChannel(movie)
    // A film without a saved place, or not half seen, starts at once without a question.
    if (!saved || !isHalfSeen(saved.progressRatio)) return startOver()
    askToContinue({
      startOver,
      continueThere: () => {
        // Closed before playback, so that going back from a resumed film leads to what lies
        // beneath the details. Starting over keeps them open and leads back to them.
        pages.closeDetails()
        props.onPlayContinueWatching({...saved, channel: movie, __skipResumePrompt: true})
      },
    })
  }
  return (
    <TitleModuleFrame
      {...props}
      kind="movie"
      selected={selectedMovieChannel}
      onClear={props.onClearMoviePlayback}
      stats={props.topMovieStats}
      pages={pages}
      onOpenCard={({channel}, among) => {
        // Cards without a channel can't be opened, and they drop out of the neighbours too, since
        // flatMap flattens the empty array away.
        if (channel)
          openMovie(
            channel,
            among.flatMap(card => card.channel ?? []),
          )
      }}
      grid={
        grid && (
          <CatalogGenreGridModal
            title={grid.title}
            items={movies}
            readKey={channelStreamKey}
            readLabel={readMovieTitle}
            readCard={movie => ({
              imageUrl: resizeCatalogImage(pickCoverUrl(COVER_FIRST, apiBase, movie)),
              primary: readMovieTitle(movie),
              secondary: extractYearFromTitle(movie.name),
              icon: 'film-outline',
            })}
            onItemPress={movie => openMovie(movie, movies)}
            autoFocusSearch={grid.isSearch}
            visible={!pages.isPlaying}
            isCovered={details !== null}
            onClose={pages.closeGrid}
          />
        )
      }
      details={
        details && (
          <MovieDetailsScreen
            movie={details.movie}
            relatedItems={details.related}
            onClose={pages.closeDetails}
            onPlay={play}
            onOpenRelated={movie => openMovie(movie, details.related)}
          />
        )
      }
    />
  )
}

const noMovies: CatalogChannel[] = []

function useGenreMovies(catalog: CatalogChannel[], genre: string | undefined) {
  // Sorting 25,000 films at each key would hold up the next one.
  'use memo'
  // The same catalog and genre should give the same array: the grid keeps its search labels by
  // array identity and makes them anew for another one.
  return genre === undefined ? noMovies : sortChannelsByName(listMoviesInGenreUnlimited(catalog, genre))
}

/** Without the year behind it, which has a line of its own. */
function readMovieTitle(movie: CatalogChannel): string {
  const name = cutTitle(movie.name) || '—'
  // “Puerto Gris (2019)” becomes “Puerto Gris”. A name that is nothing but “(2019)” would end up
  // empty, so it is kept whole.
  return name.replace(/\s*\(\d{4}\)\s*$/, '') || name
}

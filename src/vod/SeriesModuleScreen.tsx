/*
 * Connects the catalogue of series to the shared section frame: its rails, the grid of one genre,
 * the details page with the episodes, and the player. A pressed card is turned into details by
 * openSeriesCard and handed to the pages from useTitlePages; useSeriesDetails then gives the
 * details that are drawn. Playing runs the other way: the details page calls play, which reports
 * an episode to the parent, and that episode comes back as selectedSeriesChannel.
 */
import {
  listSeriesCardsInGenreUnlimited,
  SERIES_GENRE_ALL,
  type SeriesCard,
} from '../catalog/catalogContentIndex'
import {channelStreamKey, readStreamUrl} from '../catalog/channelStreamKey'
import {readSeriesTitle} from '../catalog/entryFacts'
import {toLoadableImage} from '../catalog/pickCoverUrl'
import type {PlayStatRow} from '../catalog/topTitles'
import type {CatalogChannel} from '../theme/catalogTypes'
import {CatalogGenreGridModal} from './CatalogGenreGridModal'
import {MovieDetailsScreen} from './MovieDetailsScreen'
import {countEpisodes, moduleTexts} from './moduleTexts'
import {openSeriesCard, type SeriesDetails} from './seriesDetails'
import {TitleModuleFrame} from './TitleModuleFrame'
import type {TitleModuleProps} from './titleModule.types'
import {useSeriesDetails} from './useSeriesDetails'
import {useTitlePages} from './useTitlePages'

export type SeriesModuleProps = TitleModuleProps & {
  /**
   * The parent owns what plays; null means that no player is shown.
   */
  selectedSeriesChannel: CatalogChannel | null
  /** Plays an episode, a half-seen one from where it was left. */
  onSelectSeriesChannel: (episode: CatalogChannel) => void
  /**
   * Asks the parent to drop the selection, which takes the player away.
   */
  onClearSeriesPlayback: () => void
  topSeriesStats?: PlayStatRow[]
  companyKey: string
}

export function SeriesModuleScreen(props: SeriesModuleProps) {
  const {channelsCatalog, selectedSeriesChannel, apiBase} = props
  // The selection goes in, so that the open pages know whether something plays above them.
  const pages = useTitlePages<SeriesDetails>(selectedSeriesChannel)
  const {grid} = pages
  const details = useSeriesDetails(pages.details, props.companyKey)
  // Neither the search nor the page of all series is a genre.
  const genreLabel = grid && grid.genre !== SERIES_GENRE_ALL ? grid.title : ''

  // Takes whatever entry the details page hands over and looks it up again among the related
  // episodes by stream key, so that the parent gets the listed episode with its own name.
  const play = (entry: CatalogChannel) => {
    const streamUrl = readStreamUrl(entry).trim()
    // An entry whose address is empty or only blanks starts nothing.
    if (!streamUrl) return
    // "Reproducir" gives the first episode under its series' name.
    const episode = details?.related.find(other => channelStreamKey(other) === channelStreamKey(entry))
    // Without a listed match that has a streamUrl, the entry itself is played, with the trimmed
    // address in place of its own.
    props.onSelectSeriesChannel(episode?.streamUrl ? episode : {...entry, streamUrl})
  }
  // With details already open, dropping the selection is enough, since they still stand behind the
  // player. Without them, a page must first be made for the playing episode.
  const leaveForEpisodes = () => {
    // What the home or the search started has no page to go back to.
    if (selectedSeriesChannel && !details) {
      // The cover is left blank because only the playing channel is known here; the title is read
      // from that channel.
      const card = {
        title: readSeriesTitle(selectedSeriesChannel),
        coverUrl: '',
        channel: selectedSeriesChannel,
      }
      // Asked for before the selection is cleared, so that leaving the player leads to the
      // episodes and not to the bare rails.
      pages.openDetailsBehind(openSeriesCard(card, channelsCatalog))
    }
    props.onClearSeriesPlayback()
  }
  return (
    <TitleModuleFrame
      {...props}
      kind="series"
      selected={selectedSeriesChannel}
      onClear={props.onClearSeriesPlayback}
      onEpisodes={leaveForEpisodes}
      stats={props.topSeriesStats}
      pages={pages}
      onOpenCard={card => pages.openDetails(openSeriesCard(card, channelsCatalog))}
      grid={
        grid && (
          <CatalogGenreGridModal
            title={grid.title}
            subtitle={moduleTexts.series.gridSubtitle}
            items={listSeriesCardsInGenreUnlimited(channelsCatalog, grid.genre)}
            readKey={card => card.key}
            readLabel={readCardTitle}
            readCard={card => ({
              imageUrl: card.coverUrl && toLoadableImage(card.coverUrl, apiBase),
              primary: readCardTitle(card),
              secondary: countEpisodes(card.count),
              icon: 'tv-outline',
            })}
            onItemPress={card => pages.openDetails(openSeriesCard(card, channelsCatalog, genreLabel))}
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
            mediaType="series"
            movie={details.movie}
            relatedItems={details.related}
            lastPlayed={pages.lastPlayed}
            onClose={pages.closeDetails}
            onPlay={play}
          />
        )
      }
    />
  )
}

/**
 * A title of blanks only becomes a dash, so the label and the card's first line are not empty.
 */
const readCardTitle = (card: SeriesCard) => card.title.trim() || '—'

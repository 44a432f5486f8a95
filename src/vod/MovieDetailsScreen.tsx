/*
 * Shows the page of a title as one scrolling list: hero, seasons and tabs are its header, episodes
 * its rows, synopsis or related films its footer. The state is the tab, the chosen season and the
 * episode the viewer returns from; the season on show and its rows are derived from these at each
 * render. A choice of tab or season goes through one function that sets all three together. On
 * return from an episode the list scrolls to its row once.
 */
import {useRef, useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {listSeriesSeasons, type SeriesEpisode, type SeriesSeason} from '../catalog/seriesEpisodes'
import {isTvDevice} from '../platform/device'
import {requestTvFocus} from '../platform/tvFocus'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor} from '../theme/themeColors'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {EpisodeRow} from './EpisodeRow'
import {RelatedMoviesCarousel} from './RelatedMoviesCarousel'
import {SeasonBar} from './SeasonBar'
import type {TitleDetails} from './seriesDetails'
import {TitleHero} from './TitleHero'
import {TitleSynopsis} from './TitleSynopsis'
import {type TitleTab, TitleTabs} from './TitleTabs'
import {cleanDisplayTitle} from './titleTexts'
import {DETAILS_GROUND, useDetailsLayout} from './useDetailsLayout'
import {useTitleMetadata} from './useTitleMetadata'

export type MovieDetailsProps = {
  movie: TitleDetails['movie']
  /** Films like it, or all episodes of a series. */
  relatedItems: CatalogChannel[]
  mediaType?: 'movie' | 'series' | 'live'
  /** The stream of the episode that the viewer comes back from: the next one stands beneath it. */
  lastPlayed?: string
  onClose: () => void
  /** "Reproducir" plays `movie`, a row its episode. */
  onPlay?: (entry: CatalogChannel) => void
  /**
   * Without it a related film goes to onPlay instead.
   */
  onOpenRelated?: (entry: CatalogChannel) => void
}

/** Fills its parent, which closes it on back. Another title starts afresh: tab, place and metadata are its own. */
export function MovieDetailsScreen({mediaType = 'movie', ...props}: MovieDetailsProps) {
  // Kind and name make the key, so new relatedItems for the same title leave the state alone,
  // while a film of another name remounts the page.
  return <TitlePage key={`${mediaType}:${props.movie.name}`} mediaType={mediaType} {...props} />
}

const noSeasons: SeriesSeason[] = []

function TitlePage(props: MovieDetailsProps & {mediaType: 'movie' | 'series' | 'live'}) {
  const {movie, relatedItems, mediaType, lastPlayed = '', onClose, onPlay} = props
  const look = useLook()
  const insets = useSafeAreaInsets()
  const layout = useDetailsLayout()
  const tvRemote = useTvRemote()
  const metadata = useTitleMetadata(mediaType, movie.name?.trim() ?? '')
  const isSeries = mediaType === 'series'
  // A series opens on its episodes, any other kind on its synopsis.
  const [tab, setTab] = useState<TitleTab>(isSeries ? 'related' : 'details')
  const [chosenSeason, setChosenSeason] = useState(0)
  // Whoever comes back from an episode goes on from there, until they choose something else to see.
  const [returnsTo, setReturnsTo] = useState(lastPlayed)

  // The metadata may be absent or without a title; then the catalog's name serves, and after that
  // a plain word.
  const title = cleanDisplayTitle(metadata?.title) || cleanDisplayTitle(movie.name) || 'Película'
  const seasons = isSeries ? listSeriesSeasons(relatedItems) : noSeasons
  // The check for an empty returnsTo keeps an entry with an empty stream key from passing as
  // played when nobody comes back.
  const isPlayed = ({entry}: SeriesEpisode) => returnsTo !== '' && channelStreamKey(entry) === returnsTo
  // A season the viewer chose wins, then the one holding the played episode, then the first. Back
  // from S02E01 with nothing chosen yet, the page shows season 2. A film has no seasons, so this
  // is undefined.
  const season =
    seasons.find(({season}) => season === chosenSeason) ??
    seasons.find(({episodes}) => episodes.some(isPlayed)) ??
    seasons[0]
  const areEpisodesShown = tab === 'related' && season !== undefined
  const played = areEpisodesShown ? season.episodes.findIndex(isPlayed) : -1
  // Stores the season on show even when only the tab changes. Clearing returnsTo alone would lose
  // it: back from S02E01, Sinopsis and then Episodios would end at season 1.
  const show = (next: TitleTab, inSeason?: number) => {
    setTab(next)
    setChosenSeason(inSeason ?? season?.season ?? 0)
    setReturnsTo('')
  }

  // Attached to the hero, or with lastPlayed to the row of that episode.
  const firstFocus = useRef<View>(null)
  const list = useRef<FlatList>(null)
  // The list reports its size again as its content changes, and without this mark each report
  // would pull the viewer back to the played row.
  const hasReturned = useRef(false)
  const returnToPlayed = () => {
    if (played < 0 || hasReturned.current) return
    hasReturned.current = true
    // Centres the row. The list can only scroll to a row it has measured, so the first render goes
    // past it: index 20 renders 25 rows, index 3 the minimum of 10.
    list.current?.scrollToIndex({index: played, viewPosition: 0.5, animated: false})
  }

  return (
    <FlatList
      ref={list}
      removeClippedSubviews={false}
      focusable={false}
      // A browser's modal gives its focus to the list itself, where a remote could do nothing.
      onFocus={({target, currentTarget}) => {
        // Focus of a control inside can arrive here too, with another target, and is left alone.
        // The timeout lets the current event end first, and the ref is read only then.
        if (tvRemote && target === currentTarget) setTimeout(() => requestTvFocus(firstFocus.current))
      }}
      data={areEpisodesShown ? season.episodes : []}
      keyExtractor={({entry}, index) => `${index}:${entry.streamUrl}`}
      renderItem={({item, index}) => (
        <EpisodeRow
          episode={item}
          season={season?.season ?? 1}
          seriesTitles={[movie.name, title]}
          firstFocus={index === played ? firstFocus : undefined}
          onPlay={onPlay}
        />
      )}
      ListHeaderComponent={
        <>
          <TitleHero
            {...{movie, mediaType, metadata, title, onClose}}
            firstFocus={lastPlayed ? undefined : firstFocus}
            onPlay={() => onPlay?.(movie)}
            onShowDetails={() => show('details')}
          />
          {season && (
            <SeasonBar seasons={seasons} selected={season} onSelect={chosen => show('related', chosen)} />
          )}
          <TitleTabs
            tab={tab}
            relatedLabel={isSeries ? 'Episodios' : 'Más títulos'}
            onSelect={tab => show(tab)}
          />
        </>
      }
      ListFooterComponent={
        <View style={{paddingHorizontal: layout.padding}}>
          {tab === 'details' && <TitleSynopsis {...{movie, mediaType, metadata}} />}
          {tab === 'related' && mediaType === 'movie' && (
            <RelatedMoviesCarousel
              items={relatedItems}
              currentName={movie.name}
              title={
                movie.groupTitle?.trim() ? `Más de ${movie.groupTitle.trim()}` : 'Películas relacionadas'
              }
              onOpen={props.onOpenRelated ?? onPlay}
            />
          )}
          {tab === 'related' && mediaType !== 'movie' && !season && (
            <Text style={[styles.empty, {fontSize: layout.fontText}]}>
              No hay títulos relacionados disponibles.
            </Text>
          )}
        </View>
      }
      initialNumToRender={Math.max(10, played + 5)}
      onContentSizeChange={returnToPlayed}
      onScrollToIndexFailed={() => {}}
      showsVerticalScrollIndicator={false}
      style={[styles.page, {backgroundColor: resolveAppBackgroundColor(look)}]}
      contentContainerStyle={[
        styles.content,
        {paddingBottom: 36 + (isTvDevice() ? 0 : Math.max(8, insets.bottom))},
      ]}
    />
  )
}

const styles = StyleSheet.create({
  page: {width: '100%'},
  content: {flexGrow: 1, backgroundColor: DETAILS_GROUND},
  empty: {paddingVertical: 24, color: 'rgba(226, 232, 240, 0.72)'},
})

import {useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {listSeriesSeasons, type SeriesSeason} from '../catalog/seriesEpisodes'
import {isTvDevice} from '../platform/device'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor} from '../theme/themeColors'
import {EpisodeRow} from './EpisodeRow'
import {RelatedMoviesCarousel} from './RelatedMoviesCarousel'
import {SeasonBar} from './SeasonBar'
import type {TitleDetails} from './seriesDetails'
import {TitleHero} from './TitleHero'
import {TitleSynopsis} from './TitleSynopsis'
import {TitleTabs} from './TitleTabs'
import {cleanDisplayTitle} from './titleTexts'
import {useDetailsLayout} from './useDetailsLayout'
import {useTitleMetadata} from './useTitleMetadata'

export type MovieDetailsProps = {
  movie: TitleDetails['movie']
  /** Films like it, or all episodes of a series. */
  relatedItems: CatalogChannel[]
  mediaType?: 'movie' | 'series' | 'live'
  onClose: () => void
  /** "Reproducir" plays `movie`, a row its episode. */
  onPlay?: (entry: CatalogChannel) => void
  onOpenRelated?: (entry: CatalogChannel) => void
}

/** Fills its parent, which closes it on back. Another title starts afresh: tab, place and metadata are its own. */
export function MovieDetailsScreen({mediaType = 'movie', ...props}: MovieDetailsProps) {
  return <TitlePage key={`${mediaType}:${props.movie.name}`} mediaType={mediaType} {...props} />
}

const noSeasons: SeriesSeason[] = []

function TitlePage(props: MovieDetailsProps & {mediaType: 'movie' | 'series' | 'live'}) {
  const {movie, relatedItems, mediaType, onClose, onPlay} = props
  const look = useLook()
  const insets = useSafeAreaInsets()
  const layout = useDetailsLayout()
  const metadata = useTitleMetadata(mediaType, movie.name?.trim() ?? '')
  const isSeries = mediaType === 'series'
  const [tab, setTab] = useState<'details' | 'related'>(isSeries ? 'related' : 'details')
  const [chosenSeason, setChosenSeason] = useState(0)

  const title = cleanDisplayTitle(metadata?.title) || cleanDisplayTitle(movie.name) || 'Película'
  const seasons = isSeries ? listSeriesSeasons(relatedItems) : noSeasons
  const season = seasons.find(({season}) => season === chosenSeason) ?? seasons[0]
  const areEpisodesShown = tab === 'related' && season !== undefined

  return (
    <FlatList
      data={areEpisodesShown ? season.episodes : []}
      keyExtractor={({entry}, index) => `${index}:${entry.streamUrl}`}
      renderItem={({item}) => (
        <EpisodeRow
          episode={item}
          season={season?.season ?? 1}
          seriesTitles={[movie.name, title]}
          onPlay={onPlay}
        />
      )}
      ListHeaderComponent={
        <>
          <TitleHero
            {...{movie, mediaType, metadata, title, onClose}}
            onPlay={() => onPlay?.(movie)}
            onShowDetails={() => setTab('details')}
          />
          {season && (
            <SeasonBar
              seasons={seasons}
              selected={season}
              onSelect={chosen => {
                setChosenSeason(chosen)
                setTab('related')
              }}
            />
          )}
          <TitleTabs tab={tab} relatedLabel={isSeries ? 'Episodios' : 'Más títulos'} onSelect={setTab} />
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
      initialNumToRender={10}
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
  page: {flex: 1, width: '100%'},
  content: {flexGrow: 1, backgroundColor: '#070708'},
  empty: {paddingVertical: 24, color: 'rgba(226, 232, 240, 0.72)'},
})

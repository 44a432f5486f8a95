/*
 * Draws one episode as a row that plays it when pressed. The wording comes from nameEpisode and
 * the sizes from the details layout; number and thumbnail go to TitleRow as its start, the play
 * sign as its end.
 */
import type {RefObject} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import type {SeriesEpisode} from '../catalog/seriesEpisodes'
import type {CatalogChannel} from '../theme/catalogTypes'
import {Icon} from '../ui/Icon'
import {rowTrap} from '../ui/useRowTrap'
import {pickLocalImage} from './pickLocalImage'
import {TitlePicture} from './TitlePicture'
import {TitleRow} from './TitleRow'
import {nameEpisode} from './titleTexts'
import {useDetailsLayout} from './useDetailsLayout'

type EpisodeRowProps = {
  episode: SeriesEpisode
  season: number
  /** Its name may begin with either. */
  seriesTitles: string[]
  /**
   * The page gives this to the row of the episode last played, so that focus can be sent there.
   */
  firstFocus?: RefObject<View | null>
  /**
   * Receives the episode's catalog entry, not the parsed episode; without it a press does nothing.
   */
  onPlay?: (entry: CatalogChannel) => void
}

export function EpisodeRow({episode, season, seriesTitles, onPlay, firstFocus}: EpisodeRowProps) {
  const {resize, padding, fontSmall} = useDetailsLayout()
  // Both parts are also joined into the accessibility label, as in “Episodio 1, Temporada 1”.
  const {title, subtitle} = nameEpisode(episode, season, seriesTitles)
  // One size for both sides keeps the ground of the number round. An episode without a number, or
  // with 0, shows a film icon there instead.
  const size = resize(32)
  // The trap wraps this single row, so that Left and Right of a remote don't slip into another
  // one.
  return (
    <View {...rowTrap} style={{paddingHorizontal: padding}}>
      <TitleRow
        firstFocus={firstFocus}
        title={title}
        subtitle={subtitle}
        accessibilityLabel={`${title}, ${subtitle}`}
        height={66}
        onPress={() => onPlay?.(episode.entry)}
        start={
          <>
            <View style={[styles.number, {width: size, height: size}]}>
              {episode.episode ? (
                <Text style={[styles.numberText, {fontSize: fontSmall}]}>{episode.episode}</Text>
              ) : (
                <Icon name="film-outline" size={resize(16)} />
              )}
            </View>
            <View style={[styles.thumbnail, {width: resize(72), height: resize(42)}]}>
              <TitlePicture urls={[pickLocalImage(episode.entry)]} style={styles.picture}>
                <Icon name="play" size={resize(16)} color="rgba(226, 232, 240, 0.6)" />
              </TitlePicture>
            </View>
          </>
        }
        end={<Icon name="play-circle-outline" size={resize(26)} />}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  number: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: 'rgba(255, 255, 255, 0.1)',
  },
  numberText: {color: '#f8fafc', fontWeight: '800'},
  thumbnail: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 8,
    backgroundColor: 'rgba(255, 255, 255, 0.07)',
  },
  picture: {width: '100%', height: '100%'},
})

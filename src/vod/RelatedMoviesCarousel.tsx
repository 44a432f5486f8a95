/*
 * Lists other films beneath the one on the page, each as a row with poster, year and group that
 * opens it. The items are first cleared of the current title, nameless entries and repeated
 * streams, and if nothing remains a note takes the place of the list.
 */
import {StyleSheet, Text, View} from 'react-native'
import {channelStreamKey} from '../catalog/channelStreamKey'
import type {CatalogChannel} from '../theme/catalogTypes'
import {extractYearFromTitle} from '../ui/extractYearFromTitle'
import {Icon} from '../ui/Icon'
import {pickLocalImage} from './pickLocalImage'
import {TitlePicture} from './TitlePicture'
import {TitleRow} from './TitleRow'
import {cleanDisplayTitle, countOf} from './titleTexts'
import {useDetailsLayout} from './useDetailsLayout'

type RelatedMoviesProps = {
  items: CatalogChannel[]
  /** The title on the page, which isn't listed. */
  currentName: string
  title: string
  onOpen?: (entry: CatalogChannel) => void
}

export function RelatedMoviesCarousel({items, currentName, title, onOpen}: RelatedMoviesProps) {
  const {fontText, fontSmall} = useDetailsLayout()
  const movies = listOthers(items, currentName)
  if (movies.length === 0) {
    return (
      <Text style={[styles.note, {fontSize: fontText}]}>No hay títulos relacionados en esta categoría.</Text>
    )
  }
  // Nothing is sorted here: the “A–Z” of the note holds only if the items come ordered by name.
  return (
    <View>
      <Text role="heading" style={[styles.heading, {fontSize: fontText + 2}]}>
        {title}
      </Text>
      <Text style={[styles.note, {fontSize: fontSmall}]}>
        {countOf(movies.length, 'título', 'títulos')} · A–Z
      </Text>
      {movies.map((movie, index) => (
        <RelatedMovieRow key={channelStreamKey(movie) || index} item={movie} onOpen={onOpen} />
      ))}
    </View>
  )
}

function RelatedMovieRow({item, onOpen}: {item: CatalogChannel; onOpen?: (entry: CatalogChannel) => void}) {
  const {resize} = useDetailsLayout()
  const title = cleanDisplayTitle(item.name) || 'Título'
  // Either part may be missing: a year alone stands without the dot, and with neither the row says
  // Película.
  const facts = [extractYearFromTitle(item.name, 1900), item.groupTitle?.trim()].filter(Boolean).join(' · ')
  return (
    <TitleRow
      title={title}
      subtitle={facts || 'Película'}
      accessibilityLabel={title}
      height={86}
      onPress={() => onOpen?.(item)}
      start={
        <View style={[styles.poster, {width: resize(52), height: resize(78)}]}>
          <TitlePicture urls={[pickLocalImage(item)]} style={styles.picture}>
            <Icon name="film-outline" size={resize(20)} color="rgba(226, 232, 240, 0.6)" />
          </TitlePicture>
        </View>
      }
      end={<Icon name="chevron-forward" size={resize(20)} color="rgba(226, 232, 240, 0.6)" />}
    />
  )
}

/** Providers list a film more than once, each time with the same stream. */
export function listOthers(items: CatalogChannel[], currentName: string): CatalogChannel[] {
  // Trimmed and in lower case on both sides, so that “ Puerto Gris” and “puerto gris” count as one
  // title.
  const current = currentName.trim().toLowerCase()
  const seen = new Set<string>()
  return items.filter(item => {
    const name = item?.name?.trim().toLowerCase()
    // A missing entry or name ends here, before its stream key is read.
    if (!name || name === current) return false
    const key = channelStreamKey(item)
    // An empty key says nothing about equality, so entries without one all stay. Of the keys a, b,
    // a the first two remain, which also keeps the stream keys of the rows distinct.
    if (key && seen.has(key)) return false
    seen.add(key)
    return true
  })
}

const styles = StyleSheet.create({
  heading: {paddingTop: 8, color: '#ffffff', fontWeight: '800'},
  note: {paddingVertical: 8, color: 'rgba(226, 232, 240, 0.66)'},
  poster: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 6,
    backgroundColor: 'rgba(255, 255, 255, 0.07)',
  },
  picture: {width: '100%', height: '100%'},
})

/*
 * Shows a title's poster, synopsis and credits, side by side where there is room and stacked
 * elsewhere. Metadata goes through three states: undefined while loading, null when there is none,
 * or an object whose fields may still be empty. With a remote, the same panel is wrapped in a
 * focusable control.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {TitleMetadata} from '../catalog/titleMetadata'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusPressable} from '../ui/TvFocusPressable'
import {pickLocalImage} from './pickLocalImage'
import {TitlePicture} from './TitlePicture'
import {useDetailsLayout} from './useDetailsLayout'

type TitleSynopsisProps = {
  movie: CatalogChannel
  mediaType: 'movie' | 'series' | 'live'
  metadata: TitleMetadata | null | undefined
}

export function TitleSynopsis({movie, mediaType, metadata}: TitleSynopsisProps) {
  const {isRoomy, resize, fontText, fontSmall} = useDetailsLayout()
  // Both sizes keep the proportion of 2 to 3; only the roomy one is scaled.
  const poster = isRoomy ? {width: resize(160), height: resize(240)} : {width: 120, height: 180}
  const hasRemote = useTvRemote()
  // Must be a strict check: null means that loading has ended, and then the fallback text is due.
  const isLoading = metadata === undefined
  // Comes from the catalogue entry, so the category can appear while the metadata still loads.
  const genre = movie.groupTitle?.trim()
  // Each line is dropped when its source is missing or empty: no directors gives 0, a blank group
  // gives an empty text, and the filter removes both. The remaining lines serve as their own keys.
  const credits = [
    metadata?.directors.length && `Directores: ${metadata.directors.join(', ')}`,
    metadata?.cast.length && `Reparto: ${metadata.cast.map(({name}) => name).join(', ')}`,
    genre && `Categoría: ${genre}`,
  ].filter(Boolean)

  // The poster is preferred to the wide backdrop here, the reverse of the hero. Line height is
  // rounded: a font of 15 gives 22.5 and so 23.
  const panel = (
    <View style={[styles.panel, isRoomy ? [styles.row, {gap: resize(24)}] : styles.column]}>
      <TitlePicture
        urls={[metadata?.posterUrl ?? '', metadata?.backdropUrl ?? '', pickLocalImage(movie)]}
        style={{...poster, borderRadius: 10}}
      />
      <View style={[styles.texts, {maxWidth: resize(760)}]}>
        <Text style={[styles.label, {fontSize: fontSmall}]}>Sinopsis</Text>
        <Text style={[styles.overview, {fontSize: fontText, lineHeight: Math.round(fontText * 1.5)}]}>
          {isLoading ? 'Cargando metadatos...' : metadata?.overview || fallbacks[mediaType]}
        </Text>
        {credits.map(line => (
          <Text key={line} style={[styles.credits, {fontSize: fontSmall}]}>
            {line}
          </Text>
        ))}
      </View>
    </View>
  )
  // A remote reaches a text only through a control, which takes the focus and so comes into view.
  return hasRemote ? (
    <TvFocusPressable variant="row" webTvRemote accessibilityLabel="Sinopsis" style={styles.reachable}>
      {panel}
    </TvFocusPressable>
  ) : (
    panel
  )
}

const noSynopsis = 'Sinopsis no disponible para este título.'
/**
 * Used when loading is over and the overview is missing or empty.
 */
const fallbacks = {
  movie: noSynopsis,
  series: noSynopsis,
  live: 'Canal en vivo seleccionado del catálogo.',
}

const styles = StyleSheet.create({
  reachable: {width: '100%', paddingHorizontal: 8},
  panel: {width: '100%', paddingVertical: 12},
  row: {flexDirection: 'row', alignItems: 'flex-start'},
  column: {alignItems: 'center', gap: 16},
  texts: {flexShrink: 1, flexGrow: 1, alignSelf: 'stretch', gap: 10},
  label: {
    color: 'rgba(226, 232, 240, 0.62)',
    fontWeight: '800',
    letterSpacing: 1,
    textTransform: 'uppercase',
  },
  overview: {color: '#f1f5f9'},
  credits: {color: 'rgba(226, 232, 240, 0.78)'},
})

import {ScrollView, Text} from 'react-native'
import type {CatalogChannel} from '../theme/catalogTypes'
import {TvButton} from '../ui/TvButton'
import type {TitleDetails} from './seriesDetails'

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

/** Fills its parent, which closes it on back. */
export function MovieDetailsScreen({movie, relatedItems, onClose, onPlay}: MovieDetailsProps) {
  return (
    <ScrollView>
      <TvButton accessibilityLabel="Cerrar" onPress={onClose}>
        <Text>Cerrar</Text>
      </TvButton>
      <Text role="heading">{movie.name}</Text>
      <TvButton accessibilityLabel="Reproducir" onPress={() => onPlay?.(movie)}>
        <Text>Reproducir</Text>
      </TvButton>
      {relatedItems.map((entry, index) => (
        <TvButton key={index} accessibilityLabel={entry.name} onPress={() => onPlay?.(entry)}>
          <Text>{entry.name}</Text>
        </TvButton>
      ))}
    </ScrollView>
  )
}

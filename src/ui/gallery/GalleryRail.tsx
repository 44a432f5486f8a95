/*
 * Fills in the three props that `GalleryRailProps` takes away from callers. `aspect` is pulled out
 * because the rail and each card both need it, and `index` is held back from the card's props.
 */
import {CardRail, type CardRailProps} from '../CardRail'
import {PrimeCarouselCardInner} from '../PrimeCarouselCardInner'
import type {GalleryTitle} from './galleryArt'

type GalleryRailProps = Omit<CardRailProps<GalleryTitle>, 'moduleType' | 'readKey' | 'renderCard'>

/** The rail that viewers see, with drawn titles. */
export function GalleryRail({aspect, ...rail}: GalleryRailProps) {
  return (
    <CardRail
      {...rail}
      aspect={aspect}
      moduleType="movie"
      readKey={({key}) => key}
      renderCard={({title, coverUrl, progressRatio}, {index: _, ...place}) => (
        <PrimeCarouselCardInner {...place} {...{aspect, title, progressRatio}} imageUrl={coverUrl} />
      )}
    />
  )
}

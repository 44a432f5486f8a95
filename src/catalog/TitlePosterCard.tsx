import {type ReactNode, useState} from 'react'
import type {RailCard} from '../ui/CardRail'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import type {TitleCard} from './titleCards'
import {useCardArt} from './useCardArt'

type TitlePosterCardProps = RailCard & {
  card: TitleCard
  subtitle?: string
  renderBadge?: () => ReactNode
  apiBase?: string
  selected?: boolean
  onPress: () => void
}

/** A film or a series in a rail, with the metadata service's poster once that is there. */
export function TitlePosterCard({card, apiBase, index, ...props}: TitlePosterCardProps) {
  const {coverUrl} = useCardArt(card, apiBase)
  const [failedUrl, setFailedUrl] = useState('')
  return (
    <PrimeCarouselCardInner
      {...props}
      aspect="poster"
      title={card.title}
      imageUrl={coverUrl === failedUrl ? '' : coverUrl}
      onCoverError={() => setFailedUrl(coverUrl)}
      iconFallback={card.kind === 'series' ? 'tv-outline' : 'film-outline'}
      progressRatio={card.continueFrom?.progressRatio}
    />
  )
}

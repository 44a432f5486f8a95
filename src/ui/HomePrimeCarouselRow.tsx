/*
 * Turns a list of items into a `PrimeCarouselRow` of cards, all of one size worked out from the
 * shell. Each card gets a key made of the row key and its place, and the parent holds the key of
 * the active card: a card writes its key on focus, takes it back on blur, and is drawn as selected
 * when the parent's key matches. Covers that fail to load are remembered here by address, and
 * their cards then show the fallback art.
 */
import {type ReactNode, useState} from 'react'
import {PrimeCarouselCardInner, type PrimeCarouselCardProps} from './PrimeCarouselCardInner'
import {PrimeCarouselRow, type PrimeCarouselRowStyles} from './PrimeCarouselRow'
import {
  type PrimeCarouselAspect,
  primeCarouselItemStride,
  primeCarouselTileHeight,
  primeCarouselTileWidth,
  resolvePrimeRailGap,
} from './primeCarouselMetrics'
import {resolvePrimeCarouselMeta} from './resolvePrimeCarouselMeta'
import {useShell} from './shellContext'

/**
 * All fields may be missing or null. The five picture fields are alternatives, of which `getCover`
 * picks one.
 */
export type PrimeRailItem = {
  title?: string | null
  logo?: string | null
  coverUrl?: string | null
  backdropUrl?: string | null
  poster?: string | null
  imageUrl?: string | null
  progressRatio?: number | null
}

/**
 * Takes a function too, as a state setter does, because a blur has to compare with the newest key
 * and not with the one of its last draw.
 */
type SetHoverKey = (key: string | ((previous: string) => string)) => void

export type HomePrimeCarouselRowProps<Item extends PrimeRailItem = PrimeRailItem> = {
  rowKey: string
  title: string
  items?: Item[]
  aspect?: PrimeCarouselAspect
  styles?: PrimeCarouselRowStyles | null
  onTitlePress?: () => void
  onMorePress?: () => void
  onItemPress?: (item: Item, index: number) => void
  renderBadge?: (item: Item, index: number) => ReactNode
  moreLabel?: string
  /** The key of the card that has the hover or the focus. */
  moduleHoverKey?: string
  setModuleHoverKey?: SetHoverKey
  iconFallback?: string
  moduleType?: string
}

/** A rail that makes its cards by itself. No screen shows it: all rails that viewers see are `CardRail`s or Live TV's. */
export function HomePrimeCarouselRow<Item extends PrimeRailItem>({
  rowKey,
  title,
  items = [],
  aspect: givenAspect = 'poster',
  styles,
  onTitlePress,
  onMorePress,
  onItemPress,
  renderBadge,
  moreLabel,
  moduleHoverKey,
  setModuleHoverKey,
  iconFallback = 'film-outline',
  moduleType = 'home',
}: HomePrimeCarouselRowProps<Item>) {
  const shell = useShell()
  // Kept by address and not by place: items that share a broken cover lose it together, and an
  // item that gets another address is tried afresh. Nothing is taken out while the rail is
  // mounted.
  const [failedCovers, setFailedCovers] = useState<ReadonlySet<string>>(new Set())
  // An aspect other than these two counts as a poster.
  const aspect = givenAspect === 'live' || givenAspect === 'video' ? givenAspect : 'poster'
  // Video tiles are measured as live ones. The cards still get the real `aspect`, since a video
  // card draws its art and caption in another way.
  const sizingAspect = aspect === 'video' ? 'live' : aspect
  const width = primeCarouselTileWidth(shell, shell.width, sizingAspect)
  const height = primeCarouselTileHeight(width, sizingAspect, shell)
  const meta = resolvePrimeCarouselMeta(rowKey, title, moduleType)

  const forgetCover = (cover: string) => {
    // A changed set must be a new object, or React would see no change. For a cover already known
    // the old set is returned, which spares a redraw when several cards report the same address.
    if (cover) setFailedCovers(failed => (failed.has(cover) ? failed : new Set(failed).add(cover)))
  }

  return (
    <PrimeCarouselRow
      {...{rowKey, title, styles, onTitlePress, onMorePress, moreLabel, moduleType}}
      {...meta}
      metaKey={rowKey}
      metaLabel={title}
      rowClassSuffix={rowKey}
      countLabel={items.length ? `${items.length} ${items.length === 1 ? 'título' : 'títulos'}` : ''}
      showMoreButton={!!onMorePress}
      itemStride={primeCarouselItemStride(shell, width)}
      itemGap={resolvePrimeRailGap(shell)}
    >
      {items.map((item, index) => {
        // The second card of the row "drama" is "drama-1". The key follows the place and not the
        // item, so after a reorder the hover stays at the same place.
        const cardKey = `${rowKey}-${index}`
        const cover = getCover(item)
        return (
          <HomeRailCard
            key={cardKey}
            {...{cardKey, item, index, aspect, width, height, iconFallback}}
            {...{onItemPress, renderBadge, setModuleHoverKey}}
            accent={meta.accent}
            imageUrl={failedCovers.has(cover) ? '' : cover}
            onCoverFailed={forgetCover}
            selected={moduleHoverKey === cardKey}
          />
        )
      })}
    </PrimeCarouselRow>
  )
}

/**
 * The card's own `renderBadge` takes no arguments. It is left out here and declared again with the
 * item and index, which the wrapper fills in.
 */
type HomeRailCardProps<Item extends PrimeRailItem> = Omit<PrimeCarouselCardProps, 'renderBadge'> & {
  cardKey: string
  item: Item
  index: number
  imageUrl: string
  onCoverFailed: (cover: string) => void
  onItemPress?: (item: Item, index: number) => void
  renderBadge?: (item: Item, index: number) => ReactNode
  setModuleHoverKey?: SetHoverKey
}

/** Its functions stay the same objects while the card does, so that a redrawn rail skips it. */
function HomeRailCard<Item extends PrimeRailItem>({
  cardKey,
  item,
  index,
  imageUrl,
  onCoverFailed,
  onItemPress,
  renderBadge,
  setModuleHoverKey,
  onFocus,
  ...card
}: HomeRailCardProps<Item>) {
  // What is left in `card` goes first, so the props named below win over it.
  return (
    <PrimeCarouselCardInner
      {...card}
      imageUrl={imageUrl}
      title={item.title}
      progressRatio={item.progressRatio}
      renderBadge={renderBadge ? () => renderBadge(item, index) : undefined}
      onCoverError={() => onCoverFailed(imageUrl)}
      onPress={() => onItemPress?.(item, index)}
      onFocus={event => {
        onFocus?.(event)
        // On a move between cards the focus of the new card may come before the blur of the old
        // one. This one sets the key without a condition, and the blur below clears it only if it
        // is still this card's own.
        setModuleHoverKey?.(cardKey)
      }}
      onBlur={() => setModuleHoverKey?.(previous => (previous === cardKey ? '' : previous))}
    />
  )
}

/** The first field that holds anything counts, even blanks: an item's own choice of no cover. */
function getCover({logo, coverUrl, backdropUrl, poster, imageUrl}: PrimeRailItem) {
  // Null and '' are passed over, but a logo of blanks is not: it wins over a poster that follows
  // it and is then trimmed to '', which draws the fallback art.
  return (logo || coverUrl || backdropUrl || poster || imageUrl || '').trim()
}

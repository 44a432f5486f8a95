/*
 * Measures the cards of a rail from the shell and the aspect, then hands them to PrimeCarouselRow
 * with the spacing it needs to scroll. The caller supplies the items, a key for each and the
 * function that draws one. That function runs inside a small component of its own, which receives
 * the size, the accent and whatever the row adds.
 */
import type {ReactElement, ReactNode} from 'react'
import type {FocusEvent} from 'react-native'
import {PrimeCarouselRow, type PrimeCarouselRowStyles} from './PrimeCarouselRow'
import {
  fitTv,
  type PrimeCarouselAspect,
  primeCarouselItemStride,
  primeCarouselTileHeight,
  primeCarouselTileWidth,
  resolvePrimeRailGap,
} from './primeCarouselMetrics'
import {resolvePrimeCarouselMeta} from './resolvePrimeCarouselMeta'
import {useShell} from './shellContext'

export type RailCard = {
  index: number
  width: number
  height: number
  accent: string
  /** The rail follows the focus. */
  onFocus?: (event: FocusEvent) => void
}

export type CardRailProps<Item> = {
  rowKey: string
  title: string
  moduleType: string
  items: readonly Item[]
  /**
   * Must be unique within the rail, since React tells the cards apart by it.
   */
  readKey: (item: Item) => string
  renderCard: (item: Item, card: RailCard) => ReactElement
  countLabel?: string
  aspect?: PrimeCarouselAspect
  /** Cards of another size than the rail's usual ones. */
  resize?: {width: number; height: number}
  onTitlePress?: () => void
  /**
   * The "more" button appears only when this is given.
   */
  onMorePress?: () => void
  moreLabel?: string
  belowHeader?: ReactNode
  styles?: PrimeCarouselRowStyles | null
}

/** A rail of anything: it takes the data and a way to draw a card. */
export function CardRail<Item>({
  items,
  readKey,
  renderCard,
  aspect = 'poster',
  resize = {width: 1, height: 1},
  ...row
}: CardRailProps<Item>) {
  const shell = useShell()
  const cardWidth = primeCarouselTileWidth(shell, shell.width, aspect)
  const width = Math.round(cardWidth * resize.width)
  // The height starts from the card width before resizing, so the two factors act independently:
  // {width: 1.5, height: 1} widens a card of 100 to 150 and leaves its height alone.
  const height = Math.round(primeCarouselTileHeight(cardWidth, aspect, shell) * resize.height)
  const meta = resolvePrimeCarouselMeta(row.rowKey, row.title, row.moduleType)
  const {styles} = row
  // The resolved meta comes after the row's own props and wins over equal names. The stride must
  // fit the resized width, or jumps would miss the cards.
  return (
    <PrimeCarouselRow
      {...row}
      {...meta}
      styles={{
        ...styles,
        primeRowTitle: [styles?.primeRowTitle, {fontSize: fitTv(18, shell), lineHeight: fitTv(24, shell)}],
        // The rail spaces its cards itself, and jumps to them by that measure.
        primeRailContent: [styles?.primeRailContent, {gap: 0}],
      }}
      rowClassSuffix={`${row.moduleType}-${row.rowKey}`}
      showTitleChevron={false}
      showMoreButton={!!row.onMorePress}
      itemStride={aspect === 'poster' ? width : primeCarouselItemStride(shell, width)}
      itemGap={resolvePrimeRailGap(shell)}
    >
      {items.map((item, index) => (
        <DrawnCard key={readKey(item)} {...{item, renderCard, index, width, height}} accent={meta.accent} />
      ))}
    </PrimeCarouselRow>
  )
}

type DrawnCardProps<Item> = RailCard & Pick<CardRailProps<Item>, 'renderCard'> & {item: Item}

/** Made only when its card comes into view. */
function DrawnCard<Item>({item, renderCard, ...card}: DrawnCardProps<Item>) {
  // Everything but the item and the function is passed on, so an onFocus added to the element
  // reaches the card.
  return renderCard(item, card)
}

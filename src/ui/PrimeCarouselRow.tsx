import {
  Children,
  cloneElement,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type RefObject,
  startTransition,
  useDeferredValue,
  useRef,
  useState,
} from 'react'
import {
  type FocusEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import {isBrowser} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {PrimeCarouselHeader, type PrimeCarouselHeaderProps} from './PrimeCarouselHeader'
import {fitTv, hasTvRails} from './primeCarouselMetrics'
import {resolvePrimeCarouselMeta} from './resolvePrimeCarouselMeta'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {useRailTurns} from './useRailTurns'
import {useRowTrap} from './useRowTrap'

export type PrimeCarouselRowProps = Omit<Partial<PrimeCarouselHeaderProps>, 'styles'> & {
  /** The rail's identity. */
  rowKey?: string
  metaKey?: string
  metaLabel?: string
  moduleType?: string
  styles?: PrimeCarouselRowStyles | null
  hideHeader?: boolean
  belowHeader?: ReactNode
  /** The width of one cell. */
  itemStride?: number
  itemGap?: number
  rowClassSuffix?: string
  children?: ReactNode
}

export type PrimeCarouselRowStyles = PrimeCarouselHeaderProps['styles'] & {
  primeRowBlock?: StyleProp<ViewStyle>
  primeRailContent?: StyleProp<ViewStyle>
}

type Card = ReactElement<{onFocus?: (event: FocusEvent) => void; nextFocusLeft?: View | null}>

export function PrimeCarouselRow({
  rowKey = '',
  title = '',
  icon,
  accent,
  metaKey,
  metaLabel,
  moduleType = 'home',
  styles: sheet,
  hideHeader = false,
  belowHeader,
  itemStride = 0,
  itemGap = 10,
  rowClassSuffix,
  children,
  ...header
}: PrimeCarouselRowProps) {
  const shell = useShell()
  const isForTv = useTvRemote() || hasTvRails(shell)
  const meta = resolvePrimeCarouselMeta(metaKey || rowKey, metaLabel || title, moduleType)
  const [countButton, setCountButton] = useState<View | null>(null)
  const cards = listCards(children)
  const isMobile = shell.tier === 'mobile'
  const isWindowed = isForTv || cards.length > 6
  const slot = Math.max(1, Number(itemStride) || 200)
  const inset = isMobile ? 4 : fitTv(12, shell)
  const list = useRef<ScrollView>(null)
  const turns = useRailTurns(list, cards.length * (slot + itemGap))
  const Rail = isWindowed ? WindowedRail : PlainRail
  const rowTrap = useRowTrap()

  return (
    <View
      {...rowTrap}
      style={[
        sheet?.primeRowBlock,
        {width: '100%', marginBottom: shell.tier === 'tv' ? 40 : isMobile ? 16 : 28},
      ]}
    >
      {!hideHeader && (
        <PrimeCarouselHeader
          {...header}
          {...{rowKey, title}}
          icon={icon || meta.icon}
          accent={accent || meta.accent}
          styles={sheet}
          inset={inset}
          countButtonRef={setCountButton}
        />
      )}
      {belowHeader && <View style={styles.fullWidth}>{belowHeader}</View>}
      <View style={[styles.line, {paddingLeft: inset - 2}]} {...turns.hostProps}>
        <Rail
          list={list}
          onOffset={turns.followOffset}
          cards={cards}
          slot={slot}
          beforeFirst={countButton}
          gap={itemGap}
          isForTv={isForTv}
          keyPrefix={`rail-${toSlug(rowClassSuffix || metaKey || rowKey || 'row')}`}
          contentStyle={[sheet?.primeRailContent, styles.content]}
        />
        {!isForTv && turns.buttons}
      </View>
    </View>
  )
}

type RailProps = {
  list: RefObject<ScrollView | null>
  onOffset: (x: number) => void
  cards: Card[]
  /** Left of the first card: the way round its rail would be long for a remote. */
  beforeFirst: View | null
  slot: number
  gap: number
  isForTv: boolean
  keyPrefix: string
  contentStyle: StyleProp<ViewStyle>
}

/**
 * Draws what shows and a screen on either side. Its geometry is known, so nothing is measured, and React may put
 * off the cards that don't show yet: a list component draws them at once, which stops a scroll on a slow device.
 */
function WindowedRail({
  list,
  onOffset,
  cards,
  beforeFirst,
  slot,
  gap,
  isForTv,
  keyPrefix,
  contentStyle,
}: RailProps) {
  const {width} = useWindowDimensions()
  const [firstShown, setFirstShown] = useState(0)
  const isOpened = useDeferredValue(true, false)
  const focusedAt = useRef(0)
  const length = slot + gap
  const screenful = Math.ceil(width / length)
  const start = Math.max(0, Math.min(firstShown, cards.length - 1) - screenful)
  const end = Math.min(cards.length, isOpened ? firstShown + 2 * screenful : isForTv ? 5 : 4)

  const followScroll = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    onOffset(nativeEvent.contentOffset.x)
    // In steps of half a screen, so that most scroll events draw nothing.
    const step = Math.max(1, Math.floor(screenful / 2))
    const shown = Math.max(0, Math.floor(nativeEvent.contentOffset.x / length / step) * step)
    if (shown !== firstShown) startTransition(() => setFirstShown(shown))
  }
  const scrollToCard = (index: number) => {
    // Under a held arrow browsers up to Chromium 92 at least go on with the former smooth scroll, which leaves the
    // focused card so far behind that it isn't drawn any more.
    const isHurried = isBrowser && readUptime() - focusedAt.current < 250
    focusedAt.current = readUptime()
    list.current?.scrollTo({x: Math.max(0, index * length - 12), animated: !isHurried})
  }

  return (
    <ScrollView
      ref={list}
      horizontal
      onScroll={followScroll}
      scrollEventThrottle={50}
      showsHorizontalScrollIndicator={false}
      focusable={false}
      snapToInterval={length}
      snapToAlignment="start"
      decelerationRate="fast"
      contentContainerStyle={contentStyle}
      style={[styles.fullWidth, styles.grown, isBrowser && !isForTv && browserSnap]}
    >
      <View style={{width: start * length}} />
      {cards.slice(start, end).map((card, at) => (
        <RailCell
          key={card.key ?? `${keyPrefix}-${start + at}`}
          {...{card, slot, gap}}
          index={start + at}
          nextFocusLeft={start + at === 0 ? beforeFirst : undefined}
          onFocus={scrollToCard}
        />
      ))}
      <View style={{width: (cards.length - end) * length}} />
    </ScrollView>
  )
}

function PlainRail({list, onOffset, cards, beforeFirst, slot, gap, keyPrefix, contentStyle}: RailProps) {
  const scrollToCard = (index: number) =>
    list.current?.scrollTo({x: Math.max(0, index * (slot + gap) - 24), animated: true})

  return (
    <ScrollView
      ref={list}
      horizontal
      onScroll={({nativeEvent}) => onOffset(nativeEvent.contentOffset.x)}
      scrollEventThrottle={50}
      showsHorizontalScrollIndicator={false}
      focusable={false}
      contentContainerStyle={[contentStyle, {gap}]}
      style={[styles.flexible, styles.grown]}
    >
      {cards.map((card, index) => (
        <RailCell
          key={card.key ?? `${keyPrefix}-${index}`}
          {...{card, index, slot}}
          gap={0}
          nextFocusLeft={index === 0 ? beforeFirst : undefined}
          onFocus={scrollToCard}
        />
      ))}
    </ScrollView>
  )
}

type RailCellProps = {
  nextFocusLeft?: View | null
  card: Card
  index: number
  slot: number
  gap: number
  onFocus: (index: number) => void
}

function RailCell({nextFocusLeft, card, index, slot, gap, onFocus}: RailCellProps) {
  const {onFocus: onCardFocus} = card.props
  const focusCard = (event: FocusEvent) => {
    onFocus(index)
    onCardFocus?.(event)
  }
  return (
    <View style={[styles.cell, {width: slot, marginRight: gap}, isBrowser && browserSnapPoint]}>
      {cloneElement(card, {onFocus: focusCard, ...(nextFocusLeft && {nextFocusLeft})})}
    </View>
  )
}

/** `Children.toArray` would change the keys, and with them the cells that keep their state. */
function listCards(children: ReactNode) {
  const cards: Card[] = []
  Children.forEach(children, child => {
    if (isValidElement(child)) cards.push(child as Card)
  })
  return cards
}

function toSlug(text: string) {
  return text
    .trim()
    .toLowerCase()
    .replace(/[^a-z0-9-]+/g, '-')
}

const GROWTH = 10

// Browsers know no snap interval. With a remote the focus scrolls, to places of its own.
const browserSnap = {scrollSnapType: 'x proximity', scrollPaddingLeft: 2 + GROWTH} as ViewStyle
const browserSnapPoint = {scrollSnapAlign: 'start'} as ViewStyle

const styles = StyleSheet.create({
  fullWidth: {width: '100%'},
  flexible: {flex: 1},
  line: {flexDirection: 'row', width: '100%'},
  // The rail keeps 6 above and below and 2 on the left; the rest, taken back outside, lets a focused card grow
  // unclipped.
  content: {paddingVertical: 6 + GROWTH, paddingLeft: 2 + GROWTH},
  grown: {marginVertical: -GROWTH, marginLeft: -GROWTH},
  cell: {flexShrink: 0, flexGrow: 0},
})

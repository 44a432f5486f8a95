import {Children, cloneElement, isValidElement, type ReactElement, type ReactNode, useRef} from 'react'
import {
  FlatList,
  type FocusEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import {PrimeCarouselHeader, type PrimeCarouselHeaderProps} from './PrimeCarouselHeader'
import {hasTvRails} from './primeCarouselMetrics'
import {resolvePrimeCarouselMeta} from './resolvePrimeCarouselMeta'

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

type Card = ReactElement<{onFocus?: (event: FocusEvent) => void}>

export function PrimeCarouselRow({
  rowKey = '',
  title = '',
  icon,
  accent,
  metaKey,
  metaLabel,
  moduleType = 'home',
  styles: sheet,
  shell,
  tvRemote = false,
  hideHeader = false,
  belowHeader,
  itemStride = 0,
  itemGap = 10,
  rowClassSuffix,
  children,
  ...header
}: PrimeCarouselRowProps) {
  const meta = resolvePrimeCarouselMeta(metaKey || rowKey, metaLabel || title, moduleType)
  const cards = listCards(children)
  const isMobile = shell?.tier === 'mobile'
  const isWindowed = hasTvRails(shell) || tvRemote || cards.length > 6
  const slot = Math.max(1, Number(itemStride) || 200)
  const Rail = isWindowed ? WindowedRail : PlainRail

  return (
    <View
      style={[
        sheet?.primeRowBlock,
        {width: '100%', marginBottom: shell?.tier === 'tv' ? 40 : isMobile ? 16 : 28},
      ]}
    >
      {!hideHeader && (
        <PrimeCarouselHeader
          {...header}
          {...{rowKey, title, shell, tvRemote}}
          icon={icon || meta.icon}
          accent={accent || meta.accent}
          styles={sheet}
          inset={isMobile ? 4 : 12}
        />
      )}
      {belowHeader && <View style={styles.fullWidth}>{belowHeader}</View>}
      <View style={styles.line}>
        <View style={{width: isMobile ? 2 : 10}} />
        <Rail
          cards={cards}
          slot={slot}
          gap={itemGap}
          firstCount={hasTvRails(shell) || tvRemote ? 5 : 4}
          keyPrefix={`rail-${toSlug(rowClassSuffix || metaKey || rowKey || 'row')}`}
          contentStyle={[sheet?.primeRailContent, styles.content]}
        />
      </View>
    </View>
  )
}

type RailProps = {
  cards: Card[]
  slot: number
  gap: number
  firstCount: number
  keyPrefix: string
  contentStyle: StyleProp<ViewStyle>
}

function WindowedRail({cards, slot, gap, firstCount, keyPrefix, contentStyle}: RailProps) {
  const list = useRef<FlatList<Card>>(null)
  const length = slot + gap

  const scrollToCard = (index: number) => {
    try {
      list.current?.scrollToIndex({index, viewOffset: 12, animated: true})
    } catch {}
  }

  return (
    <FlatList
      ref={list}
      horizontal
      data={cards}
      renderItem={({item, index}) => (
        <RailCell card={item} index={index} slot={slot} gap={gap} onFocus={scrollToCard} />
      )}
      keyExtractor={(card, index) => card.key ?? `${keyPrefix}-${index}`}
      getItemLayout={(_, index) => ({length, offset: length * index, index})}
      onScrollToIndexFailed={({index}) =>
        list.current?.scrollToOffset({offset: Math.max(0, length * index), animated: true})
      }
      initialNumToRender={firstCount}
      maxToRenderPerBatch={4}
      updateCellsBatchingPeriod={50}
      windowSize={3}
      removeClippedSubviews={false}
      showsHorizontalScrollIndicator={false}
      focusable={false}
      snapToInterval={length}
      snapToAlignment="start"
      decelerationRate="fast"
      contentContainerStyle={contentStyle}
      style={[styles.fullWidth, styles.grown]}
    />
  )
}

function PlainRail({cards, slot, gap, keyPrefix, contentStyle}: RailProps) {
  const list = useRef<ScrollView>(null)
  const scrollToCard = (index: number) =>
    list.current?.scrollTo({x: Math.max(0, index * (slot + gap) - 24), animated: true})

  return (
    <ScrollView
      ref={list}
      horizontal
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
          onFocus={scrollToCard}
        />
      ))}
    </ScrollView>
  )
}

type RailCellProps = {card: Card; index: number; slot: number; gap: number; onFocus: (index: number) => void}

function RailCell({card, index, slot, gap, onFocus}: RailCellProps) {
  const {onFocus: onCardFocus} = card.props
  const focusCard = (event: FocusEvent) => {
    onFocus(index)
    onCardFocus?.(event)
  }
  return (
    <View style={[styles.cell, {width: slot, marginRight: gap}]}>
      {cloneElement(card, {onFocus: focusCard})}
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

const growth = 10

const styles = StyleSheet.create({
  fullWidth: {width: '100%'},
  flexible: {flex: 1},
  line: {flexDirection: 'row', width: '100%'},
  // The rail keeps 6 above and below; the rest, taken back outside, lets a focused card grow unclipped.
  content: {paddingVertical: 6 + growth, paddingLeft: 2},
  grown: {marginVertical: -growth},
  cell: {flexShrink: 0, flexGrow: 0},
})

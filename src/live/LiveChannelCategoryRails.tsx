import {
  createContext,
  type ReactElement,
  type Ref,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import {FlatList, type FocusEvent, type RefreshControlProps, type ScrollViewProps, View} from 'react-native'
import {channelStreamKey} from '../catalog/channelStreamKey'
import type {LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import {ALL_LIVE_CATEGORY_ID} from '../catalog/liveCategories'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {primeWebTvFocus, scrollWebFocusHostIntoView} from '../platform/tvFocus'
import type {TvFocusTarget} from '../platform/tvFocus.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import {AnimatedEntrance} from '../ui/AnimatedEntrance'
import {keyboardDismissMode} from '../ui/keyboardInsets'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import {PrimeCarouselRow, type PrimeCarouselRowStyles} from '../ui/PrimeCarouselRow'
import {
  fitTv,
  primeCarouselItemStride,
  primeCarouselTileHeight,
  primeCarouselTileWidth,
  resolvePrimeRailGap,
} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {type ChannelIndexMap, resolveChannelCatalogIndex} from './channelIndexMap'
import {isTvLikeGridContext} from './liveGridLayout'
import {useCardOk} from './useCardOk'
import {useCover} from './useCover'

export const MOST_VIEWED_RAIL_KEY = '__most_viewed__'
export const FAVORITES_RAIL_KEY = 'favoritos'
const mostViewedMax = 10

type LiveChannelCategoryRailsProps = {
  categories: LiveCategoryRow[]
  catalogChannels?: CatalogChannel[]
  channelIndexByKey?: ChannelIndexMap
  onChannelPress: (index: number) => void
  onChannelLongPress: (channel: CatalogChannel) => void
  onChannelFocus: (index: number) => void
  resolveChannelSubtitle?: (channel: CatalogChannel) => string
  favoriteKeySet: ReadonlySet<string>
  selectedChannel: CatalogChannel | null
  onOpenCategoryGrid: (category: LiveCategoryRow) => void
  firstRailCardRef?: Ref<View>
  /** Up from the first rail. The section's controls stand aside, and the remote would pass them by. */
  firstRailFocusUp?: TvFocusTarget
  /** The first card asks for the remote's focus. */
  preferFirstCardFocus?: boolean
  apiBase?: string
  styles?: Partial<PrimeCarouselRowStyles>
  /** Scrolls with the rails. */
  header?: ReactElement
  onScroll?: ScrollViewProps['onScroll']
  refreshControl?: ReactElement<RefreshControlProps>
}

/** One rail of channels for each category. */
export function LiveChannelCategoryRails(props: LiveChannelCategoryRailsProps) {
  const {categories, catalogChannels = [], channelIndexByKey, favoriteKeySet} = props
  const shell = useShell()
  const tvRemote = useTvRemote()
  const list = useRef<FlatList>(null)
  const focused = useRef<unknown>(null)
  const rails = categories.filter(category => category.channels.length > 0)
  // A favourite's card comes in above the one that was pressed, or goes with the focus.
  useEffect(() => {
    if (!tvRemote || !favoriteKeySet || !focused.current) return
    if (!primeWebTvFocus()) scrollWebFocusHostIntoView(focused.current)
  }, [tvRemote, favoriteKeySet])
  if (rails.length === 0) return null

  const width = primeCarouselTileWidth(shell, shell.width, 'live')
  const cards: RailCards = {
    ...props,
    catalogChannels,
    selectedKey: channelStreamKey(props.selectedChannel),
    width,
    height: primeCarouselTileHeight(width, 'live', shell),
  }
  // Rails run on to the window's edge; only their headers end before it.
  const padding = isTvLikeGridContext({shell, tvRemote}) ? 0 : 8
  const styles = {
    ...props.styles,
    primeRowHeader: [props.styles?.primeRowHeader, {width: 'auto', marginRight: padding} as const],
    primeRowTitle: [props.styles?.primeRowTitle, {fontSize: fitTv(18, shell), lineHeight: fitTv(24, shell)}],
    // The rail spaces its cards itself, and jumps to them by that measure.
    primeRailContent: [props.styles?.primeRailContent, {gap: 0}],
  }
  const stride = primeCarouselItemStride(shell, width)
  // A remote has nothing to focus in the hero, and would never bring it back.
  const showHero = tvRemote ? () => list.current?.scrollToOffset({offset: 0}) : undefined

  return (
    <RailCardsContext value={cards}>
      <View
        style={{flex: 1, width: '100%'}}
        onFocus={event => {
          focused.current = event.target
        }}
      >
        <FlatList
          ref={list}
          data={rails}
          keyExtractor={rail => rail.key}
          renderItem={({item, index}) => (
            <View onFocus={index === 0 ? showHero : undefined}>
              <Rail
                rail={item}
                isFirst={index === 0}
                entrance={index < railsAtFirst ? index : 0}
                {...{catalogChannels, channelIndexByKey, stride}}
                styles={styles}
                onOpenCategoryGrid={props.onOpenCategoryGrid}
              />
            </View>
          )}
          ListHeaderComponent={<View onFocus={showHero}>{props.header}</View>}
          ListHeaderComponentStyle={{marginLeft: -padding}}
          contentContainerStyle={{paddingLeft: padding, paddingBottom: 24}}
          refreshControl={props.refreshControl}
          onScroll={props.onScroll}
          scrollEventThrottle={100}
          initialNumToRender={railsAtFirst}
          maxToRenderPerBatch={2}
          updateCellsBatchingPeriod={30}
          windowSize={5}
          removeClippedSubviews={false}
          focusable={false}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={keyboardDismissMode}
          showsVerticalScrollIndicator={false}
          style={{width: '100%'}}
        />
      </View>
    </RailCardsContext>
  )
}

const railsAtFirst = 3
const cardsAtFirst = 64

type RailProps = Pick<
  LiveChannelCategoryRailsProps,
  'channelIndexByKey' | 'onOpenCategoryGrid' | 'styles'
> & {
  rail: LiveCategoryRow
  catalogChannels: CatalogChannel[]
  isFirst: boolean
  entrance: number
  stride: number
}

function Rail(props: RailProps) {
  const {rail, catalogChannels, channelIndexByKey, isFirst, entrance, stride} = props
  const {key, label, channels} = rail
  // A rail of 10,000 channels is made as far as it is looked at.
  const [made, setMade] = useState(cardsAtFirst)
  const shown = channels
    .slice(0, key === MOST_VIEWED_RAIL_KEY ? mostViewedMax : made)
    .filter(channel => resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey) >= 0)

  return (
    <AnimatedEntrance index={entrance}>
      <PrimeCarouselRow
        rowKey={`live-${key}`}
        metaKey={key}
        metaLabel={label}
        moduleType="live"
        title={label}
        hideHeader={key === ALL_LIVE_CATEGORY_ID}
        countLabel={`${channels.length} ${channels.length === 1 ? 'canal' : 'canales'}`}
        onMorePress={() => props.onOpenCategoryGrid(rail)}
        showMoreButton={false}
        showTitleChevron={false}
        itemStride={stride}
        itemGap={resolvePrimeRailGap(useShell())}
        styles={props.styles}
      >
        {listCardKeys(shown).map((cardKey, position) => (
          <RailCard
            key={cardKey}
            channel={shown[position]}
            focusRowKey={`live-${key}`}
            // A rail's own count stands at its end: there the remote finds it.
            leadsOut={isFirst && (position === 0 || key === ALL_LIVE_CATEGORY_ID)}
            isFirst={isFirst && position === 0}
            onShown={position === made / 2 ? () => setMade(2 * made) : undefined}
          />
        ))}
      </PrimeCarouselRow>
    </AnimatedEntrance>
  )
}

/** Playlists name a stream twice now and then. */
function listCardKeys(channels: CatalogChannel[]): string[] {
  const taken = new Set<string>()
  return channels.map((channel, position) => {
    const key = channelStreamKey(channel) || channel.name
    const free = taken.has(key) ? `${key} ${position}` : key
    taken.add(free)
    return free
  })
}

type RailCards = Omit<LiveChannelCategoryRailsProps, 'catalogChannels'> & {
  catalogChannels: CatalogChannel[]
  selectedKey: string
  width: number
  height: number
}

// A rail of thousands of channels makes its cards once; what changes reaches only those on screen.
const RailCardsContext = createContext<RailCards | null>(null)

type RailCardProps = {
  channel: CatalogChannel
  focusRowKey: string
  /** Up goes to the section's controls. */
  leadsOut: boolean
  isFirst: boolean
  onShown?: () => void
  /** These two are the rail's own. */
  nextFocusLeft?: View | null
  onFocus?: (event: FocusEvent) => void
}

function useRailCards() {
  const cards = useContext(RailCardsContext)
  if (!cards) throw new Error('A rail card stands within LiveChannelCategoryRails')
  return cards
}

function RailCard({channel, focusRowKey, leadsOut, isFirst, onShown, nextFocusLeft, onFocus}: RailCardProps) {
  const cards = useRailCards()
  const tvRemote = useTvRemote()
  const {catalogChannels, channelIndexByKey, apiBase, favoriteKeySet, resolveChannelSubtitle} = cards
  const {onChannelPress, onChannelLongPress, onChannelFocus} = cards
  const index = resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey)
  const [cover, markFailed] = useCover(pickCoverUrl(LOGO_FIRST, apiBase, channel, catalogChannels[index]))
  const key = channelStreamKey(channel)
  const press = () => onChannelPress(index)
  const toggleFavorite = () => onChannelLongPress(channel)
  const ok = useCardOk({onPress: press, onLongPress: toggleFavorite})
  const announce = useEffectEvent(() => onShown?.())
  useEffect(() => announce(), [])

  const card = (
    <PrimeCarouselCardInner
      aspect="live"
      width={cards.width}
      height={cards.height}
      title={channel.name}
      subtitle={resolveChannelSubtitle?.(channel) ?? channel.groupTitle?.trim()}
      imageUrl={cover}
      onCoverError={markFailed}
      iconFallback="tv-outline"
      favorite={favoriteKeySet.has(key)}
      selected={key !== '' && key === cards.selectedKey}
      focusRowKey={focusRowKey}
      hostRef={isFirst ? cards.firstRailCardRef : undefined}
      hasTVPreferredFocus={isFirst && cards.preferFirstCardFocus}
      nextFocusUp={leadsOut ? cards.firstRailFocusUp : undefined}
      nextFocusLeft={nextFocusLeft}
      onPress={press}
      onLongPress={toggleFavorite}
      onFocus={event => {
        ok.takeOk()
        onFocus?.(event)
        onChannelFocus(index)
      }}
      onBlur={ok.leaveOk}
    />
  )
  // Without a remote the card itself reports no focus; a desktop's tab key gives it one.
  return tvRemote ? card : <View onFocus={() => onChannelFocus(index)}>{card}</View>
}

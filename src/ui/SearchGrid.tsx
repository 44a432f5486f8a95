import {type ReactElement, type ReactNode, useDeferredValue, useEffect, useRef, useState} from 'react'
import {Animated, FlatList, Keyboard, Modal, StyleSheet, Text, type TextInput, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {isBrowser, isTvDevice} from '../platform/device'
import {primeWebTvFocus} from '../platform/tvFocus'
import {GridPagerBar} from './GridPagerBar'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {SearchGridField, type SearchGridFieldTexts, searchGridColors} from './SearchGridField'
import {type PageRange, pickPage} from './searchGridPages'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvButton} from './TvButton'
import {useBackStep} from './useBackStep'
import {usePagedSwipeTransition} from './usePagedSwipeTransition'
import {rowTrap} from './useRowTrap'
import {useTouchPause} from './useTouchPause'

export type SearchGridTexts = SearchGridFieldTexts & {
  back: string
  /** Names a second button to the field, in the header. */
  openSearch?: string
}

export type SearchGridLayout = {
  /** Of all cards in a row with their gaps. */
  width: number
  columns: number
  cardWidth: number
  gap: number
  rowGap?: number
}

export type SearchGridCard = {
  width: number
  /** In the list that was found. */
  position: number
  hasTVPreferredFocus: boolean
  onPress: () => void
}

export type SearchGridProps<Item> = {
  title: string
  /** All of them for an empty text. It runs at each key, so what it searches should be ready. */
  findItems: (query: string) => Item[]
  readKey: (item: Item) => string
  renderCard: (item: Item, card: SearchGridCard) => ReactElement
  /** `close` is for a card that leads away from the page. */
  onItemPress: (item: Item, close: () => void) => void
  /** Shows while nothing was found. */
  renderEmpty: (query: string) => string
  /** Under the title. */
  describeCount: (range: PageRange & {isSearching: boolean}) => string
  layout: SearchGridLayout
  texts: SearchGridTexts
  pageSize?: number
  /** How long the typing has to rest before the list follows it. */
  debounceMs?: number
  autoFocusSearch?: boolean
  /** The remote begins at the first card, not at the back button. */
  focusFirstCard?: boolean
  /** The remote's pages don't slide. */
  remoteTurnsAtOnce?: boolean
  /** Hidden, it keeps its page and its search; a new one starts afresh. */
  visible?: boolean
  /** Another page lies over it. */
  isCovered?: boolean
  onClose: () => void
  /** Between the search field and the grid. */
  belowField?: (query: string) => ReactNode
  /** Lies over the page. */
  children?: ReactNode
}

type Place = {query: string; page: number; offset: number; pressed: number}

/** A full-screen page of cards that turns page by page, with a search over all of them. */
export function SearchGrid<Item>(props: SearchGridProps<Item>) {
  const [place, setPlace] = useState<Place>({query: '', page: 0, offset: 0, pressed: -1})
  const [isClosed, setIsClosed] = useState(false)
  const {visible = true, onClose} = props
  const tvRemote = useTvRemote()
  const isClosing = useRef(false)
  const close = () => {
    if (isClosing.current) return
    isClosing.current = true
    Keyboard.dismiss()
    setIsClosed(true)
    setTimeout(() => {
      onClose()
      // What opened the page may be gone: the last favourite took its rail along.
      if (tvRemote) setTimeout(primeWebTvFocus, 250)
    }, 0)
  }
  // Behind the player it stays open.
  useBackStep(close, {isOpen: !isClosed, takesKey: visible})
  if (isClosed || !visible) return null
  return (
    <GridPage
      {...props}
      place={place}
      onPlace={change => setPlace(now => ({...now, ...change}))}
      close={close}
    />
  )
}

type GridPageProps<Item> = SearchGridProps<Item> & {
  place: Place
  onPlace: (change: Partial<Place>) => void
  close: () => void
}

function GridPage<Item>(props: GridPageProps<Item>) {
  const {place, onPlace, layout, texts, isCovered = false, debounceMs = 0} = props
  // Not called as `props.onItemPress()`: that hangs on all props, and would draw every card at each letter.
  const {onItemPress, close, readKey, renderCard, renderEmpty} = props
  const shell = useShell()
  const tvRemote = useTvRemote()
  const resize = (size: number) => fitTv(size, shell)
  const [typed, setTyped] = useState(place.query)
  const [isSearchOpen, setIsSearchOpen] = useState(false)
  const [hasSearched, setHasSearched] = useState(false)
  const field = useRef<TextInput>(null)
  const list = useRef<FlatList>(null)
  const insets = useSafeAreaInsets()
  const isTouchPaused = useTouchPause(!tvRemote)

  // A letter shows at once, its cards when they are drawn.
  const searched = useDeferredValue(place.query)
  const query = searched.trim()
  const isSearching = query !== ''
  const range = useFoundPage(props, query, searched === place.query ? place.page : 0)
  const {items, page, pages, first} = range
  const setPage = (next: number) => onPlace({page: next, offset: 0, pressed: -1})
  const {goPrev, goNext, swipeHandlers, animatedStyle} = usePagedSwipeTransition({
    enabled: pages > 1 && !tvRemote,
    pageIndex: page,
    totalPages: pages,
    setPage,
  })
  const turnsAtOnce = tvRemote && props.remoteTurnsAtOnce

  const openSearch = () => {
    setIsSearchOpen(true)
    setHasSearched(true)
    requestAnimationFrame(() => field.current?.focus())
  }

  const typingRest = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(typingRest.current), [])
  const search = (text: string) => {
    onPlace({query: text, page: 0, offset: 0, pressed: -1})
    list.current?.scrollToOffset({offset: 0, animated: false})
  }
  const type = (text: string) => {
    setTyped(text)
    clearTimeout(typingRest.current)
    if (debounceMs > 0) typingRest.current = setTimeout(() => search(text), debounceMs)
    else search(text)
  }

  // A page that comes back has been searched already.
  const [opensSearch] = useState(props.autoFocusSearch && place.pressed < 0 && !place.query)
  // A phone's browser, too, brings its keyboard only while it answers the press.
  const [takesLettersAtOnce] = useState(isBrowser && !tvRemote)
  useEffect(() => {
    if (!opensSearch) return
    if (takesLettersAtOnce) return field.current?.focus()
    const timer = setTimeout(() => field.current?.focus(), 160)
    return () => clearTimeout(timer)
  }, [opensSearch, takesLettersAtOnce])

  const scrolled = useRef(0)
  const [startOffset] = useState(place.offset)
  const hasStarted = useRef(startOffset === 0)
  const returnToPlace = () => {
    if (hasStarted.current) return
    hasStarted.current = true
    list.current?.scrollToOffset({offset: startOffset, animated: false})
  }
  const press = (item: Item, position: number) => {
    onPlace({pressed: position, offset: scrolled.current})
    onItemPress(item, close)
  }

  const startsAtCards = props.focusFirstCard && !opensSearch && items.length > 0
  // A search that finds nothing must not take the remote out of its field.
  const [startsAtBack] = useState(tvRemote && !startsAtCards && !opensSearch)
  // An emptied search would else lose the focus to the first card.
  const isUntouched = !hasSearched && !isSearching && page === 0
  const firstFocus = place.pressed >= 0 ? place.pressed : startsAtCards && isUntouched ? 0 : -1
  const edge = (inset: number) => (isTvDevice() ? 0 : Math.max(8, inset))
  return (
    <Modal visible animationType="none" statusBarTranslucent onRequestClose={close}>
      <View style={[styles.page, {paddingTop: edge(insets.top), paddingBottom: edge(insets.bottom)}]}>
        <View style={[styles.top, {maxWidth: layout.width + 32}]}>
          <View {...rowTrap} style={styles.header}>
            <TvButton
              accessibilityLabel={texts.back}
              hasTVPreferredFocus={startsAtBack}
              onPress={close}
              style={styles.round}
            >
              <Icon name="arrow-back" size={22} color={searchGridColors.text} />
            </TvButton>
            <View style={styles.titles}>
              <Text role="heading" numberOfLines={1} style={[styles.title, {fontSize: resize(20)}]}>
                {props.title}
              </Text>
              <Text numberOfLines={2} style={[styles.counter, {fontSize: resize(13)}]}>
                {props.describeCount({...range, isSearching})}
              </Text>
            </View>
            {texts.openSearch && (
              <TvButton accessibilityLabel={texts.openSearch} onPress={openSearch} style={styles.round}>
                <Icon name="search" size={20} color={searchGridColors.text} />
              </TvButton>
            )}
          </View>
          <SearchGridField
            ref={field}
            texts={texts}
            query={typed}
            onSearch={type}
            onOpen={openSearch}
            // Else the remote would fall into the keyboard on its way to the cards.
            isReachable={!tvRemote || !texts.focusField || isSearchOpen || opensSearch || isSearching}
            onLeave={() => setIsSearchOpen(false)}
          />
          {props.belowField?.(query)}
        </View>
        <Animated.View
          style={[styles.body, animatedStyle, isTouchPaused && styles.untouchable]}
          {...swipeHandlers}
        >
          <FlatList
            ref={list}
            // A new page shows from its top, and the number of columns can't change.
            key={`${page}-${layout.columns}`}
            data={items}
            numColumns={layout.columns}
            columnWrapperStyle={{gap: layout.gap}}
            contentContainerStyle={[styles.grid, {width: layout.width, gap: layout.rowGap ?? layout.gap}]}
            keyExtractor={(item, at) => `${first + at}-${readKey(item)}`}
            initialNumToRender={items.length || 1}
            maxToRenderPerBatch={items.length || 1}
            windowSize={5}
            removeClippedSubviews={false}
            focusable={false}
            keyboardShouldPersistTaps="handled"
            onContentSizeChange={returnToPlace}
            onScroll={({nativeEvent}) => {
              scrolled.current = nativeEvent.contentOffset.y
            }}
            scrollEventThrottle={50}
            renderItem={({item, index}) =>
              renderCard(item, {
                width: layout.cardWidth,
                position: first + index,
                hasTVPreferredFocus: tvRemote && !isCovered && first + index === firstFocus,
                onPress: () => press(item, first + index),
              })
            }
            ListEmptyComponent={
              <Text style={[styles.empty, {fontSize: resize(15)}]}>{renderEmpty(query)}</Text>
            }
          />
        </Animated.View>
        <GridPagerBar
          page={page}
          pages={pages}
          goPrev={turnsAtOnce ? () => setPage(page - 1) : goPrev}
          goNext={turnsAtOnce ? () => setPage(page + 1) : goNext}
        />
        {props.children}
      </View>
    </Modal>
  )
}

type Found<Item> = Pick<SearchGridProps<Item>, 'findItems' | 'pageSize'>

/** Looks through the items only when another text or page is asked for. */
function useFoundPage<Item>({findItems, pageSize}: Found<Item>, query: string, page: number) {
  'use memo'
  return pickPage(findItems(query), page, pageSize)
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', backgroundColor: '#0a0a0c'},
  top: {width: '100%', gap: 12, paddingHorizontal: 16, paddingVertical: 10},
  header: {flexDirection: 'row', alignItems: 'center', gap: 12},
  round: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  titles: {flex: 1, minWidth: 0},
  title: {color: searchGridColors.text, fontWeight: '800'},
  counter: {marginTop: 2, color: searchGridColors.mutedText, fontVariant: ['tabular-nums']},
  untouchable: {pointerEvents: 'none'},
  body: {width: '100%'},
  grid: {alignSelf: 'center', paddingVertical: 6},
  empty: {paddingVertical: 48, color: searchGridColors.mutedText, textAlign: 'center'},
})

import {type ReactNode, type Ref, useEffect, useEffectEvent, useRef, useState} from 'react'
import {
  Animated,
  FlatList,
  Keyboard,
  Modal,
  StyleSheet,
  Text,
  TextInput,
  type TextStyle,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {filterChannelsBySearchQuery} from '../catalog/filterChannelsBySearchQuery'
import type {LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import {isTvDevice} from '../platform/device'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {Icon} from '../ui/Icon'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import {fitTv} from '../ui/primeCarouselMetrics'
import {TvButton} from '../ui/TvButton'
import {pushTvModalBackHandler} from '../ui/tvModalBack'
import {usePagedSwipeTransition} from '../ui/usePagedSwipeTransition'
import type {ShellLayout} from '../ui/useShellLayout'
import {useTouchPause} from '../ui/useTouchPause'
import {type ChannelIndexMap, resolveChannelCatalogIndex} from './channelIndexMap'
import {GridPagerBar} from './GridPagerBar'
import {liveTexts} from './liveTexts'
import {useCardOk} from './useCardOk'
import {FailedCoversContext, useCover} from './useCover'

const gap = 12
const columnStep = 152
const sheetMax = 1120
const accent = '#38bdf8'
const text = '#f4f7fb'
const mutedText = 'rgba(244,247,251,0.62)'

export type LiveCategoryGridModalProps = {
  visible: boolean
  onClose: () => void
  category: LiveCategoryRow | null
  catalogChannels: CatalogChannel[]
  channelIndexByKey?: ChannelIndexMap
  onChannelPress: (index: number) => void
  onChannelLongPress?: (channel: CatalogChannel) => void
  resolveChannelSubtitle?: (channel: CatalogChannel) => string
  favoriteKeySet?: ReadonlySet<string>
  autoFocusSearch?: boolean
  pageSize?: number
  apiBase?: string
  homeTheme: HomeTheme
  shell: ShellLayout
  isRadio?: boolean
  /** Remote-control mode. */
  tvRemote?: boolean
  /** Lies over the page. */
  children?: ReactNode
}

/** The channels of one category, page by page, with a search over them. Each opening starts afresh. */
export function LiveCategoryGridModal(props: LiveCategoryGridModalProps) {
  const {visible, category} = props
  return visible && category ? <CategoryPage key={category.key} {...props} category={category} /> : null
}

function CategoryPage(props: LiveCategoryGridModalProps & {category: LiveCategoryRow}) {
  const {category, catalogChannels, channelIndexByKey, shell, isRadio = false, tvRemote = false} = props
  const resize = (size: number) => fitTv(size, shell)
  const texts = isRadio ? liveTexts.radio : liveTexts.live
  const [query, setQuery] = useState('')
  const [page, setPage] = useState(0)
  const [failedCovers] = useState(() => new Set<string>())
  const [isClosing, setIsClosing] = useState(false)
  const searchField = useRef<TextInput>(null)
  const list = useRef<FlatList>(null)
  const insets = useSafeAreaInsets()
  const isTouchPaused = useTouchPause(!tvRemote)

  const {sorted, found} = useFoundChannels(category.channels, query)
  const isSearching = query.trim() !== ''
  const pageSize = Math.max(8, Math.trunc(Number(props.pageSize) || 24))
  const pages = Math.max(1, Math.ceil(found.length / pageSize))
  const shownPage = Math.min(page, pages - 1)
  const first = shownPage * pageSize
  const shown = found.slice(first, first + pageSize)
  const {goPrev, goNext, swipeHandlers, animatedStyle} = usePagedSwipeTransition({
    enabled: pages > 1 && !tvRemote,
    pageIndex: shownPage,
    totalPages: pages,
    setPage,
  })
  const grid = resolveCategoryGrid(shell.width, resize(100) / 100)

  const close = () => {
    if (isClosing) return
    setIsClosing(true)
    searchField.current?.blur()
    Keyboard.dismiss()
    setTimeout(props.onClose, 0)
  }
  const pick = (channel: CatalogChannel) => {
    const index = resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey)
    if (index < 0) return
    close()
    props.onChannelPress(index)
  }
  const search = (typed: string) => {
    setQuery(typed)
    setPage(0)
    list.current?.scrollToOffset({offset: 0, animated: false})
  }

  const [opensSearch] = useState(props.autoFocusSearch)
  useEffect(() => {
    if (!opensSearch) return
    const timer = setTimeout(() => searchField.current?.focus(), 160)
    return () => clearTimeout(timer)
  }, [opensSearch])
  // Televisions have back keys that a browser's modal doesn't know.
  const goBack = useEffectEvent(close)
  useEffect(() => pushTvModalBackHandler(() => goBack()), [])

  if (isClosing) return null
  const edge = (inset: number) => (isTvDevice() ? 0 : Math.max(8, inset))
  return (
    <Modal visible animationType="none" statusBarTranslucent onRequestClose={close}>
      <FailedCoversContext value={failedCovers}>
        <View style={[styles.page, {paddingTop: edge(insets.top), paddingBottom: edge(insets.bottom)}]}>
          <View style={[styles.top, {maxWidth: grid.width + 32}]}>
            <View style={styles.header}>
              <TvButton
                accessibilityLabel="Cerrar"
                hasTVPreferredFocus={tvRemote && !opensSearch}
                onPress={close}
                style={styles.back}
              >
                <Icon name="arrow-back" size={22} color={text} />
              </TvButton>
              <View style={styles.titles}>
                <Text role="heading" numberOfLines={1} style={[styles.title, {fontSize: resize(20)}]}>
                  {category.label.trim() || texts.listHeading}
                </Text>
                <Text style={[styles.counter, {fontSize: resize(13)}]}>
                  {describeRange({
                    first,
                    shown: shown.length,
                    found: found.length,
                    total: sorted.length,
                    isSearching,
                    countLabel: texts.countLabel,
                  })}
                </Text>
              </View>
            </View>
            <SearchField
              ref={searchField}
              label={texts.search}
              shell={shell}
              query={query}
              onSearch={search}
            />
          </View>
          <Animated.View
            style={[styles.body, animatedStyle, isTouchPaused && styles.untouchable]}
            {...swipeHandlers}
          >
            <FlatList
              ref={list}
              // A new page shows from its top, and the number of columns can't change.
              key={`${shownPage}-${grid.columns}`}
              data={shown}
              numColumns={grid.columns}
              columnWrapperStyle={styles.gridRow}
              contentContainerStyle={[styles.grid, {width: grid.width}]}
              keyExtractor={(channel, position) => `${first + position}-${channelStreamKey(channel)}`}
              initialNumToRender={pageSize}
              maxToRenderPerBatch={pageSize}
              windowSize={5}
              focusable={false}
              keyboardShouldPersistTaps="handled"
              renderItem={({item}) => (
                <GridCard {...props} channel={item} width={grid.cardWidth} onPick={() => pick(item)} />
              )}
              ListEmptyComponent={
                <Text style={[styles.empty, {fontSize: resize(15)}]}>
                  {isSearching
                    ? `No hay ${texts.countLabel} que coincidan con «${query.trim()}».`
                    : `No hay ${texts.countLabel} disponibles.`}
                </Text>
              }
            />
          </Animated.View>
          <GridPagerBar shell={shell} page={shownPage} pages={pages} goPrev={goPrev} goNext={goNext} />
          {props.children}
        </View>
      </FailedCoversContext>
    </Modal>
  )
}

type SearchFieldProps = {
  ref: Ref<TextInput>
  label: string
  shell: ShellLayout
  query: string
  onSearch: (typed: string) => void
}

function SearchField({ref, label, shell, query, onSearch}: SearchFieldProps) {
  const [isTyping, setIsTyping] = useState(false)
  return (
    <View style={[styles.searchRow, isTyping && styles.activeSearchRow]}>
      <Icon name="search" size={18} color={mutedText} />
      <TextInput
        ref={ref}
        aria-label={label}
        value={query}
        onChangeText={onSearch}
        onFocus={() => setIsTyping(true)}
        onBlur={() => setIsTyping(false)}
        placeholder={`${label}…`}
        placeholderTextColor={mutedText}
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="search"
        // A phone's keyboard makes way for what was found; a remote would lose its place.
        submitBehavior={shell.tier === 'mobile' ? 'blurAndSubmit' : 'submit'}
        blurOnSubmit={shell.tier === 'mobile'}
        showSoftInputOnFocus
        style={[styles.searchInput, {fontSize: fitTv(15, shell)}]}
      />
      {query !== '' && (
        <TvButton
          variant="row"
          accessibilityLabel="Limpiar búsqueda"
          onPress={() => onSearch('')}
          style={styles.clear}
        >
          <Icon name="close" size={18} color={text} />
        </TvButton>
      )}
    </View>
  )
}

function useFoundChannels(channels: CatalogChannel[], query: string) {
  // Sorting thousands of channels at each key would hold up the next one.
  'use memo'
  const sorted = sortChannelsByName(channels)
  return {sorted, found: filterChannelsBySearchQuery(sorted, query)}
}

const spanishNumber = new Intl.NumberFormat('es')
const inSpanish = (count: number) => spanishNumber.format(count)

type ShownRange = {
  first: number
  shown: number
  found: number
  total: number
  isSearching: boolean
  countLabel: string
}

export function describeRange({first, shown, found, total, isSearching, countLabel}: ShownRange): string {
  if (shown === 0) return isSearching ? 'Sin resultados' : `0 ${countLabel}`
  const range = `${inSpanish(first + 1)}–${inSpanish(first + shown)} de ${inSpanish(found)}`
  return isSearching ? `${range} (de ${inSpanish(total)})` : range
}

/** `scale` is above 1 on a television's wide browser. */
export function resolveCategoryGrid(windowWidth: number, scale = 1) {
  const width = Math.max(280, Math.min(windowWidth - 16, sheetMax * scale) - 32)
  const columns = Math.min(6, Math.max(2, Math.floor((width + gap) / (columnStep * scale))))
  return {width, columns, cardWidth: (width - gap * (columns - 1)) / columns}
}

type GridCardProps = LiveCategoryGridModalProps & {
  channel: CatalogChannel
  width: number
  onPick: () => void
}

function GridCard({channel, width, onPick, ...grid}: GridCardProps) {
  const {catalogChannels, channelIndexByKey, isRadio, onChannelLongPress} = grid
  const index = resolveChannelCatalogIndex(catalogChannels, channel, channelIndexByKey)
  const [cover, markFailed] = useCover(
    pickCoverUrl(LOGO_FIRST, grid.apiBase, channel, catalogChannels[index]),
  )
  const ok = useCardOk({onPress: onPick, onLongPress: () => onChannelLongPress?.(channel)})
  return (
    <PrimeCarouselCardInner
      aspect="live"
      width={width}
      height={Math.round(width * 0.5625)}
      title={channel.name?.trim() || (channel as {tvgName?: string}).tvgName?.trim() || 'Canal'}
      subtitle={grid.resolveChannelSubtitle?.(channel) ?? channel.groupTitle?.trim()}
      imageUrl={cover}
      onCoverError={markFailed}
      badge={isRadio ? 'RADIO' : undefined}
      favorite={grid.favoriteKeySet?.has(channelStreamKey(channel))}
      accent={accent}
      iconFallback={isRadio ? liveTexts.radio.icon : liveTexts.live.icon}
      homeTheme={grid.homeTheme}
      tvRemote={grid.tvRemote}
      onPress={onPick}
      onLongPress={() => onChannelLongPress?.(channel)}
      onFocus={ok.takeOk}
      onBlur={ok.leaveOk}
    />
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', backgroundColor: '#0a0a0c'},
  top: {width: '100%', gap: 12, paddingHorizontal: 16, paddingVertical: 10},
  header: {flexDirection: 'row', alignItems: 'center', gap: 12},
  back: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  titles: {flex: 1, minWidth: 0},
  title: {color: text, fontWeight: '800'},
  counter: {marginTop: 2, color: mutedText, fontVariant: ['tabular-nums']},
  searchRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: 'rgba(56, 189, 248, 0.4)',
    backgroundColor: 'rgba(255, 255, 255, 0.05)',
  },
  activeSearchRow: {borderColor: accent},
  searchInput: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    color: text,
    // The row's border shows the focus.
    ...({outlineStyle: 'none'} as unknown as TextStyle),
  },
  clear: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18},
  untouchable: {pointerEvents: 'none'},
  body: {width: '100%'},
  grid: {alignSelf: 'center', paddingVertical: 6, gap},
  gridRow: {gap},
  empty: {paddingVertical: 48, color: mutedText, textAlign: 'center'},
})

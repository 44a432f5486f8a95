import {type ReactElement, useRef, useState} from 'react'
import {
  FlatList,
  type LayoutChangeEvent,
  type RefreshControlProps,
  type ScrollViewProps,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {
  resolveAppBackgroundColor,
  resolveChannelCardBackground,
  resolveChannelCardMediaBackground,
  resolvePrimaryColor,
  resolveTextColor,
} from '../theme/themeColors'
import {withHexAlpha} from '../theme/toColor'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useRowTrap} from '../ui/useRowTrap'
import {LiveGridChannelTileInner} from './LiveGridChannelTileInner'
import {LIVE_GRID_PADDING, resolveLiveGrid, TV_CHANNEL_SNAP_INTERVAL} from './liveGridLayout'
import type {LiveStyles} from './liveModule.types'

type LiveChannelTilesProps = {
  channels: CatalogChannel[]
  selectedChannel: CatalogChannel | null
  focusedIndex: number
  favoriteKeySet: ReadonlySet<string>
  tileIcon: string
  onPress: (index: number) => void
  onLongPress: (channel: CatalogChannel) => void
  onFocus: (index: number) => void
  onBlur: (index: number) => void
  header: ReactElement
  onScroll?: ScrollViewProps['onScroll']
  refreshControl?: ReactElement<RefreshControlProps>
  apiBase?: string
  styles?: LiveStyles
  /** One row of fixed tiles instead of a grid. */
  isTvGrid: boolean
}

/** All channels without categories, as radio shows its stations. */
export function LiveChannelTiles(props: LiveChannelTilesProps) {
  const {channels, isTvGrid, header, favoriteKeySet, onLongPress} = props
  const shell = useShell()
  const look = useLook()
  const list = useRef<FlatList<CatalogChannel>>(null)
  const window = useWindowDimensions()
  const rowTrap = useRowTrap()
  const [listWidth, setListWidth] = useState(0)
  const {columns, gap, tileWidth} = resolveLiveGrid(window, listWidth)
  const snap = fitTv(TV_CHANNEL_SNAP_INTERVAL, shell)
  const selectedKey = channelStreamKey(props.selectedChannel)

  const colours = {
    primary: pickReadableAccentOn(resolveAppBackgroundColor(look), resolvePrimaryColor(look)),
    channelCardBg: resolveChannelCardBackground(look),
    channelCardMediaBg: resolveChannelCardMediaBackground(look),
  }
  const toggleAt = (index: number) => onLongPress(channels[index])
  const renderTile = ({item, index}: {item: CatalogChannel; index: number}) => {
    const key = channelStreamKey(item)
    return (
      <LiveGridChannelTileInner
        {...colours}
        item={item}
        index={index}
        isFocused={!isTvGrid && index === props.focusedIndex}
        isSelected={key !== '' && key === selectedKey}
        tileWidth={isTvGrid ? snap : tileWidth}
        isTvFixedLayout={isTvGrid}
        coverUrl={pickCoverUrl(LOGO_FIRST, props.apiBase, item)}
        favorite={favoriteKeySet.has(key)}
        tileIcon={props.tileIcon}
        titleStyle={props.styles?.primePosterText}
        onPress={props.onPress}
        onLongPress={toggleAt}
        onFocus={props.onFocus}
        onBlur={props.onBlur}
        listRef={list}
      />
    )
  }
  const shared = {
    ref: list,
    data: channels,
    renderItem: renderTile,
    keyExtractor: (channel: CatalogChannel, index: number) =>
      `${index}-${channelStreamKey(channel).slice(0, 96)}`,
    onLayout: ({nativeEvent}: LayoutChangeEvent) => setListWidth(nativeEvent.layout.width),
    updateCellsBatchingPeriod: 32,
    maxToRenderPerBatch: 5,
    removeClippedSubviews: false,
    focusable: false,
    keyboardShouldPersistTaps: 'handled' as const,
    ListEmptyComponent: (
      <Text
        style={[
          styles.empty,
          props.styles?.movieSideNavHint,
          {color: withHexAlpha(resolveTextColor(look), '9e'), fontSize: fitTv(14, shell)},
        ]}
      >
        No hay canales disponibles en el catalogo.
      </Text>
    ),
  }

  if (isTvGrid) {
    return (
      <View style={styles.list}>
        {header}
        <View {...rowTrap} style={styles.list}>
          <FlatList
            {...shared}
            horizontal
            getItemLayout={(_, index) => ({length: snap, offset: snap * index, index})}
            onScrollToIndexFailed={({index}) => list.current?.scrollToOffset({offset: snap * index})}
            snapToInterval={snap}
            snapToAlignment="start"
            decelerationRate="fast"
            initialNumToRender={5}
            windowSize={3}
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.row}
          />
        </View>
      </View>
    )
  }
  return (
    <FlatList
      {...shared}
      // The number of columns of a list can't change.
      key={columns}
      numColumns={columns}
      columnWrapperStyle={{gap, marginBottom: gap}}
      ListHeaderComponent={header}
      ListHeaderComponentStyle={{marginHorizontal: -LIVE_GRID_PADDING}}
      refreshControl={props.refreshControl}
      onScroll={props.onScroll}
      scrollEventThrottle={100}
      initialNumToRender={10}
      windowSize={5}
      contentContainerStyle={styles.grid}
    />
  )
}

const styles = StyleSheet.create({
  list: {flex: 1, width: '100%', minHeight: 0},
  // Room for a focused tile to grow.
  row: {paddingVertical: 10},
  grid: {paddingHorizontal: LIVE_GRID_PADDING, paddingBottom: 24},
  empty: {padding: 24},
})

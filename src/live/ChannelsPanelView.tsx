import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {FlatList, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {filterChannelsBySearchQuery} from '../catalog/filterChannelsBySearchQuery'
import {usePlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import type {DrawerChannelsPanelProps} from '../player/ChannelDrawer'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {
  colorWithAlpha,
  resolveBorderRadius,
  resolveChannelsPanelColor,
  resolveTextColor,
} from '../theme/themeColors'
import {ChannelSearchControl} from '../ui/ChannelSearchControl'
import {fitTv} from '../ui/primeCarouselMetrics'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {useShell} from '../ui/shellContext'
import {surfaceRaised} from '../ui/surfaces'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusable} from '../ui/TvFocusable'
import {useTvListScrollToSelection} from '../ui/useTvListScrollToSelection'
import {ChannelPanelRow, type ChannelPanelRowStyles} from './ChannelPanelRow'
import {
  isChannelSearchActive,
  pickChannelFromFilteredList,
  playChannelFromFilteredList,
} from './filteredChannelPick'
import {isTvLikeGridContext} from './liveGridLayout'
import {FailedCoversContext} from './useCover'

export type ChannelsTab = 'all' | 'fav'

export type ChannelsPanelStyles = ChannelPanelRowStyles &
  Partial<
    Record<
      'channelsPanel' | 'channelsTabsRow' | 'channelsListWrap' | 'channelsSearchRow',
      StyleProp<ViewStyle>
    >
  > &
  Partial<
    Record<
      'channelsTitle' | 'channelsTab' | 'channelsTabActive' | 'channelsEmptyHint' | 'channelsSearchInput',
      StyleProp<TextStyle>
    >
  >

/** All positions are positions in `displayChannels`. The player's drawer sets the members that it declares. */
export type ChannelsPanelViewProps = DrawerChannelsPanelProps & {
  showChannelsPanel: boolean
  styles?: ChannelsPanelStyles
  channelColWidth: number | '100%'
  channelsListMaxHeight: number
  channelsTab: ChannelsTab
  setChannelsTab: (tab: ChannelsTab) => void
  channelSearchQuery: string
  /** Without it there is no search. */
  setChannelSearchQuery?: (query: string) => void
  displayChannels: CatalogChannel[]
  listSelIndex: number
  setListSelIndex: (index: number) => void
  setPreviewSelIndex: (index: number) => void
  /** Plays a channel; one press is enough. */
  onChannelRowDoublePress: (index: number) => void
}

/**
 * The numbered channel list beside the home's own player. No screen shows either: viewers find their channels in
 * `LiveBrowser`.
 */
export function ChannelsPanelView(props: ChannelsPanelViewProps) {
  return props.showChannelsPanel ? <ChannelsPanel {...props} /> : null
}

const tabs = [
  {tab: 'all', label: 'Categoría'},
  {tab: 'fav', label: 'Favoritos'},
] as const

function ChannelsPanel(props: ChannelsPanelViewProps) {
  const {styles: sheet, channelsTab, setChannelSearchQuery, embedInDrawer = false} = props
  const look = useLook()
  const shell = useShell()
  const [failedCovers] = useState(() => new Set<string>())
  const text = resolveTextColor(look)

  return (
    <View
      style={[
        sheet?.channelsPanel,
        // A player may keep a wider column for it.
        {width: props.channelColWidth, minWidth: '100%'},
        shell.isCompact && [styles.compact, {maxHeight: shell.scaled(260)}],
        embedInDrawer
          ? styles.drawer
          : surfaceRaised({
              backgroundColor: resolveChannelsPanelColor(look),
              borderColor: colorWithAlpha(text, 0.22),
              borderRadius: resolveBorderRadius(look),
              intensity: 'soft',
            }),
      ]}
    >
      {!props.hidePanelTitle && (
        <Text role="heading" style={[{color: text}, sheet?.channelsTitle, {fontSize: shell.scaled(13)}]}>
          {look.channelsTitle?.trim() || 'Canales'}
        </Text>
      )}
      <View style={[styles.tabs, sheet?.channelsTabsRow, embedInDrawer && {marginBottom: 8}]}>
        {tabs.map(({tab, label}) => (
          <TvFocusable key={tab} accessibilityLabel={label} onPress={() => props.setChannelsTab(tab)}>
            <Text
              style={[
                {color: text},
                sheet?.channelsTab,
                {fontSize: fitTv(13, shell)},
                tab === channelsTab && sheet?.channelsTabActive,
              ]}
            >
              {label}
            </Text>
          </TvFocusable>
        ))}
      </View>
      {channelsTab === 'all' && setChannelSearchQuery && (
        <ChannelSearchControl
          channelSearchQuery={props.channelSearchQuery}
          setChannelSearchQuery={next =>
            setChannelSearchQuery(typeof next === 'function' ? next(props.channelSearchQuery) : next)
          }
          styles={sheet}
          containerStyle={embedInDrawer && {flexWrap: 'wrap'}}
        />
      )}
      <FailedCoversContext value={failedCovers}>
        <ChannelRows {...props} />
      </FailedCoversContext>
    </View>
  )
}

const noRows: CatalogChannel[] = []
/** Phones load no more logos than show at first. */
const logosOffTv = 8
const aboveSelection = {viewOffset: 18, animated: false}

function ChannelRows(props: ChannelsPanelViewProps) {
  const {displayChannels, channelSearchQuery, listSelIndex, embedInDrawer} = props
  const look = useLook()
  const shell = useShell()
  const tvMode = useTvRemote()
  const {setListSelIndex, setPreviewSelIndex, onChannelRowPress, onChannelRowDoublePress} = props
  const list = useRef<FlatList<CatalogChannel>>(null)
  const insets = usePlayerSafeInsets()
  const logoSize = Math.round(shell.scaled(30))
  const rowHeight = Math.max(48, logoSize + 18)
  const rows =
    props.channelsTab === 'fav' ? noRows : filterChannelsBySearchQuery(displayChannels, channelSearchQuery)
  const selectedKey = channelStreamKey(displayChannels[listSelIndex])
  const foundRow = selectedKey ? rows.findIndex(channel => channelStreamKey(channel) === selectedKey) : 0
  const selectedRow = Math.max(0, foundRow)
  const showsAllLogos = isTvLikeGridContext({shell, tvRemote: tvMode})
  const picked = {catalog: displayChannels, filteredList: rows, setListSelIndex, setPreviewSelIndex}

  // Later it would take the focus from the search, or from the player that changes channels.
  const [isEntered, setIsEntered] = useState(false)
  const focusRow = (row: number) => {
    setIsEntered(true)
    if (isChannelSearchActive(channelSearchQuery)) return
    pickChannelFromFilteredList({...picked, filteredIndex: row})
  }
  const pressRow = (row: number) => {
    const index = playChannelFromFilteredList({
      ...picked,
      filteredIndex: row,
      onPlay: onChannelRowDoublePress,
    })
    if (index >= 0) onChannelRowPress?.(index)
  }

  useTvListScrollToSelection({
    enabled: tvMode,
    listRef: list,
    index: selectedRow,
    itemCount: rows.length,
    viewOffset: aboveSelection.viewOffset,
  })
  const jumpToSelection = useEffectEvent(() => {
    if (rows.length > 0) list.current?.scrollToIndex({index: selectedRow, ...aboveSelection})
  })
  const {scrollListToSelectionNonce: openings = 0} = props
  useEffect(() => {
    if (!openings) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const idle = scheduleIdleTask(() => {
      timer = setTimeout(() => jumpToSelection(), 60)
    })
    return () => {
      idle.cancel()
      clearTimeout(timer)
    }
  }, [openings])

  return (
    <View
      style={[
        props.styles?.channelsListWrap,
        {maxHeight: props.listMaxHeightOverride ?? props.channelsListMaxHeight},
        embedInDrawer && styles.drawerList,
      ]}
    >
      <FlatList
        ref={list}
        data={rows}
        keyExtractor={(channel, row) =>
          `${row}-${channelStreamKey(channel).slice(0, 120) || channel.name.slice(0, 80)}`
        }
        renderItem={({item, index}) => (
          <ChannelPanelRow
            channel={item}
            row={index}
            isSelected={index === selectedRow}
            hasLogo={showsAllLogos || index < logosOffTv}
            hasTVPreferredFocus={tvMode && !isEntered && index === selectedRow}
            onPress={pressRow}
            onFocus={focusRow}
            styles={props.styles}
            {...{logoSize, rowHeight}}
          />
        )}
        getItemLayout={(_, index) => ({length: rowHeight, offset: rowHeight * index, index})}
        initialScrollIndex={tvMode && rows.length > 0 ? selectedRow : undefined}
        initialNumToRender={10}
        maxToRenderPerBatch={5}
        updateCellsBatchingPeriod={tvMode ? 120 : 100}
        windowSize={5}
        removeClippedSubviews={false}
        focusable={false}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={!shell.isTVLike}
        ListEmptyComponent={
          <Text style={[{color: resolveTextColor(look)}, props.styles?.channelsEmptyHint]}>
            {describeEmptyList(props)}
          </Text>
        }
        contentContainerStyle={{paddingBottom: embedInDrawer ? 14 : 8 + insets.bottom}}
      />
    </View>
  )
}

function describeEmptyList({channelsTab, displayChannels, channelSearchQuery}: ChannelsPanelViewProps) {
  if (channelsTab === 'fav') return 'Aún no hay favoritos. Use Categoría para ver la lista.'
  if (displayChannels.length > 0) return `No hay canales que coincidan con «${channelSearchQuery.trim()}».`
  return 'Sin canales. En Developer configure la URL M3U de la empresa y pulse «Sincronizar canales y guía EPG».'
}

const styles = StyleSheet.create({
  compact: {width: '100%', maxWidth: '100%', alignSelf: 'stretch'},
  drawer: {
    flex: 1,
    width: '100%',
    maxHeight: '100%',
    paddingHorizontal: 12,
    paddingTop: 4,
    paddingBottom: 8,
    borderWidth: 0,
    backgroundColor: 'transparent',
  },
  drawerList: {marginTop: 2, borderTopWidth: 1, borderTopColor: 'rgba(148, 163, 184, 0.18)'},
  tabs: {flexDirection: 'row', gap: 18},
})

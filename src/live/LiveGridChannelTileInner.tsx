import {memo, type RefObject} from 'react'
import {
  Animated,
  type FlatList,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
} from 'react-native'
import {CoverImage} from '../platform/CoverImage'
import {isBrowser} from '../platform/device'
import type {CatalogChannel} from '../theme/catalogTypes'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha} from '../theme/themeColors'
import {AnimatedEntrance} from '../ui/AnimatedEntrance'
import {Icon} from '../ui/Icon'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusPressable} from '../ui/TvFocusPressable'
import {tileTextZoom} from '../ui/tokens'
import {useCardSpring} from '../ui/useCardSpring'
import {scrollFlatListToFocusedIndex} from '../ui/useTvListScrollToSelection'
import {TV_CHANNEL_TILE_HEIGHT, TV_CHANNEL_TILE_WIDTH} from './liveGridLayout'
import {useCardOk} from './useCardOk'
import {useCover} from './useCover'

export type LiveGridChannelTileProps = {
  item: CatalogChannel
  index: number
  isFocused?: boolean
  isSelected: boolean
  tileWidth: number
  /** The television's fixed tile instead of one that fits the grid. */
  isTvFixedLayout: boolean
  coverUrl: string
  favorite?: boolean
  primary: string
  channelCardBg: string
  channelCardMediaBg: string
  tileIcon: string
  titleStyle?: StyleProp<TextStyle>
  onPress: (index: number) => void
  onLongPress: (index: number) => void
  onFocus: (index: number) => void
  onBlur: (index: number) => void
  /** Follows the remote's focus. */
  listRef: RefObject<FlatList | null>
}

const animatedTiles = 12
// In a row without gaps the next tile would cover the ring of a focused one.
const tileInset = 5

/** Remembered by hand: the list draws all its rows again for each change of one. */
export const LiveGridChannelTileInner = memo(function LiveGridChannelTileInner(
  props: LiveGridChannelTileProps,
) {
  const tile = <Tile {...props} />
  if (props.index >= animatedTiles) return tile
  return (
    <AnimatedEntrance index={props.index} step={55} duration={340} distance={14} maxStagger={10}>
      {tile}
    </AnimatedEntrance>
  )
})

function Tile(tile: LiveGridChannelTileProps) {
  const {item, index, isTvFixedLayout, tileWidth, primary} = tile
  const tvRemote = useTvRemote()
  const spring = useCardSpring()
  const ok = useCardOk({onPress: () => tile.onPress(index), onLongPress: () => tile.onLongPress(index)})
  const [cover, markFailed] = useCover(tile.coverUrl)
  const isMarked = tile.isSelected || (!isTvFixedLayout && tile.isFocused === true)
  const name = item.name?.trim() || '—'
  const scale = isTvFixedLayout ? tileWidth / TV_CHANNEL_TILE_WIDTH : 1
  const mediaHeight = isTvFixedLayout ? 92 * scale : Math.round(tileWidth * 0.5625)

  const frame = [
    styles.frame,
    {width: tileWidth, backgroundColor: tile.channelCardBg},
    isTvFixedLayout && {
      width: tileWidth - 2 * tileInset * scale,
      height: TV_CHANNEL_TILE_HEIGHT * scale,
      marginHorizontal: tileInset * scale,
    },
  ]
  const content = (
    <View style={[styles.clip, isTvFixedLayout && styles.wholeFrame]}>
      <View style={[styles.media, {height: mediaHeight, backgroundColor: tile.channelCardMediaBg}]}>
        {cover ? (
          <CoverImage
            uri={cover}
            fit="contain"
            onError={markFailed}
            style={{width: 84 * scale, height: 72 * scale, maxHeight: '86%'}}
          />
        ) : (
          <Icon
            name={tile.tileIcon}
            size={22 * scale}
            color={pickReadableTextOn(tile.channelCardMediaBg, 'rgba(191, 219, 254, 0.72)')}
          />
        )}
        {tile.favorite && (
          <View style={styles.star}>
            <Icon name="star" size={12} color="#facc15" />
          </View>
        )}
      </View>
      <View
        style={[
          styles.titleArea,
          {borderTopColor: colorWithAlpha(primary, 0.22)},
          isTvFixedLayout && [styles.fill, {minHeight: 20 * scale}],
        ]}
      >
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={tileTextZoom}
          style={[
            tile.titleStyle,
            isTvFixedLayout ? {fontSize: 13 * scale, lineHeight: 16 * scale} : styles.smallTitle,
            styles.title,
            {color: colorWithAlpha(pickReadableTextOn(tile.channelCardBg, '#FFFFFF'), isMarked ? 1 : 0.86)},
          ]}
        >
          {name}
        </Text>
      </View>
      <View
        style={[
          styles.edge,
          {borderWidth: isMarked ? 2 : 1, borderColor: colorWithAlpha(primary, isMarked ? 0.95 : 0.45)},
        ]}
      />
    </View>
  )

  return (
    <Animated.View style={spring.springStyle}>
      {tvRemote ? (
        <TvFocusPressable
          variant="grid"
          webTvRemote
          accessibilityLabel={name}
          focusRowKey={`live-grid-${index}`}
          onPress={() => tile.onPress(index)}
          onPressIn={spring.pressIn}
          onPressOut={spring.pressOut}
          onFocus={() => {
            ok.takeOk()
            spring.focus()
            tile.onFocus(index)
            scrollFlatListToFocusedIndex(tile.listRef, index, {viewOffset: 48})
          }}
          onBlur={() => {
            ok.leaveOk()
            spring.blur()
            tile.onBlur(index)
          }}
          style={frame}
        >
          {content}
        </TvFocusPressable>
      ) : (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={name}
          accessibilityState={{selected: isMarked}}
          focusable={isBrowser}
          activeOpacity={0.7}
          onPress={() => tile.onPress(index)}
          onLongPress={() => tile.onLongPress(index)}
          onFocus={() => tile.onFocus(index)}
          onBlur={() => tile.onBlur(index)}
          onPressIn={spring.pressIn}
          onPressOut={spring.pressOut}
          style={frame}
        >
          {content}
        </TouchableOpacity>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  frame: {borderRadius: 10},
  clip: {width: '100%', overflow: 'hidden', borderRadius: 10},
  wholeFrame: {height: '100%'},
  // A text that finds less than its line's height is cut on devices.
  fill: {flex: 1, paddingVertical: 0},
  media: {width: '100%', alignItems: 'center', justifyContent: 'center'},
  star: {
    position: 'absolute',
    top: 7,
    right: 7,
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 1,
    borderColor: 'rgba(250, 204, 21, 0.7)',
    backgroundColor: 'rgba(2, 6, 15, 0.72)',
    pointerEvents: 'none',
  },
  titleArea: {
    justifyContent: 'center',
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  title: {textAlign: 'center'},
  smallTitle: {fontSize: 10, lineHeight: 12, fontWeight: '700'},
  edge: {position: 'absolute', inset: 0, borderRadius: 10, pointerEvents: 'none'},
})

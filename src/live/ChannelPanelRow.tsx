import {memo} from 'react'
import {
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {CoverImage} from '../platform/CoverImage'
import {isBrowser} from '../platform/device'
import {platformName} from '../platform/platformName'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {colorWithAlpha, resolveChannelsPanelColor, resolveTextColor} from '../theme/themeColors'
import {Icon} from '../ui/Icon'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusPressable} from '../ui/TvFocusPressable'
import {useCover} from './useCover'

export type ChannelPanelRowStyles = Partial<
  Record<'channelRow' | 'channelRowSelected', StyleProp<ViewStyle>> &
    Record<'channelNumber' | 'channelName', StyleProp<TextStyle>>
>

type ChannelPanelRowProps = {
  channel: CatalogChannel
  /** Its place among the rows that show, from 0. */
  row: number
  isSelected: boolean
  hasLogo: boolean
  hasTVPreferredFocus: boolean
  onPress: (row: number) => void
  onFocus: (row: number) => void
  logoSize: number
  rowHeight: number
  styles?: ChannelPanelRowStyles
}

/**
 * Of `ChannelsPanelView`, which no screen shows. Remembered by hand: a moved selection draws the whole list again, of
 * which only two rows changed.
 */
export const ChannelPanelRow = memo(function ChannelPanelRow(props: ChannelPanelRowProps) {
  const {channel, row, logoSize, styles: sheet} = props
  const look = useLook()
  const shell = useShell()
  const tvMode = useTvRemote()
  const [cover, markFailed] = useCover(props.hasLogo ? pickCoverUrl(LOGO_FIRST, '', channel) : '')
  const isIncompatible = channel.platformIncompatible === true
  const text = resolveTextColor(look)
  const frame = [
    styles.row,
    sheet?.channelRow,
    props.isSelected && sheet?.channelRowSelected,
    {height: props.rowHeight},
    isIncompatible && styles.incompatible,
  ]
  const press = isIncompatible ? undefined : () => props.onPress(row)

  const content = (
    <View style={styles.content}>
      <View
        style={[
          styles.logo,
          {
            width: logoSize,
            height: logoSize,
            borderColor: colorWithAlpha(text, 0.18),
            backgroundColor: colorWithAlpha(resolveChannelsPanelColor(look), 0.85),
          },
        ]}
      >
        {cover ? (
          <CoverImage uri={cover} fit="cover" onError={markFailed} style={{width: '100%', height: '100%'}} />
        ) : (
          <Icon
            name="tv-outline"
            size={Math.max(14, Math.round(logoSize * 0.45))}
            color={colorWithAlpha(text, 0.45)}
          />
        )}
      </View>
      <Text style={[{color: text}, sheet?.channelNumber, styles.number, {fontSize: shell.scaled(10)}]}>
        {String(row + 1).padStart(3, '0')}
      </Text>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[{color: text}, sheet?.channelName, {fontSize: shell.scaled(11)}]}>
          {channel.name}
        </Text>
        {isIncompatible && (
          <Text numberOfLines={1} style={[styles.warning, {fontSize: shell.scaled(9)}]}>
            No compatible en {platformName.toUpperCase()}
          </Text>
        )}
      </View>
    </View>
  )

  if (tvMode) {
    return (
      <TvFocusPressable
        variant="row"
        webTvRemote
        accessibilityLabel={channel.name}
        hasTVPreferredFocus={props.hasTVPreferredFocus}
        onPress={press}
        onFocus={() => props.onFocus(row)}
        style={frame}
      >
        {content}
      </TvFocusPressable>
    )
  }
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={channel.name}
      accessibilityState={{selected: props.isSelected}}
      disabled={isIncompatible}
      focusable={isBrowser}
      activeOpacity={0.7}
      onPress={press}
      style={frame}
    >
      {content}
    </TouchableOpacity>
  )
})

const styles = StyleSheet.create({
  row: {width: '100%', justifyContent: 'center', paddingVertical: 0},
  incompatible: {opacity: 0.62},
  content: {flexDirection: 'row', alignItems: 'center', width: '100%'},
  logo: {
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: 8,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
  },
  number: {marginRight: 8},
  texts: {flex: 1, minWidth: 0},
  warning: {color: '#fca5a5', fontWeight: '700'},
})

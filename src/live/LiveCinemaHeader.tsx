import {StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {usePlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import {pickTextOnShade} from '../player/playerShades'
import {resolvePlayerChromeLayout} from '../player/resolvePlayerChromeLayout'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {resolvePlayerUi} from '../theme/playerUi'
import {toColor} from '../theme/toColor'
import {Icon} from '../ui/Icon'
import {PlayerControlTvBtn} from '../ui/PlayerControlTvBtn'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'

type LiveCinemaHeaderProps = {
  channel: CatalogChannel | null
  channelNumber: number
  onBack: () => void
  onRefresh: () => void
  /** The focus walks between the header's two buttons and the player's dock. */
  backButton: View | null
  refreshButton: View | null
  dockButton: View | null
  backButtonRef: (view: View | null) => void
  refreshButtonRef: (view: View | null) => void
}

const focusRow = 'cinema-header'

/** Which channel plays, between the way back and the list's refresh. */
export function LiveCinemaHeader(props: LiveCinemaHeaderProps) {
  const {channel, channelNumber, backButton, refreshButton, dockButton} = props
  const shell = useShell()
  const look = useLook()
  const tvRemote = useTvRemote()
  const palette = resolvePlayerUi(look)
  const layout = resolvePlayerChromeLayout({
    width: shell.width,
    height: shell.height,
    tier: shell.tier,
    uiScale: shell.uiScale,
    cinemaMode: true,
    tvPlayerMode: shell.isTVLike || tvRemote,
    insets: usePlayerSafeInsets(),
  })
  const {isNarrow, headerBtnSize, headerIconSize} = layout
  const round: ViewStyle = {
    width: headerBtnSize,
    height: headerBtnSize,
    minWidth: headerBtnSize,
    minHeight: headerBtnSize,
    borderColor: palette.chromeButtonBorder,
  }
  const number = `CH ${channelNumber}`
  const numberGround = toColor(look.primaryColor) || palette.accent
  const name = channel?.name?.trim() || 'Canal'
  const category = channel?.groupTitle?.trim() || 'Canales'
  const resize = (size: number) => fitTv(size, shell)

  return (
    <View style={[styles.row, {gap: isNarrow ? 8 : 12}]}>
      <PlayerControlTvBtn
        compact
        accessibilityLabel="Volver"
        onPress={props.onBack}
        hostRef={view => view && props.backButtonRef(view)}
        focusRowKey={focusRow}
        nextFocusLeft={refreshButton}
        nextFocusRight={refreshButton}
        nextFocusUp={backButton}
        nextFocusDown={dockButton}
        style={[styles.button, round, {backgroundColor: palette.backButtonBg}]}
      >
        <Icon name="chevron-back" size={headerIconSize} color={palette.backButtonText} />
      </PlayerControlTvBtn>

      <View style={styles.channel} aria-hidden importantForAccessibility="no-hide-descendants">
        <View style={[styles.pill, {backgroundColor: numberGround}]}>
          <Text
            style={[
              styles.number,
              {fontSize: resize(isNarrow ? 11 : 12), color: pickReadableTextOn(numberGround, '#ffffff')},
            ]}
          >
            {number}
          </Text>
        </View>
        <View style={styles.texts}>
          <Text
            numberOfLines={1}
            style={[
              styles.name,
              {fontSize: resize(isNarrow ? 14 : 16), color: pickTextOnShade(palette.chromeTitle)},
            ]}
          >
            {name}
          </Text>
          {!layout.hideHeaderCategory && (
            <Text
              numberOfLines={1}
              style={{fontSize: resize(12), color: pickTextOnShade(palette.chromeSubtitle)}}
            >
              {category}
            </Text>
          )}
        </View>
      </View>

      <PlayerControlTvBtn
        compact
        accessibilityLabel="Actualizar"
        onPress={props.onRefresh}
        hostRef={view => view && props.refreshButtonRef(view)}
        focusRowKey={focusRow}
        nextFocusLeft={backButton}
        nextFocusRight={backButton}
        nextFocusUp={refreshButton}
        nextFocusDown={dockButton}
        style={[styles.button, round, {backgroundColor: palette.chromeButtonBg}]}
      >
        <Icon name="refresh" size={headerIconSize} color={palette.chromeIcon} />
      </PlayerControlTvBtn>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', width: '100%'},
  button: {alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 999},
  channel: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    pointerEvents: 'none',
  },
  pill: {paddingHorizontal: 10, paddingVertical: 5, borderRadius: 999},
  number: {fontWeight: '800', fontVariant: ['tabular-nums']},
  texts: {flexShrink: 1, minWidth: 0},
  name: {fontWeight: '700'},
})

/*
 * Shows a channel list in a sheet along the left edge of a transparent modal, with a dimmed area
 * that closes it when pressed. The list comes from the caller as a ready element, and the drawer
 * clones it to add the props that suit it to the sheet. Choosing a channel, pressing either close
 * control and the system's close request all end in `onClose`. The caller owns the open state; the
 * drawer only counts openings.
 */
import {cloneElement, type ReactElement, useState} from 'react'
import {Modal, Pressable, StyleSheet, Text, View} from 'react-native'
import {isBrowser} from '../platform/device'
import {usePlayerSafeInsets} from '../playback/usePlayerSafeInsets'
import {Icon} from '../ui/Icon'
import {nativeShadowStyle} from '../ui/nativeShadowStyle'
import {useShell} from '../ui/shellContext'

/** What the drawer sets on its copy of the live channel list. */
export type DrawerChannelsPanelProps = {
  /**
   * All optional, because the caller builds the panel without them and they are added when it is
   * cloned.
   */
  embedInDrawer?: boolean
  hidePanelTitle?: boolean
  listMaxHeightOverride?: number
  onChannelRowPress?: (index: number) => void
  /**
   * Its value carries no meaning beyond being different after each opening, so the list can tell a
   * new opening from a mere redraw.
   */
  scrollListToSelectionNonce?: number
}

type ChannelDrawerProps = {
  isOpen: boolean
  onClose: () => void
  /**
   * Without a panel the sheet still opens, with its header and close button only.
   */
  panel?: ReactElement<DrawerChannelsPanelProps> | null
  title?: string | null
}

/** The channel list over the picture, where the window is too low for both. Of `PlayerView`, which no screen shows. */
export function ChannelDrawer({isOpen, onClose, panel, title}: ChannelDrawerProps) {
  const shell = useShell()
  const insets = usePlayerSafeInsets()
  const [wasOpen, setWasOpen] = useState(false)
  const [openings, setOpenings] = useState(0)
  // State is set during render, so React renders again with the new count before it draws the
  // list. The comparison with `wasOpen` is what stops this from looping. Closing updates only
  // `wasOpen`, so two openings with a closing between them count 1, then 2.
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen)
    if (isOpen) setOpenings(openings + 1)
  }

  // The sheet takes 88% of the width up to 400: a window 360 wide gives 316.8, one 500 wide gives
  // 400. The insets have small minimums, so the content keeps off the edges where there is no
  // notch.
  return (
    <Modal
      visible={isOpen}
      transparent
      animationType="fade"
      supportedOrientations={['portrait', 'landscape-left', 'landscape-right']}
      onRequestClose={onClose}
    >
      <View
        style={[
          styles.sheet,
          {
            width: Math.min(400, shell.width * 0.88),
            paddingTop: Math.max(insets.top, 6),
            paddingLeft: Math.max(insets.left, 4),
            paddingRight: Math.max(insets.right, 4),
          },
        ]}
      >
        <View style={styles.header}>
          <Text style={[styles.title, {fontSize: shell.scaled(16)}]} numberOfLines={1}>
            {title?.trim() || 'Canales'}
          </Text>
          <Pressable
            hitSlop={10}
            accessibilityRole="button"
            accessibilityLabel="Cerrar lista de canales"
            onPress={onClose}
          >
            <Icon name="close-circle" size={shell.scaled(28)} color="#e2e8f0" />
          </Pressable>
        </View>
        {!!panel &&
          cloneElement(panel, {
            embedInDrawer: true,
            hidePanelTitle: true,
            listMaxHeightOverride: Math.round(shell.shortest * 0.78),
            onChannelRowPress: onClose,
            scrollListToSelectionNonce: openings,
          })}
      </View>
      {/* After the sheet, so that the focus begins there. */}
      <Pressable
        style={styles.backdrop}
        {...(isBrowser ? {tabIndex: -1} : {focusable: false})}
        accessibilityRole="button"
        accessibilityLabel="Cerrar lista"
        onPress={onClose}
      />
    </Modal>
  )
}

/**
 * The sheet comes before the backdrop in the tree, so `zIndex` is needed to keep it drawn, and
 * pressed, above the backdrop that covers the whole screen.
 */
const styles = StyleSheet.create({
  backdrop: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.55)'},
  sheet: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    maxWidth: '92%',
    zIndex: 1,
    borderTopRightRadius: 16,
    borderBottomRightRadius: 16,
    backgroundColor: '#0b1220',
    ...nativeShadowStyle({offsetX: 8, opacity: 0.5, radius: 24, elevation: 16}),
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  title: {flexShrink: 1, color: '#f8fafc', fontWeight: '700'},
})

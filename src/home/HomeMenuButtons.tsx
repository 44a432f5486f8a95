/*
 * Draws the home's refresh, bell and menu buttons from one HomeMenu object and one side length.
 * HomeMenuButtons settles the size, leaves refresh out where pulling down does the job, and
 * returns a fragment, so the parent lays the buttons out. The bell and the menu entries report
 * through onLauncherMenuSelect, while refresh has a handler of its own.
 */
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../ui/Icon'
import {canUsePullToRefresh} from '../ui/pullToRefresh'
import {useShell} from '../ui/shellContext'
import {TvButton} from '../ui/TvButton'
import {HomeLauncherHamburgerMenu} from './HomeLauncherHamburgerMenu'
import type {HomeMenu} from './homeMenu.types'
import {menuButtonStyle, useGlyphColor} from './menuButton'

type HomeMenuButtonsProps = {
  menu: HomeMenu
  homeSection: string
  /** The side of each; 44 without it. */
  buttonSize?: number
}

/** Reload, notices and menu. */
export function HomeMenuButtons({menu, homeSection, buttonSize}: HomeMenuButtonsProps) {
  const shell = useShell()
  // Zero, a negative number or NaN counts as missing. A size that is passed in is used as it is,
  // and only the default of 44 is scaled.
  const side = buttonSize && buttonSize > 0 ? buttonSize : shell.scaled(44)
  // Without menu items the whole group goes, refresh and bell included.
  if (menu.launcherMenuItems.length === 0) return null
  return (
    <>
      {!canUsePullToRefresh(shell) && (
        <HomeCatalogRefreshButton
          side={side}
          refreshing={menu.isReloadingCatalog}
          onPress={menu.onReloadCatalog}
        />
      )}
      <HomeNotificationBellButton
        side={side}
        unreadCount={menu.unreadNotificationCount}
        active={homeSection === 'notifications'}
        onPress={() => menu.onLauncherMenuSelect('notifications')}
      />
      <HomeLauncherHamburgerMenu {...{menu, homeSection, side}} />
    </>
  )
}

type RefreshButtonProps = {side: number; refreshing?: boolean; onPress: () => void}

/**
 * The owner holds the refreshing state; here it swaps the icon for a spinner and changes the label
 * with it. The icon takes 55% of the side but at least 16: a side of 44 gives 24, a side of 20
 * gives 16.
 */
export function HomeCatalogRefreshButton({side, refreshing = false, onPress}: RefreshButtonProps) {
  const color = useGlyphColor()
  return (
    <TvButton
      accessibilityLabel={refreshing ? 'Actualizando catálogo' : 'Recargar catálogo'}
      isBusy={refreshing}
      onPress={onPress}
      style={[menuButtonStyle(side), refreshing && styles.busy]}
    >
      {refreshing ? (
        <ActivityIndicator size="small" color={color} />
      ) : (
        <Icon name="refresh" size={Math.max(16, Math.round(0.55 * side))} color={color} />
      )}
    </TvButton>
  )
}

type BellButtonProps = {side: number; unreadCount: unknown; active: boolean; onPress: () => void}

export function HomeNotificationBellButton({side, unreadCount, active, onPress}: BellButtonProps) {
  const {scaled} = useShell()
  const color = useGlyphColor()
  // Label and badge share this cleaned number, but the badge shortens it from 10 on: 12 is read
  // out as 12 and drawn as "9+".
  const count = readUnreadCount(unreadCount)
  const edge = scaled(4)
  return (
    <TvButton
      accessibilityLabel={count > 0 ? `Notificaciones, ${count} sin leer` : 'Notificaciones'}
      onPress={onPress}
      style={[menuButtonStyle(side), active && styles.open]}
    >
      <Icon name="notifications-outline" size={Math.max(16, Math.round(0.55 * side))} color={color} />
      {count > 0 && (
        <View style={[styles.badge, {top: edge, right: edge, minWidth: scaled(18), height: scaled(18)}]}>
          <Text allowFontScaling={false} style={[styles.badgeText, {fontSize: scaled(10)}]}>
            {count > 9 ? '9+' : count}
          </Text>
        </View>
      )}
    </TvButton>
  )
}

/**
 * Turns whatever arrives into a whole number from 0 to 99. "7.9" gives 7, -3 gives 0, 250 gives
 * 99, and undefined or text that isn't a number gives 0.
 */
export function readUnreadCount(value: unknown): number {
  return Math.min(99, Math.max(0, Math.trunc(Number(value) || 0)))
}

/**
 * The badge has a minimum width and side padding instead of a fixed width, so "9+" can widen it.
 */
const styles = StyleSheet.create({
  busy: {borderColor: 'rgba(255, 255, 255, 0.35)', backgroundColor: '#1a1a1a', opacity: 0.85},
  open: {borderColor: 'rgba(255, 255, 255, 0.4)', backgroundColor: '#1a1a1a'},
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 3,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: '#111111',
    backgroundColor: '#ea580c',
  },
  badgeText: {color: '#FFFFFF', fontWeight: '800'},
})

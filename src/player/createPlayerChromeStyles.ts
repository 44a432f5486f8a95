/*
 * Turns a resolved palette into the styles of the player's dock, in a full and a mini size. Shared
 * fragments for rows, square buttons and colours are spread into the entries, so one change
 * reaches all that use them. The result is plain objects, built anew on each call.
 */
import {StyleSheet, type TextStyle, type ViewStyle} from 'react-native'
import type {ResolvedPlayerUi} from '../theme/playerUi'
import {nativeShadowStyle} from '../ui/nativeShadowStyle'
import {pickTextOnShade} from './playerShades'

/**
 * Taken from the function itself, so an entry added there appears here without a second list to
 * keep up.
 */
export type PlayerChromeStyles = ReturnType<typeof createPlayerChromeStyles>

/** The dock's look in a company's colours. Callers set button sizes and corners for their window. */
export function createPlayerChromeStyles(palette: ResolvedPlayerUi) {
  const row: ViewStyle = {flexDirection: 'row', alignItems: 'center'}
  const spread: ViewStyle = {...row, justifyContent: 'space-between'}
  // Minimum and maximum are pinned along with the size. A caller that wants 48 must override all
  // three for each side: `width: 48` alone is still held to 32 by `maxWidth`.
  const square: ViewStyle = {
    width: 32,
    height: 32,
    minWidth: 32,
    minHeight: 32,
    maxWidth: 32,
    maxHeight: 32,
    padding: 0,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  }
  // Colours without a border width. `btn` adds a width of 1; `btnGhost` is this object as it is
  // and shows no border unless it's layered over a style that has one.
  const secondaryLook: ViewStyle = {
    backgroundColor: palette.controlButtonBg,
    borderColor: palette.controlButtonBorder,
  }
  // Shared by the full and the mini transport group; the shadow is added to the full one alone.
  const groupLook: ViewStyle = {
    backgroundColor: palette.transportGroupBg,
    borderColor: palette.transportGroupBorder,
    borderWidth: 1,
  }

  // Fragments are spread first, so the keys written after them win. `transportBtnPlay` has no size
  // and relies on the caller or on a style beneath it. `progressFill` is pinned to the track's
  // left, top and bottom, but its width must come from the caller, and the track's hidden overflow
  // clips it to the rounded ends. Title and subtitle colours pass through `pickTextOnShade`
  // because the dock behind them is transparent; the live badge brings its own background and uses
  // its colour directly.
  return {
    dockOuter: {
      width: '100%',
      borderRadius: 14,
      backgroundColor: 'transparent',
      borderWidth: 0,
      overflow: 'visible',
    } satisfies ViewStyle,
    dockInner: {
      paddingHorizontal: 14,
      paddingTop: 10,
      paddingBottom: 12,
      backgroundColor: 'transparent',
    } satisfies ViewStyle,
    metaRow: {...spread, gap: 8, marginBottom: 8} satisfies ViewStyle,
    metaTitle: {
      flexShrink: 1,
      color: pickTextOnShade(palette.chromeTitle),
      fontWeight: '700',
      letterSpacing: 0.15,
    } satisfies TextStyle,
    metaSub: {
      color: pickTextOnShade(palette.chromeSubtitle),
      marginTop: 3,
      lineHeight: 16,
    } satisfies TextStyle,
    liveBadge: {
      ...row,
      borderRadius: 999,
      paddingHorizontal: 8,
      paddingVertical: 3,
      borderWidth: StyleSheet.hairlineWidth,
      backgroundColor: palette.liveBadgeBg,
      borderColor: palette.liveBadgeBorder,
    } satisfies ViewStyle,
    liveBadgeText: {
      color: palette.liveBadgeText,
      fontSize: 10,
      fontWeight: '800',
      letterSpacing: 0.6,
    } satisfies TextStyle,
    progressTrack: {
      height: 5,
      borderRadius: 999,
      overflow: 'hidden',
      marginBottom: 12,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: 'rgba(255,255,255,0.08)',
      backgroundColor: palette.progressTrack,
    } satisfies ViewStyle,
    progressFill: {
      position: 'absolute',
      left: 0,
      top: 0,
      bottom: 0,
      borderRadius: 999,
      backgroundColor: palette.progressFill,
    } satisfies ViewStyle,
    controlsRow: {...spread, gap: 8} satisfies ViewStyle,
    controlsRowStacked: {flexDirection: 'column', alignItems: 'stretch', gap: 8} satisfies ViewStyle,
    controlsSecondaryRow: {
      ...row,
      justifyContent: 'center',
      flexWrap: 'wrap',
      gap: 6,
      width: '100%',
    } satisfies ViewStyle,
    dockMini: {
      width: '100%',
      borderRadius: 12,
      backgroundColor: 'transparent',
      borderWidth: 0,
      overflow: 'visible',
    } satisfies ViewStyle,
    dockMiniInner: {paddingHorizontal: 8, paddingTop: 6, paddingBottom: 8} satisfies ViewStyle,
    controlsRowMini: {...spread, gap: 6, width: '100%'} satisfies ViewStyle,
    transportGroupMini: {...row, ...groupLook, gap: 0, padding: 2, borderRadius: 12} satisfies ViewStyle,
    controlsLeft: {...row, gap: 8, flexShrink: 0} satisfies ViewStyle,
    transportGroup: {
      ...row,
      ...groupLook,
      alignSelf: 'center',
      gap: 2,
      padding: 4,
      borderRadius: 14,
      ...nativeShadowStyle({color: '#000000', opacity: 0.5, radius: 10, offsetY: 4, elevation: 8}),
    } satisfies ViewStyle,
    transportBtn: {
      ...square,
      borderRadius: 8,
      borderWidth: 0,
      backgroundColor: 'transparent',
    } satisfies ViewStyle,
    transportBtnPlay: {
      borderRadius: 8,
      borderWidth: 1,
      borderColor: 'rgba(255,255,255,0.28)',
      backgroundColor: palette.playButtonBg,
    } satisfies ViewStyle,
    controlsRight: {
      ...row,
      justifyContent: 'flex-end',
      gap: 4,
      flexShrink: 1,
      flexWrap: 'wrap',
    } satisfies ViewStyle,
    btn: {...square, ...secondaryLook, borderRadius: 10, borderWidth: 1} satisfies ViewStyle,
    btnGhost: secondaryLook,
    btnActive: {
      backgroundColor: palette.controlButtonActiveBg,
      borderColor: 'rgba(255,255,255,0.38)',
    } satisfies ViewStyle,
  }
}

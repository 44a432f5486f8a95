/*
 * Provides the structure of the settings pages: a bordered panel, a profile header, titled
 * sections, dividers, and a grid with columns. The grid and its columns measure nothing
 * themselves; the caller decides on `wide`, for which the window-width hook can serve, and must
 * give both the same value. Side padding goes through `inset` and most other sizes through
 * `scale`, so header, grid, sections and dividers given the same inset line up.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useRowTrap} from '../../ui/useRowTrap'
import {settingsPalette as palette} from './settingsPalette'
import {MUTED, useMenuLook} from './useMenuLook'

/** Whether the pages lay their columns side by side. */
export const useSettingsWideLayout = (minWidth = 760) => useWindowDimensions().width >= minWidth

export function TvSettingsPanel({children}: {children: ReactNode}) {
  const {scale} = useMenuLook()
  return <View style={[styles.panel, {borderRadius: scale(16), marginBottom: scale(14)}]}>{children}</View>
}

/**
 * The initial is taken from the trimmed name by code point, so a character made of two UTF-16
 * units is not cut in half. An empty name shows '?' in the avatar and a dash beside it.
 */
export function TvSettingsProfileHeader({username, hint}: {username: string; hint: string}) {
  const {scale, inset, tint} = useMenuLook()
  const side = scale(56)
  return (
    <View style={[styles.header, {gap: inset(16), paddingHorizontal: inset(24), paddingVertical: scale(18)}]}>
      <View style={[styles.avatar, {width: side, height: side, borderRadius: side / 2}]}>
        <Text style={[styles.initial, {fontSize: scale(22)}]}>
          {[...username.trim()][0]?.toUpperCase() ?? '?'}
        </Text>
      </View>
      <View style={styles.names}>
        <Text numberOfLines={1} style={[styles.username, {color: tint, fontSize: scale(20)}]}>
          {username || '—'}
        </Text>
        <Text style={[styles.muted, {fontSize: scale(13)}]}>{hint}</Text>
      </View>
    </View>
  )
}

/**
 * Wide, the columns stand in a row that may wrap; otherwise they simply stack, and the gap is left
 * out.
 */
export function TvSettingsGrid({wide, children}: {wide: boolean; children: ReactNode}) {
  const {scale, inset} = useMenuLook()
  return (
    <View style={[{paddingHorizontal: inset(24)}, wide && [styles.wide, {gap: scale(20)}]]}>{children}</View>
  )
}

type GridColProps = {wide: boolean; flex?: number; children: ReactNode}

/**
 * `flex` sets a column's share of the row and counts only when wide: 2 beside 1 gives two thirds
 * and one third of the free width. With a minimum of 280 each and a gap of 20, two columns need
 * 580; with less, the second wraps below.
 */
export function TvSettingsGridCol({wide, flex = 1, children}: GridColProps) {
  const rowTrap = useRowTrap()
  return (
    <View {...rowTrap} style={wide ? {flex, minWidth: 280} : styles.fullWidth}>
      {children}
    </View>
  )
}

type SectionProps = {title?: string; first?: boolean; flush?: boolean; children: ReactNode}

/**
 * `flush` drops the side padding for the title as well as the children, so content can reach the
 * panel's edges. `first` only adds a little room at the top.
 */
export function TvSettingsSection({title, first = false, flush = false, children}: SectionProps) {
  const {scale, inset} = useMenuLook()
  return (
    <View
      style={{
        gap: scale(12),
        paddingHorizontal: flush ? 0 : inset(24),
        paddingTop: scale(first ? 20 : 16),
        paddingBottom: scale(16),
      }}
    >
      {title ? (
        <Text role="heading" aria-level={2} style={[styles.sectionTitle, {fontSize: scale(12)}]}>
          {title}
        </Text>
      ) : null}
      {children}
    </View>
  )
}

export function TvSettingsDivider() {
  const {inset} = useMenuLook()
  return <View style={[styles.divider, {marginHorizontal: inset(24)}]} />
}

/**
 * The panel clips its content, because the header's own background would otherwise cover the
 * rounded corners.
 */
const styles = StyleSheet.create({
  panel: {
    width: '100%',
    borderWidth: 1,
    borderColor: palette.panelBorder,
    backgroundColor: palette.panelBg,
    overflow: 'hidden',
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: palette.headerBorder,
    backgroundColor: palette.headerBg,
  },
  avatar: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.avatarBorder,
    backgroundColor: palette.avatarBg,
  },
  initial: {color: palette.avatarText, fontWeight: '800'},
  names: {flex: 1, minWidth: 0, gap: 2},
  username: {fontWeight: '800'},
  muted: {color: MUTED},
  // Beside a sidebar the columns may not fit.
  wide: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start'},
  fullWidth: {width: '100%'},
  sectionTitle: {color: MUTED, fontWeight: '700', letterSpacing: 0.8, textTransform: 'uppercase'},
  divider: {height: 1, backgroundColor: palette.divider},
})

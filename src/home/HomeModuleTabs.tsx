/*
 * Builds the navigation between the home's sections from the module buttons and draws it as a
 * horizontal strip or as a column. HomeModuleTabs prepares one set of list props and hands it to
 * TabStrip or TabColumn, which differ in layout and colours but mark the active tab by the same
 * comparison. A press sends the tab's section to setHomeSection; nothing here stores it, and the
 * owner passes the current one back as homeSection. In the strip a TabChip stands for each tab and
 * also looks after the remote's focus.
 */
import {useEffect, useRef, useState} from 'react'
import {ScrollView, StyleSheet, Text, type TextStyle, View} from 'react-native'
import type {LauncherModuleButton} from '../theme/launcherModules'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha, isNearBlackHex, resolveNavBarColor} from '../theme/themeColors'
import {scheduleFocusTvHost} from '../ui/focusTvHost'
import {Icon} from '../ui/Icon'
import {useI18n} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvButton} from '../ui/TvButton'
import {tileTextZoom} from '../ui/tokens'
import {shouldUseTvFocusRing} from '../ui/tvModes'
import {useRailTurns} from '../ui/useRailTurns'
import {buildPrimeModuleTabs, type PrimeModuleTab, resolveActiveTabColors} from './buildPrimeModuleTabs'
import type {HomeSection} from './homeSection'
import type {HomeStyles} from './homeStyles'

type HomeModuleTabsProps = {
  /**
   * 'horizontal' and 'mobileBar' share TabStrip, which tells them apart for sizes alone;
   * 'vertical' leads to TabColumn.
   */
  layout?: 'horizontal' | 'mobileBar' | 'vertical'
  /** Only the vertical layout reads it. */
  styles?: Partial<HomeStyles>
  homeSection?: HomeSection
  setHomeSection: (section: HomeSection) => void
  moduleButtons: LauncherModuleButton[]
  tintMain?: string
  tintMuted?: string
  activeColor?: string
  onOpenGlobalSearch?: () => void
}

const SEARCH_LABEL = 'Buscar en toda la app'

/** The way from module to module. */
export function HomeModuleTabs(props: HomeModuleTabsProps) {
  const {layout = 'horizontal', homeSection = '', setHomeSection, moduleButtons, onOpenGlobalSearch} = props
  const {t} = useI18n()
  const {tier} = useShell()
  const hasRemote = shouldUseTvFocusRing(useTvRemote())
  const tabs = buildPrimeModuleTabs(moduleButtons, t, {compact: tier === 'mobile'})
  // The props are spread first so that the values below win: an undefined homeSection or tintMuted
  // is replaced by its default. An undefined onSearch makes both lists leave the search button
  // out, which happens as soon as a section other than the default is open.
  const list: TabListProps = {
    ...props,
    tabs,
    hasRemote,
    homeSection,
    tintMuted: props.tintMuted ?? 'rgba(234, 242, 255, 0.72)',
    open: setHomeSection,
    onSearch: homeSection === '' ? onOpenGlobalSearch : undefined,
  }
  return layout === 'vertical' ? <TabColumn {...list} /> : <TabStrip {...list} />
}

/**
 * tintMuted is optional for callers but required here, so the lists needn't repeat its default.
 */
type TabListProps = HomeModuleTabsProps & {
  tabs: PrimeModuleTab[]
  hasRemote: boolean
  tintMuted: string
  open: (section: HomeSection) => void
  onSearch?: () => void
}

function TabStrip(props: TabListProps) {
  const {tabs, hasRemote, homeSection, open, onSearch, activeColor, tintMain, tintMuted} = props
  const {scaled, metrics, tier} = useShell()
  const strip = useRef<ScrollView>(null)
  const [contentWidth, setContentWidth] = useState(0)
  // The content width is kept in state so that a change renders again and hands useRailTurns the
  // new value. The scroll handler reports the offset to it, and its buttons are left out when a
  // remote moves the focus.
  const turns = useRailTurns(strip, contentWidth)
  const isPhoneBar = props.layout === 'mobileBar'
  // All of them fit into a small window's one row.
  const isTight = isPhoneBar || tier === 'tablet'
  // A near-black accent at 0.22 alpha would hardly show on a dark bar, so it gives way to a faint
  // white, as does a missing one.
  const background =
    activeColor && !isNearBlackHex(activeColor)
      ? colorWithAlpha(activeColor, 0.22)
      : 'rgba(255, 255, 255, 0.12)'
  const searchTint = activeColor || '#38bdf8'
  const searchSide = scaled(isPhoneBar ? 34 : 36)
  // The minimum height isn't scaled: 44 for fingers, 36 with a remote. The metrics are read with
  // || and not ??, so a metric of 0 falls back to the scaled value as well.
  const chip = {
    minHeight: hasRemote ? 36 : 44,
    borderRadius: scaled(8),
    paddingHorizontal: isTight ? scaled(7) : metrics.navChipPadH || scaled(8),
    paddingVertical: isPhoneBar ? scaled(6) : metrics.navChipPadV || scaled(3),
  }
  // A font size from the metrics wins; without one it is 14 with a remote, 13 in the phone bar and
  // 12 elsewhere, all scaled.
  const text = {fontSize: metrics.fontNav || scaled(hasRemote ? 14 : isPhoneBar ? 13 : 12)}

  return (
    <View style={styles.bar}>
      <View style={styles.strip} {...turns.hostProps}>
        <ScrollView
          ref={strip}
          horizontal
          nestedScrollEnabled
          showsHorizontalScrollIndicator={false}
          onContentSizeChange={setContentWidth}
          onScroll={({nativeEvent}) => turns.followOffset(nativeEvent.contentOffset.x)}
          scrollEventThrottle={50}
          contentContainerStyle={[styles.stripContent, {gap: isTight ? 2 : metrics.gap || scaled(6)}]}
        >
          {tabs.map(tab => {
            // The active tab is found by its section and not by its id, so two tabs with the same
            // section would light up together.
            const isActive = tab.section === homeSection
            const active = resolveActiveTabColors(tab, background)
            return (
              <TabChip
                key={tab.id}
                label={tab.label}
                onPress={() => open(tab.section)}
                isPreferred={hasRemote && homeSection === '' && tab.id === 'home'}
                style={[chip, {backgroundColor: isActive ? active.background : 'transparent'}]}
                textStyle={[
                  text,
                  isActive ? {color: active.text, fontWeight: '700'} : {color: tintMuted, fontWeight: '500'},
                ]}
                isActive={isActive}
              />
            )
          })}
        </ScrollView>
        {!hasRemote && turns.buttons}
      </View>
      {/* Beside the strip, which may be too narrow for all. */}
      {onSearch && (
        <TvButton
          onPress={onSearch}
          accessibilityLabel={SEARCH_LABEL}
          style={[
            styles.search,
            {
              width: searchSide,
              height: searchSide,
              borderRadius: scaled(8),
              backgroundColor: colorWithAlpha(searchTint, 0.2),
              borderColor: colorWithAlpha(searchTint, 0.45),
            },
          ]}
        >
          <Icon name="search" size={scaled(isPhoneBar ? 16 : 18)} color={tintMain || '#FFFFFF'} />
        </TvButton>
      )}
    </View>
  )
}

type TabChipProps = {
  label: string
  onPress: () => void
  isPreferred: boolean
  isActive: boolean
  style: React.ComponentProps<typeof TvButton>['style']
  textStyle: TextStyle[]
}

function TabChip({label, onPress, isPreferred, isActive, style, textStyle}: TabChipProps) {
  const host = useRef<View>(null)
  // Starts as a function that does nothing, so a blur or an unmount can call it even if no focus
  // was ever scheduled.
  const stopTrying = useRef(() => {})
  // The screen that just went away may hold the focus a moment longer.
  useEffect(() => {
    if (!isPreferred) return
    // Several delays are given, as a single early try could come while the old screen still holds
    // the focus. The function kept in the ref ends the remaining tries on blur, on unmount or when
    // the chip is no longer preferred. Without it a late try could pull the focus back from where
    // the viewer has moved.
    stopTrying.current = scheduleFocusTvHost(() => host.current, [80, 240, 520])
    return () => stopTrying.current()
  }, [isPreferred])

  return (
    <TvButton
      variant="row"
      hostRef={host}
      onPress={onPress}
      accessibilityLabel={label}
      hasTVPreferredFocus={isPreferred}
      // It had the focus, and the viewer has moved on.
      onBlur={() => stopTrying.current()}
      style={[styles.chip, style]}
    >
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={tileTextZoom}
        aria-current={isActive ? 'page' : undefined}
        style={textStyle}
      >
        {label}
      </Text>
    </TvButton>
  )
}

function TabColumn(props: TabListProps) {
  // The sheet is optional. With an empty one its styles are undefined, which React Native skips,
  // and the column's own styles still apply.
  const {tabs, styles: sheet = {}, hasRemote, homeSection, open, onSearch, tintMuted} = props
  const {tier, metrics} = useShell()
  const minHeight = metrics.touchMin || 48
  const fontSize = metrics.fontNav || 15
  // The bar's own colour is the ground against which the tint and the marker of the active tab are
  // chosen.
  const ground = resolveNavBarColor(useLook())
  return (
    <ScrollView style={sheet.homeSidebarNav} contentContainerStyle={sheet.homeSidebarNavContent}>
      {tabs.map(tab => {
        const isActive = tab.section === homeSection
        // A tab with its own colour is backed by that colour at 0.18. Without one, a colour
        // readable on the ground is used at 0.1.
        const tint = colorWithAlpha(
          tab.color || pickReadableTextOn(ground, '#FFFFFF'),
          tab.color ? 0.18 : 0.1,
        )
        // The marker tries the tab's colour, then activeColor, then a fixed gold, and the choice
        // is fitted to the ground before use.
        const bar = pickReadableAccentOn(ground, tab.color || props.activeColor || '#d4af37')
        // Here the focus is requested through hasTVPreferredFocus alone, without the repeated
        // tries of TabChip. In the style list minHeight and background come after the sheet's
        // styles and so override them, even the background of homeSidebarItemActive.
        return (
          <TvButton
            key={tab.id}
            variant="row"
            onPress={() => open(tab.section)}
            accessibilityLabel={tab.label}
            hasTVPreferredFocus={hasRemote && homeSection === '' && tab.id === 'home'}
            style={[
              sheet.homeSidebarItem,
              isActive && sheet.homeSidebarItemActive,
              styles.sideTab,
              {minHeight, backgroundColor: isActive ? tint : 'transparent'},
              tier === 'mobile' && styles.phoneSideTab,
            ]}
          >
            {isActive && <View style={[styles.sideBar, {backgroundColor: bar}]} />}
            <View style={styles.sideLine}>
              <Text
                numberOfLines={1}
                style={[
                  sheet.homeSidebarItemLabel,
                  {fontSize, color: tintMuted},
                  isActive && sheet.homeSidebarItemLabelActive,
                ]}
              >
                {tab.label}
              </Text>
            </View>
          </TvButton>
        )
      })}
      {onSearch && (
        <TvButton
          onPress={onSearch}
          accessibilityLabel={SEARCH_LABEL}
          style={[
            sheet.homeSidebarItem,
            styles.sideTab,
            {minHeight, backgroundColor: 'transparent'},
            tier === 'mobile' && styles.phoneSideTab,
          ]}
        >
          <View style={styles.sideLine}>
            <Icon name="search" size={18} color={tintMuted} />
            <Text numberOfLines={1} style={[sheet.homeSidebarItemLabel, {fontSize, color: tintMuted}]}>
              Buscar
            </Text>
          </View>
        </TvButton>
      )}
    </ScrollView>
  )
}

/**
 * A flexShrink of 1 and a minWidth of 0 let the strip become narrower than its tabs and scroll, so
 * a long row doesn't push the search button out. The marker sideBar is absolute, so a tab's label
 * doesn't shift when it becomes active.
 */
const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', flexGrow: 1, flexShrink: 1, minWidth: 0, gap: 6},
  strip: {flexGrow: 0, flexShrink: 1, minWidth: 0},
  // Room for the focus ring, which a scrolling strip would cut off.
  stripContent: {alignItems: 'center', paddingHorizontal: 3, paddingVertical: 3},
  chip: {alignItems: 'center', justifyContent: 'center'},
  search: {alignItems: 'center', justifyContent: 'center', borderWidth: 1, minWidth: 0, minHeight: 0},
  sideTab: {justifyContent: 'center'},
  phoneSideTab: {paddingHorizontal: 8},
  // With a remote the control centres what it holds.
  sideLine: {width: '100%', flexDirection: 'row', alignItems: 'center', gap: 10},
  sideBar: {position: 'absolute', top: 8, bottom: 8, left: 0, width: 3, borderRadius: 2},
})

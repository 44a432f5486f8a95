/*
 * Lays out a back office from a list of sections and a navigation object. `findOpenPage` turns the
 * navigation's place into a section, an entry and a page component, which feed the trail, the
 * scroll reset and the content. The sidebar stands beside the content on wider screens and in a
 * modal drawer on a phone, where `openFromMenu` takes the place of `navigation.open` so that
 * choosing a page also closes the drawer.
 */
import {type ReactNode, useEffect, useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {tickBySpace} from '../../platform/tickBySpace'
import {BREAKPOINTS} from '../getResponsiveMetrics'
import {Icon} from '../Icon'
import {OpenModal} from '../OpenModal'
import {useShell} from '../shellContext'
import {getShellRootStyle} from '../useShellLayout'
import {ConsoleSidebar, type SidebarAction} from './ConsoleSidebar'
import type {ConsoleSection} from './console.types'
import {type ConsoleFrameStyles, consoleFrameStyles} from './consoleFrameStyles'
import {type ConsoleNavigation, findOpenPage} from './consoleNavigation'

type ConsoleFrameProps = {
  /** The first part of the trail at the top, where there is room for it. */
  title: string
  sections: readonly ConsoleSection[]
  /**
   * Holds the open place, so the frame keeps no copy of it.
   */
  navigation: ConsoleNavigation
  sidebarHead: ReactNode
  sidebarFoot: readonly SidebarAction[]
  /** At the right end of the top bar. */
  actions?: ReactNode
  /** How many lines a section's name may take. */
  labelLines?: number
  /**
   * Used in place of the default styles, not merged with them.
   */
  styles?: ConsoleFrameStyles
}

/** Sidebar, top bar and the open page of a back office. On a phone the sidebar comes from behind a button. */
export function ConsoleFrame({
  title,
  sections,
  navigation,
  sidebarHead,
  sidebarFoot,
  actions,
  labelLines = 1,
  styles = consoleFrameStyles,
}: ConsoleFrameProps) {
  const {width} = useShell()
  // The limit itself still counts as a phone.
  const isPhone = width <= BREAKPOINTS.mobileMax
  const [isMenuAsked, setIsMenuOpen] = useState(false)
  // Being derived, it removes the drawer in the very render in which the window grows past a
  // phone's width.
  const isMenuOpen = isPhone && isMenuAsked
  const {section, entry, Page} = findOpenPage(sections, navigation.place)
  // Missing labels drop out together with their separator: a section without an open entry shows
  // just its own name.
  const trail = [section?.label, entry?.label].filter(Boolean).join(' · ')

  // What `tickBySpace` returns is the effect's cleanup, which runs when the frame goes away.
  useEffect(() => tickBySpace(), [])
  const scroll = useRef<ScrollView>(null)
  // Changes with every entry, unlike the `key` of the page below, where entries without a `Page`
  // of their own share one. Moving between such entries can therefore keep the page mounted with
  // its state, and still scrolls to the top.
  const placeKey = `${section?.key}/${entry?.key}`
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page begins at its top
  useEffect(() => scroll.current?.scrollTo({y: 0, animated: false}), [placeKey])

  // Called as a plain function. As a component defined in here it would be a new type on each
  // render, and React would remount the sidebar and lose what is folded.
  const sidebar = (sidebarWidth: number, nav: ConsoleNavigation) => (
    <ConsoleSidebar
      {...{sections, labelLines, styles}}
      navigation={nav}
      head={sidebarHead}
      foot={sidebarFoot}
      width={sidebarWidth}
    />
  )
  // An entry, or a section without entries, closes the drawer. A section with entries leaves it
  // open, so that one of them can be chosen.
  const openFromMenu = (key: string, entryKey?: string) => {
    navigation.open(key, entryKey)
    // What unfolds shows its entries first.
    if (entryKey || !sections.find(candidate => candidate.key === key)?.sections) setIsMenuOpen(false)
  }

  return (
    <View style={[getShellRootStyle(), styles.shellRoot]}>
      <View style={styles.adminLayoutRow}>
        {!isPhone && sidebar(width < 900 ? 200 : 260, navigation)}
        <View role="main" style={styles.adminMainColumn}>
          <View style={styles.adminTopBar}>
            {isPhone && (
              <Pressable
                role="button"
                aria-label="Menú"
                aria-expanded={isMenuOpen}
                onPress={() => setIsMenuOpen(true)}
                style={styles.menuButton}
              >
                <Icon name="menu" size={24} style={styles.menuButtonIcon} />
              </Pressable>
            )}
            <View style={styles.adminBreadcrumbRow}>
              {!isPhone && (
                <>
                  <Text numberOfLines={1} style={styles.adminBreadcrumb}>
                    {title}
                  </Text>
                  <Text style={styles.adminBreadcrumbSep}>{' / '}</Text>
                </>
              )}
              <Text numberOfLines={labelLines} style={styles.adminBreadcrumbCurrent}>
                {trail}
              </Text>
            </View>
            <View style={styles.adminTopBarActions}>{actions}</View>
          </View>
          <ScrollView
            ref={scroll}
            style={styles.adminScroll}
            contentContainerStyle={styles.adminScrollContent}
            keyboardShouldPersistTaps="handled"
          >
            {Page && <Page key={`${section?.key}/${entry?.Page ? entry.key : ''}`} />}
          </ScrollView>
        </View>
      </View>
      {isMenuOpen && (
        <OpenModal onClose={() => setIsMenuOpen(false)}>
          <View style={drawer.row}>
            {sidebar(280, {...navigation, open: openFromMenu})}
            <Pressable
              role="button"
              aria-label="Cerrar menú"
              onPress={() => setIsMenuOpen(false)}
              style={drawer.backdrop}
            />
          </View>
        </OpenModal>
      )}
    </View>
  )
}

/**
 * The backdrop takes the width that the 280 of the sidebar leaves over, so a press beside the menu
 * closes it.
 */
const drawer = StyleSheet.create({
  row: {flex: 1, flexDirection: 'row'},
  backdrop: {flex: 1, backgroundColor: 'rgba(15, 17, 23, 0.6)'},
})

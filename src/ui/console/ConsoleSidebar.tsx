/*
 * Draws the sections of a back office, with the entries of the open one unfolded below it, between
 * a head and a foot of action rows. What is open comes from `navigation`; the component itself
 * remembers only a folding. A press on another section goes to `navigation.open`, and the new
 * place returns through the props, which unfolds that section and clears the old folding.
 */
import {type ReactNode, useState} from 'react'
import {Pressable, ScrollView, Text, View} from 'react-native'
import type {ConsoleSection} from './console.types'
import type {ConsoleFrameStyles} from './consoleFrameStyles'
import {type ConsoleNavigation, findOpenPage} from './consoleNavigation'

/**
 * `label` is also the row's React key, so two actions in one foot must not share it.
 */
export type SidebarAction = {label: string; icon: string; onPress: () => void}

type ConsoleSidebarProps = {
  sections: readonly ConsoleSection[]
  navigation: ConsoleNavigation
  head: ReactNode
  /** Rows at the foot, such as the way back to the app. */
  foot: readonly SidebarAction[]
  /**
   * Below 240 the section rows use the `tight` spacing. The frame passes 200 or 260 beside the
   * content and 280 in the drawer.
   */
  width: number
  /**
   * Counts for the names of sections; those of entries may take two lines whatever is given here.
   */
  labelLines: number
  styles: ConsoleFrameStyles
}

export function ConsoleSidebar(props: ConsoleSidebarProps) {
  const {sections, navigation, head, foot, width, labelLines, styles} = props
  const {place, open} = navigation
  // The frame finds its page with the same function, so the marked entry agrees with the page on
  // show.
  const current = findOpenPage(sections, place)
  // A section unfolds each time it is opened, so only its own folding is remembered, and only while it is open.
  const [folded, setFolded] = useState('')
  // Setting state during the render makes React start over before it draws the children, so the
  // stale folding is never seen. The first test ends the repetition. With A folded, opening B
  // finds "A" and clears it; a later return to A shows it unfolded.
  if (folded && folded !== place.section) setFolded('')

  // Folds or unfolds the open section if it has entries. In all other cases it navigates, also for
  // an open section without entries, which leads back to its own page.
  const press = ({key, sections: entries}: ConsoleSection) => {
    // `folded` is by now either empty or the key of the open section, so a press only has to
    // switch between the two.
    if (entries && key === place.section) setFolded(folded ? '' : key)
    else open(key)
  }

  return (
    <View style={[styles.adminSidebar, {width}]}>
      <View style={styles.sidebarHeader}>{head}</View>
      <ScrollView
        style={{flex: 1}}
        contentContainerStyle={styles.sidebarNav}
        keyboardShouldPersistTaps="handled"
      >
        {sections
          .filter(({isHidden}) => !isHidden)
          .map(section => {
            const isOpen = section.key === place.section
            // No comparison of keys is needed for the same reason: a folding that remains belongs
            // to the open section.
            const isUnfolded = isOpen && !!section.sections && !folded
            return (
              <View key={section.key} style={{gap: 2}}>
                <Pressable
                  role="button"
                  aria-label={section.label}
                  aria-selected={isOpen}
                  aria-expanded={section.sections ? isUnfolded : undefined}
                  onPress={() => press(section)}
                  style={[styles.sidebarNavItem, width < 240 && tight, isOpen && styles.sidebarNavItemActive]}
                >
                  <Text aria-hidden style={[styles.sidebarNavIcon, isOpen && styles.sidebarNavIconActive]}>
                    {section.icon}
                  </Text>
                  <Text
                    numberOfLines={labelLines}
                    style={[styles.sidebarNavLabel, isOpen && styles.sidebarNavLabelActive]}
                  >
                    {section.label}
                  </Text>
                  <Text aria-hidden style={[styles.sidebarChevron, isOpen && styles.sidebarChevronActive]}>
                    {isUnfolded ? '▾' : '›'}
                  </Text>
                </Pressable>
                {isUnfolded &&
                  section.sections
                    ?.filter(({isHidden}) => !isHidden)
                    .map(entry => {
                      // Compared as objects, so it relies on `findOpenPage` handing back the very
                      // entry that stands in `sections`.
                      const isEntryOpen = entry === current.entry
                      return (
                        <Pressable
                          key={entry.key}
                          role="button"
                          aria-label={entry.label}
                          aria-selected={isEntryOpen}
                          onPress={() => open(section.key, entry.key)}
                          style={[styles.sidebarNavSubItem, isEntryOpen && styles.sidebarNavSubItemActive]}
                        >
                          <Text
                            aria-hidden
                            style={[styles.sidebarNavSubIcon, isEntryOpen && styles.sidebarNavSubIconActive]}
                          >
                            {entry.icon}
                          </Text>
                          <Text
                            numberOfLines={2}
                            style={[
                              styles.sidebarNavSubLabel,
                              isEntryOpen && styles.sidebarNavSubLabelActive,
                            ]}
                          >
                            {entry.label}
                          </Text>
                        </Pressable>
                      )
                    })}
              </View>
            )
          })}
      </ScrollView>
      {foot.map(({label, icon, onPress}) => (
        <Pressable key={label} role="button" aria-label={label} onPress={onPress} style={styles.sidebarBack}>
          <Text aria-hidden style={styles.sidebarBackIcon}>
            {icon}
          </Text>
          <Text style={styles.sidebarBackText}>{label}</Text>
        </Pressable>
      ))}
    </View>
  )
}

/** A long word needs all the room that a narrow sidebar has. */
const tight = {gap: 4, paddingRight: 4}

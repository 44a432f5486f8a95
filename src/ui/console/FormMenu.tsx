import type {ReactNode} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useShell} from '../shellContext'

export type FormSection = {key: string; label: string}

type FormMenuProps = {
  label: string
  sections: readonly FormSection[]
  open: string
  onOpen: (key: string) => void
  /** Beside the form; by default in windows from 640 on. */
  isWide?: boolean
  /** The open section's fields. What was typed lives above, so that switching keeps it. */
  children: ReactNode
}

/** A form in sections: a menu beside it, or a row of chips above it. */
export function FormMenu({label, sections, open, onOpen, isWide, children}: FormMenuProps) {
  const {width} = useShell()
  const isBeside = isWide ?? width >= 640

  const items = sections.map(section => {
    const isOpen = section.key === open
    return (
      <Pressable
        key={section.key}
        role="menuitem"
        aria-selected={isOpen}
        aria-label={section.label}
        onPress={() => onOpen(section.key)}
        style={[isBeside ? styles.item : styles.chip, isOpen && styles.openItem]}
      >
        <Text style={[styles.text, isOpen && styles.openText]}>{section.label}</Text>
      </Pressable>
    )
  })

  const menu = (
    <View role="menu" aria-label={label} style={isBeside ? styles.menu : styles.chips}>
      {items}
    </View>
  )
  return (
    <View style={isBeside && styles.split}>
      {isBeside ? (
        menu
      ) : (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.chipScroll}>
          {menu}
        </ScrollView>
      )}
      {/* In the same place for both: a phone that is turned loses nothing typed. */}
      <View style={isBeside && styles.panel}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  split: {flexDirection: 'row', gap: 20},
  menu: {
    width: 200,
    alignSelf: 'flex-start',
    padding: 6,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#f8fafc',
  },
  panel: {flex: 1, minWidth: 0, maxWidth: 720},
  item: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 12, borderRadius: 8},
  chipScroll: {flexGrow: 0, marginBottom: 20},
  chips: {flexDirection: 'row', gap: 8},
  chip: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#f8fafc',
  },
  openItem: {borderColor: '#99f6e4', backgroundColor: '#ccfbf1'},
  text: {color: '#475569', fontSize: 14, fontWeight: '600'},
  openText: {color: '#115e59', fontWeight: '700'},
})

/*
 * Draws a modal card with a heading, a scrolling body and a row of buttons at the foot. It holds
 * no state: the parent shows it by rendering it and takes it away when onClose is called.
 */
import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {OpenModal} from '../../ui/OpenModal'
import {CR_COLORS, crShadowMd, customerRegistryStyles} from './registryLook'

type RegistryDialogProps = {
  title: string
  /**
   * An upper bound: the card fills a narrower window, less the backdrop's padding.
   */
  maxWidth: number
  /** Its buttons, in sight however much stands above them. */
  foot: ReactNode
  onClose: () => void
  children: ReactNode
}

/** A card over the registry. It is open as long as it is drawn. */
export function RegistryDialog({title, maxWidth, foot, onClose, children}: RegistryDialogProps) {
  // Taps are let through as "handled", so a button in the body reacts to the first press even
  // while the keyboard is open.
  return (
    <OpenModal onClose={onClose}>
      <View style={styles.backdrop}>
        <View role="dialog" aria-modal aria-label={title} style={[styles.card, {maxWidth}]}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <ScrollView
            style={styles.scroll}
            contentContainerStyle={styles.content}
            keyboardShouldPersistTaps="handled"
          >
            {children}
          </ScrollView>
          <View style={[customerRegistryStyles.line, styles.foot]}>{foot}</View>
        </View>
      </View>
    </OpenModal>
  )
}

/**
 * The scroll area may shrink but not grow. Long content scrolls between title and foot, and short
 * content leaves the card small.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 12,
    backgroundColor: 'rgba(15, 23, 42, 0.45)',
  },
  card: {
    width: '100%',
    maxHeight: '100%',
    gap: 14,
    padding: 20,
    borderRadius: 16,
    backgroundColor: CR_COLORS.surface,
    ...crShadowMd,
  },
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {gap: 14},
  foot: {justifyContent: 'flex-end'},
  title: {color: CR_COLORS.brand, fontSize: 18, lineHeight: 24, fontWeight: '800'},
})

/*
 * Renders a titled block whose header opens and closes the content below it. The open state lives
 * in this component alone, and the content is mounted only while it is open. State that a child
 * keeps for itself is therefore lost on closing, so whatever must last belongs in a store above.
 */
import {type ReactNode, useState} from 'react'
import {LayoutAnimation, Pressable, StyleSheet, Text, View} from 'react-native'
import {HelpButton} from '../../ui/HelpButton'

type FoldSectionProps = {
  title: string
  subtitle?: string
  help?: string
  /**
   * Read at the first rendering only; changing it later neither opens nor closes the section.
   */
  defaultOpen?: boolean
  children: ReactNode
}

/** A part of an editor that folds away. What is typed inside belongs to the look, so closing loses nothing. */
export function FoldSection({title, subtitle, help, defaultOpen = true, children}: FoldSectionProps) {
  const [isOpen, setIsOpen] = useState(defaultOpen)
  const toggle = () => {
    // Has to come before the state change, because it animates the next layout.
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut)
    setIsOpen(!isOpen)
  }
  return (
    <View style={styles.section}>
      <View style={[styles.header, isOpen && styles.headerOpen]}>
        <Pressable role="button" aria-expanded={isOpen} onPress={toggle} style={styles.toggle}>
          <View style={styles.texts}>
            <Text style={styles.title}>{title}</Text>
            {!!subtitle && (
              <Text numberOfLines={2} style={styles.subtitle}>
                {subtitle}
              </Text>
            )}
          </View>
          <Text aria-hidden style={styles.sign}>
            {isOpen ? '−' : '+'}
          </Text>
        </Pressable>
        <HelpButton title={title} text={help} style={styles.help} />
      </View>
      {isOpen && <View style={styles.body}>{children}</View>}
    </View>
  )
}

/**
 * The clipped overflow keeps the header's background inside the rounded corners. The line under
 * the header is drawn only while there is content below it.
 */
const styles = StyleSheet.create({
  section: {
    marginBottom: 12,
    overflow: 'hidden',
    borderRadius: 10,
    borderWidth: 1,
    borderColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
  header: {flexDirection: 'row', alignItems: 'center', backgroundColor: '#f1f5f9'},
  headerOpen: {borderBottomWidth: 1, borderBottomColor: '#d7dee8'},
  toggle: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  texts: {flex: 1, minWidth: 0},
  title: {color: '#0f172a', fontSize: 14, fontWeight: '700'},
  subtitle: {marginTop: 2, color: '#64748b', fontSize: 12, lineHeight: 17},
  sign: {width: 20, color: '#475569', fontSize: 20, fontWeight: '600', textAlign: 'center'},
  help: {marginRight: 14},
  body: {padding: 14},
})

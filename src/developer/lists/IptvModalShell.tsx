/*
 * Frames the content of a console window: a heading, a scrolling body and a foot with the closing
 * button, over a dimmed backdrop. The parent opens it by rendering it and closes it by ceasing to,
 * so onClose must change the parent's state. The closing button, the backdrop and OpenModal all
 * lead to that same callback.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {OpenModal} from '../../ui/OpenModal'
import {developerTheme} from '../developerTheme'

type IptvModalShellProps = {
  title: string
  /**
   * While true, a spinner takes the place of body and foot. The children aren't mounted then, so
   * state they hold themselves is lost if this turns true again.
   */
  isLoading: boolean
  /** Wide enough to edit in; else it takes the whole width and less height. */
  isEditor?: boolean
  /**
   * Names the button in the foot only; the backdrop keeps its own fixed label for screen readers.
   */
  closeTitle?: string
  /** Stands beside the button that closes. */
  foot?: ReactNode
  onClose: () => void
  children: ReactNode
}

/** A window over the console. It is open as long as it is drawn. */
export function IptvModalShell({
  title,
  isLoading,
  isEditor,
  closeTitle = 'Cerrar',
  foot,
  onClose,
  children,
}: IptvModalShellProps) {
  // During loading the foot's button isn't there, so the backdrop is what remains on screen to
  // close the window with.
  return (
    <OpenModal onClose={onClose}>
      <View style={styles.place}>
        <View role="dialog" aria-modal aria-label={title} style={[styles.card, isEditor && styles.editor]}>
          <Text role="heading" numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {isLoading ? (
            <ActivityIndicator size="large" color={developerTheme.accent} style={styles.spinner} />
          ) : (
            <>
              <ScrollView
                style={styles.scroll}
                contentContainerStyle={styles.content}
                keyboardShouldPersistTaps="handled"
              >
                {children}
              </ScrollView>
              <View style={styles.foot}>
                {foot}
                <CustomButton title={closeTitle} variant="purple" onPress={onClose} />
              </View>
            </>
          )}
        </View>
        {/* After the card, which has the focus first. */}
        <Pressable
          role="button"
          aria-label="Cerrar ventana"
          onPress={onClose}
          style={[StyleSheet.absoluteFill, styles.backdrop]}
        />
      </View>
    </OpenModal>
  )
}

/**
 * The card's zIndex lifts it over the backdrop, which comes later in the tree and would otherwise
 * cover it and take its presses. The scroll area may shrink but not grow: short content leaves the
 * card small, long content scrolls within the card's greatest height and the foot stays in view.
 */
const styles = StyleSheet.create({
  place: {flex: 1, justifyContent: 'center', alignItems: 'center', padding: 12},
  backdrop: {backgroundColor: 'rgba(15,23,42,0.55)'},
  card: {
    zIndex: 1,
    width: '100%',
    maxHeight: '85%',
    gap: 12,
    padding: 16,
    borderRadius: 12,
    backgroundColor: '#FFFFFF',
  },
  editor: {maxHeight: '90%', maxWidth: 980},
  title: {color: developerTheme.text, fontSize: 18, fontWeight: '800'},
  spinner: {padding: 32},
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {gap: 12},
  foot: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', alignItems: 'center', gap: 10},
})

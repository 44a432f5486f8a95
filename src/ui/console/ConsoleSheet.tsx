import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../CustomButton'
import {OpenModal} from '../OpenModal'

type ConsoleSheetProps = {
  /** From the outermost place to this one. */
  trail: readonly string[]
  onClose: () => void
  /** Buttons that stay in sight below the content. */
  foot?: ReactNode
  children: ReactNode
}

/** A full-screen sheet over a back office. It is open as long as it is drawn. */
export function ConsoleSheet({trail, onClose, foot, children}: ConsoleSheetProps) {
  const title = trail.at(-1)
  return (
    <OpenModal slides onClose={onClose}>
      {/* After a message it has the focus itself: on the first button a second Enter would drop what was typed. */}
      <View role="dialog" aria-modal aria-label={title} tabIndex={-1} style={styles.sheet}>
        <View style={styles.bar}>
          <Text numberOfLines={2} style={styles.trail}>
            {trail.slice(0, -1).map(part => `${part} / `)}
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
          </Text>
          <CustomButton title="Cerrar" variant="purple" onPress={onClose} style={styles.close} />
        </View>
        <ScrollView
          style={styles.scroll}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
        >
          {children}
        </ScrollView>
        {foot && <View style={styles.foot}>{foot}</View>}
      </View>
    </OpenModal>
  )
}

const styles = StyleSheet.create({
  sheet: {flex: 1, outlineStyle: 'solid', outlineWidth: 0, backgroundColor: '#eef2f7'},
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
  trail: {flex: 1, minWidth: 0, color: '#64748b', fontSize: 14, lineHeight: 20},
  title: {color: '#0f172a', fontWeight: '700'},
  close: {minWidth: 88},
  scroll: {flex: 1},
  content: {width: '100%', maxWidth: 1200, alignSelf: 'center', padding: 16, paddingBottom: 32},
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: '#d7dee8',
    backgroundColor: '#FFFFFF',
  },
})

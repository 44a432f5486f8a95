/*
 * Shows a modal card with the company's help text and a single close button. It keeps no open flag
 * of its own: the parent mounts it to open it and unmounts it from onClose. The button, the
 * Modal's own close request and the back step are all handed that same callback.
 */
import {useRef} from 'react'
import {Modal, ScrollView, StyleSheet, Text, View} from 'react-native'
import {requestTvFocus} from '../../platform/tvFocus'
import {Icon} from '../../ui/Icon'
import {TvFocusPressable} from '../../ui/TvFocusPressable'
import {useBackStep} from '../../ui/useBackStep'
import {useTvZoom} from '../../ui/useTvZoom'
import type {LoginLook} from './loginLayout.types'
import type {LoginPalette} from './loginPalette'

type LoginHelpDialogProps = {
  look: LoginLook
  palette: LoginPalette
  /**
   * Passed apart from the palette because the two layouts differ: the phone gives its input
   * border, the wide layout its card border.
   */
  borderColor: string
  /**
   * Measured before zoom: 500 at a zoom of 1.5 is drawn up to 750 wide.
   */
  maxWidth: number
  onClose: () => void
}

/** What the company tells those who have no password. */
export function LoginHelpDialog({look, palette, borderColor, maxWidth, onClose}: LoginHelpDialogProps) {
  const title = look.helpModalTitle || '¿No tienes tus credenciales?'
  // Lets onShow give the button the focus once the modal is up; before that the button may not be
  // on the screen yet.
  const closeButton = useRef<View>(null)
  const zoom = useTvZoom()
  // A back press could reach onClose by this way as well as through onRequestClose, so onClose
  // should bear being called twice. Both layouts pass one that just sets a flag to false.
  useBackStep(onClose)

  return (
    <Modal
      transparent
      visible
      statusBarTranslucent
      onRequestClose={onClose}
      onShow={() => requestTvFocus(closeButton.current)}
    >
      <View style={styles.veil}>
        <View
          role="dialog"
          aria-modal
          aria-label={title}
          style={[
            styles.card,
            {maxWidth, backgroundColor: palette.cardBg, borderColor},
            zoom > 1 && {transform: [{scale: zoom}]},
          ]}
        >
          <View style={styles.header}>
            <Icon name="help-circle-outline" size={26} color={palette.accent} />
            <Text role="heading" style={[styles.title, {color: palette.dialogTitle}]}>
              {title}
            </Text>
          </View>
          <ScrollView style={styles.body}>
            <Text style={[styles.text, {color: palette.dialogText}]}>{look.helpModalText}</Text>
          </ScrollView>
          <TvFocusPressable
            accessibilityLabel="Cerrar"
            hasTVPreferredFocus
            hostRef={closeButton}
            onPress={onClose}
            variant="row"
            style={styles.close}
          >
            {/* The ring's own fill would take the button's colour. */}
            <View
              style={[styles.closeFill, {backgroundColor: palette.accent, borderColor: palette.buttonEdge}]}
            >
              <Text style={[styles.closeText, {color: palette.accentText}]}>Cerrar</Text>
            </View>
          </TvFocusPressable>
        </View>
      </View>
    </Modal>
  )
}

/**
 * The body grows with its text up to 180 and scrolls beyond that, so a long help text can't push
 * the close button off the card. flexGrow: 0 keeps a short text from stretching it.
 */
const styles = StyleSheet.create({
  veil: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    backgroundColor: 'rgba(2, 6, 23, 0.82)',
  },
  card: {width: '100%', gap: 14, padding: 20, borderRadius: 18, borderWidth: 1},
  header: {flexDirection: 'row', alignItems: 'center', gap: 10},
  title: {flex: 1, fontSize: 18, fontWeight: '800'},
  body: {maxHeight: 180, flexGrow: 0},
  text: {fontSize: 15, lineHeight: 22},
  close: {width: '100%', borderRadius: 14},
  closeFill: {
    borderWidth: 1,
    width: '100%',
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
  },
  closeText: {fontSize: 15, fontWeight: '800'},
})

import {useEffect, useRef, useState, useSyncExternalStore} from 'react'
import {Modal, ScrollView, StyleSheet, Text, View} from 'react-native'
import {isTvDevice} from '../platform/device'
import {requestTvFocus} from '../platform/tvFocus'
import {type AppAlert, type AppAlertButton, answerAppAlert, openAppAlerts} from './appAlert'
import {nativeShadowStyle} from './nativeShadowStyle'
import {TvFocusPressable} from './TvFocusPressable'
import {useBackStep} from './useBackStep'
import {useShellLayout} from './useShellLayout'
import {useTouchPause} from './useTouchPause'

/** Draws the alerts of `appAlert`, one after another. The root of the app holds exactly one. */
export function AppAlertHost() {
  const [alert] = useSyncExternalStore(openAppAlerts.subscribe, openAppAlerts.get)
  // The key gives each alert a modal of its own, and the newest modal lies above those already open.
  return alert ? <AppAlertDialog key={alert.id} alert={alert} /> : null
}

function AppAlertDialog({alert}: {alert: AppAlert}) {
  const {title, message, buttons} = alert
  const cancel = () => answerAppAlert(alert, getCancelButton(buttons))
  const first =
    buttons.find(button => button.isPreferred) ??
    buttons.find(button => button.style === 'cancel') ??
    buttons.at(-1)
  const firstHost = useRef<View>(null)
  const [isShown, setIsShown] = useState(false)
  const shell = useShellLayout()
  const size = (value: number) => (shell.isTVLike ? shell.scaled(value) : value)
  const isPair = buttons.length <= 2
  // One below the other they would leave the message no room.
  const isRow = isPair || shell.height < LOW_WINDOW
  const pairStyle = shell.isTVLike ? styles.half : styles.wrappingHalf
  const isTouchPaused = useTouchPause(!isTvDevice())

  useBackStep(cancel)

  // A browser tells of a window before it can be seen. Until then the one below it keeps the focus.
  useEffect(() => {
    if (isShown) requestTvFocus(firstHost.current)
  }, [isShown])

  return (
    <Modal transparent visible statusBarTranslucent onRequestClose={cancel} onShow={() => setIsShown(true)}>
      <View style={[styles.backdrop, isTouchPaused && styles.untouchable]}>
        <View
          role="alertdialog"
          aria-modal
          aria-label={title}
          accessibilityViewIsModal
          style={[styles.dialog, {maxWidth: size(440), padding: size(24)}]}
        >
          <Text role="heading" style={[styles.title, {fontSize: size(19), lineHeight: size(26)}]}>
            {title}
          </Text>
          {!!message && (
            <ScrollView style={styles.messageBox}>
              <Text style={[styles.message, {fontSize: size(15), lineHeight: size(22)}]}>{message}</Text>
            </ScrollView>
          )}
          <View style={[styles.buttons, isRow && styles.buttonRow]}>
            {buttons.map((button, index) => (
              <TvFocusPressable
                key={index}
                variant="row"
                accessibilityLabel={button.text ?? 'OK'}
                hasTVPreferredFocus={button === first}
                hostRef={button === first ? firstHost : null}
                onPress={() => answerAppAlert(alert, button)}
                style={[styles.button, isRow && (isPair ? pairStyle : styles.share)]}
              >
                <View
                  style={[styles.buttonFill, {minHeight: size(46)}, buttonFills[button.style ?? 'default']]}
                >
                  <Text
                    style={[
                      styles.buttonText,
                      {fontSize: size(15)},
                      button.style === 'cancel' && styles.cancelText,
                    ]}
                  >
                    {button.text ?? 'OK'}
                  </Text>
                </View>
              </TvFocusPressable>
            ))}
          </View>
        </View>
      </View>
    </Modal>
  )
}

/** A phone held sideways, or half of one's screen. */
const LOW_WINDOW = 480

/** Leaving an alert is its cancel button, or its only one; a choice between others is left open. */
function getCancelButton(buttons: AppAlertButton[]) {
  if (buttons.some(button => button.isPreferred)) return undefined
  return buttons.find(button => button.style === 'cancel') ?? (buttons.length === 1 ? buttons[0] : undefined)
}

const buttonFills = {
  default: {backgroundColor: '#2563eb'},
  cancel: {backgroundColor: 'rgba(255, 255, 255, 0.08)'},
  destructive: {backgroundColor: '#C62828'},
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  untouchable: {pointerEvents: 'none'},
  dialog: {
    width: '100%',
    maxHeight: '86%',
    borderRadius: 18,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.1)',
    backgroundColor: '#14161c',
    ...nativeShadowStyle({offsetY: 24, opacity: 0.6, radius: 60, elevation: 24}),
  },
  title: {color: '#f8fafc', fontWeight: '700'},
  messageBox: {flexGrow: 0, marginTop: 10},
  message: {color: '#b6c0cf'},
  buttons: {marginTop: 24, gap: 10},
  buttonRow: {flexDirection: 'row', flexWrap: 'wrap'},
  button: {borderRadius: 14},
  buttonFill: {
    width: '100%',
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: 11,
  },
  half: {flex: 1},
  // A longer text takes a line of its own, or its words would break.
  wrappingHalf: {flexGrow: 1, minWidth: '45%', maxWidth: '100%'},
  share: {flexGrow: 1, flexBasis: 110},
  buttonText: {color: '#FFFFFF', fontWeight: '700', textAlign: 'center'},
  cancelText: {color: '#dbe3ee'},
})

/*
 * Shows a titled help text in a card on a dark layer that fills the parent's box. Nothing here
 * remembers whether it is open: the parent renders it to show it and has to stop doing so when
 * onClose is called. The button and the back step share that one callback.
 */
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../Icon'
import {useBackStep} from '../useBackStep'
import type {LoginLook} from './loginPalettes'

type LoginHelpDialogProps = {title: string; text: string; look: LoginLook['help']; onClose: () => void}

/** Lies over the form, not over the window: a preview draws it inside its own frame. */
export function LoginHelpDialog({title, text, look, onClose}: LoginHelpDialogProps) {
  useBackStep(onClose)
  // The backdrop has no press handler, so a tap beside the card does not close the dialog.
  return (
    <View style={styles.backdrop}>
      <View
        role="dialog"
        aria-label={title}
        style={[styles.card, {backgroundColor: look.face, borderColor: look.border}]}
      >
        <View style={styles.header}>
          <Icon name="help-circle-outline" size={26} color={look.icon} />
          <Text role="heading" style={[styles.title, {color: look.title}]}>
            {title}
          </Text>
        </View>
        <ScrollView style={styles.body}>
          <Text style={[styles.text, {color: look.text}]}>{text}</Text>
        </ScrollView>
        <Pressable
          role="button"
          onPress={onClose}
          style={({pressed}) => [styles.close, {backgroundColor: look.close}, pressed && styles.pressed]}
        >
          <Text style={[styles.closeText, {color: look.closeText}]}>Cerrar</Text>
        </Pressable>
      </View>
    </View>
  )
}

/**
 * The card takes the width inside the padding up to its cap: a parent 360 wide gives 320, one 800
 * wide gives 400. With flexGrow 0 the body is as tall as its text up to 160 and scrolls beyond
 * that.
 */
const styles = StyleSheet.create({
  backdrop: {
    position: 'absolute',
    inset: 0,
    zIndex: 20,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 20,
    borderRadius: 24,
    backgroundColor: 'rgba(2, 6, 23, 0.85)',
  },
  card: {width: '100%', maxWidth: 400, gap: 14, padding: 20, borderRadius: 18, borderWidth: 1},
  header: {flexDirection: 'row', alignItems: 'center', gap: 10},
  title: {flex: 1, fontSize: 17, fontWeight: '800'},
  body: {maxHeight: 160, flexGrow: 0},
  text: {fontSize: 14, lineHeight: 21},
  close: {minHeight: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 12},
  closeText: {fontSize: 15, fontWeight: '800'},
  pressed: {opacity: 0.75},
})

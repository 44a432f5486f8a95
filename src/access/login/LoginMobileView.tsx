/*
 * Lays out the login as one centred card in a scroll view that makes room for the keyboard. Name,
 * password, focus and errors come in through the form props, and changes go back through its
 * setters; only the help dialog's open state and the last keyboard height are kept here. Opening
 * the help locks the controls behind it until the dialog calls onClose. The dialog is rendered
 * beside the scroll view, so the page's scrolling and keyboard handling don't touch it.
 */
import {useEffect, useRef, useState} from 'react'
import {
  ActivityIndicator,
  KeyboardAvoidingView,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {gradientStyle} from '../../ui/gradientStyle'
import {Icon} from '../../ui/Icon'
import {
  keyboardAvoidingViewProps,
  keyboardDismissMode,
  scrollFocusedInputIntoView,
  subscribeKeyboardBottomInset,
} from '../../ui/keyboardInsets'
import {LoginErrorBox} from './LoginErrorBox'
import {LoginFields} from './LoginFields'
import {LoginFooter} from './LoginFooter'
import {LoginHelpDialog} from './LoginHelpDialog'
import {LoginLogo} from './LoginLogo'
import type {LoginLayoutProps} from './loginLayout.types'
import {paintLoginSheen, resolveLoginPalette} from './loginPalette'
import {RememberSessionRow} from './RememberSessionRow'
import {resolveMobileCard} from './resolveMobileCard'

/** The login of a phone, and of any window that is held upright. */
export function LoginMobileView(form: LoginLayoutProps) {
  const {look, loading} = form
  const {width, height} = useWindowDimensions()
  const insets = useSafeAreaInsets()
  // Worked out anew from the live window on each render, so turning the phone changes the card's
  // width and the padding around it.
  const card = resolveMobileCard(width, height)
  // The same company palette is resolved for 'phone' here and for 'tv' in the wide layout, so a
  // colour may differ between the two.
  const palette = resolveLoginPalette('phone', look.palette)
  const [isHelpOpen, setIsHelpOpen] = useState(false)
  const scroll = useRef<ScrollView>(null)
  // A ref and not state: the height is only read when a field gains the focus, so a moving
  // keyboard needn't render the page again.
  const keyboardHeight = useRef(0)
  // Subscribes once per mount. What the subscription returns is handed to React as the effect's
  // cleanup, so the arrow must keep returning it; with braces around the call and no return, the
  // listener would outlive the page.
  useEffect(
    () =>
      subscribeKeyboardBottomInset(inset => {
        keyboardHeight.current = inset
      }),
    [],
  )

  // Locks the text fields during a login as well as behind the help. The remember row is passed
  // isHelpOpen alone, and finds loading in the form it also gets.
  const isLocked = loading || isHelpOpen
  // form.canSubmit already demands a name and a password; the open dialog takes the button away on
  // top of that.
  const canSubmit = form.canSubmit && !isHelpOpen
  return (
    <View
      style={[
        styles.page,
        {backgroundColor: palette.pageBg, paddingTop: insets.top},
        {paddingLeft: insets.left, paddingRight: insets.right},
      ]}
    >
      <View style={[styles.sheen, gradientStyle(paintLoginSheen(palette.pageBg))]} />
      <KeyboardAvoidingView {...keyboardAvoidingViewProps({style: styles.fill})}>
        <ScrollView
          ref={scroll}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={keyboardDismissMode}
          contentContainerStyle={[styles.scrolled, card.pagePadding]}
        >
          <View style={[styles.card, {width: card.width, backgroundColor: palette.signInCardBg}]}>
            <LoginLogo form={form} style={styles.logo} />
            <View style={styles.header}>
              <Text role="heading" numberOfLines={2} style={[styles.title, {color: palette.title}]}>
                {look.title}
              </Text>
              {look.showHelpButton && (
                <Pressable
                  role="button"
                  aria-label={look.helpButtonText || 'Ayuda'}
                  hitSlop={8}
                  disabled={isHelpOpen}
                  onPress={() => setIsHelpOpen(true)}
                  style={[styles.help, {backgroundColor: palette.accent, borderColor: palette.inputBorder}]}
                >
                  <Text allowFontScaling={false} style={[styles.helpMark, {color: palette.accentText}]}>
                    ?
                  </Text>
                </Pressable>
              )}
            </View>
            {look.subtitle ? (
              <Text style={[styles.subtitle, {color: palette.subtitle}]}>{look.subtitle}</Text>
            ) : null}
            <LoginErrorBox error={form.error} palette={palette} />
            <LoginFields
              form={form}
              palette={palette}
              isLocked={isLocked}
              canShowPassword
              getFocusLook={() => ({
                box: {borderColor: palette.inputFocusedBorder},
                icon: palette.accent,
              })}
              onFocus={key => {
                // Stored in the page's state, so the highlight shows here and the wide layout can
                // take over at the same field if the window changes.
                form.setFocused(key)
                // Scrolls only if the keyboard is already up: at a height of 300 the newly focused
                // field is brought into view, at 40 or less nothing moves. This covers stepping
                // from the name to the password, when the keyboard stays open. Reading the ref
                // gives the height of this moment, not that of the last render.
                if (keyboardHeight.current > 40) scrollFocusedInputIntoView(scroll)
              }}
              onBlur={() => form.setFocused(null)}
            />
            <RememberSessionRow form={form} labelColor={palette.label} isLocked={isHelpOpen} />
            <Pressable
              role="button"
              aria-label={look.submitLabel}
              aria-busy={loading}
              disabled={!canSubmit}
              onPress={form.onSubmit}
              style={({pressed}) => [
                styles.submit,
                {backgroundColor: palette.submitBtn, borderColor: palette.inputBorder},
                !canSubmit && styles.disabled,
                pressed && styles.pressed,
              ]}
            >
              {loading ? (
                <ActivityIndicator color={palette.submitText} />
              ) : (
                <>
                  <Text style={[styles.submitText, {color: palette.submitText}]}>{look.submitLabel}</Text>
                  <Icon name="arrow-forward" size={18} color={palette.submitText} />
                </>
              )}
            </Pressable>
            <LoginFooter look={look} color={palette.footerMuted} />
          </View>
        </ScrollView>
      </KeyboardAvoidingView>
      {isHelpOpen && (
        <LoginHelpDialog
          look={look}
          palette={palette}
          borderColor={palette.inputBorder}
          maxWidth={340}
          onClose={() => setIsHelpOpen(false)}
        />
      )}
    </View>
  )
}

/** The page never gives this layout more than 44 for the logo, which is drawn at the least height of 64. */
const LOGO_HEIGHT = 64

/**
 * flexGrow on the scrolled content centres a short card in the window and still lets a tall one
 * scroll. The sheen lies under the content and takes no touches. The logo's box is 153.6 wide (2.4
 * times 64) and gives way to 96% of the card when that is narrower. In the button's style list
 * pressed comes after disabled, so its opacity wins if both apply.
 */
const styles = StyleSheet.create({
  page: {flex: 1, width: '100%'},
  fill: {flex: 1},
  sheen: {position: 'absolute', inset: 0, pointerEvents: 'none'},
  scrolled: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  card: {gap: 16, padding: 20, borderRadius: 20},
  logo: {width: 2.4 * LOGO_HEIGHT, maxWidth: '96%', height: LOGO_HEIGHT, alignSelf: 'center'},
  header: {flexDirection: 'row', alignItems: 'center', gap: 12},
  title: {flex: 1, fontSize: 22, lineHeight: 28, fontWeight: '800'},
  subtitle: {fontSize: 14, lineHeight: 20, textAlign: 'center'},
  help: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 1,
  },
  helpMark: {fontSize: 16, fontWeight: '800'},
  submit: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 12,
    borderWidth: 1,
  },
  disabled: {opacity: 0.55},
  pressed: {opacity: 0.8},
  submitText: {fontSize: 16, fontWeight: '800'},
})

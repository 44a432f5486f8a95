/*
 * Renders the name and password inputs from one table of props, so both share the same box, icon
 * and focus handling. Text, focus and the eye's state all live in the form that is passed in; the
 * component itself holds only a ref to the password input. Focus makes a round trip: the input
 * calls onFocus, the parent stores the key in form.focused, and the next render gives that box its
 * focus look.
 */
import {useRef} from 'react'
import {
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import {isBrowser, isTvDevice} from '../../platform/device'
import {Icon} from '../../ui/Icon'
import {noOutline} from '../../ui/noOutline'
import type {LoginFieldKey, LoginLayoutProps} from './loginLayout.types'
import type {LoginPalette} from './loginPalette'

type LoginFieldsProps = {
  form: LoginLayoutProps
  palette: LoginPalette
  /**
   * Makes both inputs read-only; the eye button still works while this is set.
   */
  isLocked: boolean
  /** Steered by a remote, whose keyboard offers no stored passwords. */
  isTv?: boolean
  canShowPassword?: boolean
  boxStyle?: ViewStyle
  /**
   * Called while rendering, and only for the field that form.focused names. Without a text style
   * the input keeps the palette's colour.
   */
  getFocusLook: () => {box: ViewStyle; icon: string; text?: TextStyle}
  onFocus: (key: LoginFieldKey) => void
  onBlur: (key: LoginFieldKey) => void
  /**
   * Receives the View around the input, not the input itself, and null when that box goes away. A
   * parent can thus focus the box without opening a keyboard.
   */
  hostRef?: (key: LoginFieldKey, box: View | null) => void
}

/** Name and password. */
export function LoginFields(props: LoginFieldsProps) {
  // canShowPassword governs both the eye and the unmasking. A layout that leaves it out keeps the
  // password masked even if showPass was switched on in the other layout.
  const {form, palette, isLocked, isTv = false, canShowPassword = false} = props
  const {look, showPass} = form
  const passwordInput = useRef<TextInput>(null)
  // A remembered field wins. With none, only a remote-driven browser starts at the name; elsewhere
  // no field asks for the focus.
  const firstFocus = form.focused ?? (isTv && isBrowser ? 'user' : null)
  // A field that asks for the focus opens a device's keyboard too: on a television over the whole screen.
  const mayAsk = isBrowser || !isTvDevice()

  // Order matters in the password entry: textContentType comes after the spread and replaces the
  // 'none' that noAutofill brings.
  const fields = {
    user: {
      label: look.usernameLabel,
      icon: 'person-outline',
      placeholder: look.usernamePlaceholder,
      value: form.usuario,
      onChangeText: form.setUsuario,
      returnKeyType: 'next',
      // The name's submit key moves on to the password, whose own submit key sends the form. Both
      // inputs keep the focus on submit, so the keyboard doesn't close and reopen in between.
      onSubmitEditing: () => passwordInput.current?.focus(),
      ...(isTv ? noAutofill : ({autoComplete: 'username', textContentType: 'username'} as const)),
    },
    pass: {
      label: look.passwordLabel,
      icon: 'lock-closed-outline',
      placeholder: look.passwordPlaceholder,
      value: form.password,
      onChangeText: form.setPassword,
      returnKeyType: 'done',
      onSubmitEditing: form.onSubmit,
      secureTextEntry: !(canShowPassword && showPass),
      ...(isTv ? noAutofill : ({autoComplete: 'current-password'} as const)),
      textContentType: 'password',
    },
  } satisfies Record<LoginFieldKey, TextInputProps & {label: string; icon: string}>

  return (['user', 'pass'] as const).map(key => {
    // label and icon are taken out first, because the rest is spread onto TextInput as its props.
    const {label, icon, ...input} = fields[key]
    // The look follows the stored key and not the input's own state, so a parent whose onFocus
    // doesn't store the key gets no highlight.
    const focusLook = form.focused === key ? props.getFocusLook() : undefined
    return (
      <View key={key} style={styles.field}>
        <Text style={[styles.label, {color: palette.label}]}>{label}</Text>
        <View
          ref={host => props.hostRef?.(key, host)}
          collapsable={false}
          style={[
            styles.box,
            {backgroundColor: palette.inputBg, borderColor: palette.inputBorder},
            props.boxStyle,
            focusLook?.box,
          ]}
        >
          <Icon name={icon} size={19} color={focusLook?.icon ?? palette.inputIcon} />
          <TextInput
            {...input}
            ref={key === 'pass' ? passwordInput : undefined}
            aria-label={label}
            placeholderTextColor={palette.placeholder}
            autoCapitalize="none"
            autoCorrect={false}
            submitBehavior="submit"
            // Browsers know only the older name.
            blurOnSubmit={false}
            showSoftInputOnFocus
            // The other layout's fields, or those that come back, go on where these were left.
            autoFocus={mayAsk && firstFocus === key}
            editable={!isLocked}
            onFocus={() => props.onFocus(key)}
            onBlur={() => props.onBlur(key)}
            style={[styles.input, noOutline, {color: palette.inputText}, focusLook?.text]}
          />
          {key === 'pass' && canShowPassword && (
            <Pressable
              role="button"
              aria-label={showPass ? 'Ocultar contraseña' : 'Mostrar contraseña'}
              hitSlop={8}
              onPress={() => form.setShowPass(!showPass)}
              style={styles.eye}
            >
              <Icon name={showPass ? 'eye-off-outline' : 'eye-outline'} size={20} color={palette.inputIcon} />
            </Pressable>
          )}
        </View>
      </View>
    )
  })
}

/**
 * Spread over the ordinary autofill hints when a remote steers the page. Several props are needed
 * because platforms read different ones: textContentType is for iOS, importantForAutofill for
 * Android.
 */
const noAutofill = {
  autoComplete: 'off',
  textContentType: 'none',
  importantForAutofill: 'no',
  spellCheck: false,
} as const

const styles = StyleSheet.create({
  field: {gap: 6},
  label: {fontSize: 13, fontWeight: '700'},
  box: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 12,
  },
  eye: {padding: 4},
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 8,
    // Below 16 an iPhone's browser zooms the page in.
    fontSize: 16,
  },
})

/*
 * Draws a sign-in form and looks after its text, focus and sending. The name and password live in
 * state here, while the device name and the session switch belong to the caller and change through
 * callbacks. For each text field `field` supplies the looks and `input` the behaviour, and both
 * depend on the one `focused` value. The button and the keyboard's last key end in `handleSubmit`,
 * which passes the text to `useLoginSubmit`; the outcome comes back as the `loading` and `error`
 * props. For a remote, `useFocusCircle` collects the hosts and tells each stop its neighbours.
 */
import {useEffect, useRef, useState} from 'react'
import {
  ActivityIndicator,
  Animated,
  Image,
  KeyboardAvoidingView,
  Pressable,
  ScrollView,
  StyleSheet,
  Switch,
  Text,
  type TextInput,
  type TextInputProps,
  View,
} from 'react-native'
import {APP_BRAND_NAME} from '../../config/brand'
import {MOVIE_PAGE_BACKGROUND} from '../../config/brandColors'
import {resolveAppLogoSource} from '../../config/packagedLogos'
import {isBrowser, isTvDevice} from '../../platform/device'
import {focusField} from '../../platform/focusField'
import {gradientStyle} from '../gradientStyle'
import {Icon} from '../Icon'
import {keyboardAvoidingViewProps, keyboardDismissMode, scrollFocusedInputIntoView} from '../keyboardInsets'
import {noOutline} from '../noOutline'
import {TvFocusable} from '../TvFocusable'
import {CredentialField} from './CredentialField'
import {LoginHelpDialog} from './LoginHelpDialog'
import {type LoginPalette, resolveLoginLogoSize, resolveLoginLook} from './loginPalettes'
import {useFocusCircle} from './useFocusCircle'
import {type LoginSubmit, useLoginSubmit} from './useLoginSubmit'

/**
 * Every prop may be left out. Several parts appear only when their callback is given: the device
 * field, the session switch and the footer link.
 */
export type AuthLoginScreenProps = {
  /** "tv" is dark and made for a remote; anything else is light, except on a television. */
  variant?: 'tv' | 'panel'
  title?: string
  subtitle?: string
  appName?: string
  usernameLabel?: string
  usernamePlaceholder?: string
  passwordLabel?: string
  passwordPlaceholder?: string
  submitLabel?: string
  /** The caller is busy. */
  loading?: boolean
  /**
   * Any text shows the alert. The same text twice in a row causes neither a new entrance nor a new
   * focus, unless the caller clears it in between.
   */
  error?: string
  onSubmit?: LoginSubmit
  footerText?: string
  /**
   * The link needs both this and `footerText`; either one alone draws nothing.
   */
  onFooterPress?: () => void
  customPalette?: LoginPalette | null
  logoUrl?: string | null
  logoHeight?: number | string | null
  showPlatformFooter?: boolean
  /** Only a picture: it takes no touch and sends nothing. */
  previewMode?: boolean
  rememberSession?: boolean
  onRememberSessionChange?: (isOn: boolean) => void
  rememberSessionLabel?: string
  /**
   * Held by the caller: typing shows only if `onDeviceNameChange` leads to a new value here.
   */
  deviceName?: string
  /** With it the form also asks for a name of this screen. */
  onDeviceNameChange?: (name: string) => void
  deviceNameLabel?: string
  deviceNamePlaceholder?: string
  /**
   * Takes the subtitle's place when the form is compact and asks for a device name. A compact form
   * without that field has no introduction at all.
   */
  compactDeviceHint?: string
  /**
   * Leaves out the accent bar, the logo's frame, the brand row, the divider and the hint under the
   * session switch.
   */
  compact?: boolean
  /** Keeps the packaged app's name and logo out. */
  suppressDefaultBranding?: boolean
  showHelpButton?: boolean
  helpButtonText?: string
  helpModalTitle?: string
  helpModalText?: string
}

/**
 * The same names key the focus circle, so a new field needs an entry here and a place in the
 * circle's list.
 */
type FieldKey = 'user' | 'pass' | 'device'

/**
 * Set on the card and used to find the password field inside it after an error.
 */
const FORM_ID = 'tovix-login'

/** A user's name and password, in front of anything, in anybody's colours. It asks no server. */
export function AuthLoginScreen({
  variant = 'tv',
  title = 'Iniciar sesión',
  subtitle = 'Introduce tus credenciales para continuar.',
  appName = '',
  usernameLabel = 'Usuario',
  usernamePlaceholder = 'Usuario',
  passwordLabel = 'Contraseña',
  passwordPlaceholder = 'Tu contraseña',
  submitLabel = 'Entrar',
  loading = false,
  error = '',
  onSubmit,
  footerText,
  onFooterPress,
  customPalette,
  logoUrl,
  logoHeight,
  showPlatformFooter = false,
  previewMode = false,
  rememberSession = false,
  onRememberSessionChange,
  rememberSessionLabel = 'Mantener sesión activa',
  deviceName = '',
  onDeviceNameChange,
  deviceNameLabel = 'Nombre de esta pantalla',
  deviceNamePlaceholder = 'Ej. Sala, Cuarto principal…',
  compactDeviceHint = 'Indique usuario, contraseña y un nombre para esta pantalla (ej. Sala, Dormitorio).',
  compact = false,
  suppressDefaultBranding = false,
  showHelpButton = true,
  helpModalTitle = '¿No tienes tus credenciales?',
  helpModalText = '',
}: AuthLoginScreenProps) {
  // A television gets the remote's form whatever the variant says, and the "tv" variant gets it on
  // other devices too. Look, focus and password display all follow this value, not the prop.
  const isTv = variant === 'tv' || isTvDevice()
  const look = resolveLoginLook(isTv ? 'tv' : 'panel', customPalette)
  const {palette, accent} = look
  const [username, setUsername] = useState('')
  const [password, setPassword] = useState('')
  const [isPasswordShown, setIsPasswordShown] = useState(false)
  // One value for all the stops, since only one can have the focus. Empty means none.
  const [focused, setFocused] = useState<FieldKey | 'submit' | ''>('')
  const [isHelpOpen, setIsHelpOpen] = useState(false)

  const scroll = useRef<ScrollView>(null)
  // Lets the keyboard's "next" key on the name move on to the password.
  const passwordInput = useRef<TextInput>(null)
  const deviceInput = useRef<TextInput>(null)

  // The callback decides, not the name: an empty `deviceName` still shows the field, and then
  // holds the submission back until it is filled.
  const asksDevice = !!onDeviceNameChange
  // Typing stops while the caller is busy or the help dialog lies over the form.
  const isEditable = !loading && !isHelpOpen
  // Names are judged without their outer spaces, the password as it stands: " ana " with a
  // password of two spaces may go, while a name of spaces alone may not.
  const canSubmit = username.trim() !== '' && password !== '' && (!asksDevice || deviceName.trim() !== '')
  // The second argument holds the submission back. A picture of the form sends nothing even with
  // every field filled, and a busy caller gets no second request.
  const submit = useLoginSubmit(onSubmit, previewMode || loading)
  const handleSubmit = () => submit(username, password)

  // Runs when the error changes and also on mounting, so a form that opens with an error starts at
  // the password. The search goes by `passwordLabel`, the accessibility label that `field` puts on
  // that input; the two must stay the same text.
  useEffect(() => {
    // The button that was pressed has lost the focus; a remote's stays where it is.
    if (error !== '' && !isTv) focusField(FORM_ID, passwordLabel)
  }, [error, isTv, passwordLabel])

  // The list is the order in which a remote visits the stops, and the device field joins only when
  // it is drawn. It is off without a remote and in a preview. The last argument turns from "false"
  // to "true" at the moment the button below starts to hand over its host, so the circle hears of
  // that change.
  const circle = useFocusCircle(
    asksDevice ? ['user', 'pass', 'device', 'submit'] : ['user', 'pass', 'submit'],
    isTv && !previewMode,
    `${canSubmit && !isHelpOpen}`,
  )

  // The caller's name wins if it is more than spaces; otherwise the packaged name is used, or
  // nothing when that is suppressed. The result is the pill's text, the logo's label and the
  // platform line.
  const brand = appName.trim() || (suppressDefaultBranding ? '' : APP_BRAND_NAME)
  // A compact form saves the space of visible labels, as the placeholders say the same. With a
  // device field three inputs need telling apart, so they return. Accessibility labels are set in
  // either case.
  const showLabels = !compact || asksDevice
  const intro = compact ? (asksDevice ? compactDeviceHint : '') : subtitle

  // The looks of one field. Later styles win over earlier ones, so the order in `wrapStyle`
  // matters: resting colours, then the accent of the focused field, then a remote's stronger blue
  // ring over both. On a remote the other fields are dimmed a little, which makes the focused one
  // stand out from a distance.
  const field = (key: FieldKey, label: string) => ({
    showLabel: showLabels,
    label: {text: label, style: {color: palette.label}},
    accessibilityLabel: label,
    iconColor: focused === key ? accent : palette.inputIcon,
    placeholderTextColor: palette.placeholder,
    inputStyle: [{color: palette.inputText}, noOutline],
    wrapStyle: [
      {backgroundColor: palette.inputBg, borderColor: palette.inputBorder},
      focused === key && {backgroundColor: palette.inputFocusedBg, borderColor: accent},
      isTv && (focused === key ? styles.tvFocused : styles.tvResting),
    ],
  })
  // The behaviour that all the fields share. It is spread first, and each field then adds its own
  // keyboard options. The return key submits without a blur, so the keyboard stays up while the
  // focus moves to the next field.
  const input = (key: FieldKey): TextInputProps => ({
    editable: isEditable,
    autoCorrect: false,
    submitBehavior: 'submit',
    blurOnSubmit: false,
    ...circle.neighbours(key),
    // No `inputRef` is passed on, so the helper has nothing to measure and scrolls to the end of
    // the form instead, after 120, 400 and 700 ms.
    onFocus: () => {
      setFocused(key)
      scrollFocusedInputIntoView(scroll)
    },
    // Clears the value only if it is still this field's. When the next field reports its focus
    // before this one reports its blur, a plain reset would wipe out the newer focus.
    onBlur: () => setFocused(now => (now === key ? '' : now)),
  })

  return (
    <KeyboardAvoidingView
      {...keyboardAvoidingViewProps({style: [styles.page, previewMode && styles.untouchable]})}
    >
      <View style={[styles.fill, gradientStyle(look.pageGradient)]} />
      <View style={[styles.glow, styles.glowTop, {backgroundColor: palette.glow}]} />
      <View style={[styles.glow, styles.glowBottom, {backgroundColor: palette.glow}]} />
      <ScrollView
        ref={scroll}
        showsVerticalScrollIndicator={false}
        bounces={false}
        overScrollMode="never"
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={keyboardDismissMode}
        automaticallyAdjustKeyboardInsets
        contentContainerStyle={styles.content}
      >
        <View style={styles.column}>
          <View
            id={FORM_ID}
            style={[
              styles.card,
              compact && styles.compactCard,
              {
                backgroundColor: palette.cardBg,
                borderColor: palette.cardBorder,
                boxShadow: look.cardShadow,
              },
            ]}
          >
            {!compact && (
              <View
                style={[styles.bar, gradientStyle(`linear-gradient(to right, ${accent}, ${look.accentEnd})`)]}
              />
            )}
            <LoginLogo
              {...{logoUrl, logoHeight, brand, suppressDefaultBranding}}
              frame={!compact && {borderWidth: 1, borderColor: `${accent}44`, backgroundColor: look.logoFace}}
            />
            {!compact && !logoUrl?.trim() && (
              <View style={styles.brandRow}>
                <View style={[styles.dot, {backgroundColor: accent}]} />
                <Text
                  numberOfLines={1}
                  style={[styles.pill, {color: palette.brandPillText, backgroundColor: palette.brandPillBg}]}
                >
                  {brand}
                </Text>
              </View>
            )}
            <Text role="heading" style={[styles.title, {color: palette.title}]}>
              {title}
            </Text>
            {intro.trim() !== '' && <Text style={[styles.subtitle, {color: palette.subtitle}]}>{intro}</Text>}
            {!compact && <View style={[styles.divider, {backgroundColor: look.divider}]} />}
            {error !== '' && <LoginError key={error} text={error} palette={palette} />}

            <CredentialField
              {...field('user', usernameLabel)}
              icon="person-outline"
              inputRef={circle.hold('user')}
              value={username}
              onChangeText={setUsername}
              placeholder={usernamePlaceholder}
              inputProps={{
                ...input('user'),
                autoCapitalize: 'none',
                autoComplete: 'username',
                returnKeyType: 'next',
                // Nothing is sent from here, even when the password is already filled in.
                onSubmitEditing: () => passwordInput.current?.focus(),
                ...(isTv && !previewMode && {hasTVPreferredFocus: true}),
              }}
            />
            <CredentialField
              {...field('pass', passwordLabel)}
              icon="lock-closed-outline"
              inputRef={host => {
                // An input takes one ref, but two places need this host: the name's "next" key and
                // the focus circle. Dropping either line breaks one of them.
                passwordInput.current = host
                // `hold` returns a ref callback, which has to be called by hand here. It also gets
                // the null that React passes when the input goes.
                circle.hold('pass')(host)
              }}
              value={password}
              onChangeText={setPassword}
              placeholder={passwordPlaceholder}
              inputProps={{
                ...input('pass'),
                secureTextEntry: isTv || !isPasswordShown,
                autoCapitalize: 'none',
                autoComplete: 'current-password',
                returnKeyType: asksDevice ? 'next' : 'go',
                // The key follows the same condition as `returnKeyType`: "next" goes on to the
                // device field, "go" sends the form. Change both together.
                onSubmitEditing: () => (asksDevice ? deviceInput.current?.focus() : handleSubmit()),
              }}
              trailing={
                !isTv && (
                  <Pressable
                    role="button"
                    aria-label={isPasswordShown ? 'Ocultar contraseña' : 'Mostrar contraseña'}
                    hitSlop={10}
                    onPress={() => setIsPasswordShown(!isPasswordShown)}
                  >
                    <Icon
                      name={isPasswordShown ? 'eye-off-outline' : 'eye-outline'}
                      size={20}
                      color={palette.inputIcon}
                    />
                  </Pressable>
                )
              }
            />
            {onDeviceNameChange && (
              <CredentialField
                {...field('device', deviceNameLabel)}
                icon="tv-outline"
                inputRef={host => {
                  // Serves the password's "next" key, and is null as long as the device field is
                  // not drawn.
                  deviceInput.current = host
                  circle.hold('device')(host)
                }}
                value={deviceName}
                onChangeText={onDeviceNameChange}
                placeholder={deviceNamePlaceholder}
                inputProps={{
                  ...input('device'),
                  autoCapitalize: 'sentences',
                  maxLength: 80,
                  returnKeyType: 'go',
                }}
              />
            )}

            {onRememberSessionChange && (
              <View>
                <View style={styles.remember}>
                  <Text style={[styles.rememberLabel, {color: palette.label}]}>{rememberSessionLabel}</Text>
                  <Switch
                    aria-label={rememberSessionLabel}
                    value={rememberSession === true}
                    disabled={isHelpOpen}
                    focusable={!isTv}
                    onValueChange={onRememberSessionChange}
                    trackColor={{false: '#EF4444', true: '#22C55E'}}
                    thumbColor="#FFFFFF"
                  />
                </View>
                {!compact && (
                  <Text style={[styles.hint, {color: palette.footerMuted}]}>
                    Si está desactivado, la sesión se cierra al cerrar el navegador o la pestaña.
                  </Text>
                )}
              </View>
            )}

            <TvFocusable
              tvRemote={isTv && !previewMode}
              accessibilityLabel={submitLabel}
              disabled={!canSubmit || isHelpOpen}
              isBusy={loading}
              onPress={handleSubmit}
              hostRef={canSubmit && !isHelpOpen ? circle.hold('submit') : undefined}
              {...circle.neighbours('submit')}
              onFocus={() => setFocused('submit')}
              onBlur={() => setFocused(now => (now === 'submit' ? '' : now))}
              style={[
                styles.submit,
                {backgroundColor: palette.submitBtn || accent},
                isTv && focused === 'submit' && styles.tvSubmitFocused,
                // A picture of the form shows the colour that a viewer's filled-in one will have.
                (!canSubmit || isHelpOpen) &&
                  !previewMode && {backgroundColor: look.disabledSubmit, opacity: 0.55},
              ]}
            >
              {loading ? (
                <ActivityIndicator color="#FFFFFF" />
              ) : (
                <View style={styles.submitLine}>
                  <Text style={[styles.submitText, {color: palette.submitText}]}>{submitLabel}</Text>
                  <Icon name="arrow-forward" size={20} color="#FFFFFF" />
                </View>
              )}
            </TvFocusable>

            {showHelpButton && (
              <Pressable
                role="button"
                aria-label={helpModalTitle}
                disabled={isHelpOpen}
                onPress={() => setIsHelpOpen(true)}
                style={({pressed}) => [
                  styles.help,
                  {backgroundColor: look.help.button},
                  pressed && styles.pressed,
                ]}
              >
                <Text style={styles.helpMark}>?</Text>
              </Pressable>
            )}
            {showPlatformFooter && (
              <Text style={[styles.platform, {color: palette.footerMuted}]}>{brand}</Text>
            )}
          </View>

          {!!footerText && onFooterPress && (
            <Pressable
              role="link"
              onPress={onFooterPress}
              style={({pressed}) => [styles.footer, pressed && styles.pressed]}
            >
              <Icon name="chevron-back" size={18} color={palette.footerMuted || '#64748B'} />
              <Text style={[styles.footerText, {color: palette.footerMuted}]}>{footerText}</Text>
            </Pressable>
          )}
          {isHelpOpen && (
            <LoginHelpDialog
              title={helpModalTitle}
              text={helpModalText}
              look={look.help}
              onClose={() => setIsHelpOpen(false)}
            />
          )}
        </View>
      </ScrollView>
    </KeyboardAvoidingView>
  )
}

/**
 * The address, height and suppression are the screen's own props passed through. `brand` is the
 * name already settled on above, used here as the image's label.
 */
type LoginLogoProps = Pick<AuthLoginScreenProps, 'logoUrl' | 'logoHeight' | 'suppressDefaultBranding'> & {
  brand: string
  /**
   * False in a compact form, otherwise the border and face colours. Being truthy, it also switches
   * on the frame's padding.
   */
  frame: false | object
}

/**
 * Shows the caller's logo if there is one that loads, then the packaged logo, or no image at all
 * when default branding is suppressed. The surrounding view is drawn in each case, so the frame
 * stays even without an image.
 */
function LoginLogo({logoUrl, logoHeight, brand, suppressDefaultBranding, frame}: LoginLogoProps) {
  // An address of spaces alone becomes empty and counts as none, just as the brand row above
  // judges it.
  const address = logoUrl?.trim() ?? ''
  // Remembers which address failed instead of a mere yes or no. A new address differs from it and
  // gets its own try without any reset: after "a" fails, "a" is skipped but "b" is loaded.
  const [failedAddress, setFailedAddress] = useState('')
  // Width and height are settled before the image arrives, so the form does not jump. No height
  // gives 88 by 189, and 500 is held to 200 by 260.
  const size = resolveLoginLogoSize(logoHeight)
  const isUsable = address !== '' && address !== failedAddress
  // Once the address has failed this falls back to the packaged logo. `onError` then no longer
  // records anything, as a failure of that logo says nothing about the address.
  const source = isUsable ? {uri: address} : suppressDefaultBranding ? null : resolveAppLogoSource()
  return (
    <View style={[styles.logo, frame && styles.logoFrame, frame]}>
      {source && (
        <Image
          source={source}
          aria-label={brand}
          resizeMode="contain"
          onError={() => isUsable && setFailedAddress(address)}
          style={size}
        />
      )}
    </View>
  )
}

/**
 * The alert for one message. The screen uses the text as its key, so another message mounts a new
 * alert and its entrance plays from the start; this component needs no code for a changed text.
 */
function LoginError({text, palette}: {text: string; palette: LoginPalette}) {
  // The initial function runs once, so redraws keep the same animated value and the entrance goes
  // on where it was.
  const [entrance] = useState(() => new Animated.Value(0))
  useEffect(() => {
    // The native driver can move only opacity and transforms, not layout, and those are all that
    // is animated below. A height or margin added to this animation would need another way. In a
    // browser there is no such driver.
    const spring = Animated.spring(entrance, {
      toValue: 1,
      friction: 7,
      tension: 120,
      useNativeDriver: !isBrowser,
    })
    spring.start()
    // Ends the spring when the alert goes, be it for a new message or because the error was
    // cleared.
    return () => spring.stop()
  }, [entrance])
  // Maps the one value to any range, which keeps all the movements in step. Halfway, scale is
  // 0.985 and the offset 3. The spring may swing past 1, and the mapping carries on beyond the
  // range, which gives the slight bounce.
  const grow = (from: number, to: number) =>
    entrance.interpolate({inputRange: [0, 1], outputRange: [from, to]})
  // The palette's colours are for any theme; opacity starts at 0, so the alert is invisible until
  // the spring in the effect starts.
  return (
    <Animated.View
      role="alert"
      style={[
        styles.error,
        {backgroundColor: palette.errorBoxBg, borderColor: palette.errorBoxBorder},
        {opacity: entrance, transform: [{scale: grow(0.97, 1)}, {translateY: grow(6, 0)}]},
      ]}
    >
      <Icon name="alert-circle" size={20} color={palette.errorIcon} />
      <Text style={[styles.errorText, {color: palette.errorText}]}>{text}</Text>
    </Animated.View>
  )
}

/**
 * Mostly shapes and spacing, since the palette's colours are added where each style is used. The
 * exceptions are the remote's focus styles, whose fixed blue must come after the palette's colours
 * to win. The card clips its contents, which rounds the ends of the accent bar. The glows take no
 * touches, and `untouchable` does the same for a whole previewed page.
 */
const styles = StyleSheet.create({
  page: {flex: 1, overflow: 'hidden', backgroundColor: MOVIE_PAGE_BACKGROUND},
  untouchable: {pointerEvents: 'none'},
  fill: {position: 'absolute', inset: 0},
  glow: {position: 'absolute', width: 340, height: 340, borderRadius: 170, pointerEvents: 'none'},
  glowTop: {top: -210, left: -60},
  glowBottom: {right: -190, bottom: -110},
  content: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 20},
  column: {width: '100%', maxWidth: 440},
  card: {gap: 14, overflow: 'hidden', borderRadius: 24, borderWidth: 1, padding: 26},
  compactCard: {gap: 12, padding: 22},
  bar: {position: 'absolute', top: 0, left: 0, right: 0, height: 4},
  logo: {minWidth: 120, maxWidth: '100%', alignSelf: 'center', alignItems: 'center'},
  logoFrame: {paddingHorizontal: 16, paddingVertical: 10, borderRadius: 16},
  brandRow: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  dot: {width: 8, height: 8, borderRadius: 4},
  pill: {
    overflow: 'hidden',
    borderRadius: 999,
    paddingHorizontal: 12,
    paddingVertical: 4,
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 0.8,
    textTransform: 'uppercase',
  },
  title: {fontSize: 24, fontWeight: '800', textAlign: 'center'},
  subtitle: {fontSize: 14, lineHeight: 20, textAlign: 'center'},
  divider: {height: 1},
  error: {flexDirection: 'row', alignItems: 'center', gap: 10, borderRadius: 12, borderWidth: 1, padding: 12},
  errorText: {flex: 1, fontSize: 14, lineHeight: 20, fontWeight: '600'},
  tvFocused: {
    borderWidth: 3,
    borderColor: '#60A5FA',
    backgroundColor: 'rgba(37, 99, 235, 0.2)',
    transform: [{scale: 1.03}],
    boxShadow: '0px 0px 18px rgba(96, 165, 250, 0.55)',
  },
  tvResting: {opacity: 0.88},
  remember: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  rememberLabel: {flex: 1, fontSize: 14, fontWeight: '600'},
  hint: {marginTop: 6, fontSize: 12, lineHeight: 17},
  submit: {minHeight: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 14},
  tvSubmitFocused: {
    borderWidth: 3,
    borderColor: '#60A5FA',
    backgroundColor: '#2563EB',
    transform: [{scale: 1.04}],
  },
  submitLine: {flexDirection: 'row', alignItems: 'center', gap: 8},
  submitText: {fontSize: 16, fontWeight: '800'},
  help: {
    width: 36,
    height: 36,
    alignSelf: 'flex-end',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
  },
  helpMark: {color: '#FFFFFF', fontSize: 17, fontWeight: '800'},
  pressed: {opacity: 0.7},
  platform: {fontSize: 12, textAlign: 'center'},
  footer: {flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 6, padding: 14},
  footerText: {fontSize: 14, fontWeight: '600'},
})

/*
 * Lays out the login for wide windows, steered by a remote or by pointer and keyboard. The brand
 * and the form are built once as columns, then placed either in a row scaled to fit the window or
 * in a scroll view. Measures are taken in unzoomed units and the zoom is applied as a transform at
 * the end. Focus has two keepers that must both be told of a change: useLoginFocus, which serves
 * the remote, and the form, which drives the highlight and outlives this layout.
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
import {
  keyboardAvoidingViewProps,
  keyboardDismissMode,
  scrollFocusedInputIntoView,
  subscribeKeyboardBottomInset,
} from '../../ui/keyboardInsets'
import {nativeShadowStyle} from '../../ui/nativeShadowStyle'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {TvFocusPressable} from '../../ui/TvFocusPressable'
import {useTvZoom} from '../../ui/useTvZoom'
import {BrandTvLogoFrame} from './BrandTvLogoFrame'
import {LoginErrorBox} from './LoginErrorBox'
import {LoginFields} from './LoginFields'
import {LoginFooter} from './LoginFooter'
import {LoginHelpDialog} from './LoginHelpDialog'
import type {LoginLayoutProps} from './loginLayout.types'
import {hexToRgba, paintLoginSheen, resolveLoginPalette} from './loginPalette'
import {RememberSessionRow} from './RememberSessionRow'
import {resolveRowScale, resolveTvLoginFrame} from './resolveTvLoginFrame'
import {useLoginFocus} from './useLoginFocus'

/** The login of a television, and of any wide window. */
export function LoginTVView(form: LoginLayoutProps) {
  const {look, loading} = form
  const isTv = useTvRemote()
  const zoom = useTvZoom()
  const window = useWindowDimensions()
  const insets = useSafeAreaInsets()
  // Divided here because the row is multiplied by the zoom later: a window 1080 high at a zoom of
  // 2 is planned as 540 and drawn at 1080.
  const height = window.height / zoom
  const frame = resolveTvLoginFrame(window.width / zoom, height, isTv)
  const palette = resolveLoginPalette('tv', look.palette)

  const [isHelpOpen, setIsHelpOpen] = useState(false)
  // State here, where the phone's layout uses a ref, because the keyboard's height decides which
  // container is rendered and how much padding it gets.
  const [keyboardHeight, setKeyboardHeight] = useState(0)
  // The row's measured height before scaling; 0 until the first layout has been reported.
  const [rowHeight, setRowHeight] = useState(0)
  // Kept only for the button's glow; the fields' highlight comes from form.focused.
  const [isSubmitFocused, setIsSubmitFocused] = useState(false)
  const scroll = useRef<ScrollView>(null)
  useEffect(() => subscribeKeyboardBottomInset(setKeyboardHeight), [])

  const canSubmit = form.canSubmit && !isHelpOpen
  // Gets everything that can move or block the focus. Its parts are handed out below: hold takes
  // the fields' boxes, follow gives the props for one of the other controls, and onFocus and
  // onBlur take the fields' events.
  const focus = useLoginFocus({isTv, isHelpOpen, keyboardHeight, canSubmit, loading})
  // Held in a variable because the button replaces both handlers and has to call these from its
  // own.
  const submitFocus = focus.follow('submit')
  const isLocked = loading || isHelpOpen

  // Font scaling is off because the circle is a fixed 32 across; an enlarged mark would outgrow
  // it.
  const helpMark = (
    <View style={[styles.help, {backgroundColor: palette.accent, borderColor: palette.buttonEdge}]}>
      <Text allowFontScaling={false} style={[styles.helpMark, {color: palette.accentText}]}>
        ?
      </Text>
    </View>
  )
  // Shared by the remote's button and the pointer's, so both open the same dialog under the same
  // label. On the remote's button the focus props are spread afterwards and would win over any of
  // the same name.
  const help = {
    disabled: isHelpOpen,
    onPress: () => setIsHelpOpen(true),
    accessibilityLabel: look.helpButtonText || 'Ayuda',
  }
  const columns = (
    <>
      <View style={[styles.brand, frame.isTwoColumns ? {width: frame.brandWidth} : styles.stacked]}>
        <BrandTvLogoFrame form={form} screenWidth={frame.logoScreenWidth} />
        {frame.isTwoColumns && (
          <View
            style={[styles.helper, {borderColor: palette.inputBorder, backgroundColor: palette.helperBg}]}
          >
            <Text style={[styles.helperTitle, {color: palette.dialogTitle}]}>Acceso a su cuenta</Text>
            <Text style={[styles.helperText, {color: palette.dialogText}]}>
              Use el control para navegar entre campos.
            </Text>
          </View>
        )}
      </View>
      <View style={frame.isTwoColumns ? {width: frame.formWidth} : [styles.stacked, styles.narrow]}>
        <View
          style={[
            styles.card,
            frame.isCompact && styles.compactCard,
            {backgroundColor: hexToRgba(palette.signInCardBg, 0.96), borderColor: palette.cardBorder},
          ]}
        >
          <View style={styles.heading}>
            <Text
              role="heading"
              numberOfLines={2}
              style={[styles.title, frame.isCompact && styles.compactTitle, {color: palette.title}]}
            >
              {look.title}
            </Text>
            <Text numberOfLines={2} style={[styles.subtitle, {color: palette.subtitle}]}>
              {look.subtitle.trim() || 'Bienvenido de nuevo, ingresa tus credenciales'}
            </Text>
          </View>
          <LoginErrorBox error={form.error} palette={palette} />
          <LoginFields
            form={form}
            palette={palette}
            isLocked={isLocked}
            isTv={isTv}
            hostRef={focus.hold}
            getFocusLook={() => (isTv ? remoteFocusLook : getDeskFocusLook(palette))}
            onFocus={key => {
              // The remote's focus keeper hears of it first, then the form, whose change brings
              // the highlight.
              focus.onFocus(key)
              form.setFocused(key)
              // The ref is filled only while the scroll view is rendered; in the fitted row its
              // current value is null.
              scrollFocusedInputIntoView(scroll)
            }}
            onBlur={key => {
              // Both keepers are told here too, or one would still hold a field that the other has
              // let go.
              focus.onBlur(key)
              form.setFocused(null)
            }}
          />
          <RememberSessionRow
            form={form}
            labelColor={palette.label}
            isLocked={isHelpOpen}
            remote={isTv ? focus.follow('remember') : undefined}
          />
          <TvFocusPressable
            {...submitFocus}
            webTvRemote={isTv}
            accessibilityLabel={look.submitLabel}
            disabled={!canSubmit}
            isBusy={loading}
            onPress={form.onSubmit}
            onFocus={() => {
              // This handler stands after the spread and so replaces submitFocus.onFocus. Without
              // this call the focus keeper would never learn that the button was reached.
              submitFocus.onFocus()
              setIsSubmitFocused(true)
            }}
            onBlur={() => {
              // Passed on for the same reason as in onFocus; the local flag alone would only dim
              // the glow.
              submitFocus.onBlur()
              setIsSubmitFocused(false)
            }}
            style={[styles.submit, canSubmit && resolveSubmitGlow(palette.accent, isSubmitFocused)]}
          >
            <View
              style={[
                styles.submitFill,
                {borderColor: palette.buttonEdge},
                canSubmit
                  ? gradientStyle(
                      `linear-gradient(135deg, ${palette.accent}, ${palette.submitBtn}, ${palette.submitBtn})`,
                    )
                  : styles.submitOff,
              ]}
            >
              {loading ? (
                <ActivityIndicator color={palette.submitText} />
              ) : (
                <Text style={[styles.submitText, {color: canSubmit ? palette.submitText : '#FFFFFF'}]}>
                  {look.submitLabel}
                </Text>
              )}
            </View>
          </TvFocusPressable>
          <LoginFooter look={look} color={palette.footerMuted} />
          {look.showHelpButton && (
            <View style={styles.corner}>
              {isTv ? (
                <TvFocusPressable {...help} {...focus.follow('help')} webTvRemote style={styles.helpButton}>
                  {helpMark}
                </TvFocusPressable>
              ) : (
                <Pressable role="button" hitSlop={8} {...help} style={styles.helpButton}>
                  {helpMark}
                </Pressable>
              )}
            </View>
          )}
        </View>
      </View>
    </>
  )

  // A single column always scrolls. Two columns are fitted as long as no keyboard takes room from
  // them; with a remote they stay fitted even then. So a keyboard 300 high sends a tablet to the
  // scroll view and leaves a television's row in place.
  const isFitted = frame.isTwoColumns && (isTv || keyboardHeight === 0)
  // The two containers are different elements, so changing between them mounts the fields anew.
  // Their text survives because it lives in the page above, and form.focused tells the new fields
  // which one asks for the focus. In the scroll view the keyboard adds bottom padding of 12% of
  // its height, at least 18: a height of 300 gives 36, one of 100 gives 18.
  const content = isFitted ? (
    <View style={styles.fitted}>
      <View
        onLayout={({nativeEvent: {layout}}) => {
          // The reported height leaves the transform out, so scaling the row doesn't change its
          // own measure. Differences of up to 2 are ignored so that rounding can't keep the page
          // rendering: after 500, a 502 is dropped and a 503 is taken. A height of 0 is no measure
          // and is skipped.
          if (layout.height > 0 && Math.abs(layout.height - rowHeight) > 2) setRowHeight(layout.height)
        }}
        style={[styles.row, {transform: [{scale: zoom * resolveRowScale(rowHeight, height)}]}]}
      >
        {columns}
      </View>
    </View>
  ) : (
    <ScrollView
      ref={scroll}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode={keyboardDismissMode}
      contentContainerStyle={[
        styles.scrolled,
        frame.isTwoColumns ? styles.row : styles.stack,
        keyboardHeight > 0 && {paddingBottom: Math.max(18, 0.12 * keyboardHeight)},
      ]}
    >
      {columns}
    </ScrollView>
  )
  // With a remote the content goes in bare, without the top inset or the keyboard's avoiding view,
  // which fits the row that stays put while a keyboard is open.
  return (
    <View
      style={[
        styles.page,
        {backgroundColor: palette.pageBg, paddingLeft: insets.left, paddingRight: insets.right},
        !isTv && {paddingTop: insets.top},
      ]}
    >
      <View style={[styles.sheen, gradientStyle(paintLoginSheen(palette.pageBg))]} />
      {isTv ? (
        content
      ) : (
        <KeyboardAvoidingView {...keyboardAvoidingViewProps({style: styles.fill})}>
          {content}
        </KeyboardAvoidingView>
      )}
      {isHelpOpen && (
        <LoginHelpDialog
          look={look}
          palette={palette}
          borderColor={palette.cardBorder}
          maxWidth={500}
          onClose={() => setIsHelpOpen(false)}
        />
      )}
    </View>
  )
}

/** The same for every company: on a television the focus must be found at a glance. */
const remoteFocusLook = {
  box: {borderColor: '#60A5FA', backgroundColor: '#DBEAFE'},
  icon: '#2563EB',
  text: {color: '#0F172A'},
}

/**
 * The pointer's counterpart of remoteFocusLook, made from the company's colours and therefore a
 * function. It names no text colour, so the input keeps the palette's, and its glow has no
 * elevation.
 */
const getDeskFocusLook = ({inputFocusedBorder, accent}: ReturnType<typeof resolveLoginPalette>) => ({
  box: {
    borderColor: inputFocusedBorder,
    ...nativeShadowStyle({color: accent, opacity: 0.45, radius: 10, elevation: 0}),
  },
  icon: inputFocusedBorder,
})

/**
 * Focus draws the shadow closer and makes it denser: the offset goes from 4 to 2, the radius from
 * 8 to 5 and the opacity from 0.12 up to 0.18. A button that can't submit gets neither.
 */
function resolveSubmitGlow(color: string, isFocused: boolean) {
  return isFocused
    ? nativeShadowStyle({color, offsetY: 2, opacity: 0.18, radius: 5, elevation: 2})
    : nativeShadowStyle({color, offsetY: 4, opacity: 0.12, radius: 8, elevation: 1})
}

/**
 * The heading's side padding keeps the title clear of the help button. That button is 36 wide with
 * its padding and sits 10 from the edge, so it reaches 46 into the card, while the heading's text
 * starts at 68 (24 and 44), or 66 in the compact card. The padding is the same on both sides to
 * keep the title centred. Lower it and a long title can run under the button.
 */
const styles = StyleSheet.create({
  page: {flex: 1, width: '100%', overflow: 'hidden'},
  fill: {flex: 1},
  sheen: {position: 'absolute', inset: 0, pointerEvents: 'none'},
  fitted: {flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  scrolled: {flexGrow: 1, paddingHorizontal: 14, paddingVertical: 14},
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 36},
  stack: {alignItems: 'center', justifyContent: 'center', gap: 28},
  brand: {alignItems: 'center', justifyContent: 'space-evenly', gap: 22},
  stacked: {width: '100%'},
  narrow: {maxWidth: 560},
  helper: {
    width: '100%',
    maxWidth: 420,
    gap: 4,
    paddingHorizontal: 18,
    paddingVertical: 14,
    borderWidth: 1,
    borderRadius: 14,
  },
  helperTitle: {fontSize: 16, fontWeight: '800', textAlign: 'center'},
  helperText: {fontSize: 13, lineHeight: 18, textAlign: 'center'},
  card: {
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 20,
    borderWidth: 1,
    borderRadius: 20,
    overflow: 'hidden',
  },
  compactCard: {gap: 12, paddingHorizontal: 22, paddingVertical: 18},
  heading: {gap: 4, paddingHorizontal: 44},
  title: {fontSize: 24, lineHeight: 30, fontWeight: '800', textAlign: 'center'},
  compactTitle: {fontSize: 22, lineHeight: 27},
  subtitle: {fontSize: 14, lineHeight: 19, textAlign: 'center'},
  submit: {width: '100%', borderRadius: 14, paddingHorizontal: 0, paddingVertical: 0},
  submitFill: {
    width: '100%',
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 1,
  },
  submitOff: {backgroundColor: '#475569'},
  submitText: {fontSize: 16, fontWeight: '800'},
  corner: {position: 'absolute', top: 10, right: 10},
  helpButton: {alignItems: 'center', justifyContent: 'center', padding: 2, borderRadius: 999},
  help: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 1,
  },
  helpMark: {fontSize: 16, fontWeight: '800'},
})

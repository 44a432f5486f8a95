import {type ReactNode, type Ref, useEffect, useRef, useState} from 'react'
import {KeyboardAvoidingView, ScrollView, type ScrollViewProps, StyleSheet, Text, View} from 'react-native'
import {primeWebTvFocus} from '../../platform/tvFocus'
import {useLook} from '../../theme/lookContext'
import {pickReadableTextOn} from '../../theme/pickReadableTextOn'
import {resolveAppBackgroundColor, resolveTextColor} from '../../theme/themeColors'
import {useRemoteScroll} from '../../theme/useRemoteScroll'
import {Icon} from '../../ui/Icon'
import {
  keyboardAvoidingViewProps,
  keyboardDismissMode,
  subscribeKeyboardBottomInset,
} from '../../ui/keyboardInsets'
import {useI18n} from '../../ui/LanguageProvider'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {TvButton} from '../../ui/TvButton'
import {TvSettingsPanel} from './settingsLayout'
import {useMenuLook} from './useMenuLook'

type LauncherMenuPageProps = {
  title: string
  onBack: () => void
  /** For a page that lies over another. */
  closeLabel?: string
  /** Nothing in the body takes a remote's focus: its arrows scroll. */
  isTextOnly?: boolean
  /** Lies over the page. */
  renderOverlay?: (keyboardInset: number) => ReactNode
  children: ReactNode
}

/** The frame of the menu's pages: the way back, the title, and a body that keeps clear of the keyboard. */
export function LauncherMenuPage(props: LauncherMenuPageProps) {
  const {title, onBack, closeLabel, renderOverlay, children} = props
  const {t} = useI18n()
  const {scale, inset} = useMenuLook()
  const isRemote = useTvRemote()
  const look = useLook()
  const backgroundColor = resolveAppBackgroundColor(look)
  const color = pickReadableTextOn(backgroundColor, resolveTextColor(look))
  const [keyboardInset, setKeyboardInset] = useState(0)
  useEffect(() => subscribeKeyboardBottomInset(setKeyboardInset), [])

  const frame = useRef<View>(null)
  const body = useRef<ScrollView>(null)
  // What a press removes takes the remote's focus with it. Devices look for another control by themselves.
  useEffect(() => {
    if (!isRemote) return
    const timer = setTimeout(() => primeWebTvFocus(frame.current), 250)
    return () => clearTimeout(timer)
  })

  const Body = props.isTextOnly && isRemote ? TextScrollView : ScrollView
  const keyboardRoom = keyboardInset > 0 ? Math.round(keyboardInset + (isRemote ? 120 : 48)) : 0
  return (
    <KeyboardAvoidingView {...keyboardAvoidingViewProps({style: [styles.page, {backgroundColor}]})}>
      <View ref={frame} style={styles.page}>
        <View
          style={[
            styles.bar,
            {maxWidth: scale(WIDTH + 32), padding: scale(8)},
            // As wide as the page, so that the arrow down leads from it to the first button, wherever that stands.
            isRemote && styles.wideBar,
          ]}
        >
          <TvButton
            variant="row"
            accessibilityLabel={closeLabel ?? t('tv.pages.backHomeA11y')}
            hasTVPreferredFocus={isRemote}
            onPress={onBack}
            // What stands above the first control has none of its own that would bring it into view.
            onFocus={() => body.current?.scrollTo({y: 0})}
            style={{paddingHorizontal: scale(12), paddingVertical: scale(8), borderRadius: scale(12)}}
          >
            <View style={[styles.back, {gap: scale(8)}]}>
              <Icon name={closeLabel ? 'close' : 'arrow-back'} size={scale(20)} color={color} />
              <Text style={[styles.bold, {color, fontSize: scale(isRemote ? 18 : 16)}]}>
                {closeLabel ? 'Cerrar' : t('tv.pages.back')}
              </Text>
            </View>
          </TvButton>
        </View>
        <Body
          ref={body}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={keyboardDismissMode}
          contentContainerStyle={[
            styles.body,
            {paddingHorizontal: inset(16), paddingBottom: scale(32) + keyboardRoom},
          ]}
        >
          <View style={[styles.column, {maxWidth: scale(WIDTH)}]}>
            <Text
              role="heading"
              style={[styles.title, {color, fontSize: scale(26), marginBottom: scale(14)}]}
            >
              {title}
            </Text>
            <TvSettingsPanel>{children}</TvSettingsPanel>
          </View>
        </Body>
      </View>
      {renderOverlay?.(keyboardInset)}
    </KeyboardAvoidingView>
  )
}

const WIDTH = 1080

function TextScrollView(props: ScrollViewProps & {ref?: Ref<ScrollView>}) {
  return <ScrollView {...props} {...useRemoteScroll(120)} />
}

const styles = StyleSheet.create({
  page: {flex: 1, width: '100%'},
  bar: {width: '100%', alignSelf: 'center', alignItems: 'flex-start'},
  wideBar: {alignItems: 'stretch'},
  back: {width: '100%', flexDirection: 'row', alignItems: 'center'},
  bold: {fontWeight: '700'},
  body: {alignItems: 'center'},
  column: {width: '100%'},
  title: {fontWeight: '800'},
})

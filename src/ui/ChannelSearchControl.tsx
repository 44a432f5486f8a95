import {type ReactNode, useEffect, useRef, useState} from 'react'
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import {isBrowser} from '../platform/device'
import {requestTvFocus, setWebNextFocus} from '../platform/tvFocus'
import type {TvFocusTarget} from '../platform/tvFocus.types'
import {useLook} from '../theme/lookContext'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha, resolveTextColor, resolveVisibleAccent} from '../theme/themeColors'
import {FIELD_FOCUS_RING, TV_FOCUS_SEARCH_KEY_ACTIVE} from './focusRing'
import {Icon} from './Icon'
import {SearchKey} from './SearchKey'
import {SearchLetterGrid, type SetSearchQuery} from './SearchLetterGrid'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {shouldUseTvLetterGridSearch} from './tvModes'
import {useFocusedPress} from './useFocusedPress'

export type ChannelSearchControlProps = {
  channelSearchQuery?: string
  setChannelSearchQuery: SetSearchQuery
  styles?: {channelsSearchRow?: StyleProp<ViewStyle>; channelsSearchInput?: StyleProp<TextStyle>} | null
  isRadio?: boolean
  containerStyle?: StyleProp<ViewStyle>
  /** A button that unfolds into the field, or opens a search screen. */
  cinemaStyle?: boolean
  showFilterChip?: boolean
  onOpenSearchScreen?: () => void
  buttonLabel?: string
  nextFocusDown?: TvFocusTarget
  hasTVPreferredFocus?: boolean
}

const CINEMA_FIELD = 'rgba(15, 23, 42, 0.88)'

export function ChannelSearchControl({
  channelSearchQuery: query = '',
  setChannelSearchQuery: setQuery,
  styles: sheet,
  isRadio = false,
  containerStyle,
  cinemaStyle = false,
  showFilterChip = false,
  onOpenSearchScreen,
  buttonLabel,
  nextFocusDown,
  hasTVPreferredFocus = false,
}: ChannelSearchControlProps) {
  const look = useLook()
  const {scaled: scale} = useShell()
  const tvMode = useTvRemote()
  const input = useRef<TextInput>(null)
  const [isExpanded, setIsExpanded] = useState(!!query.trim())
  const [isInputFocused, setIsInputFocused] = useState(false)
  const [hasClosed, setHasClosed] = useState(false)
  const [seenQuery, setSeenQuery] = useState(query)
  if (seenQuery !== query) {
    setSeenQuery(query)
    if (query.trim() && !seenQuery.trim()) setIsExpanded(true)
  }

  // Every TV box has a window of 960; a television's browser has one of up to 1920 and needs more.
  const resize = (size: number) => (isBrowser && tvMode ? scale(size) : size)
  const pageText = resolveTextColor(look)
  const isOnField = cinemaStyle && isExpanded
  const text = isOnField ? pickReadableTextOn(CINEMA_FIELD, pageText) : pageText
  const primary = resolveVisibleAccent(look)
  const muted = colorWithAlpha(text, 0.45)
  const fieldLabel = isRadio ? 'Buscar emisora' : 'Buscar canal'
  const placeholder = isRadio
    ? 'Buscar emisora…'
    : cinemaStyle
      ? 'Buscar canal por nombre, categoría o número...'
      : 'Buscar canal…'

  const open = () => {
    if (typeof onOpenSearchScreen === 'function') return onOpenSearchScreen()
    setIsExpanded(true)
    focusSoon(() => input.current?.focus())
  }
  const close = () => {
    setQuery('')
    setIsExpanded(false)
    setIsInputFocused(false)
    setHasClosed(true)
    input.current?.blur()
  }

  if (shouldUseTvLetterGridSearch(tvMode) && !onOpenSearchScreen) {
    return (
      <SearchLetterGrid
        {...{query, setQuery, placeholder}}
        style={[sheet?.channelsSearchRow, containerStyle]}
      />
    )
  }
  if (cinemaStyle && !isExpanded) {
    return (
      <View style={[styles.buttonRow, containerStyle]}>
        <SearchButton
          {...{primary, nextFocusDown}}
          // The field that had the focus is gone.
          hasTVPreferredFocus={hasTVPreferredFocus || hasClosed}
          label={buttonLabel?.trim() || fieldLabel}
          onPress={open}
        >
          <View
            style={[styles.buttonIcon, {width: resize(28), height: resize(28), backgroundColor: primary}]}
          >
            <Icon name="search" size={resize(15)} color={pickReadableTextOn(primary, '#FFFFFF')} />
          </View>
          <Text style={[styles.buttonLabel, {color: text, fontSize: resize(14)}]}>
            {buttonLabel?.trim() || fieldLabel}
          </Text>
          {showFilterChip && <Text style={{color: muted, fontSize: resize(12)}}>· Filtrar</Text>}
        </SearchButton>
      </View>
    )
  }
  return (
    <View
      style={[
        styles.row,
        sheet?.channelsSearchRow,
        cinemaStyle && [styles.cinemaRow, {borderColor: colorWithAlpha(primary, 0.4)}],
        containerStyle,
      ]}
    >
      <Icon
        name="search"
        size={cinemaStyle ? Math.max(14, scale(18)) : Math.max(14, scale(16))}
        color={muted}
        style={styles.fieldIcon}
      />
      <TextInput
        ref={input}
        aria-label={fieldLabel}
        value={query}
        onChangeText={setQuery}
        placeholder={placeholder}
        placeholderTextColor={muted}
        autoCorrect={false}
        autoCapitalize="none"
        autoComplete="off"
        submitBehavior="submit"
        // Browsers know only the older name.
        blurOnSubmit={false}
        returnKeyType="search"
        showSoftInputOnFocus
        selectTextOnFocus={tvMode}
        clearButtonMode="while-editing"
        autoFocus={cinemaStyle}
        onFocus={() => {
          setIsInputFocused(true)
          setIsExpanded(true)
        }}
        onBlur={() => setIsInputFocused(false)}
        style={[
          styles.input,
          {color: text},
          sheet?.channelsSearchInput,
          {fontSize: scale(cinemaStyle ? 15 : 13), fontWeight: '600'},
          cinemaStyle && styles.cinemaInput,
          tvMode && isInputFocused && TV_FOCUS_SEARCH_KEY_ACTIVE,
        ]}
      />
      {cinemaStyle ? (
        <SearchKey
          label="Cerrar búsqueda"
          onPress={close}
          style={[styles.close, {width: resize(34), height: resize(34)}]}
        >
          <Icon name="close" size={resize(18)} color={text} />
        </SearchKey>
      ) : (
        showFilterChip && (
          <SearchKey
            label="Filtrar canales"
            onPress={open}
            style={[
              styles.chip,
              {backgroundColor: colorWithAlpha(primary, 0.18), borderColor: colorWithAlpha(primary, 0.35)},
            ]}
          >
            <Text style={[styles.chipText, {color: text, fontSize: resize(12)}]}>Filtrar</Text>
          </SearchKey>
        )
      )}
    </View>
  )
}

type SearchButtonProps = {
  label: string
  primary: string
  onPress: () => void
  hasTVPreferredFocus: boolean
  nextFocusDown?: TvFocusTarget
  children: ReactNode
}

function SearchButton({
  label,
  primary,
  onPress,
  hasTVPreferredFocus,
  nextFocusDown,
  children,
}: SearchButtonProps) {
  const tvRemote = useTvRemote()
  const button = useRef<View>(null)
  const [isFocused, setIsFocused] = useState(false)
  const [isHovered, setIsHovered] = useState(false)
  const {pressProps} = useFocusedPress(onPress, setIsFocused)

  useEffect(() => {
    if (isBrowser && hasTVPreferredFocus) requestTvFocus(button.current)
  }, [hasTVPreferredFocus])
  useEffect(() => setWebNextFocus(button.current, {nextFocusDown}), [nextFocusDown])

  return (
    <Pressable
      ref={button}
      role="button"
      aria-label={label}
      {...pressProps}
      onHoverIn={() => setIsHovered(true)}
      onHoverOut={() => setIsHovered(false)}
      {...(!isBrowser && {hasTVPreferredFocus, nextFocusDown})}
      style={({pressed}) => {
        const isActive = isFocused || isHovered || pressed
        return [
          styles.button,
          {
            borderColor: colorWithAlpha(primary, isActive ? 0.85 : 0.45),
            backgroundColor: colorWithAlpha(primary, isActive ? 0.38 : 0.2),
          },
          isActive && styles.lifted,
          (isFocused || pressed) && styles.dimmed,
          // The company's colour alone can't be told from the resting button across a room.
          tvRemote && isFocused && FIELD_FOCUS_RING,
        ]
      }}
    >
      {children}
    </Pressable>
  )
}

/** The field is drawn by the next frame; a keyboard on a slow device needs a little longer. */
function focusSoon(focus: () => void) {
  const focusSafely = () => {
    try {
      focus()
    } catch {}
  }
  if (typeof requestAnimationFrame === 'function') requestAnimationFrame(() => setTimeout(focusSafely, 30))
  else setTimeout(focusSafely, 40)
}

const styles = StyleSheet.create({
  buttonRow: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 44,
    paddingLeft: 8,
    paddingRight: 18,
    borderRadius: 999,
    borderWidth: 1.5,
  },
  lifted: {transform: [{translateY: -2}]},
  dimmed: {opacity: 0.92},
  buttonIcon: {alignItems: 'center', justifyContent: 'center', borderRadius: 999},
  buttonLabel: {fontWeight: '800'},
  row: {flexDirection: 'row', alignItems: 'center'},
  cinemaRow: {
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: 14,
    borderWidth: 1,
    backgroundColor: CINEMA_FIELD,
  },
  fieldIcon: {marginRight: 8},
  input: {flex: 1, minWidth: 0},
  cinemaInput: {minHeight: 40},
  close: {
    marginLeft: 8,
    borderRadius: 999,
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  chip: {marginLeft: 8, paddingHorizontal: 12, paddingVertical: 6, borderRadius: 999, borderWidth: 1},
  chipText: {fontWeight: '700'},
})

import {type Ref, useState} from 'react'
import {StyleSheet, Text, TextInput, type TextStyle, View} from 'react-native'
import {FIELD_FOCUS_RING} from './focusRing'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvButton} from './TvButton'
import {rowTrap} from './useRowTrap'

export const searchGridColors = {text: '#f4f7fb', mutedText: 'rgba(244,247,251,0.62)', accent: '#38bdf8'}

export type SearchGridFieldTexts = {
  field: string
  placeholder: string
  clear: string
  /** A word in place of the cross. */
  clearWord?: string
  /** Makes the field's icon a button that leads into it. */
  focusField?: string
  /** At its end while it is empty. */
  hint?: string
}

type SearchGridFieldProps = {
  ref: Ref<TextInput>
  texts: SearchGridFieldTexts
  query: string
  onSearch: (typed: string) => void
  onOpen: () => void
  onLeave: () => void
  /** For arrows and the tab key. */
  isReachable: boolean
}

export function SearchGridField({ref, texts, query, onSearch, ...field}: SearchGridFieldProps) {
  const shell = useShell()
  const tvRemote = useTvRemote()
  const [isTyping, setIsTyping] = useState(false)
  const {text, mutedText} = searchGridColors
  const icon = <Icon name="search" size={18} color={mutedText} />
  return (
    <View
      {...rowTrap}
      style={[
        styles.row,
        (isTyping || query.trim() !== '') && styles.activeRow,
        tvRemote && isTyping && FIELD_FOCUS_RING,
      ]}
    >
      {texts.focusField ? (
        <TvButton
          variant="row"
          accessibilityLabel={texts.focusField}
          onPress={field.onOpen}
          style={styles.icon}
        >
          {icon}
        </TvButton>
      ) : (
        icon
      )}
      <TextInput
        ref={ref}
        aria-label={texts.field}
        value={query}
        onChangeText={onSearch}
        onFocus={() => setIsTyping(true)}
        onBlur={() => {
          setIsTyping(false)
          field.onLeave()
        }}
        placeholder={texts.placeholder}
        placeholderTextColor={mutedText}
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="search"
        // A phone's keyboard makes way for what was found; a remote would lose its place.
        submitBehavior={shell.tier === 'mobile' ? 'blurAndSubmit' : 'submit'}
        blurOnSubmit={shell.tier === 'mobile'}
        showSoftInputOnFocus
        {...(!field.isReachable && {tabIndex: -1, focusable: false})}
        style={[styles.input, {fontSize: fitTv(15, shell)}]}
      />
      {query !== '' && (
        <TvButton
          variant="row"
          accessibilityLabel={texts.clear}
          onPress={() => {
            onSearch('')
            field.onOpen()
          }}
          style={[styles.clear, !!texts.clearWord && styles.clearWord]}
        >
          {texts.clearWord ? (
            <Text style={[styles.word, {fontSize: fitTv(13, shell)}]}>{texts.clearWord}</Text>
          ) : (
            <Icon name="close" size={18} color={text} />
          )}
        </TvButton>
      )}
      {query === '' && !!texts.hint && shell.width >= 480 && (
        <Text style={[styles.hint, {fontSize: fitTv(10, shell)}]}>{texts.hint}</Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: 'rgba(56, 189, 248, 0.4)',
    backgroundColor: 'rgba(255, 255, 255, 0.05)',
  },
  activeRow: {borderColor: searchGridColors.accent},
  icon: {width: 32, height: 32, marginLeft: -8, alignItems: 'center', justifyContent: 'center'},
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    color: searchGridColors.text,
    // The row's border shows the focus.
    ...({outlineStyle: 'none'} as unknown as TextStyle),
  },
  clear: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18},
  clearWord: {width: 'auto', paddingHorizontal: 12, backgroundColor: 'rgba(255, 255, 255, 0.1)'},
  word: {color: searchGridColors.text, fontWeight: '700'},
  hint: {
    color: searchGridColors.mutedText,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
})

/*
 * Lets the viewer choose between Spanish and English, either as a pill with two chips or, in the
 * "settings" variant, as two large cards. Neither form keeps the choice: both read `language` from
 * the provider and call `setLanguage`, so several toggles on a screen agree. To assistive
 * technology each form is a radio group with one checked radio.
 */
import {useState} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {useI18n} from './LanguageProvider'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'

type LanguageToggleProps = {
  style?: StyleProp<ViewStyle>
  compact?: boolean
  /** "settings" draws two cards with flags. */
  variant?: 'light' | 'dark' | 'settings'
}

/**
 * The codes are what `setLanguage` takes and `language` holds. `as const` keeps the labels as
 * literal keys, which the typed `t` asks for. Each `hint` is a language's name for itself and is
 * not translated, so a reader can find it whatever language is on.
 */
const languages = [
  {code: 'es', label: 'common.spanish', flag: '🇪🇸', hint: 'Español'},
  {code: 'en', label: 'common.english', flag: '🇺🇸', hint: 'English'},
] as const

export function LanguageToggle({style, compact = false, variant = 'light'}: LanguageToggleProps) {
  // Called before the branch on `variant`, since hooks must run in the same order at each draw.
  const {language, setLanguage, t} = useI18n()
  const isDark = variant === 'dark'

  // The cards take neither `compact` nor the light and dark colours; from the props only `style`
  // reaches this form.
  if (variant === 'settings') {
    return (
      <View role="radiogroup" aria-label={t('common.language')} style={[styles.cards, style]}>
        {languages.map(choice => (
          <LanguageCard key={choice.code} {...choice} />
        ))}
      </View>
    )
  }

  // A compact chip shows just "ES" or "EN", but its label for screen readers stays the full
  // translated name.
  return (
    <View
      role="radiogroup"
      aria-label={t('common.language')}
      style={[styles.track, isDark ? styles.darkTrack : styles.lightTrack, style]}
    >
      {languages.map(({code, label}) => {
        // With `language` at "es", the first chip is checked and gets the raised background, and
        // the second stays muted. A chip dims under a press only when it is not the selected one.
        const isSelected = code === language
        const chip = isDark ? styles.darkChip : styles.lightChip
        // Comes last in the text's style list, so for the selected chip it replaces the muted
        // colour set just before it.
        const text = isDark ? styles.darkText : styles.lightText
        return (
          <Pressable
            key={code}
            role="radio"
            aria-checked={isSelected}
            aria-label={t(label)}
            onPress={() => setLanguage(code)}
            style={({pressed}) => [
              styles.chip,
              compact && styles.compactChip,
              isSelected && chip,
              pressed && !isSelected && {opacity: 0.85},
            ]}
          >
            <Text
              style={[
                styles.text,
                compact && styles.compactText,
                isDark ? styles.mutedDarkText : styles.mutedLightText,
                isSelected && text,
              ]}
            >
              {compact ? code.toUpperCase() : t(label)}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * A component of its own because each card tracks its own focus, and a hook cannot be called
 * inside the loop over the languages.
 */
function LanguageCard({code, label, flag, hint}: (typeof languages)[number]) {
  const {language, setLanguage, t} = useI18n()
  const shell = useShell()
  // Apart from `isSelected`: moving the focus onto a card only outlines it, and the language
  // changes on a press.
  const [isFocused, setIsFocused] = useState(false)
  const isSelected = code === language
  // Later styles win, so a card that is both selected and focused keeps the lighter background of
  // the first and takes the full white border of the second.
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      aria-label={t(label)}
      onPress={() => setLanguage(code)}
      onFocus={() => setIsFocused(true)}
      onBlur={() => setIsFocused(false)}
      style={({pressed}) => [
        styles.card,
        // From a column at the right, the arrow down would pass by short cards at the left.
        shell.isTVLike && {maxWidth: '100%'},
        isSelected && styles.selectedCard,
        isFocused && styles.focusedCard,
        pressed && !isSelected && {opacity: 0.9},
      ]}
    >
      <Text style={styles.flag}>{flag}</Text>
      <Text style={[styles.cardLabel, {fontSize: fitTv(16, shell)}, isSelected && styles.selectedCardLabel]}>
        {t(label)}
      </Text>
      <Text style={[styles.hint, {fontSize: fitTv(12, shell)}]}>{hint}</Text>
      {isSelected && (
        <View style={styles.check}>
          <Text allowFontScaling={false} style={styles.checkMark}>
            ✓
          </Text>
        </View>
      )}
    </Pressable>
  )
}

/**
 * The check mark is placed absolutely in the card's corner, so the texts do not shift when the
 * selection moves. Font sizes of the card label and the hint are missing here because they depend
 * on the shell and are set where the card is drawn.
 */
const styles = StyleSheet.create({
  track: {flexDirection: 'row', alignSelf: 'flex-start', gap: 2, padding: 3, borderRadius: 999},
  lightTrack: {backgroundColor: '#e2e8f0'},
  darkTrack: {
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.14)',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  chip: {minHeight: 36, justifyContent: 'center', paddingHorizontal: 16, borderRadius: 999},
  compactChip: {minHeight: 28, paddingHorizontal: 10},
  lightChip: {backgroundColor: '#fff', boxShadow: '0px 1px 3px rgba(15, 23, 42, 0.16)'},
  darkChip: {backgroundColor: 'rgba(255, 255, 255, 0.14)'},
  text: {fontSize: 13, fontWeight: '700'},
  compactText: {fontSize: 11, letterSpacing: 0.4},
  mutedLightText: {color: '#64748b'},
  mutedDarkText: {color: '#94a3b8'},
  lightText: {color: '#0f172a'},
  darkText: {color: '#EAF2FF'},

  cards: {flexDirection: 'row', gap: 12},
  card: {
    flex: 1,
    maxWidth: 260,
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 20,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.12)',
    backgroundColor: '#080808',
  },
  selectedCard: {borderColor: 'rgba(255, 255, 255, 0.5)', backgroundColor: '#141414'},
  focusedCard: {borderColor: '#FFFFFF', outlineWidth: 2, outlineColor: '#FFFFFF', outlineStyle: 'solid'},
  flag: {fontSize: 34, lineHeight: 42},
  cardLabel: {color: '#94a3b8', fontWeight: '700'},
  selectedCardLabel: {color: '#f1f5f9'},
  hint: {color: '#64748b'},
  check: {
    position: 'absolute',
    top: 10,
    right: 10,
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    backgroundColor: '#f1f5f9',
  },
  checkMark: {color: '#0a0a0a', fontSize: 13, fontWeight: '800'},
})

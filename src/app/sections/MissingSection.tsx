/*
 * Shows a centered notice with the section's translated title in place of the section. Colors come
 * from the current look and font sizes from the shell's metrics, so they are set at render, while
 * the fixed layout stays in the style sheet.
 */
import {StyleSheet, Text, View} from 'react-native'
import {useLook} from '../../theme/lookContext'
import {resolveAppBackgroundColor, resolveTextColor} from '../../theme/themeColors'
import {useI18n} from '../../ui/LanguageProvider'
import {useShell} from '../../ui/shellContext'
import type {SectionProps} from '../clientState.types'

/**
 * Goes from a home section to the translation key of its title, not to the title itself. A section
 * that can end up here needs an entry, or `t` gets undefined.
 */
const names: Record<string, string> = {
  movie: 'tv.home.movies',
  series: 'tv.home.series',
  settings: 'tv.menu.settings',
  screens: 'tv.menu.screens',
  notifications: 'tv.menu.notifications',
}

/** Stands where a section isn't part of this build. */
export function MissingSection({sections}: SectionProps) {
  const {t} = useI18n()
  const {metrics} = useShell()
  const look = useLook()
  const color = resolveTextColor(look)
  return (
    <View style={[sheet.page, {backgroundColor: resolveAppBackgroundColor(look)}]}>
      <Text role="heading" style={[sheet.title, {color, fontSize: metrics.fontTitle}]}>
        {t(names[sections.homeSection])}
      </Text>
      <Text style={[sheet.text, {color, fontSize: metrics.fontBody}]}>
        Esta sección no está incluida en esta versión de la aplicación.
      </Text>
    </View>
  )
}

const sheet = StyleSheet.create({
  page: {flex: 1, width: '100%', alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24},
  title: {fontWeight: '800'},
  text: {opacity: 0.72, textAlign: 'center'},
})

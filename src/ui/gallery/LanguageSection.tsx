/*
 * Sets the language toggle side by side in its variants, on the dark page and on light paper,
 * above a few translated lines. Heading and lines come from `t`, so a change of language shows in
 * them directly.
 */
import {Text, View} from 'react-native'
import {useI18n} from '../LanguageProvider'
import {LanguageToggle} from '../LanguageToggle'
import {galleryStyles} from './galleryStyles'

/**
 * `as const` keeps the exact keys as types instead of plain strings. Each text is given the same
 * `appName` and `count` below.
 */
const examples = ['tv.home.welcome', 'tv.screens.minutesAgo', 'tv.settings.profileScreensAvailable'] as const

export function LanguageSection() {
  const {t} = useI18n()
  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>{t('common.language')}</Text>
      <LanguageToggle variant="settings" />
      <View style={galleryStyles.line}>
        <LanguageToggle variant="dark" />
        <LanguageToggle variant="dark" compact />
        <View style={[galleryStyles.paper, galleryStyles.line, {padding: 12}]}>
          <LanguageToggle />
          <LanguageToggle compact />
        </View>
      </View>
      {examples.map(key => (
        <Text key={key} style={galleryStyles.tileText}>
          {t(key, {appName: 'Tovix', count: 5})}
        </Text>
      ))}
    </View>
  )
}

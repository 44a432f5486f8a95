import {type ComponentType, Suspense} from 'react'
import {StyleSheet, View} from 'react-native'
import {type HomeSection, isModuleSection} from '../home/homeSection'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor} from '../theme/themeColors'
import {lazyScreen} from '../ui/lazyScreen'
import type {SectionProps} from './clientState.types'

const LiveSection = lazyScreen(async () => (await import('./sections/playerSections')).LiveSection)
const MovieSection = lazyScreen(async () => (await import('./sections/playerSections')).MovieSection)
const SeriesSection = lazyScreen(async () => (await import('./sections/playerSections')).SeriesSection)
const SettingsSection = lazyScreen(async () => (await import('./sections/menuSections')).SettingsSection)
const ScreensSection = lazyScreen(async () => (await import('./sections/menuSections')).ScreensSection)
const NotificationsSection = lazyScreen(
  async () => (await import('./sections/menuSections')).NotificationsSection,
)

/** A section joins with a file in `sections/` and its line here. */
const screens: Record<Exclude<HomeSection, ''>, ComponentType<SectionProps>> = {
  live: LiveSection,
  radio: LiveSection,
  movie: MovieSection,
  series: SeriesSection,
  settings: SettingsSection,
  screens: ScreensSection,
  notifications: NotificationsSection,
}

/** So that the first press on a section waits for no network. */
export async function fetchSectionsAhead() {
  for (const Screen of new Set(Object.values(screens))) {
    if ('fetchAhead' in Screen) await (Screen as typeof LiveSection).fetchAhead()
  }
}

/** The open section's screen; nothing on the launcher. */
export function OpenSection(props: SectionProps) {
  const {homeSection, isModuleMounted} = props.sections
  const backgroundColor = resolveAppBackgroundColor(useLook())
  if (!homeSection) return null

  const blank = <View style={[styles.fill, {backgroundColor}]} />
  if (isModuleSection(homeSection) && !isModuleMounted) return blank
  const Screen = screens[homeSection]
  return (
    <Suspense fallback={blank}>
      <Screen key={homeSection} {...props} />
    </Suspense>
  )
}

const styles = StyleSheet.create({fill: {flex: 1, width: '100%'}})

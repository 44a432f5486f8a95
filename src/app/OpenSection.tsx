import {type ComponentType, Suspense} from 'react'
import {StyleSheet, View} from 'react-native'
import {type HomeSection, isModuleSection} from '../home/homeSection'
import {useLook} from '../theme/lookContext'
import {resolveAppBackgroundColor} from '../theme/themeColors'
import type {SectionProps} from './clientState.types'
import {
  LiveSection,
  MovieSection,
  NotificationsSection,
  ScreensSection,
  SeriesSection,
  SettingsSection,
} from './lazySections'

/** A section joins with a file in `sections/`, its line in `lazySections` and its line here. */
const screens: Record<Exclude<HomeSection, ''>, ComponentType<SectionProps>> = {
  live: LiveSection,
  radio: LiveSection,
  movie: MovieSection,
  series: SeriesSection,
  settings: SettingsSection,
  screens: ScreensSection,
  notifications: NotificationsSection,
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

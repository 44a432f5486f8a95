import {lazyScreen} from '../ui/lazyScreen'

export const LiveSection = lazyScreen(async () => (await import('./sections/playerSections')).LiveSection)
export const MovieSection = lazyScreen(async () => (await import('./sections/playerSections')).MovieSection)
export const SeriesSection = lazyScreen(async () => (await import('./sections/playerSections')).SeriesSection)
export const GlobalSearch = lazyScreen(async () => (await import('./sections/playerSections')).GlobalSearch)
export const SettingsSection = lazyScreen(
  async () => (await import('./sections/menuSections')).SettingsSection,
)
export const ScreensSection = lazyScreen(async () => (await import('./sections/menuSections')).ScreensSection)
export const NotificationsSection = lazyScreen(
  async () => (await import('./sections/menuSections')).NotificationsSection,
)

/** So that the first press on a section waits for no network. */
export async function fetchSectionsAhead() {
  const screens = [LiveSection, MovieSection, SeriesSection, GlobalSearch]
  for (const Screen of [...screens, SettingsSection, ScreensSection, NotificationsSection]) {
    await Screen.fetchAhead()
  }
}

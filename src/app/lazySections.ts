import {fetchAccessFormsAhead} from '../access/CompanyAccessGate'
import {readPageAddress, reloadPage} from '../platform/pageAddress'
import {lazyScreen, loadPatiently} from '../ui/lazyScreen'

const sections: {fetchAhead: () => Promise<void>}[] = []

const lazySection: typeof lazyScreen = load => {
  const Section = lazyScreen(load)
  sections.push(Section)
  return Section
}

export const LiveSection = lazySection(async () => (await import('./sections/playerSections')).LiveSection)
export const MovieSection = lazySection(async () => (await import('./sections/playerSections')).MovieSection)
export const SeriesSection = lazySection(
  async () => (await import('./sections/playerSections')).SeriesSection,
)
export const GlobalSearch = lazySection(async () => (await import('./sections/playerSections')).GlobalSearch)
export const SettingsSection = lazySection(
  async () => (await import('./sections/menuSections')).SettingsSection,
)
export const ScreensSection = lazySection(
  async () => (await import('./sections/menuSections')).ScreensSection,
)
export const NotificationsSection = lazySection(
  async () => (await import('./sections/menuSections')).NotificationsSection,
)

export async function fetchPersonalHome() {
  try {
    return await loadPatiently(() => import('./sections/menuSections'))
  } catch (error) {
    // The page may be of an older version than the server's files.
    const page = readPageAddress()
    if (page && (await fetch(page.pathname + page.search, {cache: 'no-store'})).ok) reloadPage()
    throw error
  }
}

/**
 * So that the first press on a section waits for no network. Nor does the login of whoever signs out days later: the
 * server may have only a newer version's files by then.
 */
export async function fetchSectionsAhead() {
  for (const Section of sections) await Section.fetchAhead()
  await fetchAccessFormsAhead()
}

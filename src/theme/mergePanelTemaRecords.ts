import type {HomeTheme} from './homeTheme'
import {readTime} from './readTime'
import {NO_SPLASH_FIELDS} from './splashTheme'

/** Fields that an older backend answers blank although they were saved. */
const restoredFields = [
  'playerColor',
  'channelsPanelColor',
  'logoUrl',
  'primaryColor',
  'secondaryColor',
  'backgroundColor',
  'textColor',
  'splashThemeJson',
  'playerUiJson',
] as const

/** The copy's decoded blocks would bring back what the server's JSON texts no longer hold. */
const decodedFields = ['playerUi', 'splashTheme', 'launcherModules', ...Object.keys(NO_SPLASH_FIELDS)]

/**
 * The server's theme over the copy that the panel kept of its last save. A null from the server was cleared, and so
 * was every blank field of a record that is newer than the copy.
 */
export function mergePanelTemaRecords(
  server: HomeTheme | null | undefined,
  stored: HomeTheme | null | undefined,
): HomeTheme | null {
  if (!server || !stored) return server ?? stored ?? null
  const look = Object.fromEntries(Object.entries(stored).filter(([name]) => !decodedFields.includes(name)))
  const merged: HomeTheme = {...look, ...server}
  if (readTime(server.updatedAt) > readTime(stored.updatedAt)) return merged
  for (const name of restoredFields) {
    if (server[name] !== null && !server[name]?.trim() && stored[name]?.trim()) merged[name] = stored[name]
  }
  return merged
}

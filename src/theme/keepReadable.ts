import type {CatalogChannel} from './catalogTypes'
import {channelsPanelColumns, lookColumns} from './lookColumns'
import {isRecord} from './readValue'

const isText = (value: unknown) => typeof value === 'string'
const isNumeric = (value: unknown) => typeof value === 'number' || isText(value)

/** Switches are only asked whether they are false. */
const columnTests = {String: isText, Int: isNumeric, Boolean: () => true}

/** What screens take at its word; blocks have readers of their own. */
const fieldTests: Record<string, (value: unknown) => boolean> = {
  ...Object.fromEntries(
    Object.entries({...lookColumns, ...channelsPanelColumns})
      .filter(([name]) => !name.endsWith('Json'))
      .map(([name, type]) => [name, columnTests[type]]),
  ),
  channelsList: Array.isArray,
  channelsCatalog: Array.isArray,
  epgPrograms: Array.isArray,
  iptvPlaylistUrl: isText,
  epgUrl: isText,
  splashBackgroundColor: isText,
  splashSpinnerColor: isText,
  splashTextColor: isText,
  splashText: isText,
  splashLogoUrl: isText,
  splashLogoSize: isNumeric,
}

/** A stored theme without the fields that hold something else than they should: those count as absent. */
export function keepReadableTheme<Theme extends object>(theme: Theme | null): Theme | null {
  if (!theme) return null
  const isReadable = ([name, value]: [string, unknown]) =>
    value === null || !Object.hasOwn(fieldTests, name) || fieldTests[name](value)
  return Object.fromEntries(Object.entries(theme).filter(isReadable)) as Theme
}

/** The very same list when all can be read. */
export function keepReadableEntries(entries: unknown): CatalogChannel[] {
  if (!Array.isArray(entries)) return []
  return entries.every(isReadableEntry) ? entries : entries.filter(isReadableEntry)
}

const isTextOrAbsent = (value: unknown) => value === undefined || value === null || isText(value)

function isReadableEntry(entry: unknown): entry is CatalogChannel {
  if (!isRecord(entry) || !isText(entry.name)) return false
  const {streamUrl, url, streamType, groupTitle, tvgId} = entry
  return [streamUrl, url, streamType, groupTitle, tvgId].every(isTextOrAbsent)
}

import type {CatalogChannel} from '../theme/catalogTypes'
import {canonicalStreamKey, channelStreamKey} from './channelStreamKey'
import {extractSeriesBaseTitle} from './extractSeriesBaseTitle'
import {redactUrlCredentials} from './redactUrlCredentials'

export type MatchEntry = (entry: CatalogChannel) => boolean

/** Finds streams in whatever form of their addresses, and all episodes of the series that some are named of. */
export function matchKnownEntries(
  streamKeys: readonly string[],
  episodeNames: readonly string[],
): MatchEntry | undefined {
  const keys = new Set(streamKeys.filter(Boolean).map(toComparedKey))
  const fileNames = new Set([...keys].map(readFileName))
  const titles = [...new Set(episodeNames.filter(Boolean).map(extractSeriesBaseTitle))]
  if (keys.size + titles.length === 0) return undefined
  // The cheap questions first: a television needs seconds for the others, asked of 50,000 entries.
  return entry => {
    const key = channelStreamKey(entry)
    if (fileNames.has(readFileName(key)) && keys.has(toComparedKey(key))) return true
    const {name} = entry
    return titles.some(title => name?.startsWith(title) && extractSeriesBaseTitle(name) === title)
  }
}

/** An account's new password changes the address of each stream. */
const toComparedKey = (key: string) => redactUrlCredentials(canonicalStreamKey(key))

/** The same in every form of an address. */
function readFileName(key: string): string {
  const [path] = key.split(/[?#]/, 1)
  const end = path.endsWith('/') ? -1 : path.length
  return path.slice(path.lastIndexOf('/', path.length - 2) + 1, end).split('.', 1)[0]
}

import {bigStore} from '../platform/bigStore'
import {cacheFiles} from '../platform/cacheFiles'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {keepReadableEntries} from '../theme/keepReadable'
import {isRecord} from '../theme/readValue'
import {cacheUrlMatches, djb2HashLower, toPlaylistKey} from './personalPlaylistRecord'
import {
  forgetM3uSummary,
  type PersonalPlaylistSummary,
  readM3uSummaryCache,
  summarizePersonalM3uChannels,
  writeM3uSummaryCache,
} from './personalPlaylistSummary'
import {redactUrlCredentials} from './redactUrlCredentials'

const listsByKey = new Map<string, CatalogChannel[]>()
/** Those that a former version cut short, or that nobody could read yet: their providers may have more. */
const unsureLists = new WeakSet<CatalogChannel[]>()
const toRecordName = (url: string) => `tovix_m3u_parsed_v8_${djb2HashLower(url)}`
const toFileName = (url: string) => `${toRecordName(url)}.json`

/** The entries of a list as last parsed; null when there are none. */
export async function readM3uParsedCache(url: string): Promise<CatalogChannel[] | null> {
  const key = toPlaylistKey(url)
  if (!key) return null
  const known = listsByKey.get(key)
  if (known) return known
  const channels = (await readFileRecord(url)) ?? (await readStoreRecord(url))
  if (channels) listsByKey.set(key, channels)
  return channels
}

/** True once for each of them. */
export const needsReadingAnew = (channels: CatalogChannel[]) => unsureLists.delete(channels)

export const readAnewNextTime = (channels: CatalogChannel[]) => unsureLists.add(channels)

async function readFileRecord(url: string): Promise<CatalogChannel[] | null> {
  try {
    const text = await cacheFiles?.read(toFileName(url))
    if (!text) return null
    await giveLoopTurn()
    const channels = readChannels(url, JSON.parse(text))
    await giveLoopTurn()
    return channels
  } catch {
    return null
  }
}

async function readStoreRecord(url: string): Promise<CatalogChannel[] | null> {
  try {
    return readChannels(url, await bigStore.get(toRecordName(url)))
  } catch {
    return null
  }
}

function readChannels(url: string, record: unknown): CatalogChannel[] | null {
  if (!isRecord(record) || !cacheUrlMatches(url, record.url)) return null
  const channels = keepReadableEntries(record.channels)
  if (record.isSure !== true) unsureLists.add(channels)
  return channels.length > 0 ? channels : null
}

export async function writeM3uParsedCache(
  url: string,
  channels: CatalogChannel[],
  isSure = true,
): Promise<void> {
  if (!toPlaylistKey(url) || channels.length === 0) return
  listsByKey.set(toPlaylistKey(url), channels)
  writeM3uSummaryCache(url, summarizePersonalM3uChannels(channels))

  const record = {v: 2, url: redactUrlCredentials(url), at: Date.now(), isSure, channels}
  if (await writeFileRecord(url, record)) return
  try {
    await bigStore.set(toRecordName(url), record)
  } catch {}
}

async function writeFileRecord(url: string, record: unknown): Promise<boolean> {
  if (!cacheFiles) return false
  try {
    await giveLoopTurn()
    const text = JSON.stringify(record)
    await giveLoopTurn()
    await cacheFiles.write(toFileName(url), text)
    return true
  } catch {
    return false
  }
}

/** Forgets all that was kept of a list. */
export async function invalidatePersonalM3uParseCache(url: string): Promise<void> {
  listsByKey.delete(toPlaylistKey(url))
  forgetM3uSummary(url)
  await Promise.allSettled([cacheFiles?.remove(toFileName(url)), bigStore.remove(toRecordName(url))])
}

export async function getPersonalPlaylistPreviewForUrl(url: string): Promise<PersonalPlaylistSummary | null> {
  const known = readM3uSummaryCache(url)
  if (known) return known
  const channels = await readM3uParsedCache(url)
  if (!channels) return null
  const summary = summarizePersonalM3uChannels(channels)
  writeM3uSummaryCache(url, summary)
  return summary
}

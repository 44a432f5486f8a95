import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {channelStreamKey} from './channelStreamKey'
import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {detectPlaylistStreamKind} from './inferContentCategory'
import {CHANNELS_LIST_LIMIT, listChannelNames} from './listChannelNames'
import {PlaylistFetchError} from './PlaylistFetchError'
import {parsePersonalPlaylistCatalogAsync} from './parsePersonalPlaylistCatalogAsync'
import {balancePersonalCatalogByKind} from './personalM3uQuotas'
import {readM3uParsedCache, writeM3uParsedCache} from './personalPlaylistCache'
import {getStoredPersonalM3uUrls, resolvePersonalM3uChannelLimit} from './personalPlaylistUrls'

export type PersonalPlaylistMergeResult = {
  theme: HomeTheme
  /** Entries of all lists, before equal stream URLs were merged. */
  personalCount: number
  /** Only after a merge: whether the limit cut something off. */
  truncated?: boolean
  /** "empty" when the lists gave no entry though nothing failed, otherwise a text for the user. */
  error: string | null
  /** What failed is not to be asked for again soon. */
  needsPause?: boolean
}

type MergeOptions = {
  /** Downloads every list again, as a viewer who reloads the catalog expects; the old one stays if that fails. */
  refresh?: boolean
}

const ENTRIES_BETWEEN_TURNS = 400

let inFlight: {key: string; merge: Promise<PersonalPlaylistMergeResult>} | null = null

/** Lays the viewer's own lists over the theme's catalog. Never rejects. */
export async function mergePersonalM3uIntoTheme(
  theme: HomeTheme,
  {refresh = false}: MergeOptions = {},
): Promise<PersonalPlaylistMergeResult> {
  const limit = resolvePersonalM3uChannelLimit()
  const urls = await getStoredPersonalM3uUrls()
  if (urls.length === 0) return {theme, personalCount: 0, error: null}

  const key = `${urls.map(url => url.toLowerCase()).join('|')}::${limit}${refresh ? '::refresh' : ''}`
  if (inFlight?.key === key) return inFlight.merge
  const merge = mergeLists(theme, urls, limit, refresh).finally(() => {
    if (inFlight?.merge === merge) inFlight = null
  })
  inFlight = {key, merge}
  return merge
}

async function mergeLists(
  theme: HomeTheme,
  urls: string[],
  limit: number,
  refresh: boolean,
): Promise<PersonalPlaylistMergeResult> {
  try {
    const {entries, failures} = await collectLists(urls, limit, refresh)
    if (entries.length === 0) {
      const error = failures.length > 0 ? readMessage(failures[0]) || 'unavailable' : 'empty'
      const needsPause = failures.some(failure => failure instanceof PlaylistFetchError && failure.needsPause)
      return {theme, personalCount: 0, error, needsPause}
    }
    await giveLoopTurn()
    const channelsCatalog = await mergeEntries(theme.channelsCatalog, entries)
    return {
      theme: {...theme, channelsCatalog, channelsList: listNames(channelsCatalog, theme.channelsList)},
      personalCount: entries.length,
      truncated: entries.length >= limit,
      error: null,
    }
  } catch (error) {
    const isAborted = error instanceof Error && error.name === 'AbortError'
    const text = isAborted ? 'Tiempo de espera agotado al descargar la lista.' : readMessage(error)
    return {theme, personalCount: 0, error: text || 'No se pudo descargar la lista.'}
  }
}

const readMessage = (error: unknown) => (error instanceof Error ? error.message : String(error ?? '')).trim()

async function collectLists(urls: string[], limit: number, refresh: boolean) {
  const entries: CatalogChannel[] = []
  const failures: unknown[] = []
  for (const url of urls) {
    const room = limit - entries.length
    if (room <= 0) break
    const cached = await readM3uParsedCache(url)
    let list = refresh ? null : cached
    if (!list) {
      try {
        list = await downloadList(url, limit)
      } catch (error) {
        failures.push(error)
      }
    }
    if (!list?.length) list = cached ?? []
    await giveLoopTurn()
    for (const entry of balancePersonalCatalogByKind(list, room)) entries.push(entry)
    await giveLoopTurn()
  }
  return {entries, failures}
}

/** Keeps the list whole, not cut to the room that other lists left: they may be gone tomorrow. */
async function downloadList(url: string, limit: number): Promise<CatalogChannel[]> {
  const text = await fetchPlaylistTextFromUrl(url)
  await giveLoopTurn()
  const list = await parsePersonalPlaylistCatalogAsync(text, {limit, playlistSourceUrl: url, chunkSize: 140})
  if (list.length > 0) await writeM3uParsedCache(url, list)
  return list
}

/** By stream URL; a later entry takes the place of an earlier one, so personal ones that of the company's. */
async function mergeEntries(
  catalog: CatalogChannel[] | null | undefined,
  personal: CatalogChannel[],
): Promise<CatalogChannel[]> {
  const entriesByUrl = new Map<string, CatalogChannel>()
  let count = 0
  for (const [list, isPersonal] of [
    [Array.isArray(catalog) ? catalog : [], false],
    [personal, true],
  ] as const) {
    for (const entry of list) {
      if (++count % ENTRIES_BETWEEN_TURNS === 0) await giveLoopTurn()
      const key = channelStreamKey(entry)
      if (!key) continue
      const needsKind = isPersonal && !entry.streamType?.trim()
      entriesByUrl.set(key, needsKind ? {...entry, streamType: detectPlaylistStreamKind(entry)} : entry)
    }
  }
  await giveLoopTurn()
  return [...entriesByUrl.values()]
}

/** Screens read the names of a long catalog from its entries. */
function listNames(catalog: CatalogChannel[], themeNames: string[] | null | undefined): string[] {
  if (catalog.length > CHANNELS_LIST_LIMIT) return []
  const names = listChannelNames(catalog)
  return names.length > 0 ? names : (themeNames ?? [])
}

import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {HomeTheme} from '../theme/homeTheme'
import {UNREAD_MARK} from './buildSyntheticM3uFromDirectStreamUrl'
import {channelStreamKey} from './channelStreamKey'
import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {detectPlaylistStreamKind} from './inferContentCategory'
import {joinPersonalLists} from './joinPersonalLists'
import {CHANNELS_LIST_LIMIT, listChannelNames} from './listChannelNames'
import type {MatchEntry} from './matchKnownEntries'
import {PlaylistFetchError} from './PlaylistFetchError'
import type {PersonalM3uOptions} from './parsePersonalM3uCatalog'
import {parsePersonalPlaylistCatalogAsync} from './parsePersonalPlaylistCatalogAsync'
import {
  needsReadingAnew,
  readAnewNextTime,
  readM3uParsedCache,
  writeM3uParsedCache,
} from './personalPlaylistCache'
import {
  isNoticeInstead,
  type ReadPlaylist,
  type ReplacedList,
  replaceFormerPlaylists,
} from './personalPlaylistChanges'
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
  /** Of some list nothing could be had yet, though others may show. */
  isIncomplete?: boolean
  /** Lists that came at last, in place of their accounts' former ones, which are asked first. */
  replaced?: Promise<ReplacedList[]>
}

type MergeOptions = {
  /** Downloads every list again, as a viewer who reloads the catalog expects; the old one stays if that fails. */
  refresh?: boolean
  /** Finds what the viewer has seen or chosen by now: it stays, however little room there is. */
  findKnown?: () => MatchEntry | undefined
}

const ENTRIES_BETWEEN_TURNS = 400

let inFlight: {key: string; merge: Promise<PersonalPlaylistMergeResult>} | null = null

/** Lays the viewer's own lists over the theme's catalog. Never rejects. */
export async function mergePersonalM3uIntoTheme(
  theme: HomeTheme,
  options: MergeOptions = {},
): Promise<PersonalPlaylistMergeResult> {
  const {refresh = false} = options
  const limit = resolvePersonalM3uChannelLimit()
  const urls = await getStoredPersonalM3uUrls()
  if (urls.length === 0) return {theme, personalCount: 0, error: null}

  const key = `${urls.join('|')}::${limit}${refresh ? '::refresh' : ''}`
  if (inFlight?.key === key) return inFlight.merge
  const merge = mergeLists(theme, urls, limit, options).finally(() => {
    if (inFlight?.merge === merge) inFlight = null
  })
  inFlight = {key, merge}
  return merge
}

async function mergeLists(
  theme: HomeTheme,
  urls: string[],
  limit: number,
  options: MergeOptions,
): Promise<PersonalPlaylistMergeResult> {
  try {
    const {lists, failures, isIncomplete, newcomers} = await collectLists(urls, limit, options)
    const replaced = replaceFormerPlaylists(newcomers)
    const entries = await joinPersonalLists(lists, limit, options.findKnown?.())
    const needsPause = failures.some(failure => failure instanceof PlaylistFetchError && failure.needsPause)
    if (entries.length === 0) {
      const error = failures.length > 0 ? readMessage(failures[0]) || 'unavailable' : 'empty'
      return {theme, personalCount: 0, error, needsPause}
    }
    await giveLoopTurn()
    const channelsCatalog = await mergeEntries(theme.channelsCatalog, entries)
    return {
      theme: {...theme, channelsCatalog, channelsList: listNames(channelsCatalog, theme.channelsList)},
      personalCount: entries.length,
      truncated: entries.length >= limit,
      error: null,
      ...{needsPause, isIncomplete, replaced},
    }
  } catch (error) {
    const isAborted = error instanceof Error && error.name === 'AbortError'
    const text = isAborted ? 'Tiempo de espera agotado al descargar la lista.' : readMessage(error)
    return {theme, personalCount: 0, error: text || 'No se pudo descargar la lista.'}
  }
}

const readMessage = (error: unknown) => (error instanceof Error ? error.message : String(error ?? '')).trim()

async function collectLists(urls: string[], limit: number, {refresh, findKnown}: MergeOptions) {
  const lists: CatalogChannel[][] = []
  const failures: unknown[] = []
  const newcomers: ReadPlaylist[] = []
  let isIncomplete = false
  for (const url of urls) {
    const cached = await readM3uParsedCache(url)
    let list = cached
    if (!cached || refresh || needsReadingAnew(cached)) {
      try {
        list = await downloadList(url, cached, {limit, refresh, isKnown: findKnown?.()})
        if (!cached && list.length > 0) newcomers.push({url, entries: list})
      } catch (error) {
        failures.push(error)
        if (!cached) isIncomplete = true
      }
    }
    lists.push(list?.length ? list : (cached ?? []))
    await giveLoopTurn()
  }
  return {lists, failures, isIncomplete, newcomers}
}

/** Keeps the list whole, not cut to the room that other lists left: they may be gone tomorrow. */
async function downloadList(
  url: string,
  cached: CatalogChannel[] | null,
  {refresh, ...options}: PersonalM3uOptions & Pick<MergeOptions, 'refresh'>,
): Promise<CatalogChannel[]> {
  const text = await fetchPlaylistTextFromUrl(url)
  const isRead = !text.endsWith(UNREAD_MARK)
  if (cached && !isRead) return cached
  await giveLoopTurn()
  const list = await parsePersonalPlaylistCatalogAsync(text, {
    ...options,
    playlistSourceUrl: url,
    chunkSize: 140,
  })
  // The viewer may have taken it away meanwhile: its streams' addresses carry the provider's password.
  const isStored = (await getStoredPersonalM3uUrls()).includes(url)
  if (list.length === 0 || !isStored) return list
  if (!cached || !isNoticeInstead(url, cached, list)) await writeM3uParsedCache(url, list, isRead)
  else {
    // The account has run out: its list may be back the next time. At a start it is marked so already.
    if (refresh) await writeM3uParsedCache(url, cached, false)
    readAnewNextTime(cached)
  }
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

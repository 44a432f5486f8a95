import {readStreamUrl} from '../catalog/channelStreamKey'
import {readSeriesTitle} from '../catalog/entryFacts'
import {pickFirstHttpUrl} from '../catalog/entryPictures'
import {extractSeriesBaseTitle} from '../catalog/extractSeriesBaseTitle'
import {foldWord} from '../config/foldText'
import {keyValueStore} from '../platform/keyValueStore'
import type {CatalogChannel} from '../theme/catalogTypes'
import {asText, isRecord} from '../theme/readValue'
import {claimViewerRecord, keepViewerRecord} from './viewerRecord'
import {writeNow, writeSoon} from './writeBehind'

/** One unfinished title. */
export type ContinueWatchingItem = {
  /** The entry's stream URL as it stands in the catalog. */
  streamKey: string
  kind: 'movie' | 'series'
  name: string
  coverUrl: string
  positionMillis: number
  durationMillis: number
  progressRatio: number
  updatedAt: number
  /** An episode that the catalog has had: without it there, the company took it out. */
  wasListed?: boolean
}

type MatchedContinueWatchingItem = ContinueWatchingItem & {channel: CatalogChannel}

const BASE_KEY = 'tovix_continue_watching_v1'
const MOST_ITEMS = 20
const FINISHED_RATIO = 0.92

let storageKey = BASE_KEY
let items: ContinueWatchingItem[] | undefined
/** The titles that this tab recorded or took away since it last wrote the list. */
const changedKeys = new Set<string>()
let shownItems: ContinueWatchingItem[] = []
const listeners = new Set<() => void>()

/** The list as screens draw it: a new one only when it looks different. */
export const shownContinueWatching = {
  get: () => shownItems,
  subscribe: (listener: () => void) => {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  },
}

/** From here on the list is this viewer's. */
export function openContinueWatching(viewer: string): void {
  writeNow()
  storageKey = claimViewerRecord(BASE_KEY, viewer)
  items = undefined
  changedKeys.clear()
  show(loadContinueWatching())
}

export function loadContinueWatching(): ContinueWatchingItem[] {
  items ??= parseContinueWatching(keyValueStore.get(storageKey))
  return items
}

/** The list with what other tabs have written since: only the titles that this one changed stay as it has them. */
export function rereadContinueWatching(): ContinueWatchingItem[] {
  const known = loadContinueWatching()
  const text = keyValueStore.get(storageKey)
  // A browser may keep nothing at all.
  if (text === null) return known
  const isOwn = ({streamKey}: ContinueWatchingItem) => changedKeys.has(streamKey)
  const others = parseContinueWatching(text).filter(item => !isOwn(item))
  items = newestFirst([...known.filter(isOwn), ...others])
  show(items)
  return items
}

export function saveContinueWatchingList(list: ContinueWatchingItem[]): ContinueWatchingItem[] {
  const known = loadContinueWatching()
  for (const item of [...known, ...list]) {
    if (!known.includes(item) || !list.includes(item)) changedKeys.add(item.streamKey)
  }
  items = newestFirst(
    list.filter(item => item.streamKey && (item.kind === 'movie' || item.kind === 'series')),
  )
  writeSoon(storageKey, () => {
    if (keepViewerRecord(storageKey, {v: 1, items: rereadContinueWatching()})) changedKeys.clear()
  })
  show(items)
  return items
}

/** Records how far a title was watched. A finished one leaves the list, one barely begun changes nothing. */
export function upsertContinueWatching(progress: {
  channel: CatalogChannel | string | null | undefined
  kind: string
  positionMillis: number
  durationMillis: number
}): ContinueWatchingItem[] {
  const list = loadContinueWatching()
  const {channel} = progress
  const streamKey = readStreamKey(channel)
  const kind = readKind(progress.kind)
  if (!streamKey || !kind) return list

  const positionMillis = toMillis(progress.positionMillis)
  const durationMillis = toMillis(progress.durationMillis)
  const progressRatio = toRatio(positionMillis, durationMillis)
  const others = list.filter(item => item.streamKey !== streamKey)
  const wasListed = list.find(item => item.streamKey === streamKey)?.wasListed
  if (progressRatio >= FINISHED_RATIO) return saveContinueWatchingList(others)
  if (positionMillis < 25_000 && progressRatio < 0.02) return list

  const entry: Partial<CatalogChannel> = isRecord(channel) ? channel : {}
  const name = entry.name?.trim() || 'Contenido'
  const coverUrl = pickFirstHttpUrl(entry)
  // A clock that starts wrong must not put it behind the older ones, where it would be cut off.
  const updatedAt = Math.max(Date.now(), (list[0]?.updatedAt ?? 0) + 1)
  const place = {positionMillis, durationMillis, progressRatio, updatedAt}
  return saveContinueWatchingList([{streamKey, kind, name, coverUrl, ...place, wasListed}, ...others])
}

/** Keeps in mind which of the matched episodes the catalog has. */
export function rememberListedEpisodes(matched: ContinueWatchingItem[]): void {
  const listedKeys = new Set(matched.filter(item => item.wasListed).map(item => item.streamKey))
  const isNews = (item: ContinueWatchingItem) => !item.wasListed && listedKeys.has(item.streamKey)
  if (!loadContinueWatching().some(isNews)) return
  // Another tab may have gone on with it.
  const list = rereadContinueWatching()
  saveContinueWatchingList(list.map(item => (isNews(item) ? {...item, wasListed: true} : item)))
}

/** The items that can still be played, with their entries. */
export function matchContinueWatchingToCatalog(
  list: ContinueWatchingItem[],
  catalog: CatalogChannel[] | null | undefined,
): MatchedContinueWatchingItem[] {
  const wanted = new Set(list.map(item => item.streamKey))
  const entries = new Map<string, CatalogChannel>()
  for (const entry of wanted.size > 0 ? (catalog ?? []) : []) {
    const streamKey = readStreamKey(entry)
    if (wanted.has(streamKey) && !entries.has(streamKey)) entries.set(streamKey, entry)
    if (entries.size === wanted.size) break
  }
  return list.flatMap(item => {
    const listed = entries.get(item.streamKey)
    const channel = listed ?? findUnlistedEpisode(item, catalog)
    if (!channel) return []
    const name = channel.name?.trim() || item.name
    const coverUrl = pickFirstHttpUrl(channel) || pickFirstHttpUrl(item)
    return [
      {...item, channel, name, coverUrl, wasListed: item.kind === 'series' && listed ? true : undefined},
    ]
  })
}

/**
 * The backend may know more episodes of a series than the catalog lists. One is still there as long as the catalog has
 * its series from the same place: another provider's or account's address would play nothing.
 */
function findUnlistedEpisode(
  {kind, name, streamKey, wasListed}: ContinueWatchingItem,
  catalog: CatalogChannel[] | null | undefined,
): CatalogChannel | undefined {
  if (kind !== 'series' || wasListed) return undefined
  const place = streamKey.slice(0, streamKey.lastIndexOf('/') + 1)
  const title = extractSeriesBaseTitle(name)
  const listed = catalog?.find(
    // In this order: of most entries only the name's beginning is read.
    entry =>
      entry.name?.startsWith(title) &&
      readStreamKey(entry).startsWith(place) &&
      readSeriesTitle(entry) === title,
  )
  return listed && {...listed, name, streamUrl: streamKey, playbackTransport: undefined}
}

export function readStreamKey(channel: CatalogChannel | string | null | undefined): string {
  return (typeof channel === 'string' ? channel : readStreamUrl(channel)).trim()
}

export function parseContinueWatching(text: string | null): ContinueWatchingItem[] {
  const stored = parseJson(text)
  const elements = Array.isArray(stored) ? stored : isRecord(stored) ? stored.items : []
  if (!Array.isArray(elements)) return []
  const parsed = elements.filter(isRecord).flatMap(element => {
    const streamKey = asText(element.streamKey || element.streamUrl || element.url).trim()
    const kind = readKind(element.kind)
    if (!streamKey || !kind) return []
    const positionMillis = toMillis(element.positionMillis)
    const durationMillis = toMillis(element.durationMillis)
    return [
      {
        streamKey,
        kind,
        name: String(element.name ?? '').trim() || 'Contenido',
        coverUrl: String(element.coverUrl ?? '').trim(),
        positionMillis,
        durationMillis,
        progressRatio:
          durationMillis > 0
            ? toRatio(positionMillis, durationMillis)
            : toRatio(toMillis(element.progressRatio), 1),
        updatedAt: Number(element.updatedAt) || Date.now(),
        wasListed: element.wasListed === true || undefined,
      },
    ]
  })
  return newestFirst(parsed)
}

/** A film's every second would draw the screens anew; 8 seconds are no visible step. */
function show(list: ContinueWatchingItem[]) {
  if (describe(list) === describe(shownItems)) return
  shownItems = list
  for (const listener of listeners) listener()
}

function describe(list: ContinueWatchingItem[]) {
  return list
    .map(item => `${item.streamKey}:${Math.floor(item.positionMillis / 8000)}:${item.wasListed}`)
    .join('|')
}

function newestFirst(list: ContinueWatchingItem[]) {
  return [...list].sort((one, other) => (other.updatedAt || 0) - (one.updatedAt || 0)).slice(0, MOST_ITEMS)
}

function readKind(kind: unknown): ContinueWatchingItem['kind'] | null {
  const word = foldWord(kind)
  return word === 'movie' || word === 'series' ? word : null
}

function toMillis(value: unknown) {
  return Math.max(0, Number(value) || 0)
}

function toRatio(position: number, duration: number) {
  return duration > 0 ? Math.min(1, position / duration) : 0
}

function parseJson(text: string | null): unknown {
  try {
    return JSON.parse(text || 'null')
  } catch {
    return null
  }
}

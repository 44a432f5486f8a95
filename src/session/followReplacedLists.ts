import {canonicalStreamKey} from '../catalog/channelStreamKey'
import {readCanonicalStreamKey} from '../catalog/entryFacts'
import {type MatchEntry, matchKnownEntries} from '../catalog/matchKnownEntries'
import {readM3uParsedCache} from '../catalog/personalPlaylistCache'
import type {ReplacedList} from '../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../catalog/personalPlaylistUrls'
import {redactUrlCredentials} from '../catalog/redactUrlCredentials'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import {prepareCatalogChannelForCache} from '../playback/prepareCatalogForLocalCache'
import type {CatalogChannel} from '../theme/catalogTypes'
import {readStreamKey, rereadContinueWatching, saveContinueWatchingList} from './continueWatching'
import {readFavorites, saveFavorites} from './favoriteChannels'
import {loadTvPlaybackResume, saveTvPlaybackResume} from './playbackResume'

/** The client without a company knows its viewer by no name. */
export const OWN_LISTS_VIEWER = ''

const ENTRIES_BETWEEN_TURNS = 400

/**
 * What was seen and chosen of an account goes on after it got a new password: its streams have other addresses. What its
 * list no longer has is forgotten, or the former password would stay on the device.
 */
export async function followReplacedLists(replaced: ReplacedList[]): Promise<void> {
  for (const list of replaced) {
    const moved = await findMovedStreams(list)
    if (moved.size > 0) changeKnownStreams(key => moved.get(canonicalStreamKey(key)) ?? key)
    await forgetLostStreams(list.former)
  }
}

/** Each stream that was seen or chosen gets the address that the function answers; an empty one forgets it. */
function changeKnownStreams(change: (streamKey: string) => string): void {
  const seen = new Set([''])
  saveContinueWatchingList(
    rereadContinueWatching().flatMap(item => {
      const streamKey = change(item.streamKey)
      // Of a film that was begun from both lists the newest place counts.
      if (seen.has(streamKey)) return []
      seen.add(streamKey)
      return streamKey === item.streamKey ? item : {...item, streamKey}
    }),
  )
  saveFavorites(new Set([...readFavorites()].map(key => change(key).toLowerCase()).filter(Boolean)))
  const resume = loadTvPlaybackResume(OWN_LISTS_VIEWER)
  if (!resume) return
  const {movieKey, seriesKey} = resume
  const keys = {movieKey: movieKey && change(movieKey), seriesKey: seriesKey && change(seriesKey)}
  saveTvPlaybackResume(OWN_LISTS_VIEWER, {...resume, ...keys})
}

function listKnownKeys(): string[] {
  const {movieKey = '', seriesKey = ''} = loadTvPlaybackResume(OWN_LISTS_VIEWER) ?? {}
  const watched = rereadContinueWatching().map(item => item.streamKey)
  return [movieKey, seriesKey, ...watched, ...readFavorites()].filter(Boolean)
}

/**
 * Finds what the viewer of own lists has seen or chosen. Series come whole: who has seen an episode wants the next one.
 * The catalog on screen tells which series the last one was of, when that was seen to its end.
 */
export function findKnownEntries(shown: readonly CatalogChannel[] = []): MatchEntry | undefined {
  const {seriesKey} = loadTvPlaybackResume(OWN_LISTS_VIEWER) ?? {}
  const last = seriesKey && shown.find(entry => readStreamKey(entry) === seriesKey)
  const begun = rereadContinueWatching().filter(({kind}) => kind === 'series')
  return matchKnownEntries(
    listKnownKeys(),
    [...begun, ...(last ? [last] : [])].map(({name}) => name),
  )
}

/** New addresses of the streams that the viewer has seen or chosen, by the canonical keys of the former ones. */
async function findMovedStreams({former, entries}: ReplacedList): Promise<Map<string, string>> {
  const formerKeys = new Map<string, string>()
  const lasting = await pickKnownKeys(entries)
  for (const key of await pickKnownKeys(former)) {
    // Without what may be a password two folders' films look the same.
    formerKeys.set(lasting.has(key) ? key : redactUrlCredentials(key), key)
  }

  const moved = new Map<string, string>()
  if (formerKeys.size === 0) return moved
  for (const [index, entry] of entries.entries()) {
    const streamKey = readCanonicalStreamKey(entry)
    const key = formerKeys.get(streamKey) ?? formerKeys.get(redactUrlCredentials(streamKey))
    if (key) moved.set(key, readStreamKey(prepareCatalogChannelForCache(entry)))
    if (index % ENTRIES_BETWEEN_TURNS === 0) await giveLoopTurn()
  }
  return moved
}

/** Takes away what was seen and chosen of former lists and stands in none of the viewer's any more. */
export async function forgetLostStreams(former: CatalogChannel[]): Promise<void> {
  const lost = await pickKnownKeys(former)
  if (lost.size === 0) return
  for (const url of await getStoredPersonalM3uUrls()) {
    for (const key of await pickKnownKeys((await readM3uParsedCache(url)) ?? [])) lost.delete(key)
  }
  changeKnownStreams(streamKey => (lost.has(canonicalStreamKey(streamKey)) ? '' : streamKey))
}

async function pickKnownKeys(entries: CatalogChannel[]): Promise<Set<string>> {
  const known = new Set(listKnownKeys().map(canonicalStreamKey))
  const found = new Set<string>()
  for (const [index, entry] of entries.entries()) {
    if (index % ENTRIES_BETWEEN_TURNS === 0) await giveLoopTurn()
    const key = readCanonicalStreamKey(entry)
    if (known.has(key)) found.add(key)
  }
  return found
}

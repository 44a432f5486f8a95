import {canonicalStreamKey} from '../catalog/channelStreamKey'
import {readCanonicalStreamKey} from '../catalog/entryFacts'
import type {ReplacedList} from '../catalog/personalPlaylistChanges'
import {redactUrlCredentials} from '../catalog/redactUrlCredentials'
import {giveLoopTurn} from '../platform/giveLoopTurn'
import {prepareCatalogChannelForCache} from '../playback/prepareCatalogForLocalCache'
import {readStreamKey, rereadContinueWatching, saveContinueWatchingList} from './continueWatching'
import {readFavorites, saveFavorites} from './favoriteChannels'
import {loadTvPlaybackResume, saveTvPlaybackResume} from './playbackResume'

/** The client without a company knows its viewer by no name. */
export const OWN_LISTS_VIEWER = ''

const ENTRIES_BETWEEN_TURNS = 400

/** What was seen and chosen of an account goes on after it got a new password: its streams have other addresses. */
export async function followReplacedLists(replaced: ReplacedList[]): Promise<void> {
  for (const list of replaced) {
    const moved = await findMovedStreams(list)
    if (moved.size === 0) continue
    const move = (streamKey: string) => moved.get(canonicalStreamKey(streamKey)) ?? streamKey
    saveContinueWatchingList(
      rereadContinueWatching().map(item => {
        const streamKey = move(item.streamKey)
        return streamKey === item.streamKey ? item : {...item, streamKey}
      }),
    )
    const resume = loadTvPlaybackResume(OWN_LISTS_VIEWER)
    if (resume) {
      const {movieKey, seriesKey} = resume
      const keys = {movieKey: move(movieKey), seriesKey: move(seriesKey)}
      saveTvPlaybackResume(OWN_LISTS_VIEWER, {...resume, ...keys})
    }
    saveFavorites(new Set([...readFavorites()].map(key => move(key).toLowerCase())))
  }
}

/** Canonical keys of all that the viewer of own lists has seen or chosen. */
export function listKnownStreams(): Set<string> {
  const {movieKey = '', seriesKey = ''} = loadTvPlaybackResume(OWN_LISTS_VIEWER) ?? {}
  const watched = rereadContinueWatching().map(item => item.streamKey)
  return new Set(
    [movieKey, seriesKey, ...watched, ...readFavorites()].filter(Boolean).map(canonicalStreamKey),
  )
}

/** New addresses of the streams that the viewer has seen or chosen, by the canonical keys of the former ones. */
async function findMovedStreams({former, entries}: ReplacedList): Promise<Map<string, string>> {
  const known = listKnownStreams()
  const formerKeys = new Map<string, string>()
  for (const entry of former) {
    const key = readCanonicalStreamKey(entry)
    if (known.has(key)) formerKeys.set(redactUrlCredentials(key), key)
  }

  const moved = new Map<string, string>()
  if (formerKeys.size === 0) return moved
  for (const [index, entry] of entries.entries()) {
    const key = formerKeys.get(redactUrlCredentials(readCanonicalStreamKey(entry)))
    if (key) moved.set(key, readStreamKey(prepareCatalogChannelForCache(entry)))
    if (index % ENTRIES_BETWEEN_TURNS === 0) await giveLoopTurn()
  }
  return moved
}

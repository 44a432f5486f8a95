import {canonicalStreamKey, readStreamUrl} from '../../catalog/channelStreamKey'
import {readM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {removePersonalPlaylists} from '../../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {giveLoopTurn} from '../../platform/giveLoopTurn'
import {rereadContinueWatching, saveContinueWatchingList} from '../../session/continueWatching'
import {readFavorites, saveFavorites} from '../../session/favoriteChannels'
import {OWN_LISTS_VIEWER} from '../../session/followReplacedLists'
import {loadTvPlaybackResume, saveTvPlaybackResume} from '../../session/playbackResume'

/**
 * Takes lists away, and with them what was seen and chosen of them alone: their streams' addresses carry the provider's
 * password.
 */
export async function forgetPersonalPlaylists(urls: string[]): Promise<void> {
  const streamKeys = await listStreamKeys(urls)
  await removePersonalPlaylists(urls)
  const keptUrls = await getStoredPersonalM3uUrls()
  for (const key of await listStreamKeys(keptUrls)) streamKeys.delete(key)

  const isForgotten = (key: string) => streamKeys.has(canonicalStreamKey(key))
  const hasMore = keptUrls.length > 0
  saveContinueWatchingList(
    rereadContinueWatching().filter(({streamKey}) => hasMore && !isForgotten(streamKey)),
  )
  saveFavorites(new Set([...readFavorites()].filter(key => !isForgotten(key))))
  const resume = loadTvPlaybackResume(OWN_LISTS_VIEWER)
  if (!resume) return
  const keep = (key: string) => (hasMore && !isForgotten(key) ? key : '')
  const {movieKey, seriesKey} = resume
  saveTvPlaybackResume(OWN_LISTS_VIEWER, {...resume, movieKey: keep(movieKey), seriesKey: keep(seriesKey)})
}

async function listStreamKeys(urls: string[]): Promise<Set<string>> {
  const keys = new Set<string>()
  for (const url of urls) {
    for (const entry of (await readM3uParsedCache(url)) ?? [])
      keys.add(canonicalStreamKey(readStreamUrl(entry)))
    await giveLoopTurn()
  }
  return keys
}

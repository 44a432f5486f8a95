import {readM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {removePersonalPlaylists} from '../../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {saveContinueWatchingList} from '../../session/continueWatching'
import {forgetLostStreams, OWN_LISTS_VIEWER} from '../../session/followReplacedLists'
import {loadTvPlaybackResume, saveTvPlaybackResume} from '../../session/playbackResume'

/**
 * Takes lists away, and with them what was seen and chosen of them alone: their streams' addresses carry the provider's
 * password.
 */
export async function forgetPersonalPlaylists(urls: string[]): Promise<void> {
  const lists = []
  for (const url of urls) lists.push((await readM3uParsedCache(url)) ?? [])
  await removePersonalPlaylists(urls)
  await forgetLostStreams(lists.flat())
  if ((await getStoredPersonalM3uUrls()).length > 0) return
  saveContinueWatchingList([])
  const resume = loadTvPlaybackResume(OWN_LISTS_VIEWER)
  if (resume) saveTvPlaybackResume(OWN_LISTS_VIEWER, {...resume, movieKey: '', seriesKey: ''})
}

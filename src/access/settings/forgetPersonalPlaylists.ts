import {readM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {removePersonalPlaylists} from '../../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {readStreamKey, rereadContinueWatching, saveContinueWatchingList} from '../../session/continueWatching'
import {loadTvPlaybackResume, saveTvPlaybackResume} from '../../session/playbackResume'

/** The client without a company knows its viewer by no name. */
const VIEWER = ''

/** Takes lists away, and with them what was seen of them: their films' addresses carry the provider's password. */
export async function forgetPersonalPlaylists(urls: string[]): Promise<void> {
  const streams = new Set<string>()
  for (const url of urls) {
    for (const entry of (await readM3uParsedCache(url)) ?? []) streams.add(readStreamKey(entry))
  }
  await removePersonalPlaylists(urls)
  const hasMore = (await getStoredPersonalM3uUrls()).length > 0
  saveContinueWatchingList(rereadContinueWatching().filter(item => hasMore && !streams.has(item.streamKey)))
  const resume = loadTvPlaybackResume(VIEWER)
  if (resume) saveTvPlaybackResume(VIEWER, {...resume, movieKey: '', seriesKey: ''})
}

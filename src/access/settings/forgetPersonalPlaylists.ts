import {readPlaylistAccount} from '../../catalog/personalPlaylistAccount'
import {readM3uParsedCache} from '../../catalog/personalPlaylistCache'
import {haveSameTitles, removePersonalPlaylists} from '../../catalog/personalPlaylistChanges'
import {getStoredPersonalM3uUrls} from '../../catalog/personalPlaylistUrls'
import {saveContinueWatchingList} from '../../session/continueWatching'
import {followReplacedLists, OWN_LISTS_VIEWER} from '../../session/followReplacedLists'
import {loadTvPlaybackResume, saveTvPlaybackResume} from '../../session/playbackResume'

/**
 * Takes lists away, and with them what was seen and chosen of them alone: their streams' addresses carry the provider's
 * password. It goes on where the same account's other list stays: its former password's is taken away by hand, too.
 */
export async function forgetPersonalPlaylists(urls: string[]): Promise<void> {
  const removed = await readAccounts(urls)
  await removePersonalPlaylists(urls)
  const kept = await readAccounts(await getStoredPersonalM3uUrls())
  for (const {account, entries: former} of removed) {
    const heirs = kept.filter(
      list => account && list.account?.name === account.name && haveSameTitles(list.entries, former),
    )
    // With the same password all stays where it is.
    const heir = heirs.find(list => list.account?.password === account?.password) ?? heirs.at(-1)
    await followReplacedLists([{former, entries: heir?.entries ?? []}])
  }
  if (kept.length > 0) return
  saveContinueWatchingList([])
  const resume = loadTvPlaybackResume(OWN_LISTS_VIEWER)
  if (resume) saveTvPlaybackResume(OWN_LISTS_VIEWER, {...resume, movieKey: '', seriesKey: ''})
}

async function readAccounts(urls: string[]) {
  const lists = []
  for (const url of urls) {
    const entries = (await readM3uParsedCache(url)) ?? []
    lists.push({account: readPlaylistAccount(url, entries), entries})
  }
  return lists
}

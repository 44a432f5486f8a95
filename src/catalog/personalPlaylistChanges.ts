import type {CatalogChannel} from '../theme/catalogTypes'
import {isSameStream} from './channelStreamKey'
import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {PlaylistFetchError} from './PlaylistFetchError'
import {
  parsePersonalPlaylistCatalogAsync,
  primePersonalM3uCacheFromText,
} from './parsePersonalPlaylistCatalogAsync'
import {readPlaylistAccount} from './personalPlaylistAccount'
import {
  getPersonalPlaylistPreviewForUrl,
  invalidatePersonalM3uParseCache,
  readM3uParsedCache,
} from './personalPlaylistCache'
import {toPlaylistKey} from './personalPlaylistRecord'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from './personalPlaylistUrls'
import {isDirectPlayableStreamUrl} from './streamUrls'

/** The entries of a list that came in another one's place, and of that one: its account has a new password. */
export type ReplacedList = {former: CatalogChannel[]; entries: CatalogChannel[]}

export type PersonalPlaylistSave =
  /** Nothing was downloaded again. */
  | {status: 'known'; entryCount: number}
  | {status: 'saved'; truncated: boolean; isStream: boolean; replaced: ReplacedList[]}
  /** Nobody answered; the list itself may be fine. */
  | {status: 'unchecked'}
  /** The device has no room for it. */
  | {status: 'unstored'}

const INCOMPLETE_URL =
  'La URL está incompleta: debe empezar con http:// o https:// (ej. http://servidor:8080/get.php?username=USUARIO&password=CLAVE&type=m3u_plus&output=hls).'
const NO_CHANNELS =
  'La lista se descargó pero no hay canales reconocibles (faltan entradas M3U #EXTINF + URL, pistas XSPF <track>, o las rutas no se pueden resolver). Compruebe la URL o pruebe type=m3u_plus sin output=hls.'

/** Reads the viewer's list and keeps it with its address. Throws a text for the viewer. */
export async function savePersonalPlaylist(url: string): Promise<PersonalPlaylistSave> {
  if (!/^https?:\/\//i.test(url)) throw new Error(INCOMPLETE_URL)
  const isStored = (await getStoredPersonalM3uUrls()).includes(url)
  const known = isStored ? await getPersonalPlaylistPreviewForUrl(url) : null
  // What bears a stream's name is read again: it may be a list after all.
  if (known && known.sampleCount > (isDirectPlayableStreamUrl(url) ? 1 : 0)) {
    return {status: 'known', entryCount: known.sampleCount}
  }

  let text: string
  try {
    text = await fetchPlaylistTextFromUrl(url)
  } catch (failure) {
    if (!(failure instanceof PlaylistFetchError && failure.isNetwork)) throw failure
    return {status: (await storeUrl(url)) ? 'unchecked' : 'unstored'}
  }
  const [first] = await parsePersonalPlaylistCatalogAsync(text, {limit: 1, playlistSourceUrl: url})
  if (!first) throw new Error(NO_CHANNELS)
  // The same address in other letters has the same cache.
  const former = isStored ? null : await readM3uParsedCache(url)
  if (!(await storeUrl(url))) return {status: 'unstored'}
  const isStream = isDirectPlayableStreamUrl(url) && isSameStream(first.streamUrl, url)
  const {truncated, channels} = await primePersonalM3uCacheFromText(url, text, isStream)
  const replaced = await replaceFormerPlaylist(url, channels)
  if (former) replaced.push({former, entries: channels})
  return {status: 'saved', truncated, isStream, replaced}
}

/**
 * An address that differs in letter case alone takes the old one's place: its password was corrected. Answers false
 * when the store refuses it.
 */
async function storeUrl(url: string): Promise<boolean> {
  const urls = await getStoredPersonalM3uUrls()
  const former = urls.find(known => toPlaylistKey(known) === toPlaylistKey(url))
  // Both have the same caches.
  if (former && former !== url) await invalidatePersonalM3uParseCache(former)
  return setStoredPersonalM3uUrls(
    former ? urls.map(known => (known === former ? url : known)) : [...urls, url],
  ).then(
    () => true,
    () => false,
  )
}

/** A list that was read takes the place of the one that the same account had with another password. */
export async function replaceFormerPlaylist(url: string, entries: CatalogChannel[]): Promise<ReplacedList[]> {
  const account = readPlaylistAccount(url, entries)
  if (!account) return []
  const urls = await getStoredPersonalM3uUrls()
  const formers: {url: string; list: string; entries: CatalogChannel[]}[] = []
  // A list that was added later has the newer password.
  for (const known of urls.slice(0, Math.max(0, urls.indexOf(url)))) {
    const knownEntries = (await readM3uParsedCache(known)) ?? []
    const other = readPlaylistAccount(known, knownEntries)
    if (other?.name !== account.name || other.password === account.password) continue
    if (!haveSameTitles(knownEntries, entries)) continue
    formers.push({url: known, list: other.list, entries: knownEntries})
  }
  const former = formers.find(({list}) => list === account.list) ?? formers[0]
  if (!former) return []
  const others = urls.filter(known => known !== url)
  await setStoredPersonalM3uUrls(others.map(known => (known === former.url ? url : known)))
  await invalidatePersonalM3uParseCache(former.url)
  return [{former: former.entries, entries}]
}

/** Some providers answer a wrong password with a list, too: its only entry says so. */
function haveSameTitles(former: CatalogChannel[], entries: CatalogChannel[]): boolean {
  if (former.length <= 1) return true
  const names = new Set(former.map(({name}) => name))
  return entries.some(({name}) => names.has(name))
}

/** With all that was read of them: their streams' addresses carry the provider's user and password. */
export async function removePersonalPlaylists(removed: string[]): Promise<void> {
  const keys = removed.map(toPlaylistKey)
  for (const url of removed) await invalidatePersonalM3uParseCache(url)
  const urls = await getStoredPersonalM3uUrls()
  await setStoredPersonalM3uUrls(urls.filter(url => !keys.includes(toPlaylistKey(url))))
}

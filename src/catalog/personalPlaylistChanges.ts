import {fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import {PlaylistFetchError} from './PlaylistFetchError'
import {
  parsePersonalPlaylistCatalogAsync,
  primePersonalM3uCacheFromText,
} from './parsePersonalPlaylistCatalogAsync'
import {getPersonalPlaylistPreviewForUrl, invalidatePersonalM3uParseCache} from './personalPlaylistCache'
import {toPlaylistKey} from './personalPlaylistRecord'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from './personalPlaylistUrls'

export type PersonalPlaylistSave =
  /** Nothing was downloaded again. */
  | {status: 'known'; entryCount: number}
  | {status: 'saved'; truncated: boolean}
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
  if (known && known.sampleCount > 0) return {status: 'known', entryCount: known.sampleCount}

  let text: string
  try {
    text = await fetchPlaylistTextFromUrl(url)
  } catch (failure) {
    if (!(failure instanceof PlaylistFetchError && failure.isNetwork)) throw failure
    return {status: (await storeUrl(url)) ? 'unchecked' : 'unstored'}
  }
  const [first] = await parsePersonalPlaylistCatalogAsync(text, {limit: 1, playlistSourceUrl: url})
  if (!first) throw new Error(NO_CHANNELS)
  if (!(await storeUrl(url))) return {status: 'unstored'}
  const {truncated} = await primePersonalM3uCacheFromText(url, text)
  return {status: 'saved', truncated}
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

/** With all that was read of them: their streams' addresses carry the provider's user and password. */
export async function removePersonalPlaylists(removed: string[]): Promise<void> {
  const keys = removed.map(toPlaylistKey)
  for (const url of removed) await invalidatePersonalM3uParseCache(url)
  const urls = await getStoredPersonalM3uUrls()
  await setStoredPersonalM3uUrls(urls.filter(url => !keys.includes(toPlaylistKey(url))))
}

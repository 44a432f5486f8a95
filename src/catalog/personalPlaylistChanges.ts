import {log} from '../config/log'
import {withTimeout} from '../platform/withTimeout'
import type {CatalogChannel} from '../theme/catalogTypes'
import {isSameStream} from './channelStreamKey'
import {askForPlaylist, fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import type {MatchEntry} from './matchKnownEntries'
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
import {
  changeStoredPersonalM3uUrls,
  getStoredPersonalM3uUrls,
  resolvePersonalM3uChannelLimit,
} from './personalPlaylistUrls'
import {isDirectPlayableStreamUrl} from './streamUrls'

export type ReadPlaylist = {url: string; entries: CatalogChannel[]}
/** The entries of a list that came in another one's place, and of that one: its account has a new password. */
export type ReplacedList = {former: CatalogChannel[]; entries: CatalogChannel[]}

export type PersonalPlaylistSave =
  /** Nothing was downloaded again. */
  | {status: 'known'; entryCount: number}
  | {
      status: 'saved'
      truncated: boolean
      isStream: boolean
      /** Known once the account's former address has answered: the list needn't wait for that. */
      replaced: Promise<ReplacedList[]>
    }
  /** Nobody answered; the list itself may be fine. */
  | {status: 'unchecked'}
  /** The device has no room for it. */
  | {status: 'unstored'}

const INCOMPLETE_URL =
  'La URL está incompleta: debe empezar con http:// o https:// (ej. http://servidor:8080/get.php?username=USUARIO&password=CLAVE&type=m3u_plus&output=hls).'
const NO_CHANNELS =
  'La lista se descargó pero no hay canales reconocibles (faltan entradas M3U #EXTINF + URL, pistas XSPF <track>, o las rutas no se pueden resolver). Compruebe la URL o pruebe type=m3u_plus sin output=hls.'

/** Reads the viewer's list and keeps it with its address. Throws a text for the viewer. */
export async function savePersonalPlaylist(url: string, isKnown?: MatchEntry): Promise<PersonalPlaylistSave> {
  if (!/^https?:\/\//i.test(url)) throw new Error(INCOMPLETE_URL)
  const isStored = (await getStoredPersonalM3uUrls()).includes(url)
  const known = isStored ? await getPersonalPlaylistPreviewForUrl(url) : null
  // What bears a stream's name is read again: it may be a list after all.
  if (known && known.sampleCount > (isDirectPlayableStreamUrl(url) ? 1 : 0)) {
    return {status: 'known', entryCount: known.sampleCount}
  }

  // The same address in other letters has the same cache.
  const former = isStored ? null : await readM3uParsedCache(url)
  let text: string
  try {
    text = await fetchPlaylistTextFromUrl(url)
  } catch (failure) {
    if (!(failure instanceof PlaylistFetchError && failure.isNetwork)) throw failure
    // Some providers never answer a wrong password.
    if (former && former.length >= LEAST_TITLES) return {status: 'known', entryCount: former.length}
    return {status: (await storeUrl(url)) ? 'unchecked' : 'unstored'}
  }
  const [first] = await parsePersonalPlaylistCatalogAsync(text, {limit: 1, playlistSourceUrl: url})
  if (!first) throw new Error(NO_CHANNELS)
  if (former && !isNoticeAlone(former)) {
    const limit = resolvePersonalM3uChannelLimit()
    const entries = await parsePersonalPlaylistCatalogAsync(text, {limit, playlistSourceUrl: url})
    // It was right before, and now has a typing error.
    if (isNoticeAlone(entries) || isNoticeInstead(url, former, entries))
      return {status: 'known', entryCount: former.length}
  }
  if (!(await storeUrl(url))) return {status: 'unstored'}
  const isStream = isDirectPlayableStreamUrl(url) && isSameStream(first.streamUrl, url)
  const {truncated, channels} = await primePersonalM3uCacheFromText(url, text, isStream, isKnown)
  const replaced = former
    ? Promise.resolve([{former, entries: channels}])
    : replaceFormerPlaylists([{url, entries: channels}])
  return {status: 'saved', truncated, isStream, replaced}
}

/**
 * An address that differs in letter case alone takes the old one's place: its password was corrected. Answers false
 * when the store refuses it.
 */
async function storeUrl(url: string): Promise<boolean> {
  const isSame = (known: string) => toPlaylistKey(known) === toPlaylistKey(url)
  const former = (await getStoredPersonalM3uUrls()).find(isSame)
  // Both have the same caches.
  if (former && former !== url) await invalidatePersonalM3uParseCache(former)
  return changeStoredPersonalM3uUrls(urls =>
    urls.some(isSame) ? urls.map(known => (isSame(known) ? url : known)) : [...urls, url],
  ).then(
    () => true,
    () => false,
  )
}

const ANSWER_MS = 10_000

/**
 * A list that was read takes the place of the same one that its account had with another password. Two subscriptions may
 * bear one user's name, and their lists are the same, too: a former address goes only if nothing comes from there any more.
 * Never rejects.
 */
export async function replaceFormerPlaylists(newcomers: ReadPlaylist[]): Promise<ReplacedList[]> {
  const replaced: ReplacedList[] = []
  try {
    for (const {url, entries} of newcomers) {
      for (const former of await findFormerPlaylists(url, entries)) {
        if (await isStillServed(former)) continue
        if (await takePlace(url, former.url)) replaced.push({former: former.entries, entries})
      }
    }
  } catch (error) {
    log.warn('A list could not take the place of its former one', error)
  }
  return replaced
}

async function findFormerPlaylists(url: string, entries: CatalogChannel[]): Promise<ReadPlaylist[]> {
  const account = readPlaylistAccount(url, entries)
  if (!account) return []
  const urls = await getStoredPersonalM3uUrls()
  const formers: (ReadPlaylist & {list: string})[] = []
  // A list that was added later has the newer password.
  for (const known of urls.slice(0, Math.max(0, urls.indexOf(url)))) {
    const knownEntries = (await readM3uParsedCache(known)) ?? []
    const other = readPlaylistAccount(known, knownEntries)
    if (other?.name !== account.name || other.password === account.password) continue
    if (isNoticeAlone(knownEntries) || haveSameTitles(knownEntries, entries)) {
      formers.push({url: known, list: other.list, entries: knownEntries})
    }
  }
  const ofSameAddress = formers.filter(({list}) => list === account.list)
  return ofSameAddress.length > 0 ? ofSameAddress : formers.slice(0, 1)
}

/** Some providers answer a wrong password with a list, too: its only entry says so. */
const isNoticeAlone = (entries: CatalogChannel[]) => entries.length <= 1

/** No notice has as many. */
const LEAST_TITLES = 10

/** A provider's notice may have several entries: what happened, whom to call. None is a title of the list. */
export function isNoticeInstead(url: string, former: CatalogChannel[], entries: CatalogChannel[]): boolean {
  const isShort = entries.length < Math.min(former.length, LEAST_TITLES)
  if (!isShort || haveSameTitles(former, entries)) return false
  // Without an account a short list may be its owner's, who has changed all of it.
  return former.length > 3 * entries.length || readPlaylistAccount(url, former) !== null
}

export function haveSameTitles(one: CatalogChannel[], other: CatalogChannel[]): boolean {
  const names = new Set(one.map(({name}) => name))
  return other.some(({name}) => names.has(name))
}

/** A provider that is busy or away says nothing of the list. */
async function isStillServed({url, entries}: ReadPlaylist): Promise<boolean> {
  try {
    const text = await withTimeout(askForPlaylist(url, ANSWER_MS), ANSWER_MS)
    const limit = resolvePersonalM3uChannelLimit()
    const served = await parsePersonalPlaylistCatalogAsync(text, {limit, playlistSourceUrl: url})
    return isNoticeAlone(entries) ? !isNoticeAlone(served) : haveSameTitles(entries, served)
  } catch (failure) {
    return !(failure instanceof PlaylistFetchError && [401, 403, 404].includes(failure.status ?? 0))
  }
}

/** False when the viewer has taken either of them away meanwhile. */
async function takePlace(url: string, former: string): Promise<boolean> {
  let isTaken = false
  await changeStoredPersonalM3uUrls(urls => {
    const place = Math.min(urls.indexOf(url), urls.indexOf(former))
    isTaken = place >= 0
    const others = urls.filter(known => known !== url && known !== former)
    return isTaken ? [...others.slice(0, place), url, ...others.slice(place)] : urls
  })
  if (isTaken) await invalidatePersonalM3uParseCache(former)
  return isTaken
}

/** With all that was read of them: their streams' addresses carry the provider's user and password. */
export async function removePersonalPlaylists(removed: string[]): Promise<void> {
  const keys = removed.map(toPlaylistKey)
  for (const url of removed) await invalidatePersonalM3uParseCache(url)
  await changeStoredPersonalM3uUrls(urls => urls.filter(url => !keys.includes(toPlaylistKey(url))))
}

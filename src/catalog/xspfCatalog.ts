/*
 * Recognises XSPF playlists and turns their tracks into catalog entries by searching the text with
 * patterns, not by building an XML tree. A generator yields one entry at a time, so both parsers
 * can stop early. The plain one takes the first entries up to the limit; the async one hands them
 * to a balanced collection and pauses now and then. Tracks without a playable address are left
 * out.
 */
import {giveLoopTurn} from '../platform/giveLoopTurn'
import type {CatalogChannel} from '../theme/catalogTypes'
import {detachText} from './detachText'
import {leaveOutInlinePicture} from './entryPictures'
import {detectPlaylistStreamKind} from './inferContentCategory'
import type {MatchEntry} from './matchKnownEntries'
import {BalancedEntries} from './personalM3uQuotas'
import {splitHttpUrl} from './plainUrl'
import {ensureLiveStreamManifestUrl} from './streamUrls'

export const XSPF_STREAM_USER_AGENT =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/124.0.0.0 Safari/537.36'

/** Looks at the head only: bodies have many megabytes. */
export function looksLikeXspfPlaylist(text: string): boolean {
  const start = text.search(/\S/)
  if (start < 0) return false
  // Leading blanks don't count towards the 4096 characters. Lower case makes "trackList" match
  // too.
  const head = text.slice(start, start + 4096).toLowerCase()
  if (head.includes('<playlist') && head.includes('<tracklist')) return true
  // Lists without the usual two tags still pass by their namespace, or as XML with a bare track
  // tag.
  return head.includes('xspf.org/ns/0') || (head.includes('<?xml') && head.includes('<track>'))
}

export function detectPlaylistBodyFormat(text: string, sourceUrl?: string | null): 'xspf' | 'm3u' {
  // The ending may be followed by a query or a fragment: "list.XSPF?x=1" matches, "/xspf" doesn't.
  const isNamedXspf = /\.xspf(?:[?#]|$)/i.test(sourceUrl?.trim() ?? '')
  return isNamedXspf || looksLikeXspfPlaylist(text) ? 'xspf' : 'm3u'
}

export function parseXspfCatalog(text: string, {limit = 0}: {limit?: number} = {}): CatalogChannel[] {
  const entries: CatalogChannel[] = []
  for (const entry of readXspfTracks(text)) {
    entries.push(entry)
    // A limit below 1 means none, and 2.9 stops after two. Leaving the loop also ends the
    // generator, so the rest isn't parsed.
    if (limit >= 1 && entries.length >= Math.floor(limit)) break
  }
  return entries
}

const TRACKS_BETWEEN_TURNS = 140

/** Reads the whole list, in slices: a balanced share of it may stand at its end. */
export async function parseXspfCatalogAsync(
  text: string,
  {limit = 0, isKnown}: {limit?: number; isKnown?: MatchEntry} = {},
): Promise<CatalogChannel[]> {
  // With a limit of 1 or none there is nothing to balance. Written as a negation so that NaN comes
  // here too.
  if (!(limit > 1)) return parseXspfCatalog(text, {limit})
  const balanced = new BalancedEntries(Math.floor(limit), isKnown)
  let entryCount = 0
  for (const entry of readXspfTracks(text)) {
    balanced.add(entry)
    if (balanced.isFull) break
    // After each 140 entries other work gets its turn; without it a long list would hold up the
    // thread until its end.
    if (++entryCount % TRACKS_BETWEEN_TURNS === 0) await giveLoopTurn()
  }
  return balanced.toList()
}

function* readXspfTracks(text: string): Generator<CatalogChannel> {
  if (!looksLikeXspfPlaylist(text)) return
  // Made anew for each call, since `lastIndex` holds the reading position and two readers must not
  // share it. The blank or ">" required after the name keeps trackList from matching.
  const opening = /<track(?:\s[^>]*)?>/gi
  const closing = /<\/track\s*>/gi
  let entryCount = 0
  while (opening.exec(text)) {
    closing.lastIndex = opening.lastIndex
    const end = closing.exec(text)
    // A track that is never closed ends the reading; entries before it have already been yielded.
    if (!end) break
    const entry = readTrack(detachText(text.slice(opening.lastIndex, end.index)), entryCount + 1)
    // Only usable tracks raise the count, so the numbers of nameless channels have no gaps.
    if (entry) {
      entryCount++
      yield entry
    }
    // Goes on behind the closing tag, so nothing inside this track is taken for another opening.
    opening.lastIndex = closing.lastIndex
  }
}

function readTrack(track: string, number: number): CatalogChannel | null {
  // A track may list several locations; the first with an http, https or rtmp address counts.
  const location = readElements(track, 'location').find(({text}) => /^(?:https?:\/\/|rtmp:)/i.test(text))
  if (!location) return null
  const streamUrl = ensureLiveStreamManifestUrl(location.text)
  const group = readElements(track, 'meta').find(
    ({attributes, text}) => text && /\brel\s*=\s*(?:"group"|'group')/i.test(attributes),
  )
  const logo = leaveOutInlinePicture(readFirst(track, 'image') || readFirst(track, 'logo') || null)
  // The origin is that of the final stream address. Where it can't be split there is no referrer
  // either.
  const origin = splitHttpUrl(streamUrl)?.origin
  const entry: CatalogChannel = {
    name: readFirst(track, 'title').replace(/^#name:\s*/i, '') || `Canal ${number}`,
    streamUrl,
    tvgId: readFirst(track, 'identifier') || null,
    groupTitle: group?.text || readFirst(track, 'album') || null,
    tvgLogo: logo,
    logoUrl: logo,
    streamType: '',
    streamReferrer: origin && `${origin}/`,
    streamUserAgent: XSPF_STREAM_USER_AGENT,
  }
  // Comes last because the kind is worked out from the filled entry.
  entry.streamType = detectPlaylistStreamKind(entry)
  return entry
}

/**
 * The attributes may contain a slash, but not right before ">". So a self-closed `<meta rel="x"/>`
 * isn't an opening that would run on to the end of the next meta.
 */
const ELEMENTS = Object.fromEntries(
  ['title', 'location', 'image', 'logo', 'meta', 'album', 'identifier'].map(name => [
    name,
    new RegExp(`<${name}(\\s(?:[^<>/]|/(?!>))*)?>([\\s\\S]*?)</${name}\\s*>`, 'gi'),
  ]),
)

function readElements(track: string, name: string) {
  // matchAll works on a copy of the pattern, so the shared global ones keep no position between
  // tracks.
  return [...track.matchAll(ELEMENTS[name])].map(([, attributes = '', content]) => ({
    attributes,
    text: readText(content),
  }))
}

function readFirst(track: string, name: string): string {
  return readElements(track, name)[0]?.text ?? ''
}

const CHARACTERS: Record<string, string> = {amp: '&', lt: '<', gt: '>', quot: '"', apos: "'"}

/** CDATA says what it says; in all other text each reference is decoded once. */
function readText(content: string): string {
  const trimmed = content.trim()
  // Applies only when the section is the whole content, apart from blanks around it.
  const cdata = /^<!\[CDATA\[([\s\S]*?)\]\]>$/i.exec(trimmed)
  if (cdata) return cdata[1].trim()
  // One pass, and what it puts in isn't read again: "&amp;lt;" becomes "&lt;" and stays so.
  return trimmed.replace(/&(?:(amp|lt|gt|quot|apos)|#(\d+)|#x([\da-f]+));/gi, (whole, name, decimal, hex) => {
    if (name) return CHARACTERS[name.toLowerCase()]
    const code = decimal ? Number(decimal) : Number.parseInt(hex, 16)
    // Zero and numbers above the last Unicode code point stay as written; fromCodePoint would
    // throw on the latter and lose the whole list.
    return code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : whole
  })
}

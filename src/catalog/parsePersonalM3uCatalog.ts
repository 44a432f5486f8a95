import type {CatalogChannel} from '../theme/catalogTypes'
import {detectPlaylistStreamKind} from './inferContentCategory'
import type {MatchEntry} from './matchKnownEntries'
import {BalancedEntries} from './personalM3uQuotas'
import {parseHttpUrl, splitHttpUrl} from './plainUrl'
import {createPendingEntry, readExtInf} from './readExtInf'
import {sliceTrimmed} from './sliceTrimmed'
import {
  isDirectPlayableStreamUrl,
  isXtreamPlaylistUrl,
  resolveXtreamServerOrigin,
  sanitizePlaylistInputUrl,
  stripIptvStreamSessionQuery,
} from './streamUrls'

/** For direct streams of lists that name no user agent. */
export const DEFAULT_STREAM_USER_AGENT = 'VLC/3.0.20 LibVLC/3.0.20'

export type PersonalM3uOptions = {
  /** The most entries over all kinds; with more than one each kind has its share. */
  limit?: number
  /** What comes beyond the limit, too. */
  isKnown?: MatchEntry
  /** Where the text came from: relative references need it. */
  playlistSourceUrl?: string
}

export type PersonalM3uParseContext = {
  entries: CatalogChannel[]
  balanced: BalancedEntries | null
  /** 0 for no limit. */
  maxEntries: number
  playlistUrl: string
  serverRoot: string
  /** The referrer of every stream of an Xtream server's own list; empty for other lists. */
  listReferrer: string
  entryCount: number
  /** What the lines before the next URL said of it. */
  pending: CatalogChannel | null
  referrer: string | null
  userAgent: string | null
}

export function createPersonalM3uParseContext(options: PersonalM3uOptions = {}): PersonalM3uParseContext {
  const {limit = 0, isKnown} = options
  const wholeLimit = Number.isFinite(limit) && limit > 0 ? Math.floor(limit) : 0
  const isBalanced = wholeLimit > 1
  const playlistUrl = sanitizePlaylistInputUrl(options.playlistSourceUrl)
  const serverRoot = resolveXtreamServerOrigin(playlistUrl)
  return {
    entries: [],
    balanced: isBalanced ? new BalancedEntries(wholeLimit, isKnown) : null,
    maxEntries: isBalanced ? 0 : wholeLimit,
    playlistUrl,
    serverRoot,
    listReferrer: isXtreamPlaylistUrl(playlistUrl) ? serverRoot : '',
    entryCount: 0,
    pending: null,
    referrer: null,
    userAgent: null,
  }
}

export function parsePersonalM3uCatalog(text: string, options?: PersonalM3uOptions): CatalogChannel[] {
  const context = createPersonalM3uParseContext(options)
  readM3uLines(text, context)
  return collectM3uEntries(context)
}

export function collectM3uEntries({balanced, entries}: PersonalM3uParseContext): CatalogChannel[] {
  return balanced ? balanced.toList() : entries
}

/** True when nothing more is wanted. */
export function readM3uLines(text: string, context: PersonalM3uParseContext): boolean {
  for (let lineStart = 0; ; ) {
    const lineEnd = text.indexOf('\n', lineStart)
    const line = sliceTrimmed(text, lineStart, lineEnd < 0 ? text.length : lineEnd)
    if (processPersonalM3uLine(line, context)) return true
    if (lineEnd < 0) return false
    lineStart = lineEnd + 1
  }
}

function processPersonalM3uLine(line: string, context: PersonalM3uParseContext): boolean {
  if (line === '') return false
  if (line.charCodeAt(0) === HASH) {
    if (line.slice(0, 7) === '#EXTINF') {
      context.pending = readExtInf(line)
      context.referrer = null
      context.userAgent = null
    } else if (line.startsWith('#EXTVLCOPT:')) applyPersonalExtVlcOptLine(line, context)
    return false
  }

  const streamUrl = resolveM3uStreamUrl(line, context)
  if (!streamUrl) return false
  const entry = context.pending ?? createPendingEntry('', null, null, null)
  completeEntry(entry, streamUrl, context)
  if (context.balanced) context.balanced.add(entry)
  else context.entries.push(entry)
  context.entryCount++
  context.pending = null
  context.referrer = null
  context.userAgent = null
  return hasEnough(context)
}

function applyPersonalExtVlcOptLine(line: string, context: PersonalM3uParseContext) {
  const option = /^(http-referr?er|http-user-agent)=(.*)$/is.exec(line.slice('#EXTVLCOPT:'.length).trim())
  if (!option) return
  const value = option[2].trim() || null
  if (option[1].toLowerCase() === 'http-user-agent') context.userAgent = value
  else context.referrer = value
}

function resolveM3uStreamUrl(line: string, {serverRoot}: PersonalM3uParseContext): string {
  if (/^(?:https?:\/\/|rtmp:)/i.test(line)) return stripIptvStreamSessionQuery(line)
  if (!serverRoot) return ''
  if (/^[a-z][a-z\d+.-]*:/i.test(line)) return line
  return stripIptvStreamSessionQuery(resolveReference(line, serverRoot))
}

function resolveM3uAssetUrl(reference: string, {playlistUrl}: PersonalM3uParseContext): string {
  if (/^https?:\/\//i.test(reference) || !parseHttpUrl(playlistUrl)) return reference
  return resolveReference(reference, playlistUrl) || reference
}

function resolveReference(reference: string, base: string): string {
  try {
    return new URL(reference, base).href
  } catch {
    return ''
  }
}

const HASH = 35
const MAYBE_DIRECT = /\.(?:m3u8|ts)(?:\?|$)|\/live\//i

/** The server's root when the URL is a stream that plays as it is, else empty. */
function readDirectStreamRoot(streamUrl: string): string {
  if (!MAYBE_DIRECT.test(streamUrl) || !isDirectPlayableStreamUrl(streamUrl)) return ''
  const parts = splitHttpUrl(streamUrl)
  return parts ? `${parts.origin}/` : ''
}

function completeEntry(entry: CatalogChannel, streamUrl: string, context: PersonalM3uParseContext) {
  const directRoot = readDirectStreamRoot(streamUrl)
  const logo = entry.tvgLogo ? resolveM3uAssetUrl(entry.tvgLogo, context) : null
  entry.name ||= `Canal ${context.entryCount + 1}`
  entry.streamUrl = streamUrl
  entry.tvgLogo = logo
  entry.logoUrl = logo
  entry.streamReferrer = context.referrer || context.listReferrer || directRoot || undefined
  entry.streamUserAgent = context.userAgent || (directRoot ? DEFAULT_STREAM_USER_AGENT : undefined)
  entry.streamType = detectPlaylistStreamKind(entry)
}

function hasEnough({balanced, maxEntries, entryCount}: PersonalM3uParseContext): boolean {
  return balanced ? balanced.isFull : maxEntries > 0 && entryCount >= maxEntries
}

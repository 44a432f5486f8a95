import type {CatalogChannel} from '../theme/catalogTypes'
import {detectPlaylistStreamKind} from './inferContentCategory'
import {
  createKindBuckets,
  joinKindBuckets,
  type KindBuckets,
  type PersonalM3uQuotas,
  resolvePersonalM3uQuotas,
} from './personalM3uQuotas'
import {parseHttpUrl} from './plainUrl'
import {type ExtInf, readExtInf} from './readExtInf'
import {readStreamUrlTraits} from './readStreamUrlTraits'
import {sliceTrimmed} from './sliceTrimmed'
import {
  isXtreamPlaylistUrl,
  resolveXtreamServerOrigin,
  sanitizePlaylistInputUrl,
  stripIptvStreamSessionQuery,
} from './streamUrls'

/** For direct streams of lists that name no user agent. */
export const DEFAULT_STREAM_USER_AGENT = 'VLC/3.0.20 LibVLC/3.0.20'

export type PersonalM3uOptions = {
  /** The most entries over all kinds; more than one makes quotas of it. */
  limit?: number
  /** Where the text came from: relative references need it. */
  playlistSourceUrl?: string
}

export type PersonalM3uParseContext = {
  entries: CatalogChannel[]
  buckets: KindBuckets | null
  quotas: PersonalM3uQuotas | null
  /** 0 for no limit. */
  maxEntries: number
  playlistUrl: string
  serverRoot: string
  /** The referrer of every stream of an Xtream server's own list; empty for other lists. */
  listReferrer: string
  keptCount: number
  info: ExtInf | null
  referrer: string | null
  userAgent: string | null
}

export function createPersonalM3uParseContext(options: PersonalM3uOptions = {}): PersonalM3uParseContext {
  const {limit = 0} = options
  const wholeLimit = Number.isFinite(limit) && limit > 0 ? Math.floor(limit) : 0
  const hasQuotas = wholeLimit > 1
  const playlistUrl = sanitizePlaylistInputUrl(options.playlistSourceUrl)
  const serverRoot = resolveXtreamServerOrigin(playlistUrl)
  return {
    entries: [],
    buckets: hasQuotas ? createKindBuckets() : null,
    quotas: hasQuotas ? resolvePersonalM3uQuotas(wholeLimit) : null,
    maxEntries: hasQuotas ? 0 : wholeLimit,
    playlistUrl,
    serverRoot,
    listReferrer: isXtreamPlaylistUrl(playlistUrl) ? serverRoot : '',
    keptCount: 0,
    info: null,
    referrer: null,
    userAgent: null,
  }
}

export function parsePersonalM3uCatalog(text: string, options?: PersonalM3uOptions): CatalogChannel[] {
  const context = createPersonalM3uParseContext(options)
  readM3uLines(text, 0, Number.POSITIVE_INFINITY, context)
  return collectM3uEntries(context)
}

export function collectM3uEntries({buckets, entries}: PersonalM3uParseContext): CatalogChannel[] {
  return buckets ? joinKindBuckets(buckets) : entries
}

/** Reads so many lines from a position on; answers where to go on, or -1 when the list is read. */
export function readM3uLines(
  text: string,
  start: number,
  lineCount: number,
  context: PersonalM3uParseContext,
): number {
  let lineStart = start
  for (let count = 0; count < lineCount; count++) {
    const lineEnd = text.indexOf('\n', lineStart)
    const line = sliceTrimmed(text, lineStart, lineEnd < 0 ? text.length : lineEnd)
    if (processPersonalM3uLine(line, context) || lineEnd < 0) return -1
    lineStart = lineEnd + 1
  }
  return lineStart
}

/** True when nothing more is wanted. */
function processPersonalM3uLine(line: string, context: PersonalM3uParseContext): boolean {
  if (line === '') return false
  if (line.startsWith('#')) {
    if (line.startsWith('#EXTINF')) {
      context.info = readExtInf(line)
      context.referrer = null
      context.userAgent = null
    } else if (line.startsWith('#EXTVLCOPT:')) applyPersonalExtVlcOptLine(line, context)
    return false
  }

  const streamUrl = resolveM3uStreamUrl(line, context)
  if (!streamUrl) return false
  keepEntry(createEntry(streamUrl, context), context)
  context.info = null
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

function resolveM3uAssetUrl(reference: string, {playlistUrl}: PersonalM3uParseContext): string | null {
  if (reference === '') return null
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

function createEntry(streamUrl: string, context: PersonalM3uParseContext): CatalogChannel {
  const {info, listReferrer} = context
  const {directRoot} = readStreamUrlTraits(streamUrl)
  const logo = info ? resolveM3uAssetUrl(info.logo, context) : null
  const entry: CatalogChannel = {
    name: info?.name ?? `Canal ${context.keptCount + 1}`,
    streamUrl,
    tvgId: info ? info.tvgId : null,
    groupTitle: info ? info.groupTitle : null,
    tvgLogo: logo,
    logoUrl: logo,
    streamType: '',
    streamReferrer: context.referrer || listReferrer || directRoot || undefined,
    streamUserAgent: context.userAgent || (directRoot ? DEFAULT_STREAM_USER_AGENT : undefined),
  }
  entry.streamType = detectPlaylistStreamKind(entry)
  return entry
}

function keepEntry(entry: CatalogChannel, context: PersonalM3uParseContext) {
  const {buckets, quotas, entries} = context
  if (!buckets || !quotas) entries.push(entry)
  else {
    const kind = entry.streamType as keyof KindBuckets
    if (buckets[kind].length >= quotas[kind]) return
    buckets[kind].push(entry)
  }
  context.keptCount++
}

function hasEnough({buckets, quotas, maxEntries, keptCount}: PersonalM3uParseContext): boolean {
  if (!buckets || !quotas) return maxEntries > 0 && keptCount >= maxEntries
  return keptCount >= quotas.live + quotas.movie + quotas.series + quotas.radio
}

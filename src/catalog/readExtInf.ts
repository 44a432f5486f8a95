import type {CatalogChannel} from '../theme/catalogTypes'
import {cutTitle} from './cleanTitle'
import {leaveOutInlinePicture} from './entryPictures'
import {sanitizeChannelDisplayName} from './sanitizeChannelDisplayName'
import {sliceTrimmed} from './sliceTrimmed'

/** An entry whose URL is still to come: made once and filled in, for lists of hundreds of thousands. */
export function createPendingEntry(
  name: string,
  tvgId: string | null,
  groupTitle: string | null,
  writtenLogo: string | null,
): CatalogChannel {
  const logo = leaveOutInlinePicture(writtenLogo)
  return {
    name: cutTitle(name),
    streamUrl: '',
    tvgId,
    groupTitle: groupTitle && cutTitle(groupTitle),
    tvgLogo: logo,
    logoUrl: logo,
    streamType: '',
    streamReferrer: undefined,
    streamUserAgent: undefined,
  }
}

/** Reads an "#EXTINF" line. The logo is as written there. */
export function readExtInf(line: string): CatalogChannel {
  return readPlainExtInf(line) ?? readOddExtInf(line)
}

const PLACEHOLDER_NAME = /^(?:#(?:name|channel|title):?|\{(?:name|channel|title)\})$/i

function readDisplayName(trailingName: string, tvgName: string | null, tvgId: string | null): string {
  const first = trailingName.charAt(0)
  if (first !== '' && first !== '#' && first !== '{') return trailingName
  const trailing = PLACEHOLDER_NAME.test(trailingName) ? '' : sanitizeChannelDisplayName(trailingName)
  return trailing || sanitizeChannelDisplayName(tvgName) || tvgId || 'Canal'
}

const QUOTE = 34
const LETTER_D = 100
const LETTER_E = 101
const LETTER_O = 111

/** One walk over a line whose attributes are all written name="value", as nearly every list does; null for others. */
function readPlainExtInf(line: string): CatalogChannel | null {
  let tvgId: string | null = null
  let tvgName: string | null = null
  let groupTitle: string | null = null
  let logo: string | null = null
  let end = 0
  for (let equals = line.indexOf('='); equals >= 0; equals = line.indexOf('=', end)) {
    const close = line.charCodeAt(equals + 1) === QUOTE ? line.indexOf('"', equals + 2) : -1
    if (close < 0) return null
    // The letter before "=" tells the four apart, which spares most comparisons.
    const lastLetter = line.charCodeAt(equals - 1)
    if (lastLetter === LETTER_D && line.slice(equals - 6, equals) === 'tvg-id') {
      tvgId ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_O && line.slice(equals - 8, equals) === 'tvg-logo') {
      logo ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_E && line.slice(equals - 11, equals) === 'group-title') {
      groupTitle ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_E && line.slice(equals - 8, equals) === 'tvg-name') {
      tvgName ??= line.slice(equals + 2, close)
    } else if (/(?:tvg-id|tvg-name|group-title|logo\s*)$/i.test(line.slice(end, equals))) return null
    end = close + 1
  }
  const comma = line.indexOf(',', end)
  if (comma < 0 && end > 0) return null
  const trailingName = comma < 0 ? '' : sliceTrimmed(line, comma + 1, line.length)
  return createPendingEntry(readDisplayName(trailingName, tvgName, tvgId), tvgId, groupTitle, logo)
}

function readOddExtInf(line: string): CatalogChannel {
  const [attributes, trailingName] = splitOddExtInf(line)
  const read = (form: RegExp) => form.exec(attributes)?.[1].trim() ?? null
  const tvgId = read(/tvg-id="([^"]*)"/i)
  return createPendingEntry(
    readDisplayName(trailingName, read(/tvg-name="([^"]*)"/i), tvgId),
    tvgId,
    read(/group-title="([^"]*)"/i),
    LOGO_FORMS.map(read).find(logo => logo !== null) ?? null,
  )
}

const LOGO_FORMS = [
  /tvg-logo\s*=\s*"([^"]*)"/i,
  /tvg-logo\s*=\s*'([^']*)'/i,
  /logo\s*=\s*"([^"]*)"/i,
  /logo\s*=\s*'([^']*)'/i,
  /(?:tvg-)?logo\s*=\s*([^\s,"']*)/i,
]

const QUOTED_ATTRIBUTE = /[\w-]\s*=\s*(?:"[^"]*"|'[^']*')/g
const UNQUOTED_ATTRIBUTE = /^,\s*(?:tvg-[\w-]+|group-title|logo)\s*=[^,]*(?=,)/i

/**
 * The name begins at the first comma after the last attribute: names hold commas, group titles too, and some lists
 * separate their attributes with commas. Others write them behind the name.
 */
function splitOddExtInf(line: string): [attributes: string, trailingName: string] {
  const quoted = [...line.matchAll(QUOTED_ATTRIBUTE)]
  const last = quoted.at(-1)
  let comma = line.indexOf(',', last ? last.index + last[0].length : 0)
  if (comma < 0) {
    const nameStart = line.indexOf(',') + 1
    const nameEnd = nameStart > 0 ? line.lastIndexOf(' ', quoted[0].index) : 0
    return [line, line.slice(nameStart, Math.max(nameStart, nameEnd)).trim()]
  }
  for (;;) {
    const attribute = UNQUOTED_ATTRIBUTE.exec(line.slice(comma))
    if (!attribute) return [line.slice(0, comma), line.slice(comma + 1).trim()]
    comma += attribute[0].length
  }
}

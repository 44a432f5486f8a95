import {sanitizeChannelDisplayName} from './sanitizeChannelDisplayName'
import {sliceTrimmed} from './sliceTrimmed'

export type ExtInf = {
  name: string
  tvgId: string | null
  groupTitle: string | null
  /** As written, empty when the line has none. */
  logo: string
}

type Attributes = {
  tvgId: string | null
  tvgName: string | null
  groupTitle: string | null
  logo: string
  /** Where the comma stands that the name follows; -1 without a name. */
  nameComma: number
}

/** Reads an "#EXTINF" line. */
export function readExtInf(line: string): ExtInf {
  const {tvgId, tvgName, groupTitle, logo, nameComma} = readPlainAttributes(line) ?? readOddAttributes(line)
  const trailingName = nameComma < 0 ? '' : sliceTrimmed(line, nameComma + 1, line.length)
  return {name: resolveExtInfDisplayName(trailingName, tvgName, tvgId), tvgId, groupTitle, logo}
}

const PLACEHOLDER_NAME = /^(?:#(?:name|channel|title):?|\{(?:name|channel|title)\})$/i

function resolveExtInfDisplayName(
  trailingName: string,
  tvgName: string | null,
  tvgId: string | null,
): string {
  if (/^[^#{]/.test(trailingName)) return trailingName
  const trailing = PLACEHOLDER_NAME.test(trailingName) ? '' : sanitizeChannelDisplayName(trailingName)
  return trailing || sanitizeChannelDisplayName(tvgName) || tvgId || 'Canal'
}

const QUOTE = 34
const LETTER_D = 100
const LETTER_E = 101
const LETTER_O = 111

/** One walk over a line whose attributes are all written name="value", as nearly every list does; null for others. */
function readPlainAttributes(line: string): Attributes | null {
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
    if (lastLetter === LETTER_D && line.startsWith('tvg-id', equals - 6)) {
      tvgId ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_O && line.startsWith('tvg-logo', equals - 8)) {
      logo ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_E && line.startsWith('group-title', equals - 11)) {
      groupTitle ??= sliceTrimmed(line, equals + 2, close)
    } else if (lastLetter === LETTER_E && line.startsWith('tvg-name', equals - 8)) {
      tvgName ??= line.slice(equals + 2, close)
    } else if (/(?:tvg-id|tvg-name|group-title|logo)$/i.test(line.slice(end, equals))) return null
    end = close + 1
  }
  const nameComma = line.indexOf(',', end)
  return nameComma < 0 && end > 0 ? null : {tvgId, tvgName, groupTitle, logo: logo ?? '', nameComma}
}

function readOddAttributes(line: string): Attributes {
  const nameComma = findNameComma(line)
  const attributes = nameComma < 0 ? line : line.slice(0, nameComma)
  const read = (form: RegExp) => form.exec(attributes)?.[1].trim() ?? null
  return {
    tvgId: read(/tvg-id="([^"]*)"/i),
    tvgName: read(/tvg-name="([^"]*)"/i),
    groupTitle: read(/group-title="([^"]*)"/i),
    logo: LOGO_FORMS.map(read).find(logo => logo !== null) ?? '',
    nameComma,
  }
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
 * separate their attributes with commas.
 */
function findNameComma(line: string): number {
  const lastQuoted = [...line.matchAll(QUOTED_ATTRIBUTE)].at(-1)
  const attributesEnd = lastQuoted ? lastQuoted.index + lastQuoted[0].length : 0
  let comma = line.indexOf(',', attributesEnd)
  if (comma < 0 && lastQuoted) return findNameBeforeAttributes(line)
  while (comma >= 0) {
    const attribute = UNQUOTED_ATTRIBUTE.exec(line.slice(comma))
    if (!attribute) break
    comma += attribute[0].length
  }
  return comma
}

/** "#EXTINF:-1,Name" with attributes behind the name; without a name there, no comma counts. */
function findNameBeforeAttributes(line: string): number {
  const comma = line.indexOf(',')
  const firstAttribute = line.search(/[\w-]+\s*=\s*["']/)
  return comma >= 0 && comma < firstAttribute && line.slice(comma + 1, firstAttribute).trim() ? comma : -1
}

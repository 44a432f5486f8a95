import {sanitizeChannelDisplayName} from './sanitizeChannelDisplayName'

export type ExtInf = {
  name: string
  tvgId: string | null
  groupTitle: string | null
  /** As written, empty when the line has none. */
  logo: string
}

const PLACEHOLDER_NAME = /^(?:#(?:name|channel|title):?|\{(?:name|channel|title)\})$/i

/** Reads an "#EXTINF" line. */
export function readExtInf(line: string): ExtInf {
  const comma = findNameComma(line)
  const attributes = comma < 0 ? line : line.slice(0, comma)
  const trailingName = comma < 0 ? '' : line.slice(comma + 1).trim()

  let tvgId: string | null = null
  let tvgName: string | null = null
  let groupTitle: string | null = null
  let tvgLogo: string | null = null
  for (let equals = attributes.indexOf('="'); equals >= 0; ) {
    const end = attributes.indexOf('"', equals + 2)
    if (end < 0) break
    const name = attributes.slice(Math.max(0, equals - 11), equals).toLowerCase()
    if (name.endsWith('tvg-id')) tvgId ??= attributes.slice(equals + 2, end).trim()
    else if (name.endsWith('tvg-logo')) tvgLogo ??= attributes.slice(equals + 2, end).trim()
    else if (name === 'group-title') groupTitle ??= attributes.slice(equals + 2, end).trim()
    else if (name.endsWith('tvg-name')) tvgName ??= attributes.slice(equals + 2, end)
    equals = attributes.indexOf('="', end + 1)
  }

  return {
    name: resolveExtInfDisplayName(trailingName, tvgName, tvgId),
    tvgId,
    groupTitle,
    logo: tvgLogo ?? extractExtInfLogoUrl(attributes),
  }
}

function resolveExtInfDisplayName(
  trailingName: string,
  tvgName: string | null,
  tvgId: string | null,
): string {
  const trailing = PLACEHOLDER_NAME.test(trailingName) ? '' : sanitizeChannelDisplayName(trailingName)
  return trailing || sanitizeChannelDisplayName(tvgName) || tvgId || 'Canal'
}

const LOGO_FORMS = [
  /tvg-logo\s*=\s*"([^"]*)"/i,
  /tvg-logo\s*=\s*'([^']*)'/i,
  /logo\s*=\s*"([^"]*)"/i,
  /logo\s*=\s*'([^']*)'/i,
  /(?:tvg-)?logo\s*=\s*([^\s,"']*)/i,
]

/** For the forms that lists seldom use. */
function extractExtInfLogoUrl(attributes: string): string {
  if (!/logo/i.test(attributes)) return ''
  for (const form of LOGO_FORMS) {
    const match = form.exec(attributes)
    if (match) return match[1].trim()
  }
  return ''
}

const QUOTED_ATTRIBUTE = /[\w-]\s*=\s*(?:"[^"]*"|'[^']*')/g
const ATTRIBUTE_BEFORE_NAME = /^,\s*(?:tvg-[\w-]+|group-title|logo)\s*=[^,]*(?=,)/i

/**
 * The name begins at the first comma after the last attribute: names hold commas, group titles too, and some lists
 * separate their attributes with commas.
 */
function findNameComma(line: string): number {
  let attributesEnd = 0
  const lastQuoted = line.lastIndexOf('="')
  if (lastQuoted >= 0) attributesEnd = line.indexOf('"', lastQuoted + 2) + 1
  if (line.includes("='") || line.includes('= ')) {
    for (const match of line.matchAll(QUOTED_ATTRIBUTE)) {
      attributesEnd = Math.max(attributesEnd, match.index + match[0].length)
    }
  }

  let comma = line.indexOf(',', attributesEnd)
  if (comma < 0 && attributesEnd > 0) return findNameBeforeAttributes(line)
  while (comma >= 0 && line.includes('=', comma)) {
    const attribute = ATTRIBUTE_BEFORE_NAME.exec(line.slice(comma))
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

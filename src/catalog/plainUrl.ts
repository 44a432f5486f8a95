/**
 * Parsing a URL costs more than all else that happens to a catalog entry, above all on a device, where it runs in
 * script. Nearly every stream URL is already written the way a parser would write it; those are read as text.
 */
const OCTET = '(?:25[0-5]|2[0-4]\\d|1\\d\\d|[1-9]?\\d)'
const HOST = `(?:(?:[a-z0-9-]+\\.)*[a-z][a-z0-9-]*|(?:${OCTET}\\.){3}${OCTET})`
const PORT = '(?:[1-5]\\d{4}|[1-9]\\d{0,3})'
const PLAIN_URL = new RegExp(
  `^http(?:://${HOST}(?::(?!80/)${PORT})?|s://${HOST}(?::(?!443/)${PORT})?)/[\\w\\-.~!$&()*+,;=:@%/?#]*$`,
)

/** True only for an http(s) URL that parsing and writing again gives back letter by letter. */
export function isPlainUrl(url: string): boolean {
  return PLAIN_URL.test(url) && !url.includes('/.') && !url.includes('/%2')
}

export type HttpUrlParts = {origin: string; path: string}

/** Origin and path of an http(s) URL; null when it is none or can't be read. */
export function splitHttpUrl(url: string): HttpUrlParts | null {
  if (isPlainUrl(url)) {
    const pathStart = url.indexOf('/', 8)
    const pathEnd = url.search(/[?#]/)
    return {
      origin: url.slice(0, pathStart),
      path: pathEnd < 0 ? url.slice(pathStart) : url.slice(pathStart, pathEnd),
    }
  }
  const parsed = parseHttpUrl(url)
  return parsed && {origin: parsed.origin, path: parsed.pathname}
}

export function parseHttpUrl(url: string): URL | null {
  if (!/^https?:\/\//i.test(url)) return null
  try {
    return new URL(url)
  } catch {
    return null
  }
}

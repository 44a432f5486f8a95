/** Host name to company token, in the order of the setting. */
export type DomainCompanyMap = Record<string, string>

/**
 * '{" TV.Example ": " acme__x1 "}' gives "tv.example" the token "acme__x1"; an entry with a blank
 * side is dropped.
 */
export function parseDomainCompanyMap(text: unknown): DomainCompanyMap {
  const map: DomainCompanyMap = {}
  for (const [host, token] of Object.entries(parseRecord(String(text ?? '')))) {
    const hostname = host.trim().toLowerCase()
    const trimmedToken = String(token || '').trim()
    if (hostname && trimmedToken) map[hostname] = trimmedToken
  }
  return map
}

function parseRecord(text: string): Record<string, unknown> {
  try {
    const value = JSON.parse(text)
    // An array is refused because its indexes would pass for host names.
    return value && typeof value === 'object' && !Array.isArray(value) ? value : {}
  } catch {
    return {}
  }
}

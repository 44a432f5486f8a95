/** The one form of every API base: ends with "/", without "graphql"; or empty. */
export function normalizeApiBase(value: unknown): string {
  const text = String(value ?? '').trim()
  if (!text) return ''
  const base = stripTrailingSlashes(text).replace(/\/graphql$/i, '')
  return base.endsWith('/') ? base : `${base}/`
}

export function stripTrailingSlashes(value: unknown): string {
  return String(value ?? '')
    .trim()
    .replace(/\/+$/, '')
}

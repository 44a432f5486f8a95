import {redactUrlCredentials} from './redactUrlCredentials'

/** How a list is known in memory; its URL carries the password and stays out of every key and record. */
export function toPlaylistKey(url: string): string {
  return url.trim().toLowerCase()
}

export function djb2HashLower(url: string): string {
  const key = toPlaylistKey(url)
  let hash = 5381
  for (let position = 0; position < key.length; position++) {
    hash = Math.imul(hash, 33) ^ key.charCodeAt(position)
  }
  return (hash >>> 0).toString(16)
}

/** False for the record of another URL whose hash is the same. */
export function cacheUrlMatches(url: string, recordUrl: unknown): boolean {
  const key = toPlaylistKey(url)
  const recordKey = toPlaylistKey(typeof recordUrl === 'string' ? recordUrl : '')
  return (
    key !== '' && (!recordKey || recordKey === key || recordKey === redactUrlCredentials(url).toLowerCase())
  )
}

import {readUptime} from '../platform/readUptime'

type GraphqlCacheEntry = {value: unknown; expiresAt: number}

const entries = new Map<string, GraphqlCacheEntry>()

/** The stored answer itself, not a copy; null when there is none or it is stale. */
export function getGraphqlCacheEntry<T>(key: string): T | null {
  const entry = entries.get(key.trim())
  if (!entry) return null
  if (readUptime() <= entry.expiresAt) return entry.value as T
  entries.delete(key.trim())
  return null
}

export function setGraphqlCacheEntry(key: string, value: unknown, lifetimeMs = 600_000): void {
  if (key.trim()) entries.set(key.trim(), {value, expiresAt: readUptime() + Math.max(1000, lifetimeMs || 0)})
}

export function invalidateGraphqlCacheKey(key: string): void {
  entries.delete(key.trim())
}

import {keyValueStore} from '../platform/keyValueStore'

const storageKey = 'tovix_live_channel_favorites_v1'

type Listener = (streamKeys: ReadonlySet<string>) => void
const listeners = new Set<Listener>()

export function listenToFavorites(listener: Listener): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** One list for channels and stations of every company: change no keys but those that are meant. */
export function readFavorites(): ReadonlySet<string> {
  try {
    const stored: unknown = JSON.parse(keyValueStore.get(storageKey) ?? '[]')
    return new Set(Array.isArray(stored) ? stored.map(key => String(key ?? '').trim()).filter(Boolean) : [])
  } catch {
    return new Set()
  }
}

export function saveFavorites(streamKeys: ReadonlySet<string>): void {
  keyValueStore.set(storageKey, JSON.stringify([...streamKeys]))
  for (const listener of listeners) listener(streamKeys)
}

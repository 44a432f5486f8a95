import {useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {keyValueStore} from '../platform/keyValueStore'
import type {CatalogChannel} from '../theme/catalogTypes'

const storageKey = 'tovix_live_channel_favorites_v1'

/** One list for channels and stations of every company, so a press changes nothing but its own key. */
export function useFavoriteChannels() {
  const [favoriteKeySet, setFavoriteKeySet] = useState<ReadonlySet<string>>(readFavorites)

  const toggleFavorite = (channel: CatalogChannel) => {
    const key = channelStreamKey(channel)
    if (!key) return
    const keys = new Set(readFavorites())
    if (!keys.delete(key)) keys.add(key)
    keyValueStore.set(storageKey, JSON.stringify([...keys]))
    setFavoriteKeySet(keys)
  }
  return {favoriteKeySet, toggleFavorite}
}

function readFavorites(): ReadonlySet<string> {
  try {
    const stored: unknown = JSON.parse(keyValueStore.get(storageKey) ?? '[]')
    return new Set(Array.isArray(stored) ? stored.map(key => String(key ?? '').trim()).filter(Boolean) : [])
  } catch {
    return new Set()
  }
}

/*
 * Keeps a screen's favorite keys in step with the session's: a toggle saves a changed copy, and
 * the state follows through the listener.
 */
import {useEffect, useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {listenToFavorites, readFavorites, saveFavorites} from '../session/favoriteChannels'
import type {CatalogChannel} from '../theme/catalogTypes'

export function useFavoriteChannels() {
  const [favoriteKeySet, setFavoriteKeySet] = useState(readFavorites)
  useEffect(() => listenToFavorites(setFavoriteKeySet), [])

  const toggleFavorite = (channel: CatalogChannel) => {
    const key = channelStreamKey(channel)
    if (!key) return
    const keys = new Set(readFavorites())
    // `delete` tells whether the key was there; if not, it is added.
    if (!keys.delete(key)) keys.add(key)
    saveFavorites(keys)
  }
  return {favoriteKeySet, toggleFavorite}
}

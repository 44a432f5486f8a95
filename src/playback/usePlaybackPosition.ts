import {useSyncExternalStore} from 'react'
import type {PlaybackPositionStore} from './playbackController.types'

/** For what shows how far the stream is: bars and clocks. It redraws its caller twice a second. */
export function usePlaybackPosition(store: PlaybackPositionStore) {
  const position = useSyncExternalStore(store.subscribe, store.getSnapshot, store.getSnapshot)
  const {positionMillis, durationMillis, storedDurationMillis = 0} = position
  // A film that has gone on past its stored length has another one.
  if (durationMillis > 0 || storedDurationMillis <= positionMillis) return position
  return {...position, durationMillis: storedDurationMillis}
}

import {useSyncExternalStore} from 'react'
import type {PlaybackPositionStore} from './playbackController.types'

/** For what moves with the stream: bars, clocks, savers. It redraws its caller twice a second. */
export function usePlaybackPosition(store: PlaybackPositionStore) {
  return useSyncExternalStore(store.subscribe, store.getSnapshot, store.getSnapshot)
}

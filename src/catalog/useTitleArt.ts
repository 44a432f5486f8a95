import {useEffect, useSyncExternalStore} from 'react'
import {scheduleIdleTask} from '../ui/scheduleIdleTask'
import {
  fetchMovieArtByTitle,
  fetchSeriesArtByTitle,
  type TitleArt,
  type TitleKind,
  titleArtStore,
} from './titleMetadata'

/**
 * The metadata service's art of a title, asked for in an idle moment after its card came into view. An empty title
 * asks for nothing.
 */
export function useTitleArt(kind: TitleKind, title: string): TitleArt {
  const art = useSyncExternalStore(titleArtStore.subscribe, () => titleArtStore.read(kind, title))

  useEffect(() => {
    if (!title) return
    const abort = new AbortController()
    const fetchArt = kind === 'movie' ? fetchMovieArtByTitle : fetchSeriesArtByTitle
    const task = scheduleIdleTask(() => fetchArt(title, abort.signal).catch(() => {}), {fallbackDelayMs: 350})
    return () => {
      task.cancel()
      abort.abort()
    }
  }, [kind, title])

  return art
}

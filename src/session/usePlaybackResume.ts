import {useEffect, useEffectEvent, useRef} from 'react'
import {listenToForeground} from '../platform/appState'
import type {CatalogChannel} from '../theme/catalogTypes'
import {readStreamKey} from './continueWatching'
import {loadTvPlaybackResume, saveTvPlaybackResume} from './playbackResume'

type PlaybackResumeInput = {
  viewer: string
  /** The welcome overlay has gone and the viewer is let in. */
  isHomeOpen: boolean
  catalog: CatalogChannel[] | null | undefined
  homeSection: string
  livePlaybackIndex: number
  listSelIndex: number
  selectedMovieChannel: CatalogChannel | null | undefined
  selectedSeriesChannel: CatalogChannel | null | undefined
  restoreLiveCursor: (index: number) => void
  /** Opens the title where it was left. */
  restoreTitle: (kind: 'movie' | 'series', channel: CatalogChannel) => void
}

/** Brings the viewer back to where the app was left, once in its life. */
export function usePlaybackResume(input: PlaybackResumeInput): void {
  const {viewer, isHomeOpen, homeSection, livePlaybackIndex, listSelIndex} = input
  const movieKey = readStreamKey(input.selectedMovieChannel)
  const seriesKey = readStreamKey(input.selectedSeriesChannel)
  const hasCatalog = (input.catalog?.length ?? 0) > 0
  const isRestored = useRef(false)

  // What waits for the first who comes is theirs from then on, even if they watch nothing.
  useEffect(() => void loadTvPlaybackResume(viewer), [viewer])

  const restore = useEffectEvent(() => {
    // Who was faster than the catalog is where they want to be.
    if (homeSection !== '') return
    const resume = loadTvPlaybackResume(viewer)
    if (!resume) return
    if (resume.homeSection === 'live' || resume.homeSection === 'radio') {
      const {livePlaybackIndex: playing, listSelIndex: selected} = resume
      return input.restoreLiveCursor(Math.max(0, playing >= 0 ? playing : selected))
    }
    const key = resume.homeSection === 'movie' ? resume.movieKey : resume.seriesKey
    const channel = key && input.catalog?.find(entry => readStreamKey(entry) === key)
    if (channel) input.restoreTitle(resume.homeSection, channel)
  })
  useEffect(() => {
    if (!isHomeOpen || !hasCatalog || isRestored.current) return
    isRestored.current = true
    restore()
  }, [isHomeOpen, hasCatalog])

  const save = useEffectEvent(() => {
    if (!isHomeOpen || !homeSection) return
    saveTvPlaybackResume(viewer, {homeSection, livePlaybackIndex, listSelIndex, movieKey, seriesKey})
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is remembered says when to save
  useEffect(() => save(), [isHomeOpen, homeSection, livePlaybackIndex, listSelIndex, movieKey, seriesKey])
  useEffect(
    () =>
      listenToForeground(isForeground => {
        if (!isForeground) save()
      }),
    [],
  )
}

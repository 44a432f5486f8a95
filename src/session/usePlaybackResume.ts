import {useEffect, useEffectEvent, useRef} from 'react'
import {listenToForeground} from '../platform/appState'
import type {PlaybackPositionStore} from '../playback/playbackController.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import {loadContinueWatching, matchContinueWatchingToCatalog, readStreamKey} from './continueWatching'
import {loadTvPlaybackResume, saveTvPlaybackResume} from './playbackResume'
import {isPositionOf} from './useContinueWatching'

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
  positionStore: PlaybackPositionStore
  restoreLiveCursor: (index: number) => void
  /** Opens the title at this place, or where the watch history has it. */
  restoreTitle: (kind: 'movie' | 'series', channel: CatalogChannel, place?: Place) => void
}

type Place = {positionMillis: number; durationMillis: number}

const KEEP_EVERY_MS = 8000
/** Who closes the app now has seen the title. */
const LAST_MOMENT_MS = 5000

const nowhere = {titleKey: '', positionMillis: 0, durationMillis: 0}

/** Brings the viewer back to where the app was left, once in its life. */
export function usePlaybackResume(input: PlaybackResumeInput): void {
  const {viewer, isHomeOpen, homeSection, livePlaybackIndex, listSelIndex, positionStore} = input
  const movieKey = readStreamKey(input.selectedMovieChannel)
  const seriesKey = readStreamKey(input.selectedSeriesChannel)
  const titleKey = homeSection === 'movie' ? movieKey : homeSection === 'series' ? seriesKey : ''
  // The watch history drops a title before its last minutes.
  const reached = useRef(nowhere)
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
    const channel = key && findTitle(key, input.catalog)
    const {positionMillis, durationMillis} = resume
    const isOver = durationMillis > 0 && positionMillis > durationMillis - LAST_MOMENT_MS
    if (!channel || isOver) return
    reached.current = {titleKey: key, positionMillis, durationMillis}
    input.restoreTitle(resume.homeSection, channel, positionMillis > 0 ? reached.current : undefined)
  })
  useEffect(() => {
    if (!isHomeOpen || !hasCatalog || isRestored.current) return
    isRestored.current = true
    restore()
  }, [isHomeOpen, hasCatalog])

  const save = useEffectEvent(() => {
    if (!isHomeOpen || !homeSection) return
    const position = positionStore.getSnapshot()
    if (isPositionOf(position, titleKey)) reached.current = {titleKey, ...position}
    else if (reached.current.titleKey !== titleKey) reached.current = nowhere
    const {positionMillis, durationMillis} = reached.current
    saveTvPlaybackResume(viewer, {
      ...{homeSection, livePlaybackIndex, listSelIndex, movieKey, seriesKey, positionMillis, durationMillis},
    })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is remembered says when to save
  useEffect(() => save(), [isHomeOpen, homeSection, livePlaybackIndex, listSelIndex, movieKey, seriesKey])
  const keepPlace = useEffectEvent(() => {
    const position = positionStore.getSnapshot()
    const moved = Math.abs(position.positionMillis - reached.current.positionMillis)
    if (moved >= KEEP_EVERY_MS && isPositionOf(position, titleKey)) save()
  })
  useEffect(() => {
    if (titleKey) return positionStore.subscribe(() => keepPlace())
  }, [titleKey, positionStore])
  useEffect(
    () =>
      listenToForeground(isForeground => {
        if (!isForeground) save()
      }),
    [],
  )
}

function findTitle(key: string, catalog: PlaybackResumeInput['catalog']): CatalogChannel | undefined {
  const listed = catalog?.find(entry => readStreamKey(entry) === key)
  if (listed) return listed
  // An episode that the backend alone lists.
  const saved = loadContinueWatching().filter(({streamKey}) => streamKey === key)
  return matchContinueWatchingToCatalog(saved, catalog)[0]?.channel
}

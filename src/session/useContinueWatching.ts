import {useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react'
import {isSameStream} from '../catalog/channelStreamKey'
import {listenToForeground} from '../platform/appState'
import type {PlaybackPosition, PlaybackPositionStore} from '../playback/playbackController.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import {askToContinue, isHalfSeen} from './askToContinue'
import type {CompanyModules} from './companyModules'
import {
  loadContinueWatching,
  matchContinueWatchingToCatalog,
  openContinueWatching,
  readStreamKey,
  rememberListedEpisodes,
  rereadContinueWatching,
  shownContinueWatching,
  upsertContinueWatching,
} from './continueWatching'
import {nowhere, type TitleStart} from './useTitleStart'
import {writeNow} from './writeBehind'

export type ContinueWatchingRequest = {
  channel?: CatalogChannel | null
  kind?: string | null
  progressRatio?: number | null
  positionMillis?: number | null
  durationMillis?: number | null
  __skipResumePrompt?: boolean
}

export type ContinueWatchingInput = {
  /** From `nameViewer`: each viewer has a list of their own. */
  viewer: string
  catalog: CatalogChannel[] | null | undefined
  companyModules: CompanyModules
  homeSection: string
  /** False while something stands in place of the home: then the open title's stream has ended. */
  mayPlay: boolean
  titleStart: TitleStart
  positionStore: PlaybackPositionStore
  /** Selects the title and opens its section. */
  openTitle: (kind: 'movie' | 'series', channel: CatalogChannel) => void
}

/** Remembers how far each film and episode was watched, and plays them from there. */
export function useContinueWatching(input: ContinueWatchingInput) {
  const {viewer, homeSection, mayPlay, positionStore, companyModules, openTitle} = input
  const {openChannel, openKey, setStart} = input.titleStart
  const reached = useRef(nowhere)

  useEffect(() => openContinueWatching(viewer), [viewer])

  const record = useEffectEvent((position: PlaybackPosition) => {
    if (!openChannel || !isPositionOf(position, openKey)) return
    const {positionMillis, durationMillis} = position
    reached.current = {streamKey: openKey, positionMillis, durationMillis}
    upsertContinueWatching({channel: openChannel, kind: homeSection, positionMillis, durationMillis})
  })
  useEffect(() => {
    if (!openKey) return
    const stop = positionStore.subscribe(() => record(positionStore.getSnapshot()))
    return () => {
      stop()
      writeNow()
      reached.current = nowhere
      // The next time the title opens, it does so without this start.
      setStart(now => (now.streamKey === openKey ? nowhere : now))
    }
  }, [openKey, positionStore, setStart])
  useEffect(() => {
    if (!mayPlay && reached.current.streamKey) setStart(reached.current)
  }, [mayPlay, setStart])
  useEffect(
    () =>
      listenToForeground(isForeground => {
        if (isForeground) rereadContinueWatching()
        else writeNow()
      }),
    [],
  )

  const list = useSyncExternalStore(
    shownContinueWatching.subscribe,
    shownContinueWatching.get,
    shownContinueWatching.get,
  )
  const matched = matchContinueWatchingToCatalog(list, input.catalog)
  useEffect(() => rememberListedEpisodes(matched), [matched])
  const movieItems = companyModules.permitirPeliculas ? matched.filter(item => item.kind === 'movie') : []
  const seriesItems = companyModules.permitirSeries ? matched.filter(item => item.kind === 'series') : []
  const allItems = [...movieItems, ...seriesItems].sort((one, other) => other.updatedAt - one.updatedAt)

  const playFrom = (
    kind: 'movie' | 'series',
    channel: CatalogChannel,
    positionMillis: number,
    durationMillis: number,
  ) => {
    setStart({
      streamKey: readStreamKey(channel),
      positionMillis: positionMillis > 20_000 ? positionMillis : 0,
      durationMillis,
    })
    openTitle(kind, channel)
  }

  const onPlayContinueWatching = (request: ContinueWatchingRequest) => {
    const {channel} = request
    const kind = request.kind === 'series' ? 'series' : 'movie'
    const isAllowed = kind === 'series' ? companyModules.permitirSeries : companyModules.permitirPeliculas
    if (!channel || !isAllowed) return
    const ratio = Number(request.progressRatio) || 0
    const positionMillis = Number(request.positionMillis) || 0
    const durationMillis = Number(request.durationMillis) || 0
    if (request.__skipResumePrompt || kind === 'series' || !isHalfSeen(ratio)) {
      return playFrom(kind, channel, positionMillis, durationMillis)
    }
    askToContinue({
      continueThere: () => playFrom(kind, channel, positionMillis, durationMillis),
      startOver: () => playFrom(kind, channel, 0, durationMillis),
    })
  }
  const findSaved = (channel: CatalogChannel) => {
    const streamKey = readStreamKey(channel)
    return loadContinueWatching().find(saved => saved.streamKey === streamKey)
  }

  return {
    movieItems,
    seriesItems,
    launcherItems: allItems.slice(0, 16),
    historyItems: allItems.slice(0, 20),
    onPlayContinueWatching,
    /** Plays a title that was chosen in any list: a half-seen film asks, an episode goes on. */
    playTitle: (kind: 'movie' | 'series', channel: CatalogChannel) =>
      onPlayContinueWatching({...findSaved(channel), kind, channel}),
    /** Opens a title where it was left, without asking. */
    playAtSavedPlace: (
      kind: 'movie' | 'series',
      channel: CatalogChannel,
      place: {positionMillis: number; durationMillis: number} | undefined = findSaved(channel),
    ) => playFrom(kind, channel, place?.positionMillis ?? 0, place?.durationMillis ?? 0),
  }
}

/** Right after a change of title the player still tells the old one's position. */
export function isPositionOf(position: PlaybackPosition, streamKey: string): boolean {
  return position.hasFrame && streamKey !== '' && isSameStream(position.streamUrl, streamKey)
}

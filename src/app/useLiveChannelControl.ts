import {type RefObject, useEffect, useRef, useState} from 'react'
import type {CatalogChannel} from '../theme/catalogTypes'
import {
  followChannels,
  type LiveSelection,
  nothingSelected,
  placeOf,
  playChannel,
  selectChannel,
  stepChannel,
  stopChannel,
  toPlace,
} from './liveSelection'
import type {ShellCatalog} from './useShellCatalog'

/** All positions are positions in `displayChannels`; what plays is held by its stream key. */
export type LiveChannelControl = {
  selectedChannel: CatalogChannel | null
  previewChannel: CatalogChannel | null
  /** Its stream plays as soon as it is set: the controller opens and ends streams by itself. */
  playbackChannel: CatalogChannel | null
  /** -1 while nothing plays. */
  livePlaybackIndex: number
  listSelIndex: number
  setListSelIndex: (index: number) => void
  setPreviewSelIndex: (index: number) => void
  onSelectLivePlaybackChannel: (index: number) => void
  onStepLiveChannel: (direction: number) => void
  onClearLivePlayback: () => void
  /** Plays the entry at once, without the zap rule; for starts from outside the section. */
  startChannel: (channel: CatalogChannel) => void
  /** As at the first start. */
  forgetChannels: () => void
  /** Filled by the live screen while its player shows. */
  cinemaBackHandlerRef: RefObject<(() => boolean) | null>
  /** The live part of the home's back: the player's own layers first, then the channel. True when it did something. */
  goBackInLive: () => boolean
}

/** Which channel or station is marked, previewed and playing in the open section. */
export function useLiveChannelControl({
  displayChannels: channels,
}: Pick<ShellCatalog, 'displayChannels'>): LiveChannelControl {
  const [stored, update] = useState(nothingSelected)
  const selection = followChannels(stored, channels)
  if (selection !== stored) update(selection)
  const {cursor, preview, playing, pending} = selection
  const cinemaBackHandlerRef = useRef<(() => boolean) | null>(null)

  const change = (next: (now: LiveSelection, atMs: number) => LiveSelection) => {
    // The clock of a television may be set while it plays.
    const atMs = performance.now()
    update(now => next(now, atMs))
  }

  useEffect(() => {
    if (!pending) return
    const timer = setTimeout(() => {
      const atMs = performance.now()
      update(now => playChannel(now, now.pending, atMs))
    }, pending.delayMs)
    return () => clearTimeout(timer)
  }, [pending])

  return {
    selectedChannel: channels[cursor.index] ?? null,
    previewChannel: channels[preview.index] ?? null,
    playbackChannel: (playing && channels[playing.index]) ?? null,
    livePlaybackIndex: playing?.index ?? -1,
    listSelIndex: cursor.index,
    setListSelIndex: index => update(now => ({...now, cursor: toPlace(channels, index)})),
    setPreviewSelIndex: index => update(now => ({...now, preview: toPlace(channels, index)})),
    onSelectLivePlaybackChannel: index => change((now, atMs) => selectChannel(now, channels, index, atMs)),
    onStepLiveChannel: direction => change((now, atMs) => stepChannel(now, channels, direction, atMs)),
    onClearLivePlayback: () =>
      update(now => stopChannel(now.playing ? {...now, cursor: now.playing, preview: now.playing} : now)),
    startChannel: channel => {
      const place = placeOf(channel, 0)
      change((now, atMs) => playChannel(now, place.key ? place : null, atMs))
    },
    forgetChannels: () => update(nothingSelected),
    cinemaBackHandlerRef,
    goBackInLive: () => {
      if (cinemaBackHandlerRef.current?.()) return true
      update(stopChannel)
      return playing !== null
    },
  }
}

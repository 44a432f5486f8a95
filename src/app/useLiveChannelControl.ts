import {type RefObject, useRef, useState} from 'react'
import type {HomeSection} from '../home/homeSection'
import type {PlaybackController} from '../playback/playbackController.types'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {ShellCatalog} from './useShellCatalog'

export type LiveChannelControlInput = {
  homeSection: HomeSection
  shellCatalog: ShellCatalog
}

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
  /** Filled by the live screen while its player shows. */
  cinemaBackHandlerRef: RefObject<(() => boolean) | null>
  /** The live part of the home's back: the player's own layers first, then the channel. True when it did something. */
  goBackInLive: () => boolean
}

export function useLiveChannelControl(_input: LiveChannelControlInput): LiveChannelControl {
  const [listSelIndex, setListSelIndex] = useState(0)
  const cinemaBackHandlerRef = useRef<(() => boolean) | null>(null)
  return {
    selectedChannel: null,
    previewChannel: null,
    playbackChannel: null,
    livePlaybackIndex: -1,
    listSelIndex,
    setListSelIndex,
    setPreviewSelIndex: () => {},
    onSelectLivePlaybackChannel: () => {},
    onStepLiveChannel: () => {},
    onClearLivePlayback: () => {},
    startChannel: () => {},
    cinemaBackHandlerRef,
    goBackInLive: () => false,
  }
}

export type SkipFailingChannelsInput = {
  homeSection: HomeSection
  shellCatalog: ShellCatalog
  live: LiveChannelControl
  controller: Pick<PlaybackController, 'playback' | 'isChannelLoading' | 'channelError' | 'networkRecovering'>
}

/** Called after the controller, because it answers to the controller's errors. */
export function useSkipFailingChannels(_input: SkipFailingChannelsInput): void {}

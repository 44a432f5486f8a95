import {useEffect, useEffectEvent, useRef} from 'react'
import {isSameStream, readStreamUrl} from '../catalog/channelStreamKey'
import type {PlaybackController} from '../playback/playbackController.types'
import {hasFailed, listFailureKeys} from './failedChannels'
import {findNextPlayableIndex} from './liveSelection'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {ShellCatalog} from './useShellCatalog'

type SkipFailingChannelsInput = {
  shellCatalog: Pick<ShellCatalog, 'displayChannels' | 'markPlatformIncompatible'>
  live: Pick<LiveChannelControl, 'playbackChannel' | 'livePlaybackIndex' | 'onSelectLivePlaybackChannel'>
  controller: Pick<PlaybackController, 'playback' | 'givenUpUrl'>
}

/** A channel that can't play here makes room for the next, until one plays or all were tried. */
export function useSkipFailingChannels({shellCatalog, live, controller}: SkipFailingChannelsInput): void {
  const {playbackChannel} = live
  const {givenUpUrl, playback} = controller
  const tried = useRef(new Set<string>())

  const isSettled = playbackChannel === null || (playback.hasFrame && givenUpUrl === '')
  useEffect(() => {
    if (isSettled) tried.current.clear()
  }, [isSettled])

  const skip = useEffectEvent(() => {
    const {displayChannels, markPlatformIncompatible} = shellCatalog
    if (displayChannels.length < 2 || hasFailed(playbackChannel, tried.current)) return
    for (const key of listFailureKeys(playbackChannel)) tried.current.add(key)
    markPlatformIncompatible(playbackChannel)
    const next = findNextPlayableIndex(displayChannels, live.livePlaybackIndex, 1, channel =>
      hasFailed(channel, tried.current),
    )
    if (next >= 0) live.onSelectLivePlaybackChannel(next)
  })

  // Right after a change of channel the controller still tells of the last one.
  const isGivenUp = givenUpUrl !== '' && isSameStream(givenUpUrl, readStreamUrl(playbackChannel).trim())
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next channel that gives up is skipped too
  useEffect(() => {
    if (isGivenUp) skip()
  }, [isGivenUp, givenUpUrl])
}

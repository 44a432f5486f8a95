import {useEffect, useEffectEvent, useRef} from 'react'
import type {PlaybackController} from '../playback/playbackController.types'
import {hasFailed, listFailureKeys} from './failedChannels'
import {findNextPlayableIndex} from './liveSelection'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {ShellCatalog} from './useShellCatalog'

type SkipFailingChannelsInput = {
  shellCatalog: Pick<ShellCatalog, 'displayChannels' | 'markPlatformIncompatible'>
  live: Pick<LiveChannelControl, 'playbackChannel' | 'livePlaybackIndex' | 'onSelectLivePlaybackChannel'>
  controller: Pick<PlaybackController, 'playback' | 'isChannelLoading' | 'channelError' | 'networkRecovering'>
}

const GIVEN_UP =
  /canal no disponible|no se pudo reproducir el canal|canal sin audio compatible en iphone|canal no compatible en iphone/i

/** A channel that can't play here makes room for the next, until one plays or all were tried. */
export function useSkipFailingChannels({shellCatalog, live, controller}: SkipFailingChannelsInput): void {
  const {playbackChannel} = live
  const {channelError, playback} = controller
  const tried = useRef(new Set<string>())

  const isSettled = playbackChannel === null || (playback.hasFrame && !channelError)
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

  const isGivenUp =
    !isSettled && !controller.isChannelLoading && !controller.networkRecovering && GIVEN_UP.test(channelError)
  const streamUrl = playbackChannel?.streamUrl
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next channel that gives up is skipped too
  useEffect(() => {
    if (!isGivenUp) return
    // Right after a change of channel the error is still the last one's: the controller has yet to hear of it.
    const timer = setTimeout(() => skip())
    return () => clearTimeout(timer)
  }, [isGivenUp, streamUrl])
}

import {useEffect, useLayoutEffect, useState} from 'react'
import {listenToForeground} from '../platform/appState'
import {createVideoPlayer} from '../platform/video'
import type {VideoPlayer} from '../platform/video.types'
import {buildNativeVideoSource} from './buildNativeVideoSource'
import {createPreviewFeed} from './createPreviewFeed'
import {applyLiveTvBufferOptions} from './liveTvBufferOptions'

export type StreamPreviewOptions = {
  muted?: boolean
  suspended?: boolean
  volume?: number
  debounceMs?: number
  streamReferrer?: string
  streamUserAgent?: string
}

export type StreamPreview = {
  previewPlayer: VideoPlayer
  /** The stream that the player has now; empty while waiting or suspended. */
  delayedPreviewUrl: string
  showPreviewVideo: boolean
  showNativeVideo: boolean
  showWebVideo: boolean
  previewVideoRef: {current: null}
}

const noElement = {current: null}

/** Plays a stream, muted at first, once it has stayed the same for a short while. */
export function useStreamPreview(streamUrl = '', options: StreamPreviewOptions = {}): StreamPreview {
  const {muted = true, suspended = false, volume, streamReferrer, streamUserAgent} = options
  // The system stops the picture of an app that is left, and leaves it stopped.
  const [isAway, setIsAway] = useState(false)
  useEffect(() => listenToForeground(isForeground => setIsAway(!isForeground)), [])
  const delayedPreviewUrl = useSettledUrl(suspended || isAway ? '' : streamUrl.trim(), options.debounceMs)

  const [{player, feed}] = useState(() => {
    const player = createVideoPlayer()
    applyLiveTvBufferOptions(player)
    // Android's player asks for it as soon as it is made, and then no paused channel lets the screen go dark.
    player.keepScreenOnWhilePlaying = false
    return {player, feed: createPreviewFeed(player)}
  })
  useEffect(() => () => feed.end(), [feed])

  const level = muted ? 0 : typeof volume === 'number' ? Math.min(1, Math.max(0.2, volume)) : 1
  // As early as the main player opens: an account may allow only one stream at a time.
  useLayoutEffect(() => {
    const source = buildNativeVideoSource(delayedPreviewUrl, {streamReferrer, streamUserAgent})
    feed.show(source && {source, level})
    return feed.withdraw
  }, [feed, delayedPreviewUrl, level, streamReferrer, streamUserAgent])

  const showPreviewVideo = delayedPreviewUrl !== ''
  return {
    previewPlayer: player,
    delayedPreviewUrl,
    showPreviewVideo,
    showNativeVideo: showPreviewVideo,
    showWebVideo: false,
    previewVideoRef: noElement,
  }
}

/** Empty from each change on until the URL has stayed for the whole wait. */
function useSettledUrl(url: string, wantedWaitMs = 0) {
  const waitMs = wantedWaitMs > 0 ? wantedWaitMs : 500
  const [waiting, setWaiting] = useState({url, waitMs, isOver: false})
  const isChanged = waiting.url !== url || waiting.waitMs !== waitMs
  if (isChanged) setWaiting({url, waitMs, isOver: false})

  useEffect(() => {
    if (!waiting.url || waiting.isOver) return
    const timer = setTimeout(() => setWaiting({...waiting, isOver: true}), waiting.waitMs)
    return () => clearTimeout(timer)
  }, [waiting])

  return waiting.isOver && !isChanged ? url : ''
}

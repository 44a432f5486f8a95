import {isTvDevice} from '../platform/device'
import type {VideoBufferOptions, VideoPlayer} from '../platform/video.types'
import {detectLeanWebPlayback} from './detectLeanWebPlayback'

export const PLAYBACK_START_BUFFER_SECONDS = 0.6
export const PLAYBACK_MAX_BUFFER_SECONDS = 20
const BYTES_PER_SECOND = 750_000

export function buildLiveTvBufferOptions(): VideoBufferOptions {
  const isSmall = isTvDevice() || detectLeanWebPlayback()
  const startSeconds = isSmall ? 0.8 : Math.max(1.2, PLAYBACK_START_BUFFER_SECONDS)
  const forwardSeconds = isSmall ? 12 : PLAYBACK_MAX_BUFFER_SECONDS
  return {
    preferredForwardBufferDuration: forwardSeconds,
    minBufferForPlayback: startSeconds,
    minBufferForPlaybackAfterRebuffer: startSeconds,
    waitsToMinimizeStalling: true,
    prioritizeTimeOverSizeThreshold: true,
    maxBufferBytes: BYTES_PER_SECOND * forwardSeconds,
  }
}

/** A player that refuses the options keeps its own. */
export function applyLiveTvBufferOptions(player: VideoPlayer | null | undefined) {
  try {
    if (player) player.bufferOptions = buildLiveTvBufferOptions()
  } catch {}
}

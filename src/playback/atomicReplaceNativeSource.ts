import type {VideoPlayer} from '../platform/video.types'
import type {NativeVideoSource} from './buildNativeVideoSource'
import {applyLiveTvBufferOptions} from './liveTvBufferOptions'

let lastReplacement: Promise<void> = Promise.resolve()

/**
 * A player that gets a source while it still takes another one may end up with either, or crash. So all changes of
 * all players stand in one queue.
 */
export function atomicReplaceNativeSource(
  player: VideoPlayer | null | undefined,
  source?: NativeVideoSource | null,
): Promise<void> {
  if (!player) return Promise.resolve()
  const replacement = lastReplacement.then(() => replaceSource(player, source))
  lastReplacement = replacement.catch(() => {})
  return replacement
}

async function replaceSource(player: VideoPlayer, source?: NativeVideoSource | null) {
  try {
    player.pause()
  } catch {}
  try {
    await player.replaceAsync(null)
  } catch {}
  if (!source) return
  applyLiveTvBufferOptions(player)
  await player.replaceAsync(source)
}

/** Where connections that outlive their stream would be let go. None do. */
export function releaseAllStreamConnectionLingers() {}

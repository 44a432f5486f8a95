import type {VideoPlayer} from '../platform/video.types'
import type {NativeVideoSource} from './buildNativeVideoSource'

/** What the preview shows: a stream, and how loud; silent at 0. */
export type PreviewStream = {source: NativeVideoSource; level: number}

/**
 * Feeds the preview's player. One source change runs at a time, and one that is no longer wanted ends before it
 * opens its stream.
 */
export function createPreviewFeed(player: VideoPlayer) {
  let generation = 0
  let isWithdrawn = false
  let lastStep = Promise.resolve()

  const append = (step: () => Promise<void> | void) => {
    lastStep = lastStep.then(step).catch(() => {})
  }

  const pause = () => {
    try {
      player.pause()
    } catch {}
  }

  const clear = async () => {
    pause()
    await player.replaceAsync(null).catch(() => {})
  }

  return {
    show(stream: PreviewStream | null) {
      const own = ++generation
      isWithdrawn = false
      const isCurrent = () => own === generation && !isWithdrawn
      append(async () => {
        await clear()
        if (!stream || !isCurrent()) return
        await player.replaceAsync(stream.source)
        if (!isCurrent()) return
        player.muted = stream.level === 0
        player.volume = stream.level
        if (!player.playing) player.play()
      })
    },

    /** Stops at once; the source goes too unless another one follows right away. */
    withdraw() {
      const own = generation
      isWithdrawn = true
      pause()
      queueMicrotask(() => {
        if (own === generation) append(() => (own === generation ? clear() : undefined))
      })
    },

    end() {
      generation += 1
      append(async () => {
        await clear()
        player.release()
      })
    },
  }
}

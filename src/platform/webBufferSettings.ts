import type {HlsConfig, LoadPolicy, RetryConfig} from 'hls.js'
import type Mpegts from 'mpegts.js'
import type {VideoBufferOptions} from './video.types'

const readSizes = (buffer: VideoBufferOptions) => ({
  start: buffer.minBufferForPlayback ?? 1.2,
  forward: buffer.preferredForwardBufferDuration ?? 20,
  bytes: buffer.maxBufferBytes ?? 15_000_000,
})

export function buildWebHlsConfig(buffer: VideoBufferOptions): Partial<HlsConfig> {
  const {start, forward, bytes} = readSizes(buffer)
  return {
    lowLatencyMode: false,
    // It inserts advertisements, and for them plays and pauses the element by itself.
    interstitialsController: undefined,
    // They load a stream's own subtitles and lay them over the picture, where no button takes them away.
    subtitleTrackController: undefined,
    subtitleStreamController: undefined,
    timelineController: undefined,
    // One leaves no time to fetch the next segment: half of all channels then stutter every few seconds.
    liveSyncDurationCount: 2,
    liveMaxLatencyDurationCount: 6,
    maxLiveSyncPlaybackRate: 1.2,
    // Else a live stream's length is its end, and one that stands still looks finished.
    liveDurationInfinity: true,
    maxBufferLength: forward,
    maxMaxBufferLength: forward,
    backBufferLength: Math.min(8, forward / 2),
    startFragPrefetch: true,
    // A first list out of reach may only be closed to scripts: the plain element gets its turn without delay.
    manifestLoadPolicy: retry(6, 300, 6000),
    playlistLoadPolicy: retry(6, 300, 6000, alsoOutOfReach),
    fragLoadPolicy: retry(8, 250, 7000, alsoOutOfReach),
    maxBufferSize: bytes,
    maxStarvationDelay: Math.max(1, Math.ceil(start)),
  }
}

type ShouldRetry = NonNullable<RetryConfig['shouldRetry']>

function retry(
  maxNumRetry: number,
  retryDelayMs: number,
  maxRetryDelayMs: number,
  shouldRetry?: ShouldRetry,
) {
  const again: RetryConfig = {maxNumRetry, retryDelayMs, maxRetryDelayMs}
  const times = {maxTimeToFirstByteMs: 10_000, maxLoadTimeMs: 60_000}
  return {default: {...times, timeoutRetry: again, errorRetry: {...again, shouldRetry}}} satisfies LoadPolicy
}

/** Left alone, the player gives up at once on a server out of reach, with seconds still in its buffer. */
const alsoOutOfReach: ShouldRetry = (config, retryCount, _isTimeout, response, willRetry) =>
  willRetry || (response?.code === 0 && retryCount < (config?.maxNumRetry ?? 0))

export function buildWebMpegtsConfig(buffer: VideoBufferOptions): Mpegts.Config {
  const {forward} = readSizes(buffer)
  return {
    // The stash holds back all data until it is full: half a minute of a small channel's.
    enableStashBuffer: false,
    autoCleanupSourceBuffer: true,
    autoCleanupMaxBackwardDuration: Math.min(10, forward / 2),
    autoCleanupMinBackwardDuration: Math.max(1, Math.min(6, forward / 3)),
    liveBufferLatencyChasing: false,
    liveSync: false,
  }
}

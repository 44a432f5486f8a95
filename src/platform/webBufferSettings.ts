import type {HlsConfig, LoadPolicy} from 'hls.js'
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
    liveSyncDurationCount: 1,
    liveMaxLatencyDurationCount: 6,
    maxLiveSyncPlaybackRate: 1.2,
    // Else a live stream's length is its end, and one that stands still looks finished.
    liveDurationInfinity: true,
    maxBufferLength: forward,
    maxMaxBufferLength: forward,
    backBufferLength: Math.min(8, forward / 2),
    startFragPrefetch: true,
    manifestLoadPolicy: retry(6, 300, 6000),
    playlistLoadPolicy: retry(6, 300, 6000),
    fragLoadPolicy: retry(8, 250, 7000),
    maxBufferSize: bytes,
    maxStarvationDelay: Math.max(1, Math.ceil(start)),
  }
}

function retry(maxNumRetry: number, retryDelayMs: number, maxRetryDelayMs: number): LoadPolicy {
  const again = {maxNumRetry, retryDelayMs, maxRetryDelayMs, backoff: 'linear'} as const
  return {
    default: {maxTimeToFirstByteMs: 10_000, maxLoadTimeMs: 60_000, timeoutRetry: again, errorRetry: again},
  }
}

export function buildWebMpegtsConfig(buffer: VideoBufferOptions): Mpegts.Config {
  const {start, forward} = readSizes(buffer)
  return {
    enableStashBuffer: true,
    stashInitialSize: 312_500 * Math.max(1, start),
    autoCleanupSourceBuffer: true,
    autoCleanupMaxBackwardDuration: Math.min(10, forward / 2),
    autoCleanupMinBackwardDuration: Math.max(1, Math.min(6, forward / 3)),
    liveBufferLatencyChasing: false,
    liveSync: false,
  }
}

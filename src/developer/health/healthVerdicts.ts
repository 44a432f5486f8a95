import {resolveLiveHealthCodecModeOrder} from '../../playback/devTransports'
import type {HealthProbeJob, HealthProbeResult, PinnedTransportItem} from '../api/operations'

/** What the operator said of a stream, by its URL; it counts more than the probe. */
export type Verdicts = Record<string, 'ok' | 'fail' | undefined>

/** The mode in which the operator saw a stream play, by its URL. */
export type PlayedModes = Record<string, string>

export type HealthFilter = 'fail' | 'ok' | 'all'

export const rowEffectiveStatus = ({streamUrl, status}: HealthProbeResult, verdicts: Verdicts) =>
  verdicts[streamUrl ?? ''] ?? status

export function healthRowTransport({probe}: HealthProbeResult, playedMode = ''): string {
  const mode = playedMode.trim().toLowerCase()
  return mode && mode !== 'auto' ? mode : resolveLiveHealthCodecModeOrder(probe)[0]
}

export function filterResults(
  results: readonly HealthProbeResult[],
  verdicts: Verdicts,
  filter: HealthFilter,
): HealthProbeResult[] {
  return results
    .map(result => ({...result, status: rowEffectiveStatus(result, verdicts)}))
    .filter(({status}) =>
      filter === 'fail' ? status === 'fail' || status === 'degraded' : filter === 'all' || status === 'ok',
    )
}

/** How the company's apps are to take a stream: played in its mode, or left out. */
export function pinResult(result: HealthProbeResult, isOn: boolean, playedMode?: string) {
  return {
    streamUrl: result.streamUrl ?? '',
    name: result.name ?? '',
    streamType: result.streamType || 'live',
    verdict: isOn ? 'ok' : 'fail',
    transport: isOn ? healthRowTransport(result, playedMode) : 'hidden',
  } satisfies PinnedTransportItem
}

export function listValidatedCatalog(job: HealthProbeJob, verdicts: Verdicts, played: PlayedModes) {
  return {
    items: job.results.map(result =>
      pinResult(result, rowEffectiveStatus(result, verdicts) === 'ok', played[result.streamUrl ?? '']),
    ),
    kinds: job.kinds?.length ? job.kinds : ['live'],
  }
}

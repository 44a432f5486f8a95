import type {HealthProbeJob, HealthProbeResult} from '../api/operations'

export const hasProbeEnded = ({status}: HealthProbeJob) => status === 'done' || status === 'error'

export const PROBE_KINDS = [
  {kind: 'live', label: 'En vivo'},
  {kind: 'movie', label: 'Películas'},
  {kind: 'series', label: 'Series'},
] as const

export type ProbeKind = (typeof PROBE_KINDS)[number]['kind']

/** How many streams to probe, as typed; what is no number, or 0, stands for `usual`. */
export const readProbeLimit = (text: string, usual: number, most: number) =>
  Math.min(most, Math.max(1, Number(text) || usual))

/** Streams that many devices can't show, and those that many can't be heard on. */
export function countProblemCodecs(results?: readonly HealthProbeResult[] | null) {
  const count = (field: 'codec_video' | 'codec_audio', problem: RegExp) =>
    Array.isArray(results)
      ? results.filter(({probe}) => problem.test(String(probe?.[field] ?? ''))).length
      : 0
  return {hevc: count('codec_video', /hevc|265/i), dolby: count('codec_audio', /ac3|dolby/i)}
}

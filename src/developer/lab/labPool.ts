import type {HealthProbeResult} from '../api/operations'
import {decisionKey, type LabState} from './labState'

/** The channel on the bench, and its place in the pool. */
export type TestedChannel = {channel: HealthProbeResult | null; place: number}

export type VerdictFilter = 'all' | 'ok' | 'fail' | 'untested'

export const POOL_PAGE_SIZE = 25

export function filterPool(
  pool: readonly HealthProbeResult[],
  readDecision: (streamUrl: string) => LabState['decisions'][string] | undefined,
  filter: VerdictFilter,
  search: string,
): readonly HealthProbeResult[] {
  const text = search.trim().toLowerCase()
  const holds = (value?: string | null) => value?.toLowerCase().includes(text)
  if (filter === 'all' && !text) return pool
  return pool.filter(({streamUrl, name, groupTitle}) => {
    const verdict = filter === 'all' ? filter : (readDecision(streamUrl ?? '')?.verdict ?? 'untested')
    return verdict === filter && (!text || holds(name) || holds(groupTitle))
  })
}

export const countPoolPages = (count: number) => Math.max(1, Math.ceil(count / POOL_PAGE_SIZE))

export const findPoolPage = (index: number) => Math.floor(index / POOL_PAGE_SIZE) + 1

/** An address may stand twice in a pool, so the channel at the old place goes first. */
export const findTested = (pool: readonly HealthProbeResult[], {channel, place}: TestedChannel) =>
  [pool[place], ...pool].find(other => other && other.streamUrl === channel?.streamUrl)

/** The next one or the one before, around the list's ends; from outside it the first or the last one. */
export function findNeighbor<Item>(list: readonly Item[], position: number, step: 1 | -1): Item | undefined {
  if (position < 0) return list.at(step > 0 ? 0 : -1)
  return list[(position + step + list.length) % list.length]
}

export const makeDecisionReader =
  ({decisions}: LabState, companyKey: string) =>
  (streamUrl: string) =>
    decisions[decisionKey(companyKey, streamUrl)]

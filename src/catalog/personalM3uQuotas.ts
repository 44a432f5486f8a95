import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {channelStreamKey} from './channelStreamKey'
import {resolveCatalogEntryKind} from './inferContentCategory'

/** The most entries of each kind that one import keeps. */
export type PersonalM3uQuotas = Record<ContentKind, number>

const FLOOR: PersonalM3uQuotas = {live: 60, movie: 400, series: 400, radio: 10}
const SERIES_CAP = 10000

export function resolvePersonalM3uQuotas(limit: number): PersonalM3uQuotas {
  const total = Math.max(100, Math.floor(limit) || 0)
  const share = (kind: ContentKind, part: number, cap: number) =>
    Math.min(cap, Math.max(FLOOR[kind], Math.floor(total * part)))
  const quotas: PersonalM3uQuotas = {
    live: share('live', 0.04, 400),
    movie: share('movie', 0.35, 6000),
    series: share('series', 0.58, SERIES_CAP),
    radio: share('radio', 0.015, 100),
  }

  let missing = total - quotas.live - quotas.movie - quotas.series - quotas.radio
  for (; missing < 0; missing++) {
    const kind = pickKindToCut(quotas)
    if (!kind) return quotas
    quotas[kind]--
  }
  const forSeries = Math.min(missing, SERIES_CAP - quotas.series)
  quotas.series += forSeries
  quotas.movie += missing - forSeries
  return quotas
}

function pickKindToCut(quotas: PersonalM3uQuotas): ContentKind | undefined {
  const canCut = (kind: ContentKind) => quotas[kind] > FLOOR[kind]
  if (canCut('radio')) return 'radio'
  if (canCut('live')) return 'live'
  if (canCut('movie') && quotas.movie >= quotas.series) return 'movie'
  if (canCut('series')) return 'series'
  return canCut('movie') ? 'movie' : undefined
}

export type KindBuckets = Record<ContentKind, CatalogChannel[]>

export function createKindBuckets(): KindBuckets {
  return {live: [], movie: [], series: [], radio: []}
}

export function joinKindBuckets({live, movie, series, radio}: KindBuckets): CatalogChannel[] {
  return live.concat(movie, series, radio)
}

/** At most `limit` entries of a list, so that thousands of episodes don't crowd out the live channels. */
export function balancePersonalCatalogByKind(entries: CatalogChannel[], limit?: number): CatalogChannel[] {
  const most = limit && Number.isFinite(limit) && limit > 0 ? Math.floor(limit) : entries.length
  if (entries.length <= most) return entries

  const quotas = resolvePersonalM3uQuotas(most)
  const buckets = createKindBuckets()
  const overflow: CatalogChannel[] = []
  for (const entry of entries) {
    if (!entry) continue
    const kind = resolveCatalogEntryKind(entry)
    const typed = entry.streamType === kind ? entry : {...entry, streamType: kind}
    if (buckets[kind].length < quotas[kind]) buckets[kind].push(typed)
    else overflow.push(typed)
  }

  const kept = joinKindBuckets(buckets)
  if (kept.length >= most) return kept.slice(0, most)
  const keptKeys = new Set(kept.map(channelStreamKey))
  for (const entry of overflow) {
    if (kept.length >= most) break
    const key = channelStreamKey(entry)
    if (key && keptKeys.has(key)) continue
    keptKeys.add(key)
    kept.push(entry)
  }
  return kept
}

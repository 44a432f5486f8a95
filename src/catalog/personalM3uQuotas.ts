import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {channelStreamKey} from './channelStreamKey'
import {resolveCatalogEntryKind} from './inferContentCategory'
import type {MatchEntry} from './matchKnownEntries'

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

/**
 * At most `limit` entries of a list. Each kind has its quota, so that thousands of episodes don't crowd out the live
 * channels; the room that some kinds leave goes to whatever else the list has, in its order. What the viewer has seen or
 * chosen comes in any case, beyond the limit.
 */
export class BalancedEntries {
  readonly #limit: number
  readonly #quotas: PersonalM3uQuotas
  readonly #byKind: Record<ContentKind, CatalogChannel[]> = {live: [], movie: [], series: [], radio: []}
  readonly #overflow: CatalogChannel[] = []
  readonly #isKnown: MatchEntry | undefined
  readonly #known: CatalogChannel[] = []
  #streamKeys: Set<string> | undefined
  #keptCount = 0

  constructor(limit: number, isKnown?: MatchEntry) {
    this.#limit = limit
    this.#isKnown = isKnown
    this.#quotas = resolvePersonalM3uQuotas(limit)
  }

  /** The entry must have its kind. */
  add(entry: CatalogChannel) {
    const kind = entry.streamType as ContentKind
    if (this.#byKind[kind].length < this.#quotas[kind]) {
      this.#byKind[kind].push(entry)
      this.#keptCount++
      // A list may be many times longer than what is kept of it.
      if (this.#keptCount + this.#overflow.length > this.#limit) this.#leaveOut(this.#overflow.pop())
      else this.#streamKeys?.add(channelStreamKey(entry))
    } else if (this.#keptCount + this.#overflow.length < this.#limit) this.#addOverflow(entry)
    else this.#leaveOut(entry)
  }

  #leaveOut(entry: CatalogChannel | undefined) {
    if (entry && this.#isKnown?.(entry)) this.#known.push(entry)
  }

  #addOverflow(entry: CatalogChannel) {
    this.#streamKeys ??= new Set(this.#join().map(channelStreamKey))
    const key = channelStreamKey(entry)
    if (key && this.#streamKeys.has(key)) return
    this.#streamKeys.add(key)
    this.#overflow.push(entry)
  }

  #join() {
    const {live, movie, series, radio} = this.#byKind
    return live.concat(movie, series, radio)
  }

  /** Nothing that comes now would be kept. */
  get isFull() {
    if (this.#isKnown) return false
    const {live, movie, series, radio} = this.#quotas
    return this.#keptCount >= live + movie + series + radio
  }

  toList(): CatalogChannel[] {
    const all = this.#join().concat(this.#overflow)
    const isKnown = this.#isKnown ?? (() => false)
    return all.slice(0, this.#limit).concat(this.#known, all.slice(this.#limit).filter(isKnown))
  }
}

export function balancePersonalCatalogByKind(
  entries: CatalogChannel[],
  limit?: number,
  isKnown?: MatchEntry,
): CatalogChannel[] {
  const most = limit && Number.isFinite(limit) && limit > 0 ? Math.floor(limit) : entries.length
  if (entries.length <= most) return entries

  const balanced = new BalancedEntries(most, isKnown)
  for (const entry of entries) {
    if (!entry) continue
    const kind = resolveCatalogEntryKind(entry)
    balanced.add(entry.streamType === kind ? entry : {...entry, streamType: kind})
  }
  return balanced.toList()
}

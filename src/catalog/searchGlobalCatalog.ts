import type {CatalogChannel, ContentKind} from '../theme/catalogTypes'
import {toSearchable, visitMatchingEntries} from './catalogSearchText'
import {readStreamUrl} from './channelStreamKey'
import {readSeriesKey, readSeriesTitle} from './entryFacts'
import {PICTURE_FIELDS, pickFirstHttpUrl} from './entryPictures'
import {resolveCatalogEntryKind} from './inferContentCategory'
import {sortByTitle} from './spanishOrder'

/** What a search row needs of an unfinished title. */
export type SearchHistoryItem = {
  streamKey?: string
  kind?: string
  name?: string
  coverUrl?: string
  progressRatio?: number
  updatedAt?: number
  channel?: CatalogChannel | null
}

export type GlobalSearchRow<HistoryItem extends SearchHistoryItem = SearchHistoryItem> = {
  id: string
  kind: ContentKind
  kindLabel: string
  title: string
  subtitle: string
  /** An http(s) URL or an empty text. */
  coverUrl: string
  /** The entry to open, for a series its first match; null for a history item that left the catalog. */
  channel: CatalogChannel | null
  /** The entry's position in the searched catalog; history rows have none. */
  index?: number
  /** What it was found by. */
  query?: string
  /** 0 to 1, history rows only. */
  progressRatio?: number
  historyItem?: HistoryItem
  fromHistory: boolean
}

export const GLOBAL_SEARCH_HISTORY_MAX = 20

/** In the order in which equal titles stand. */
const KIND_TEXTS: Record<ContentKind, {label: string; title: string; subtitle: string}> = {
  series: {label: 'Serie', title: 'Serie', subtitle: 'Serie'},
  movie: {label: 'Película', title: 'Película', subtitle: 'Película'},
  live: {label: 'Canal', title: 'Canal', subtitle: 'Canal en vivo'},
  radio: {label: 'Radio', title: 'Emisora', subtitle: 'Radio'},
}

export function globalSearchKindLabel(kind: string): string {
  return Object.hasOwn(KIND_TEXTS, kind) ? KIND_TEXTS[kind as ContentKind].label : 'Título'
}

const COVER_FIELDS = [...PICTURE_FIELDS, 'backdropUrl']

export function searchGlobalCatalog(
  catalog: CatalogChannel[] | null | undefined,
  query: string,
  moduleAccess?: Partial<Record<ContentKind, boolean | null>> | null,
  {limit = 200}: {limit?: number} = {},
): GlobalSearchRow[] {
  const wanted = toSearchable(query.trim())
  if (wanted === '' || !Array.isArray(catalog)) return []

  const rows: Record<ContentKind, GlobalSearchRow[]> = {series: [], movie: [], live: [], radio: []}
  const seriesFound = new Set<string>()
  let count = 0
  visitMatchingEntries(catalog, wanted, (entry, index) => {
    const kind = resolveCatalogEntryKind(entry)
    if (moduleAccess?.[kind] === false) return true
    if (kind === 'series') {
      if (seriesFound.has(readSeriesKey(entry))) return true
      seriesFound.add(readSeriesKey(entry))
    }
    rows[kind].push({...toRow(entry, index, kind), query: wanted})
    count++
    return count < limit
  })
  return sortByTitle(Object.values(rows).flat()).slice(0, limit)
}

function toRow(entry: CatalogChannel, index: number, kind: ContentKind): GlobalSearchRow {
  const texts = KIND_TEXTS[kind]
  const title = kind === 'series' ? readSeriesTitle(entry) : entry.name?.trim() || texts.title
  const id = kind === 'series' ? readSeriesKey(entry) : readStreamUrl(entry) || index
  return {
    id: `${kind}:${id}`,
    kind,
    kindLabel: texts.label,
    title,
    subtitle: entry.groupTitle?.trim() || texts.subtitle,
    coverUrl: pickFirstHttpUrl(entry, COVER_FIELDS),
    channel: entry,
    index,
    fromHistory: false,
  }
}

/** The rows for unfinished titles, shown while there is no query. */
export function mapHistoryToGlobalSearchRows<HistoryItem extends SearchHistoryItem>(
  items: HistoryItem[] | null | undefined,
): GlobalSearchRow<HistoryItem>[] {
  if (!Array.isArray(items)) return []
  return items
    .filter(Boolean)
    .sort((first, second) => readTime(second) - readTime(first))
    .slice(0, GLOBAL_SEARCH_HISTORY_MAX)
    .flatMap((item, position) => {
      const kind = item.kind?.trim().toLowerCase()
      const channel = item.channel ?? null
      const title = item.name?.trim() || channel?.name?.trim()
      if ((kind !== 'movie' && kind !== 'series') || !title) return []
      const kindLabel = globalSearchKindLabel(kind)
      return [
        {
          id: `hist:${kind}:${item.streamKey || position}`,
          kind,
          kindLabel,
          title,
          subtitle: `Continuar viendo · ${kindLabel}`,
          coverUrl: item.coverUrl?.trim() || (channel ? pickFirstHttpUrl(channel, COVER_FIELDS) : ''),
          progressRatio: Number(item.progressRatio) || 0,
          channel,
          historyItem: item,
          fromHistory: true,
        } satisfies GlobalSearchRow<HistoryItem>,
      ]
    })
}

const readTime = (item: SearchHistoryItem) => Number(item.updatedAt) || 0

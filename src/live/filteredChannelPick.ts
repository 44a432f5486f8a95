import type {CatalogChannel} from '../theme/catalogTypes'
import {resolveChannelFullCatalogIndex} from './channelIndexMap'

type FilteredPick = {
  catalog: CatalogChannel[]
  /** What the viewer sees of the catalog; without it the index is one of the catalog. */
  filteredList?: CatalogChannel[] | null
  filteredIndex: number
  setListSelIndex?: (index: number) => void
  setPreviewSelIndex?: (index: number) => void
}

/** For `ChannelsPanelView`, which no screen shows, as is all of this file. */
export function isChannelSearchActive(query: string | null | undefined): boolean {
  return !!query?.trim()
}

/** Selects a channel of a filtered list in the full one. Answers its position there, or -1. */
export function pickChannelFromFilteredList({
  catalog,
  filteredList,
  filteredIndex,
  searchQuery = '',
  updatePreview = !isChannelSearchActive(searchQuery),
  setListSelIndex,
  setPreviewSelIndex,
}: FilteredPick & {searchQuery?: string; updatePreview?: boolean}): number {
  const index = filteredList
    ? resolveChannelFullCatalogIndex(catalog, filteredList[filteredIndex])
    : Number(filteredIndex)
  if (!(index >= 0 && Number.isFinite(index))) return -1
  setListSelIndex?.(index)
  if (updatePreview) setPreviewSelIndex?.(index)
  return index
}

export function playChannelFromFilteredList({
  onPlay,
  ...pick
}: FilteredPick & {onPlay?: (index: number) => void}): number {
  const index = pickChannelFromFilteredList({...pick, updatePreview: true})
  if (index >= 0) onPlay?.(index)
  return index
}

import type {CatalogChannel} from '../theme/catalogTypes'
import {canonicalStreamKey, channelStreamKey} from './channelStreamKey'
import {readCanonicalStreamKey} from './entryFacts'
import {
  ALL_LIVE_CATEGORY_ID,
  ALL_LIVE_CATEGORY_LABEL,
  bootstrapLiveCategoriesFromChannels,
  type LiveCategoriesConfig,
  parseLiveCategoriesJson,
  playlistHasCategories,
} from './liveCategories'
import {sortChannelsByName} from './sortChannelsByName'

export type LiveCategoryRow = {
  /** The category's id. */
  key: string
  label: string
  channels: CatalogChannel[]
}

const rowsByChannels = new WeakMap<CatalogChannel[], {json: string; rows: LiveCategoryRow[]}>()

/** The live screens' rows; the same list and text give the same rows object. */
export function groupLiveChannelsByCategory(
  channels: CatalogChannel[] | null | undefined,
  liveCategoriesJson?: string | null,
): LiveCategoryRow[] {
  if (!Array.isArray(channels) || channels.length === 0) return []
  const json = liveCategoriesJson ?? ''
  const known = rowsByChannels.get(channels)
  if (known?.json === json) return known.rows
  const rows = buildRows(channels, json)
  rowsByChannels.set(channels, {json, rows})
  return rows
}

function buildRows(channels: CatalogChannel[], json: string): LiveCategoryRow[] {
  const config = parseLiveCategoriesJson(json)
  if (config) return listLiveCategoryRows(channels, config)
  if (playlistHasCategories(channels)) {
    const fromPlaylist = bootstrapLiveCategoriesFromChannels(channels)
    return rowsFromConfig(channels, fromPlaylist, channelStreamKey, key => key)
  }
  return [allChannelsRow(sortChannelsByName(channels))]
}

/** The rows that these categories give: none for one whose channels are all gone from the list. */
export function listLiveCategoryRows(
  channels: CatalogChannel[],
  config: LiveCategoriesConfig,
): LiveCategoryRow[] {
  return rowsFromConfig(channels, config, readCanonicalStreamKey, canonicalStreamKey)
}

const allChannelsRow = (channels: CatalogChannel[]): LiveCategoryRow => ({
  key: ALL_LIVE_CATEGORY_ID,
  label: ALL_LIVE_CATEGORY_LABEL,
  channels,
})

/** Stored keys may have another form than the channels' URLs: both go through a function of the caller's. */
function rowsFromConfig(
  channels: CatalogChannel[],
  {categories}: LiveCategoriesConfig,
  keyOfChannel: (channel: CatalogChannel) => string,
  toComparedKey: (storedKey: string) => string,
): LiveCategoryRow[] {
  const rows: LiveCategoryRow[] = []
  const rowsByKey = new Map<string, LiveCategoryRow[]>()
  for (const {id, name, system, channelKeys = []} of categories) {
    if (system) continue
    const row: LiveCategoryRow = {key: id, label: name, channels: []}
    const rowAlone = [row]
    rows.push(row)
    for (const storedKey of channelKeys) {
      const key = toComparedKey(storedKey)
      const others = rowsByKey.get(key)
      if (!others) rowsByKey.set(key, rowAlone)
      else if (!others.includes(row)) rowsByKey.set(key, [...others, row])
    }
  }
  for (const channel of channels) {
    for (const row of (channel && rowsByKey.get(keyOfChannel(channel))) ?? []) row.channels.push(channel)
  }
  return [allChannelsRow(channels), ...rows.filter(row => row.channels.length > 0)]
}

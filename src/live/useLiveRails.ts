import {channelStreamKey} from '../catalog/channelStreamKey'
import {groupLiveChannelsByCategory, type LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import type {CatalogChannel} from '../theme/catalogTypes'
import {buildTopViewedLiveRows, type PlayStatRow} from './buildTopViewedLiveRows'
import {FAVORITES_RAIL_KEY, MOST_VIEWED_RAIL_KEY} from './LiveChannelCategoryRails'

type LiveRailsInput = {
  channels: CatalogChannel[]
  /** Stations stand in one list. */
  isRadio: boolean
  topChannelStats?: PlayStatRow[]
  liveCategoriesJson?: string | null
  mostViewed: string
  favoriteKeySet: ReadonlySet<string>
}

/** The rails stay the same objects until what they are made of changes: grouping 10,000 channels takes a while. */
export function useLiveRails(input: LiveRailsInput) {
  // The compiler skips what calls no hook: the rails would be made anew at each drawing.
  'use memo'
  const {channels, isRadio, topChannelStats, liveCategoriesJson, mostViewed, favoriteKeySet} = input
  const topChannels = isRadio ? noChannels : listTopChannels(channels, topChannelStats)
  const rails = isRadio
    ? noRails
    : listLiveRails(channels, liveCategoriesJson, [
        {key: MOST_VIEWED_RAIL_KEY, label: mostViewed, channels: topChannels},
        {key: FAVORITES_RAIL_KEY, label: 'Favoritos', channels: listFavorites(channels, favoriteKeySet)},
      ])
  return {topChannels, rails}
}

const noChannels: CatalogChannel[] = []
const noRails: LiveCategoryRow[] = []

function listTopChannels(channels: CatalogChannel[], stats?: PlayStatRow[]) {
  return buildTopViewedLiveRows({stats, catalog: channels, limit: 10}).map(row => row.channel)
}

function listFavorites(channels: CatalogChannel[], favoriteKeySet: ReadonlySet<string>) {
  if (favoriteKeySet.size === 0) return noChannels
  return channels.filter(channel => favoriteKeySet.has(channelStreamKey(channel)))
}

/** The viewer's own rails, then the company's. */
function listLiveRails(
  channels: CatalogChannel[],
  liveCategoriesJson: string | null | undefined,
  own: LiveCategoryRow[],
) {
  const ownKeys = own.map(rail => rail.key)
  const categories = groupLiveChannelsByCategory(channels, liveCategoriesJson)
  return [...own, ...categories.filter(({key}) => !ownKeys.includes(key))].filter(
    rail => rail.channels.length > 0,
  )
}

import {useEffect, useEffectEvent, useState} from 'react'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {pickCurrentEpgTitle} from '../catalog/epgProgrammes'
import {groupLiveChannelsByCategory, type LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import {ALL_LIVE_CATEGORY_ID, ALL_LIVE_CATEGORY_LABEL} from '../catalog/liveCategories'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useI18nOptional} from '../ui/LanguageProvider'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {shouldUseTvFocusRing} from '../ui/tvModes'
import {buildTopViewedLiveRows} from './buildTopViewedLiveRows'
import {buildChannelIndexMap} from './channelIndexMap'
import {FAVORITES_RAIL_KEY, MOST_VIEWED_RAIL_KEY} from './LiveChannelCategoryRails'
import {isTvLikeGridContext} from './liveGridLayout'
import type {LiveModuleScreenProps} from './liveModule.types'
import {liveTexts} from './liveTexts'
import {useFavoriteChannels} from './useFavoriteChannels'
import {useLiveHero} from './useLiveHero'

type OpenCategory = {category: LiveCategoryRow; autoFocusSearch: boolean}

const noChannels: CatalogChannel[] = []

/** What the section shows, and what a press does to it. */
export function useLiveModule(props: LiveModuleScreenProps) {
  const {homeTheme, shell, setListSelIndex, setPreviewSelIndex, setLiveFocusIndex} = props
  const {onSelectLivePlaybackChannel, onStartLivePlayback = onSelectLivePlaybackChannel} = props
  const isRadio = props.moduleVariant?.toLowerCase() === 'radio'
  const texts = isRadio ? liveTexts.radio : liveTexts.live
  const mostViewed = useI18nOptional()?.t('tv.home.mostViewed') ?? 'Lo más visto'
  const tvRemote = shouldUseTvFocusRing(useTvRemote())
  const isTvGrid = isTvLikeGridContext({shell, tvRemote})

  const channels = Array.isArray(props.displayChannels) ? props.displayChannels : noChannels
  const channelIndexByKey = buildChannelIndexMap(channels)
  const {favoriteKeySet, toggleFavorite} = useFavoriteChannels()
  const topChannels = isRadio
    ? noChannels
    : buildTopViewedLiveRows({stats: props.topChannelStats, catalog: channels, limit: 10}).map(
        row => row.channel,
      )
  const rails = isRadio
    ? []
    : listLiveRails({
        channels,
        liveCategoriesJson: homeTheme.liveCategoriesJson,
        topChannels,
        mostViewed,
        favoriteKeySet,
      })

  const hero = useLiveHero({...props, channels, topChannels, isRadio, tvRemote})
  const {previewSoon} = hero

  // No tile is marked until the viewer chooses one.
  const unmarkTiles = useEffectEvent(() => setLiveFocusIndex(-1))
  useEffect(() => unmarkTiles(), [])

  const playChannelAt = (index: number) => {
    if (!channels[index]) return
    previewSoon(null)
    setListSelIndex(index)
    setPreviewSelIndex(index)
    setLiveFocusIndex(index)
    onSelectLivePlaybackChannel(index)
  }
  const focusChannelAt = (index: number) => {
    if (!isTvGrid) setLiveFocusIndex(index)
    if (!tvRemote) previewSoon(channels[index] ?? null)
  }
  const blurChannelAt = (index: number) => {
    if (!isTvGrid && props.liveFocusIndex === index) setLiveFocusIndex(-1)
  }
  const playHeroChannel = () => {
    const index = hero.heroChannel ? hero.heroChannelNumber - 1 : -1
    if (index >= 0) onStartLivePlayback(index)
  }

  const [openCategory, setOpenCategory] = useState<OpenCategory | null>(null)
  const openAll = (label: string, autoFocusSearch: boolean) => {
    if (channels.length === 0) return
    setOpenCategory({category: {key: ALL_LIVE_CATEGORY_ID, label, channels}, autoFocusSearch})
  }

  const resolveChannelSubtitle = (channel: CatalogChannel) =>
    (
      pickCurrentEpgTitle(homeTheme.epgPrograms, channel.tvgId, channel.name, Date.now()) ||
      channel.groupTitle ||
      texts.fallbackSubtitle
    ).trim()

  return {
    isRadio,
    texts,
    heroKicker: isRadio ? 'Radio' : mostViewed,
    tvRemote,
    isTvGrid,
    channels,
    channelIndexByKey,
    rails,
    favoriteKeySet,
    toggleFavorite,
    hero,
    playChannelAt,
    focusChannelAt,
    blurChannelAt,
    playHeroChannel,
    openCategory,
    openCategoryGrid: (category: LiveCategoryRow) => setOpenCategory({category, autoFocusSearch: false}),
    openAllChannels: () => openAll(ALL_LIVE_CATEGORY_LABEL, false),
    openSearch: () => openAll(texts.search, true),
    closeCategory: () => setOpenCategory(null),
    resolveChannelSubtitle,
  }
}

type LiveRailsInput = {
  channels: CatalogChannel[]
  liveCategoriesJson?: string | null
  topChannels: CatalogChannel[]
  mostViewed: string
  favoriteKeySet: ReadonlySet<string>
}

/** The viewer's own rails before the company's. */
export function listLiveRails({
  channels,
  liveCategoriesJson,
  topChannels,
  mostViewed,
  favoriteKeySet,
}: LiveRailsInput): LiveCategoryRow[] {
  const favorites = favoriteKeySet.size
    ? channels.filter(channel => favoriteKeySet.has(channelStreamKey(channel)))
    : []
  const own = [
    {key: MOST_VIEWED_RAIL_KEY, label: mostViewed, channels: topChannels},
    {key: FAVORITES_RAIL_KEY, label: 'Favoritos', channels: favorites},
  ]
  const ownKeys = own.map(rail => rail.key)
  const categories = groupLiveChannelsByCategory(channels, liveCategoriesJson)
  return [...own, ...categories.filter(({key}) => !ownKeys.includes(key))].filter(
    rail => rail.channels.length > 0,
  )
}

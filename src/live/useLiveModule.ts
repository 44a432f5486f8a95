/*
 * Joins channels, favorites, rails and hero into what the section draws, along with the handlers
 * for its tiles. Channels are addressed by their position in `channels`. A press writes that
 * position to the parent's list, preview and focus setters and then asks for playback. Focus alone
 * goes a slower way: it may mark the tile, and it queues a channel that `useLiveHero` shows after
 * a delay. An open category or a hero scrolled away counts as unseen, which suspends the preview
 * stream.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'
import {pickCurrentEpgTitle} from '../catalog/epgProgrammes'
import type {LiveCategoryRow} from '../catalog/groupLiveChannelsByCategory'
import {ALL_LIVE_CATEGORY_ID, ALL_LIVE_CATEGORY_LABEL} from '../catalog/liveCategories'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {useI18nOptional} from '../ui/LanguageProvider'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {useClock} from '../ui/useClock'
import {buildChannelIndexMap} from './channelIndexMap'
import {fitHeroHeight} from './fitHeroHeight'
import {isTvLikeGridContext} from './liveGridLayout'
import type {LiveModuleScreenProps} from './liveModule.types'
import {liveTexts} from './liveTexts'
import {useFavoriteChannels} from './useFavoriteChannels'
import {useLiveHero} from './useLiveHero'
import {useLiveRails} from './useLiveRails'

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>
type OpenCategory = {category: LiveCategoryRow; autoFocusSearch: boolean}

/**
 * One shared array, so a missing list stays the same object between drawings and doesn't restart
 * the hero's timer, which depends on it.
 */
const noChannels: CatalogChannel[] = []

/** What the section shows, and what a press does to it. */
export function useLiveModule(props: LiveModuleScreenProps) {
  const {epgPrograms, setListSelIndex, setPreviewSelIndex, setLiveFocusIndex} = props
  // Without a start handler of its own, the hero's button plays through the same handler as a
  // tile.
  const {onSelectLivePlaybackChannel, onStartLivePlayback = onSelectLivePlaybackChannel} = props
  const isRadio = props.moduleVariant?.toLowerCase() === 'radio'
  const texts = isRadio ? liveTexts.radio : liveTexts.live
  const mostViewed = useI18nOptional()?.t('tv.home.mostViewed') ?? 'Lo más visto'
  const now = useClock(30_000).getTime()
  const look = useLook()
  const shell = useShell()
  const tvRemote = useTvRemote()
  const isTvGrid = isTvLikeGridContext({shell, tvRemote})

  const channels = Array.isArray(props.displayChannels) ? props.displayChannels : noChannels
  const channelIndexByKey = buildChannelIndexMap(channels)
  const {favoriteKeySet, toggleFavorite} = useFavoriteChannels()
  const {topChannels, rails} = useLiveRails({
    ...{channels, isRadio, mostViewed, favoriteKeySet},
    topChannelStats: props.topChannelStats,
    liveCategoriesJson: look.liveCategoriesJson,
  })
  const [openCategory, setOpenCategory] = useState<OpenCategory | null>(null)
  const [isHeroAway, setIsHeroAway] = useState(false)
  const isHeroSeen = !isHeroAway && openCategory === null
  const hero = useLiveHero({...props, isHeroSeen, channels, topChannels, isRadio, tvRemote, shell})
  const {previewSoon} = hero

  // No tile is marked until the viewer chooses one.
  const unmarkTiles = useEffectEvent(() => setLiveFocusIndex(-1))
  useEffect(() => unmarkTiles(), [])

  const playChannelAt = (index: number) => {
    if (!channels[index]) return
    // The list begins at its top again.
    setIsHeroAway(false)
    // Drops a focused card that still waits, which would else move the hero off the pressed
    // channel when its time is up.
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
    // Clears the mark only if this tile still has it. When the next tile got the focus first, its
    // mark must stay.
    if (!isTvGrid && props.liveFocusIndex === index) setLiveFocusIndex(-1)
  }
  const playHeroChannel = () => {
    previewSoon(null)
    // The hero's number counts from 1, positions from 0: number 5 starts position 4.
    if (hero.heroChannel) onStartLivePlayback(hero.heroChannelNumber - 1)
  }

  const openAll = (label: string, autoFocusSearch: boolean) => {
    if (channels.length === 0) return
    setOpenCategory({category: {key: ALL_LIVE_CATEGORY_ID, label, channels}, autoFocusSearch})
  }

  // An empty text counts as missing here, so the current programme gives way to the group, and the
  // group to the section's own text.
  const resolveChannelSubtitle = (channel: CatalogChannel) =>
    (
      pickCurrentEpgTitle(epgPrograms, channel.tvgId, channel.name, now) ||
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
    // Away once the hero's whole height is scrolled: with a height of 400, an offset of 399 still
    // counts as seen.
    followScroll: ({nativeEvent}: ScrollEvent) =>
      setIsHeroAway(nativeEvent.contentOffset.y >= fitHeroHeight(shell, tvRemote)),
    openCategoryGrid: (category: LiveCategoryRow) => setOpenCategory({category, autoFocusSearch: false}),
    openAllChannels: () => openAll(ALL_LIVE_CATEGORY_LABEL, false),
    // Search is the list of all channels under another label, opened with the search field
    // focused.
    openSearch: () => openAll(texts.search, true),
    closeCategory: () => setOpenCategory(null),
    resolveChannelSubtitle,
  }
}

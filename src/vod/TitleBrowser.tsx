/*
 * Draws the landing page of a section of films or series: a hero carousel, a search button and up
 * to three rails. The cards come from what was begun, from play statistics matched with the
 * catalogue, and from its genres; the hero is made from the first two lists. A pressed card either
 * resumes at once or goes to onOpenCard with the list it stood in, while genre tiles and search go
 * to onOpenGrid. It keeps no state of its own beyond the deferred catalogue and the scroll
 * position's ref, so open pages and playback belong to its parent.
 */
import {type RefObject, useDeferredValue, useRef} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {hasCatalogContentIndex, MOVIE_GENRE_ALL} from '../catalog/catalogContentIndex'
import {channelStreamKey} from '../catalog/channelStreamKey'
import {TitleHeroArt} from '../catalog/TitleHeroArt'
import {TitlePosterCard} from '../catalog/TitlePosterCard'
import {listContinueCards, listGenreTiles, type TitleCard} from '../catalog/titleCards'
import type {TitleKind} from '../catalog/titleMetadata'
import {listTopTitles, type PlayStatRow} from '../catalog/topTitles'
import {APP_BRAND_NAME} from '../config/brand'
import type {CatalogChannel} from '../theme/catalogTypes'
import {useLook} from '../theme/lookContext'
import {resolveTextColor} from '../theme/themeColors'
import {withHexAlpha} from '../theme/toColor'
import {CardRail, type RailCard} from '../ui/CardRail'
import {ChannelSearchControl} from '../ui/ChannelSearchControl'
import {HeroCarousel, isTouchLayout} from '../ui/HeroCarousel'
import {useI18n} from '../ui/LanguageProvider'
import {fitTv, hasTvRails} from '../ui/primeCarouselMetrics'
import {makePullRefreshControl} from '../ui/pullToRefresh'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {useRowTrap} from '../ui/useRowTrap'
import {CategoryTile} from './CategoryTile'
import {listHeroCards} from './listHeroCards'
import {countTitles, moduleTexts} from './moduleTexts'
import type {TitleModuleProps} from './titleModule.types'
import type {OpenGrid} from './useTitlePages'

type TitleBrowserProps = TitleModuleProps & {
  /**
   * Chooses the texts, the statistics' titles, the genres and the artwork, so one component serves
   * both sections.
   */
  kind: TitleKind
  stats?: PlayStatRow[]
  /**
   * Used to mark the card of what plays; it has no effect on which cards are listed.
   */
  selected: CatalogChannel | null
  /** Out of sight, the hero rests. */
  isCovered: boolean
  /** Where a remote can begin. */
  firstFocus: RefObject<View | null>
  /** With those that it stood among. */
  onOpenCard: (card: TitleCard, among: TitleCard[]) => void
  /**
   * Takes genre tiles and the search alike, told apart by isSearch.
   */
  onOpenGrid: (grid: OpenGrid) => void
}

/**
 * One shared array, because it is later recognised by identity: a catalogue that is really empty
 * is another array and so counts as loaded.
 */
const notReady: CatalogChannel[] = []

/** A section's hero and rails: what was begun, what others watch, and the genres. */
export function TitleBrowser(props: TitleBrowserProps) {
  const {kind, apiBase, styles, selected, onOpenCard, onOpenGrid} = props
  const texts = moduleTexts[kind]
  const {t} = useI18n()
  const look = useLook()
  const shell = useShell()
  const insets = useSafeAreaInsets()
  const tvRemote = useTvRemote()
  // Kept so that focus in the upper part can scroll the page back to its top.
  const page = useRef<ScrollView>(null)
  const rowTrap = useRowTrap()

  // The first frame doesn't wait while 50,000 entries are sorted.
  const {channelsCatalog} = props
  // The second argument is what the first render gets. If the index already exists, that is the
  // catalogue itself and the rails are there at once; otherwise the first render works on notReady
  // and React renders again with the real catalogue at lower priority.
  const catalog = useDeferredValue(
    channelsCatalog,
    hasCatalogContentIndex(channelsCatalog) ? channelsCatalog : notReady,
  )
  // Does not wait for the deferred catalogue, so titles already begun can be shown in the first
  // frame.
  const begun = listContinueCards(props.continueWatchingItems)
  const mostViewed = listTopTitles(kind, {stats: props.stats, catalog, limit: 10})
  const genres = listGenreTiles(kind, catalog)
  // Built from both lists, so a hero slide may be a card to resume or one to open; continueFrom
  // tells which, for its tag, its button and its press.
  const heroCards = listHeroCards(begun, mostViewed)
  const continueLabel = t('tv.home.continueWatching')
  const mostViewedLabel = t('tv.home.mostViewed')

  // Shared by the hero and the poster rails, so the same card does the same thing in both places.
  const pressCard = (card: TitleCard, among: TitleCard[]) => {
    // For a card with continueFrom, the card's own channel and this section's kind are written
    // over those in the saved entry, while its other fields, such as the progress, go along
    // unchanged.
    const {continueFrom, channel} = card
    if (continueFrom) props.onPlayContinueWatching({...continueFrom, channel, kind})
    else onOpenCard(card, among)
  }
  // Opens the grid of all titles with isSearch set. The search control on this page holds no query
  // itself: it gets an empty text and a setter that does nothing.
  const openSearch = () => {
    // With no genre tiles, as may be the case before the catalogue is ready, the press does
    // nothing.
    if (genres.length > 0) onOpenGrid({genre: MOVIE_GENRE_ALL, title: texts.search, isSearch: true})
  }
  // An empty key marks no card below; without that check, a card whose own key is empty would look
  // selected while nothing plays.
  const selectedKey = channelStreamKey(selected)
  // Limits the posters drawn, not the lists behind them. With 20 titles begun, a touch layout
  // draws 8 but still counts 20 in the label, and a press hands on all 20. The most viewed are
  // asked for with a limit of 10, so there the 14 cuts nothing.
  const mostShown = isTouchLayout(shell) ? 8 : 14
  // The rail parameter is the place that CardRail gives each item, spread first so that the card's
  // own props win. The among list is the whole one, not the slice that is drawn.
  const drawPoster = (card: TitleCard, rail: RailCard, subtitle: string, among: TitleCard[]) => (
    <TitlePosterCard
      {...rail}
      card={card}
      subtitle={subtitle}
      apiBase={apiBase}
      selected={selectedKey !== '' && channelStreamKey(card.channel) === selectedKey}
      onPress={() => pressCard(card, among)}
    />
  )
  // Common to the three rails; the row keys tell them apart.
  const rail = {moduleType: kind, styles}
  // Everything begins on one line; the rails bring some of the way themselves.
  const railInset = hasTvRails(shell) ? 0 : shell.tier === 'mobile' ? 12 : 4
  // Holds only once the real catalogue is in use and all three lists are empty, so the text about
  // an empty section does not flash up during the first frame.
  const isEmpty = catalog !== notReady && begun.length + mostViewed.length + genres.length === 0
  return (
    <ScrollView
      ref={page}
      focusable={false}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      refreshControl={makePullRefreshControl({
        refreshing: props.pullRefreshing,
        onRefresh: props.onPullRefresh,
        homeTheme: look,
        shell,
      })}
      contentContainerStyle={{paddingBottom: 28 + (hasTvRails(shell) ? 0 : Math.max(8, insets.bottom))}}
      style={sheet.page}
    >
      {/* A remote that comes back up sees the whole hero, not only its button. */}
      <View onFocus={tvRemote ? () => page.current?.scrollTo({y: 0}) : undefined}>
        <HeroCarousel
          slides={heroCards.map(card => ({
            key: card.key,
            title: card.title || texts.placeholder,
            tag: card.continueFrom ? continueLabel : mostViewedLabel,
            playLabel: card.continueFrom ? continueLabel : t('tv.home.play'),
            progressRatio: card.continueFrom?.progressRatio,
            card,
          }))}
          renderArt={slide => <TitleHeroArt kind={kind} card={slide?.card ?? null} apiBase={apiBase} />}
          onPlay={({card}) => pressCard(card, heroCards)}
          playHost={props.firstFocus}
          texts={texts.heroTexts}
          placeholder={{title: texts.placeholder, tag: mostViewedLabel, playLabel: t('tv.home.play')}}
          appName={look.appName?.trim() || APP_BRAND_NAME}
          advanceMs={5200}
          isActive={!props.isCovered}
          styles={styles}
        />
        <View {...rowTrap}>
          <ChannelSearchControl
            cinemaStyle
            channelSearchQuery=""
            setChannelSearchQuery={() => {}}
            onOpenSearchScreen={openSearch}
            buttonLabel={texts.search}
            containerStyle={[sheet.search, hasTvRails(shell) && {paddingHorizontal: fitTv(12, shell)}]}
          />
        </View>
      </View>
      {isEmpty && (
        <Text
          style={[sheet.empty, styles?.movieSideNavHint, {color: withHexAlpha(resolveTextColor(look), '9e')}]}
        >
          {texts.empty}
        </Text>
      )}
      <View style={{paddingLeft: railInset}}>
        {begun.length > 0 && (
          <CardRail
            {...rail}
            rowKey="__continue_watching__"
            title={continueLabel}
            countLabel={countTitles(begun.length)}
            items={begun.slice(0, mostShown)}
            readKey={card => card.key}
            renderCard={(card, place) => drawPoster(card, place, continueLabel, begun)}
          />
        )}
        {mostViewed.length > 0 && (
          <CardRail
            {...rail}
            rowKey="__top10__"
            title={mostViewedLabel}
            countLabel={mostViewedLabel}
            items={mostViewed.slice(0, mostShown)}
            readKey={card => card.key}
            renderCard={(card, place) => drawPoster(card, place, `#${place.index + 1}`, mostViewed)}
          />
        )}
        {genres.length > 0 && (
          <CardRail
            {...rail}
            rowKey="__categories__"
            title="Categorías"
            countLabel={`${genres.length} géneros`}
            resize={{width: 1.05, height: 0.92}}
            items={genres}
            readKey={tile => tile.key}
            renderCard={(tile, place) => (
              <CategoryTile
                {...place}
                kind={kind}
                tile={tile}
                apiBase={apiBase}
                onPress={() =>
                  onOpenGrid({
                    genre: tile.key,
                    title: tile.key === MOVIE_GENRE_ALL ? texts.all : tile.label,
                    isSearch: false,
                  })
                }
              />
            )}
          />
        )}
      </View>
    </ScrollView>
  )
}

/**
 * The empty text has no colour here, since it follows the look and is added when drawn. The side
 * padding of the search is likewise replaced where there are TV rails.
 */
const sheet = StyleSheet.create({
  page: {flex: 1, width: '100%'},
  search: {paddingHorizontal: 16, paddingVertical: 16},
  empty: {
    paddingVertical: 48,
    paddingHorizontal: 24,
    textAlign: 'center',
  },
})

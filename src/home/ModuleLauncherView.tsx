/*
 * Builds the home's landing page: a hero, then rails of the most viewed channels, films and
 * series, then a footer. The allowed modules and the preview rows decide which rails appear, and
 * the same data feed the pool of hero slides. Presses on the hero and the cards run through
 * openTitle or openChannel, which report to the parent only while the home lies open. When the
 * maintenance mode says that there is no playlist, another page takes the place of all this within
 * the same scrolling frame.
 */
import {type ReactNode, type Ref, useLayoutEffect, useRef, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {TitlePosterCard} from '../catalog/TitlePosterCard'
import {listContinueCards, type TitleCard} from '../catalog/titleCards'
import type {HomeMaintenance} from '../session/homeData.types'
import type {ContinueWatchingRequest} from '../session/useContinueWatching'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {LauncherModuleButton} from '../theme/launcherModules'
import {useLook} from '../theme/lookContext'
import {resolveTextColor} from '../theme/themeColors'
import {withHexAlpha} from '../theme/toColor'
import {AnimatedEntrance} from '../ui/AnimatedEntrance'
import {AppVersionBadge} from '../ui/AppVersionBadge'
import {CardRail, type RailCard} from '../ui/CardRail'
import {Icon} from '../ui/Icon'
import {useI18n} from '../ui/LanguageProvider'
import {PrimeCarouselCardInner} from '../ui/PrimeCarouselCardInner'
import {fitTv, hasTvRails} from '../ui/primeCarouselMetrics'
import {makePullRefreshControl} from '../ui/pullToRefresh'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import {TvFocusable} from '../ui/TvFocusable'
import type {TextKey} from '../ui/translate'
import {
  buildHomeHeroPool,
  type HomeHeroItem,
  type LauncherChannel,
  type LauncherSection,
  type ModulePreviewRows,
} from './homeHero'
import type {HomeSection} from './homeSection'
import type {HomeStyles} from './homeStyles'
import {LauncherHero} from './LauncherHero'

/**
 * The first argument is the kind of title, or continueWatching when the viewer goes on with
 * something begun. In that case the item also carries the details of where to resume.
 */
export type OnLauncherItemPress = (
  section: HomeSection | 'continueWatching',
  item: ContinueWatchingRequest & {channel?: CatalogChannel | null},
) => void

type ModuleLauncherViewProps = {
  styles: HomeStyles
  apiBase: string
  moduleButtons: LauncherModuleButton[]
  /**
   * While areAwaited is true, an empty row is drawn as a rail of placeholders; otherwise an empty
   * row has no rail at all.
   */
  modulePreviewRows: ModulePreviewRows & {areAwaited?: boolean}
  /**
   * Taken from the function that reads the list, so the two types can't drift apart.
   */
  continueWatchingItems: Parameters<typeof listContinueCards>[0]
  maintenanceState?: HomeMaintenance | null
  /** The catalog is being read. */
  isRefreshingLive: boolean
  /**
   * The spinner of the pull gesture turns for this or for a catalog read, whichever is going on.
   */
  pullRefreshing?: boolean
  onPullRefresh?: () => void
  setHomeSection: (section: HomeSection) => void
  onLauncherItemPress: OnLauncherItemPress
  tvUsuarioLabel: string
  accessAuthType: string
  tvJwt: string
  /** False while a section lies over it. */
  homeActive: boolean
}

/** Stand in a rail until its cards are there. */
const places = [1, 2, 3, 4, 5, 6]

/** The home's own page: what the viewer was watching, what is on and what is new. */
export function ModuleLauncherView(props: ModuleLauncherViewProps) {
  // All the hooks stand above the early return for a missing playlist. One placed below it would
  // change the number of hooks when the mode changes, which React doesn't allow.
  const {homeActive, modulePreviewRows: rows, setHomeSection, onLauncherItemPress, styles: sheet} = props
  const {t} = useI18n()
  const shell = useShell()
  const tvRemote = useTvRemote()
  // The suffix is a hexadecimal alpha: 8c is 140 of 255, so the footer's links are drawn at about
  // 55 percent opacity.
  const color = withHexAlpha(resolveTextColor(useLook()), '8c')
  const page = useRef<ScrollView>(null)
  // Asked at the press: cards that were made with the answer would be drawn again whenever a section opens.
  const isOpen = useRef(homeActive)
  // Runs after every commit, as it has no dependency list, and before the screen is painted. A
  // press therefore reads the state of the page that the viewer sees, even through a handler made
  // in an earlier render.
  useLayoutEffect(() => {
    isOpen.current = homeActive
  })
  // No maintenance state counts as ready. Only the two modes tested below replace the page; under
  // any other mode the launcher is drawn as usual.
  const mode = props.maintenanceState?.mode ?? 'ready'
  if (mode === 'company_no_playlist' || mode === 'no_playlist') return <NoPlaylistPage {...props} />

  // Holds the keys of the modules on offer. It filters the rails below and is also handed to the
  // hero's pool. The set is typed by string so that a rail's section can be looked up without a
  // cast.
  const allowed = new Set<string>(props.moduleButtons.map(({key}) => key))
  const slides = buildHomeHeroPool({begun: listContinueCards(props.continueWatchingItems), rows, allowed})
  // Does nothing while a section lies over the home.
  const openTitle = (card: TitleCard) => {
    if (!isOpen.current) return
    const {kind, channel, continueFrom} = card
    // The card's kind and channel are spread in last, so they win over fields of the same name in
    // the resume details. A card that was never begun sends just its channel, under its own kind.
    if (continueFrom) onLauncherItemPress('continueWatching', {...continueFrom, kind, channel})
    else onLauncherItemPress(kind, {channel})
  }
  const openChannel = ({channel}: LauncherChannel) => isOpen.current && onLauncherItemPress('live', {channel})
  // Sends a hero down the same path as a card, so the hero and the rails share the check for an
  // open home and the choice between resuming and starting.
  const play = (hero: HomeHeroItem) =>
    hero.heroSection === 'live' ? openChannel(hero.item) : openTitle(hero.item)

  // What a rail needs whether it is filled or still waiting. The filled rails and the placeholders
  // both spread this, so title, row key and the link to the section stay the same when the cards
  // arrive.
  const rail = (section: LauncherSection, rowKey: string, text: TextKey) => ({
    moduleType: section,
    rowKey,
    title: t(text),
    moreLabel: t('tv.home.seeMore'),
    styles: sheet,
    // Opens the whole section rather than a title, and asks the ref at the press like the cards
    // do.
    onMorePress: () => isOpen.current && setHomeSection(section),
  })
  // The place comes from the rail and is spread onto the card. Its index counts from 0, so the
  // first card gets rank 1.
  const drawPoster = (card: TitleCard, place: RailCard) => (
    <TitlePosterCard
      {...place}
      card={card}
      renderBadge={() => <RankBadge rank={place.index + 1} styles={sheet} />}
      apiBase={props.apiBase}
      onPress={() => openTitle(card)}
    />
  )
  // The order here is the order on the page. The count stands beside the content because it
  // decides whether that content or a row of placeholders is drawn: with no films yet and
  // areAwaited true, the film rail shows six empty places under its real title. Each key repeats
  // the row key used in the content, since the placeholder rail is built from it.
  const rails: {key: string; section: LauncherSection; text: TextKey; count: number; content: ReactNode}[] = [
    {
      key: 'top-viewed',
      section: 'live',
      text: 'tv.home.topViewed',
      count: rows.topViewed.length,
      content: (
        <CardRail
          {...rail('live', 'top-viewed', 'tv.home.topViewed')}
          aspect="live"
          items={rows.topViewed}
          readKey={item => item.key}
          renderCard={(item, place) => (
            <ChannelCard {...{item, place}} styles={sheet} onPress={() => openChannel(item)} />
          )}
        />
      ),
    },
    {
      key: 'top-movies',
      section: 'movie',
      text: 'tv.home.topMovies',
      count: rows.topMovies.length,
      content: (
        <CardRail
          {...rail('movie', 'top-movies', 'tv.home.topMovies')}
          items={rows.topMovies}
          readKey={card => card.key}
          renderCard={drawPoster}
        />
      ),
    },
    {
      key: 'top-series',
      section: 'series',
      text: 'tv.home.topSeries',
      count: rows.topSeries.length,
      content: (
        <CardRail
          {...rail('series', 'top-series', 'tv.home.topSeries')}
          items={rows.topSeries}
          readKey={card => card.key}
          renderCard={drawPoster}
        />
      ),
    },
  ]
  // Everything begins on one line; the rails bring some of the way themselves.
  const railInset = hasTvRails(shell) ? 0 : shell.tier === 'mobile' ? 12 : 4
  // The rails are filtered before they are numbered, so the entrance order has no gaps: if live
  // isn't allowed, the films get index 0. Both branches of a rail put a CardRail at the same spot
  // under the same key, so React keeps that rail mounted when the placeholders give way to cards.
  // The scroll to the top on focus is wired only where a TV remote is in use.
  return (
    <LauncherPage {...props} ref={page} contentStyle={{paddingBottom: shell.tier === 'tv' ? 72 : 48}}>
      {/* A remote that comes back up sees the whole hero, not only its button. */}
      <View onFocus={tvRemote ? () => page.current?.scrollTo({y: 0}) : undefined}>
        <LauncherHero
          {...{slides, styles: sheet}}
          apiBase={props.apiBase}
          isActive={homeActive}
          isLocked={props.isRefreshingLive}
          tvUsuarioLabel={props.tvUsuarioLabel}
          accessAuthType={props.accessAuthType}
          tvJwt={props.tvJwt}
          onPlay={play}
        />
      </View>
      <View style={{paddingLeft: railInset, paddingTop: 18}}>
        {rails
          .filter(({section, count}) => allowed.has(section) && (count > 0 || rows.areAwaited))
          .map(({key, section, text, count, content}, index) => (
            <AnimatedEntrance key={key} index={index} active={homeActive}>
              {count > 0 ? (
                content
              ) : (
                <CardRail
                  {...rail(section, key, text)}
                  aspect={section === 'live' ? 'live' : 'poster'}
                  items={places}
                  readKey={String}
                  renderCard={(_, {width, height}) => <View style={[styles.place, {width, height}]} />}
                />
              )}
            </AnimatedEntrance>
          ))}
      </View>
      <View style={[styles.footer, sheet.primeFooter]}>
        <View style={[styles.links, sheet.primeFooterLinks]}>
          {['Ayuda y Contacto', 'Politica de privacidad', 'Terminos de uso'].map(text => (
            <Text key={text} style={[sheet.primeFooterLink, {color, fontSize: fitTv(12, shell)}]}>
              {text}
            </Text>
          ))}
        </View>
      </View>
    </LauncherPage>
  )
}

/**
 * Picks just the refresh fields and the sheet, so both pages can spread their whole props into the
 * frame.
 */
type LauncherPageProps = Pick<
  ModuleLauncherViewProps,
  'styles' | 'pullRefreshing' | 'isRefreshingLive' | 'onPullRefresh'
> & {ref?: Ref<ScrollView>; contentStyle?: object; children: ReactNode}

/**
 * The frame shared by the launcher and the page without a playlist. Whatever isn't named here
 * gathers in refresh, of which two or three fields are read. The content style stands last in its
 * array and so can override the frame's own, and the version badge follows the children so that it
 * scrolls with them.
 */
function LauncherPage({ref, styles: sheet, contentStyle, children, ...refresh}: LauncherPageProps) {
  const shell = useShell()
  return (
    <ScrollView
      ref={ref}
      focusable={false}
      refreshControl={makePullRefreshControl({
        refreshing: refresh.pullRefreshing || refresh.isRefreshingLive,
        onRefresh: refresh.onPullRefresh,
        homeTheme: useLook(),
        shell,
      })}
      style={[styles.page, sheet.primeHomeScroll]}
      contentContainerStyle={[styles.content, contentStyle]}
    >
      {children}
      {/* At the page's end: over the rails it would cover what they say. */}
      <AppVersionBadge variant="dark" />
    </ScrollView>
  )
}

type ChannelCardProps = {item: LauncherChannel; place: RailCard; styles: HomeStyles; onPress: () => void}

/**
 * The index is taken out of the place because it serves the badge alone; the rest, such as the
 * sizes, goes on to the card.
 */
function ChannelCard({item, place: {index, ...place}, styles: sheet, onPress}: ChannelCardProps) {
  // Keeps the address that failed rather than a yes or no. When the channel gets another logo, the
  // comparison no longer matches and the new image is tried without any reset. A plain flag would
  // go on hiding the mended logo.
  const [failedLogo, setFailedLogo] = useState('')
  return (
    <PrimeCarouselCardInner
      {...place}
      aspect="live"
      title={item.title}
      renderBadge={() => <RankBadge rank={index + 1} styles={sheet} />}
      imageUrl={item.logo === failedLogo ? '' : item.logo}
      onCoverError={() => setFailedLogo(item.logo)}
      iconFallback="tv-outline"
      onPress={onPress}
    />
  )
}

/** A spot in the company's colour, and the card's place in its rail. */
function RankBadge({rank, styles: sheet}: {rank: number; styles: HomeStyles}) {
  // Needed for the size of the rank's text, which is fitted to the shell.
  const shell = useShell()
  return (
    <>
      <View style={sheet.primePosterDravoBadge}>
        <View style={sheet.primePosterDravoBadgeInner} />
      </View>
      <View style={sheet.primePosterTopTag}>
        <Text numberOfLines={1} style={[sheet.primePosterTopTagText, {fontSize: fitTv(11, shell)}]}>
          #{rank}
        </Text>
      </View>
    </>
  )
}

/** A company without a list can only be told; a viewer's own instance is led to add one. */
function NoPlaylistPage(props: ModuleLauncherViewProps) {
  const {t} = useI18n()
  const shell = useShell()
  const tvRemote = useTvRemote()
  const color = resolveTextColor(useLook())
  // This page is drawn for two modes only, so anything that isn't the company's case is the
  // viewer's own missing list. That case alone gets the frame, the hint and the button that opens
  // the settings.
  const isCompany = props.maintenanceState?.mode === 'company_no_playlist'
  // A message of nothing but spaces counts as none, and the translated text is shown instead.
  const message = props.maintenanceState?.message?.trim()
  // Kept as an array so that the hint can nest it and add its lower opacity on top.
  const text = [styles.text, {color, fontSize: shell.metrics.fontBody}]
  // The add button asks for the first focus only with a TV remote and only while the home is open,
  // so it doesn't pull focus from a section lying over it. Its press checks the same prop directly
  // rather than through a ref.
  return (
    <LauncherPage {...props} contentStyle={styles.centred}>
      <View style={[styles.card, !isCompany && styles.framed]}>
        <Text role="heading" style={[styles.title, {color, fontSize: shell.metrics.fontTitle + 4}]}>
          {t(isCompany ? 'tv.home.companyNoPlaylistTitle' : 'tv.home.noPlaylistTitle')}
        </Text>
        <Text style={text}>
          {message || t(isCompany ? 'tv.home.companyNoPlaylistBody' : 'tv.home.noPlaylistBody')}
        </Text>
        {!isCompany && (
          <>
            {props.isRefreshingLive && (
              <View style={styles.links}>
                <ActivityIndicator size="small" color={color} />
                <Text style={text}>{t('tv.home.loadingCatalog')}</Text>
              </View>
            )}
            <Text style={[text, styles.hint]}>{t('tv.home.noPlaylistHint')}</Text>
            <TvFocusable
              accessibilityLabel={t('tv.home.addM3uList')}
              hasTVPreferredFocus={tvRemote && props.homeActive}
              onPress={() => props.homeActive && props.setHomeSection('settings')}
              style={styles.addFrame}
            >
              {/* The focus fills the control's own ground. */}
              <View style={styles.add}>
                <Icon name="add" size={20} color="#0b0f19" />
                <Text style={[styles.addText, {fontSize: shell.metrics.fontBody}]}>
                  {t('tv.home.addM3uList')}
                </Text>
              </View>
            </TvFocusable>
          </>
        )}
      </View>
    </LauncherPage>
  )
}

/**
 * The content grows to at least the height of the page, which is what lets the centred variant
 * stand in the middle of a tall screen and still scroll on a low one. The placeholder has no size
 * here, because the rail tells it the width and height of a real card.
 */
const styles = StyleSheet.create({
  // The home behind it draws the ground, and the company's logo on it.
  page: {flex: 1, width: '100%', backgroundColor: 'transparent'},
  content: {flexGrow: 1, paddingTop: 0, paddingHorizontal: 0},
  centred: {alignItems: 'center', justifyContent: 'center', paddingVertical: 32},
  place: {borderRadius: 12, backgroundColor: 'rgba(148, 163, 184, 0.1)'},
  footer: {alignItems: 'center', paddingVertical: 28},
  links: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 12},
  card: {width: '92%', maxWidth: 640, alignItems: 'center', gap: 16},
  framed: {
    padding: 28,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: 'rgba(148, 163, 184, 0.28)',
    backgroundColor: 'rgba(15, 23, 42, 0.6)',
  },
  title: {fontWeight: '800', textAlign: 'center'},
  text: {lineHeight: 23, textAlign: 'center'},
  hint: {opacity: 0.72},
  addFrame: {borderRadius: 16},
  add: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 22,
    borderRadius: 12,
    backgroundColor: '#f8fafc',
  },
  addText: {color: '#0b0f19', fontWeight: '800'},
})

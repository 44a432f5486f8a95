/*
 * Turns the home's hero items into slides for the carousel and supplies what the carousel doesn't
 * know: the texts, the artwork and the line with the section's badge. Each slide carries its
 * original item along, so a press on play can hand that item back to the caller unchanged. When
 * there is no slide, a placeholder with a greeting or a welcome stands in its place.
 */
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {TitleHeroArt} from '../catalog/TitleHeroArt'
import {APP_BRAND_NAME} from '../config/brand'
import {resolveCompanyAwareAppName} from '../config/packagedApps'
import {useLook} from '../theme/lookContext'
import {HeroArtFill} from '../ui/HeroArtFill'
import {HeroCarousel} from '../ui/HeroCarousel'
import {useI18n} from '../ui/LanguageProvider'
import {fitTv} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {buildTvHomeUserGreeting, type HomeHeroItem, shouldShowTvUserGreeting} from './homeHero'
import type {HomeStyles} from './homeStyles'

type LauncherHeroProps = {
  slides: HomeHeroItem[]
  styles: HomeStyles
  apiBase: string
  /**
   * Separate from the lock below: this one is passed to the carousel as its activity, while the
   * lock disables play and adds a spinner beside the badge.
   */
  isActive: boolean
  /** The home's data are being read anew. */
  isLocked: boolean
  tvUsuarioLabel: string
  accessAuthType: string
  tvJwt: string
  onPlay: (slide: HomeHeroItem) => void
}

/** The first thing that a viewer sees: what they were watching, or the best of the catalog. */
export function LauncherHero({
  slides,
  styles: sheet,
  apiBase,
  isActive,
  isLocked,
  ...props
}: LauncherHeroProps) {
  const {t} = useI18n()
  const look = useLook()
  const shell = useShell()
  const appName = resolveCompanyAwareAppName(look) || APP_BRAND_NAME
  // Empty when no greeting is due, so that the chain below moves on to the next text.
  const greeting = shouldShowTvUserGreeting(props.accessAuthType, props.tvJwt)
    ? buildTvHomeUserGreeting(t, props.tvUsuarioLabel, appName)
    : ''
  // The first text that isn't empty wins: the viewer's greeting, then the look's own welcome, then
  // the translated one with the app's name in it. It is the title of the placeholder, so it gives
  // way once there are slides.
  const welcome = greeting || look.welcomeText?.trim() || t('tv.home.welcome', {appName})
  // Keyed by the hero's section. Without a slide the badge falls back to the movie label.
  const labels = {live: t('tv.home.live'), movie: t('tv.home.movies'), series: t('tv.home.series')}
  const play = t('tv.home.play')

  return (
    <HeroCarousel
      slides={slides.map(hero => {
        // Live items are left out here, so they get neither the continue tag nor a progress ratio.
        // A film or series gets both only if it was begun.
        const continueFrom = hero.heroSection === 'live' ? undefined : hero.item.continueFrom
        return {
          key: hero.key,
          title: hero.title,
          tag: continueFrom ? t('tv.home.continueWatching') : '',
          playLabel: play,
          progressRatio: continueFrom?.progressRatio,
          hero,
        }
      })}
      renderArt={slide => <HeroArt hero={slide?.hero ?? null} apiBase={apiBase} />}
      onPlay={slide => props.onPlay(slide.hero)}
      texts={{
        previous: t('tv.home.heroPrevious'),
        next: t('tv.home.heroNext'),
        // The position is turned into a string because it goes into the translated text as a
        // parameter.
        goTo: position => t('tv.home.featured', {index: String(position)}),
      }}
      placeholder={{title: welcome, tag: '', playLabel: play}}
      appName={appName}
      advanceMs={10_000}
      isActive={isActive}
      isPlayDisabled={isLocked}
      arrowsTakeFocus={false}
      renderBelow={slide => (
        <View style={styles.line}>
          <View style={[styles.badge, sheet.primeHeroMetaBadge]}>
            <Text style={[styles.badgeText, sheet.primeHeroMetaBadgeText, {fontSize: fitTv(11, shell)}]}>
              {labels[slide?.hero.heroSection ?? 'movie']}
            </Text>
          </View>
          {isLocked && (
            <>
              <ActivityIndicator size="small" color="#FFFFFF" />
              <Text style={styles.loading}>{t('tv.home.loadingContent')}</Text>
            </>
          )}
        </View>
      )}
      styles={sheet}
    />
  )
}

/**
 * Films and series get artwork looked up by kind and card. A live channel has only its logo, and a
 * missing hero has not even that, so both end in the plain fill with a television icon to fall
 * back on.
 */
function HeroArt({hero, apiBase}: {hero: HomeHeroItem | null; apiBase: string}) {
  if (hero && hero.heroSection !== 'live') {
    return <TitleHeroArt kind={hero.heroSection} card={hero.item} apiBase={apiBase} />
  }
  return <HeroArtFill uri={hero?.item.logo} logoArt fallbackIcon="tv-outline" />
}

/**
 * The line lets touches through, and its minimum height of 24 keeps its room steady when the
 * spinner comes and goes.
 */
const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 24, pointerEvents: 'none'},
  badge: {
    borderRadius: 6,
    paddingHorizontal: 8,
    paddingVertical: 3,
    backgroundColor: 'rgba(15, 23, 42, 0.75)',
  },
  badgeText: {color: '#e2e8f0', fontWeight: '700'},
  loading: {color: '#e2e8f0', fontSize: 13},
})

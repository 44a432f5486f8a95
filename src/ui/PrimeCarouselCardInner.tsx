/*
 * Draws one rail card: a poster with a strip of text below it, or a wide live or video tile with
 * the caption over its art. The main component works out sizes and colours, builds the content
 * once, and puts it into a focusable frame when a TV remote is in use or into a touchable one
 * otherwise. The parts below it are plain functions of their props. Focus is tracked here for the
 * look of the card, while `selected`, and what happens after a cover fails, are left to the
 * parent.
 */
import {memo, type ReactNode, useState} from 'react'
import {
  Animated,
  type FocusEvent,
  StyleSheet,
  Text,
  TouchableOpacity,
  View,
  type ViewStyle,
} from 'react-native'
import {CoverImage} from '../platform/CoverImage'
import {isBrowser, isTvDevice} from '../platform/device'
import type {NextFocusTargets} from '../platform/tvFocus.types'
import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {
  colorWithAlpha,
  resolveChannelCardBackground,
  resolveChannelCardMediaBackground,
} from '../theme/themeColors'
import {getTitleInitials} from './getTitleInitials'
import {gradientStyle} from './gradientStyle'
import {Icon} from './Icon'
import {nativeShadowStyle} from './nativeShadowStyle'
import {fitTv, type PrimeCarouselAspect} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusPressable, type TvHostRef} from './TvFocusPressable'
import {tileTextZoom} from './tokens'
import {useCardSpring} from './useCardSpring'

/**
 * `memo` compares these one by one, so a callback made anew at each draw of the rail makes the
 * card draw again as well. The focus callbacks, `hostRef` and the next-focus targets take effect
 * only with a TV remote, and `onLongPress` only without one.
 */
export type PrimeCarouselCardProps = NextFocusTargets & {
  aspect?: PrimeCarouselAspect
  imageUrl?: string | null
  title?: string | null
  /** Under a poster. */
  titleLines?: number
  subtitle?: string | null
  /** Live cards only. */
  badge?: string | null
  favorite?: boolean
  onCoverError?: () => void
  /** Hovered, focused or playing. */
  selected?: boolean
  accent?: string
  onPress?: () => void
  onLongPress?: () => void
  onFocus?: (event: FocusEvent) => void
  onBlur?: (event: FocusEvent) => void
  focusRowKey?: string
  hostRef?: TvHostRef
  hasTVPreferredFocus?: boolean
  width?: number
  height?: number
  iconFallback?: string
  renderBadge?: () => ReactNode
  /** The watched share, from 0 to 1. */
  progressRatio?: number | null
}

/** Remembered by hand: a moved focus redraws its whole rail, of which only two cards changed. */
export const PrimeCarouselCardInner = memo(function PrimeCarouselCardInner({
  aspect = 'poster',
  imageUrl,
  title,
  titleLines = 1,
  subtitle,
  badge,
  favorite = false,
  onCoverError,
  selected = false,
  accent: givenAccent = '#6366f1',
  onPress,
  onLongPress,
  onFocus,
  onBlur,
  focusRowKey,
  hostRef,
  hasTVPreferredFocus = false,
  nextFocusUp,
  nextFocusDown,
  nextFocusLeft,
  nextFocusRight,
  width: givenWidth,
  height: givenHeight,
  iconFallback = 'film-outline',
  renderBadge,
  progressRatio = 0,
}: PrimeCarouselCardProps) {
  const look = useLook()
  const tvRemote = useTvRemote()
  const spring = useCardSpring()
  // Set in the remote form only. The thin edge is left out while it is true, as the focus ring
  // then marks the card.
  const [hasFocus, setHasFocus] = useState(false)
  const isPoster = aspect !== 'live' && aspect !== 'video'
  // A size of 0 counts as missing, like undefined. Without sizes a poster is 150 by 225, and a
  // wide tile 180 by 101 (101.25 rounded).
  const width = givenWidth || (isPoster ? 150 : 180)
  const height = givenHeight || Math.round(width * (isPoster ? 1.5 : 0.5625))
  // A factor for all fixed sizes in the card. Were `fitTv` to make 120 of 100, it would be 1.2,
  // and a font of 10 would become 12.
  const fit = fitTv(100, useShell()) / 100
  // A missing or blank title still gives a dash, so neither the text nor the accessibility label
  // is empty.
  const name = title?.trim() || '—'
  // Blanks become '', which the art components treat as no cover.
  const cover = imageUrl?.trim()
  // The text and accent colours are picked against this one, so it has to come first. The colours
  // of a theme can thus change without a fixed text colour getting lost on them.
  const cardColor = resolveChannelCardBackground(look)
  const textColor = pickReadableTextOn(cardColor, '#f8fafc')
  const accent = pickReadableAccentOn(cardColor, givenAccent)
  const art = {name, cover, accent, iconFallback, onCoverError, fit}
  // With a remote the ring takes its width above and below: a poster of 225 leaves 217 for the
  // picture. The outer frame keeps its full height, so rows measure the same in both forms.
  const mediaHeight = height - (tvRemote ? 2 * RING_WIDTH : 0)

  // A poster's `height` is that of the picture alone, and the strip is added to it: 225 becomes
  // 273 at a fit of 1. Wide tiles add nothing, as their caption lies over the art.
  const frame: ViewStyle = {
    width,
    height: height + (isPoster ? INFO_HEIGHT * fit : 0),
    backgroundColor: cardColor,
  }
  // Shared by both frames below, so the card looks the same inside with and without a remote.
  // Later children lie over earlier ones, which is why the edge comes last.
  const content = (
    <View style={styles.clip}>
      <View
        style={[
          styles.media,
          {height: mediaHeight, backgroundColor: resolveChannelCardMediaBackground(look)},
        ]}
      >
        {renderBadge?.()}
        {isPoster ? (
          <PosterArt {...art} width={width} height={mediaHeight} />
        ) : (
          <LogoArt {...art} textColor={textColor} hasBackdrop={aspect === 'video'} />
        )}
        {aspect === 'live' && !!badge && <LiveBadge text={badge} fit={fit} />}
        {favorite && (
          <View
            style={[
              styles.star,
              {width: 24 * fit, height: 24 * fit},
              aspect === 'live' ? {left: 8} : {right: 8},
            ]}
          >
            <Icon name="star" size={14 * fit} color="#facc15" />
          </View>
        )}
        {!isPoster && <Caption {...{name, subtitle, width, fit}} isLive={aspect === 'live'} />}
        <ProgressBar ratio={Number(progressRatio)} />
      </View>
      {isPoster && <InfoStrip {...{name, titleLines, subtitle, accent, fit, textColor}} />}
      {!hasFocus && <View style={[styles.edge, selected && styles.selectedEdge]} />}
    </View>
  )

  return (
    <Animated.View style={[styles.card, {width}, selected && styles.selected, spring.springStyle]}>
      {tvRemote ? (
        <TvFocusPressable
          variant="grid"
          webTvRemote
          style={[styles.frame, frame]}
          accessibilityLabel={name}
          onPress={onPress}
          onPressIn={spring.pressIn}
          onPressOut={spring.pressOut}
          onFocus={event => {
            // The card's own spring and state are updated before the parent hears of the focus,
            // and in the same order on blur.
            spring.focus()
            setHasFocus(true)
            onFocus?.(event)
          }}
          onBlur={event => {
            spring.blur()
            setHasFocus(false)
            onBlur?.(event)
          }}
          {...{focusRowKey, hostRef, hasTVPreferredFocus}}
          {...{nextFocusUp, nextFocusDown, nextFocusLeft, nextFocusRight}}
        >
          {content}
        </TvFocusPressable>
      ) : (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={name}
          accessibilityState={{selected}}
          // On a desk the tab key must reach it.
          focusable={isBrowser}
          activeOpacity={0.7}
          onPress={onPress}
          onLongPress={onLongPress}
          onPressIn={spring.pressIn}
          onPressOut={spring.pressOut}
          style={[styles.frame, frame]}
        >
          {content}
        </TouchableOpacity>
      )}
    </Animated.View>
  )
})

/**
 * What both kinds of art need. `fit` scales icons and initials, not the cover, which follows the
 * size of its tile.
 */
type ArtProps = {
  name: string
  cover?: string
  accent: string
  iconFallback: string
  onCoverError?: () => void
  fit: number
}

function PosterArt({cover, accent, iconFallback, onCoverError, fit, width, height}: ArtProps & ViewSize) {
  // Without a cover, or once the parent has blanked a failed one, the fallback icon stands in the
  // middle of the media area.
  if (!cover) return <Icon name={iconFallback} size={32 * fit} color={colorWithAlpha(accent, 0.75)} />
  // "cover" fills the whole area and crops what does not match its shape. The width and height are
  // the numbers already worked out for the media area.
  return <CoverImage uri={cover} fit="cover" onError={onCoverError} style={{width, height}} />
}

type ViewSize = {width: number; height: number}

/**
 * A logo must be seen whole, so it is fitted inside the tile and not cropped. A video tile also
 * gets the same picture behind it, faint and filling the tile, so that the space around the fitted
 * one is not bare.
 */
function LogoArt({
  name,
  cover,
  accent,
  iconFallback,
  onCoverError,
  fit,
  textColor,
  hasBackdrop,
}: ArtProps & {textColor: string; hasBackdrop: boolean}) {
  // Both pictures load the same address, but only the front one reports an error, so the parent
  // hears of a failure through one image.
  if (cover) {
    return (
      <>
        {hasBackdrop && <CoverImage uri={cover} fit="cover" style={backdropStyle} />}
        <CoverImage uri={cover} fit="contain" onError={onCoverError} style={logoStyle} />
      </>
    )
  }
  // Without a cover the title's initials stand in for the logo, with the fallback icon beside or
  // below them.
  return (
    <View
      style={[
        styles.initials,
        {borderColor: colorWithAlpha(accent, 0.32)},
        // Its caption is higher there, and would cover them.
        !hasBackdrop && isTvDevice() && styles.raisedInitials,
      ]}
    >
      <Text allowFontScaling={false} style={[styles.initialsText, {fontSize: 22 * fit, color: textColor}]}>
        {getTitleInitials(name)}
      </Text>
      <Icon name={iconFallback} size={16 * fit} color={colorWithAlpha(accent, 0.78)} />
    </View>
  )
}

/**
 * The text comes from the caller. Its size follows `fit`, while the dot and the padding stay
 * fixed.
 */
function LiveBadge({text, fit}: {text: string; fit: number}) {
  return (
    <View style={styles.live}>
      <View style={styles.liveDot} />
      <Text style={[styles.liveText, {fontSize: 9 * fit}]}>{text}</Text>
    </View>
  )
}

function ProgressBar({ratio}: {ratio: number}) {
  // Written as a negated range so that NaN draws nothing too. A null ratio has become 0 by then.
  // Exactly 0.01 or 0.99 gives no bar, so titles barely begun or nearly finished show none.
  if (!(ratio > 0.01 && ratio < 0.99)) return null
  return (
    <View style={styles.progress}>
      <View style={[styles.progressFill, {width: `${Math.round(100 * ratio)}%`}]} />
    </View>
  )
}

type TextProps = {name: string; subtitle?: string | null; fit: number}

/**
 * The text over a wide tile has two forms. A live tile on a TV device gets the deep one, with room
 * for two title lines and a subtitle over a gradient; all other wide tiles get one line on a flat
 * band.
 */
function Caption({name, subtitle, fit, width, isLive}: TextProps & {width: number; isLive: boolean}) {
  // False for video tiles as well, so "not compact" alone does not mean deep. `isDeep` asks for a
  // live tile again.
  const isCompact = isLive && !isTvDevice()
  const isDeep = isLive && !isCompact
  // At a fit of 1 a live tile on a TV gets 13. Elsewhere a live tile 150 wide gets 10 and one 180
  // wide gets 11, as does a video tile of any width.
  const fontSize = fit * (isDeep ? 13 : isCompact && width < 160 ? 10 : 11)
  return (
    <View style={[styles.caption, isDeep ? styles.deepCaption : styles.shallowCaption]}>
      <Text
        numberOfLines={isDeep ? 2 : 1}
        maxFontSizeMultiplier={tileTextZoom}
        style={[styles.captionTitle, {fontSize}]}
      >
        {name}
      </Text>
      {isDeep && !!subtitle && (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={tileTextZoom}
          style={[styles.captionSubtitle, {fontSize: 11 * fit}]}
        >
          {subtitle}
        </Text>
      )}
    </View>
  )
}

/**
 * The text below a poster. An empty subtitle is left out altogether, and the title is then centred
 * in the strip alone.
 */
function InfoStrip({
  name,
  titleLines,
  subtitle,
  fit,
  accent,
  textColor,
}: TextProps & {titleLines: number; accent: string; textColor: string}) {
  // The height is fixed and does not grow with the text, so cards in a rail stay level. It has to
  // match what the frame adds for posters, or the clip would cut the strip or leave a gap under
  // it.
  return (
    <View style={[styles.info, {height: INFO_HEIGHT * fit, borderTopColor: colorWithAlpha(accent, 0.18)}]}>
      <Text
        numberOfLines={titleLines}
        maxFontSizeMultiplier={tileTextZoom}
        style={[styles.infoTitle, {fontSize: 12 * fit, color: textColor}]}
      >
        {name}
      </Text>
      {!!subtitle && (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={tileTextZoom}
          style={[styles.infoSubtitle, {color: colorWithAlpha(accent, 0.88), fontSize: 10 * fit}]}
        >
          {subtitle}
        </Text>
      )}
    </View>
  )
}

/**
 * Used both for the frame's height and for the strip itself, each time multiplied by `fit`. Change
 * it here and not in one of the two places.
 */
const INFO_HEIGHT = 48
// The remote's ring lies around the picture, which would else cover its lower side.
const RING_WIDTH = 4
/**
 * `relative` lets it be painted over the absolute backdrop drawn before it. At 72% in a centred
 * tile it leaves 14% free on each side.
 */
const logoStyle = {position: 'relative', width: '72%', height: '72%'} as const
/**
 * Taken out of the layout, so the logo is centred as if the backdrop were not there.
 */
const backdropStyle = {position: 'absolute', inset: 0, width: '100%', height: '100%', opacity: 0.3} as const

/**
 * The overlays (edge, star, live badge, progress and caption) ignore the pointer, so a press on
 * them reaches the card. The live badge sits at the right, which is why the star moves to the left
 * on live cards. A selected card is lifted by an offset of 2, which leaves its neighbours where
 * they are.
 */
const styles = StyleSheet.create({
  card: {flexShrink: 0, flexGrow: 0, borderRadius: 12},
  selected: {
    top: -2,
    ...nativeShadowStyle({offsetY: 12, opacity: 0.55, radius: 24, elevation: 12}),
  },
  frame: {borderRadius: 12},
  clip: {width: '100%', height: '100%', overflow: 'hidden', borderRadius: 10},
  media: {width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  // The border lies over the picture: one that took room would move the picture at each selection.
  edge: {
    position: 'absolute',
    inset: 0,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.14)',
    pointerEvents: 'none',
  },
  selectedEdge: {borderWidth: 2, borderColor: 'rgba(255,255,255,0.45)'},
  initials: {
    width: '58%',
    height: '58%',
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: 10,
    borderWidth: 1,
  },
  raisedInitials: {
    position: 'absolute',
    top: '8%',
    height: '46%',
    minHeight: 0,
    flexDirection: 'row',
    gap: 12,
  },
  initialsText: {fontWeight: '800', letterSpacing: 1},
  star: {
    position: 'absolute',
    top: 8,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: 'rgba(2, 6, 15, 0.72)',
    pointerEvents: 'none',
  },
  live: {
    position: 'absolute',
    top: 8,
    right: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 7,
    paddingVertical: 3,
    borderRadius: 999,
    backgroundColor: '#DC2626',
    pointerEvents: 'none',
  },
  liveDot: {width: 5, height: 5, borderRadius: 3, backgroundColor: '#FFFFFF'},
  liveText: {color: '#FFFFFF', fontWeight: '800', letterSpacing: 0.4},
  progress: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 4,
    backgroundColor: 'rgba(2, 6, 15, 0.72)',
    pointerEvents: 'none',
  },
  progressFill: {height: '100%', backgroundColor: '#E50914'},
  caption: {position: 'absolute', left: 0, right: 0, bottom: 0, paddingHorizontal: 10, pointerEvents: 'none'},
  shallowCaption: {paddingVertical: 5, backgroundColor: 'rgba(2, 6, 15, 0.52)'},
  deepCaption: {
    paddingTop: 28,
    paddingBottom: 8,
    ...gradientStyle('linear-gradient(to top, rgba(2, 6, 15, 0.78) 45%, rgba(2, 6, 15, 0))'),
  },
  captionTitle: {color: '#f8fafc', fontWeight: '700'},
  captionSubtitle: {marginTop: 2, color: 'rgba(226, 232, 240, 0.78)'},
  info: {
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 10,
    borderTopWidth: 1,
  },
  infoTitle: {fontWeight: '700'},
  infoSubtitle: {fontWeight: '600'},
})

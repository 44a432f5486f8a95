/*
 * Draws the top of the details page: the picture, a dark gradient over it, and on that the title,
 * its badges and the buttons. It decides nothing itself; play, details and close are passed to the
 * parent's callbacks. Metadata may arrive after the first drawing, in which case the picture and
 * badges are worked out again from the new props. All sizes come from useDetailsLayout, apart from
 * a few fixed ones in the styles.
 */
import type {RefObject} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {TitleMetadata} from '../catalog/titleMetadata'
import {isTvDevice} from '../platform/device'
import type {CatalogChannel} from '../theme/catalogTypes'
import {gradientStyle} from '../ui/gradientStyle'
import {Icon} from '../ui/Icon'
import {TvFocusable} from '../ui/TvFocusable'
import {rowTrap} from '../ui/useRowTrap'
import {pickLocalImage} from './pickLocalImage'
import {TitlePicture} from './TitlePicture'
import {listTitleBadges} from './titleTexts'
import {useDetailsLayout} from './useDetailsLayout'

type TitleHeroProps = {
  /**
   * Supplies the group title for the badges and the last choice of picture, so the hero has
   * something to work with before any metadata.
   */
  movie: CatalogChannel
  mediaType: 'movie' | 'series' | 'live'
  /**
   * Null and undefined are treated alike here: either way the remote picture addresses become
   * empty texts, which TitlePicture passes over.
   */
  metadata: TitleMetadata | null | undefined
  title: string
  /** Given when the remote begins at "Reproducir". */
  firstFocus?: RefObject<View | null>
  /**
   * The close button is drawn last, so it lies above the picture, the shade and the texts.
   */
  onClose: () => void
  onPlay: () => void
  /**
   * Called by the round information button; what is then shown is up to the parent.
   */
  onShowDetails: () => void
}

/**
 * The three callbacks are gathered in actions, so a new prop that is not named here would land
 * there too.
 */
export function TitleHero({movie, mediaType, metadata, title, firstFocus, ...actions}: TitleHeroProps) {
  const insets = useSafeAreaInsets()
  // A roomy layout gives the play button a least width of resize(160); otherwise it stretches
  // beside the round button, up to 420.
  const {isRoomy, resize, padding, heroHeight, fontTitle, fontText, fontSmall} = useDetailsLayout()
  // Added to the hero's height and used to place the close button. With a safe area of 47 the hero
  // grows by 47 and the button stands at 57; with none it is 12 and 22. On a TV it is 0, and the
  // button stands at resize(18) instead.
  const topInset = isTvDevice() ? 0 : Math.max(12, insets.top)
  // Each text is also the badge's React key, so the list must not hold the same text twice.
  const badges = listTitleBadges(mediaType, metadata, movie.groupTitle)

  return (
    <View {...rowTrap} style={[styles.hero, {height: heroHeight + topInset}]}>
      <TitlePicture
        urls={[metadata?.backdropUrl ?? '', metadata?.posterUrl ?? '', pickLocalImage(movie)]}
        style={styles.art}
      />
      <View style={[styles.fill, styles.shade]} />
      <View style={[styles.texts, {paddingHorizontal: padding, gap: resize(12)}]}>
        <Text role="heading" numberOfLines={2} style={[styles.title, {fontSize: fontTitle}]}>
          {title}
        </Text>
        <View style={styles.badges}>
          {badges.map(badge => (
            <Badge key={badge} text={badge} fontSize={fontSmall} />
          ))}
        </View>
        <View style={styles.actions}>
          <TvFocusable
            accessibilityLabel="Reproducir"
            hostRef={firstFocus}
            hasTVPreferredFocus={firstFocus !== undefined}
            activeOpacity={0.9}
            onPress={actions.onPlay}
            style={[styles.play, isRoomy ? {minWidth: resize(160)} : styles.widePlay]}
          >
            <View style={[styles.playFill, {height: resize(46), paddingHorizontal: resize(22)}]}>
              <Icon name="play" size={resize(18)} color="#0a0a0b" />
              <Text style={[styles.playText, {fontSize: fontText}]}>Reproducir</Text>
            </View>
          </TvFocusable>
          <TvFocusable
            accessibilityLabel="Ver detalles"
            onPress={actions.onShowDetails}
            style={[styles.round, {width: resize(46), height: resize(46)}]}
          >
            <Icon name="information-circle-outline" size={resize(22)} />
          </TvFocusable>
        </View>
      </View>
      <TvFocusable
        accessibilityLabel="Cerrar"
        onPress={actions.onClose}
        style={[
          styles.round,
          styles.close,
          {width: resize(38), height: resize(38), top: topInset ? topInset + 10 : resize(18)},
        ]}
      >
        <Icon name="close" size={resize(20)} />
      </TvFocusable>
    </View>
  )
}

/**
 * A long text is cut to one line, and the badge grows no wider than its row, so one long group
 * title cannot push the hero's layout apart.
 */
function Badge({text, fontSize}: {text: string; fontSize: number}) {
  return (
    <View style={styles.badge}>
      <Text numberOfLines={1} style={[styles.badgeText, {fontSize}]}>
        {text}
      </Text>
    </View>
  )
}

/**
 * The hero aligns its content to the bottom, where the gradient is darkest, at 0.98, so white text
 * can be read on a bright picture. The shade takes no touches. Picture and shade are positioned
 * absolutely and so leave the texts' place alone.
 */
const styles = StyleSheet.create({
  hero: {width: '100%', justifyContent: 'flex-end', overflow: 'hidden', backgroundColor: '#0a0a0b'},
  fill: {position: 'absolute', inset: 0},
  art: {position: 'absolute', top: 0, left: 0, width: '100%', height: '100%'},
  shade: {
    pointerEvents: 'none',
    ...gradientStyle(
      'linear-gradient(to bottom, rgba(0,0,0,0.15) 0%, rgba(0,0,0,0.55) 55%, rgba(7,7,8,0.98) 100%)',
    ),
  },
  texts: {paddingBottom: 16},
  title: {color: '#ffffff', fontWeight: '800', letterSpacing: -0.4},
  badges: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  badge: {
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.34)',
    backgroundColor: 'rgba(0, 0, 0, 0.32)',
  },
  badgeText: {color: '#f1f5f9', fontWeight: '600'},
  actions: {flexDirection: 'row', alignItems: 'center', gap: 12},
  play: {borderRadius: 999},
  widePlay: {flex: 1, maxWidth: 420},
  // The focus fills its own control, and would take the white from it.
  playFill: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 999,
    backgroundColor: '#ffffff',
  },
  playText: {color: '#0a0a0b', fontWeight: '800'},
  round: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: 'rgba(15, 23, 42, 0.66)',
  },
  close: {position: 'absolute', right: 18},
})

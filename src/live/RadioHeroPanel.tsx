/*
 * Draws the station's hero as layers: artwork, the muted look of a video if `showPreviewVideo`
 * asks for it, a shade, then arrows and caption. Later siblings lie over earlier ones, so this
 * order keeps the text above the picture. The panel holds no state of its own: what it shows comes
 * from `header`, and presses go back through `stepPreviewChannel` and `onStartLivePlayback`.
 */
import {StyleSheet, Text, View} from 'react-native'
import {StreamPreviewSurface} from '../playback/StreamPreviewSurface'
import {gradientStyle} from '../ui/gradientStyle'
import {HeroArtFill} from '../ui/HeroArtFill'
import {Icon} from '../ui/Icon'
import {fitTv, hasTvRails} from '../ui/primeCarouselMetrics'
import {useShell} from '../ui/shellContext'
import {useTvRemote} from '../ui/TVNavigationProvider'
import type {LiveGridScrollHeader} from './LiveGridScrollHeaderContext'
import {PreviewHeroBtn} from './PreviewHeroBtn'

/** The station that is previewed, with its play button. */
export function RadioHeroPanel({header, isPhoneLike}: {header: LiveGridScrollHeader; isPhoneLike: boolean}) {
  // `heroChannel` may be missing. The caption then reads "Emisora", as it does for a name of
  // blanks alone, and the play button is disabled and dimmed.
  const {heroChannel, heroChannelArt, texts} = header
  const shell = useShell()
  const tvRemote = useTvRemote()
  // The phone is tested first, so it takes 24 even with a remote. The number is a base size that
  // still passes through `resize`.
  const nameSize = isPhoneLike ? 24 : hasTvRails(shell) || tvRemote ? 32 : 34
  // The caption's texts and the play icon go through this and so scale together; the arrows,
  // paddings and insets keep their fixed sizes.
  const resize = (size: number) => fitTv(size, shell)

  return (
    <>
      <HeroArtFill uri={heroChannelArt} logoArt fallbackIcon="radio-outline" backgroundColor="#05070c" />
      {header.showPreviewVideo && (
        <View style={styles.fill} pointerEvents="none" aria-hidden>
          <StreamPreviewSurface previewPlayer={header.previewPlayer} showNativeVideo />
        </View>
      )}
      <View style={[styles.fill, styles.shade]} />
      {!isPhoneLike &&
        ([-1, 1] as const).map(step => (
          <PreviewHeroBtn
            key={step}
            accessibilityLabel={step < 0 ? 'Emisora anterior' : 'Emisora siguiente'}
            onPress={() => header.stepPreviewChannel(step)}
            style={[styles.arrow, step < 0 ? {left: 14} : {right: 14}]}
          >
            <Icon name={step < 0 ? 'chevron-back' : 'chevron-forward'} size={24} />
          </PreviewHeroBtn>
        ))}
      <View style={[styles.caption, {left: isPhoneLike ? 16 : 72, right: isPhoneLike ? 16 : 72}]}>
        <View style={styles.badges}>
          <View style={styles.pill}>
            <Text style={[styles.pillText, {fontSize: resize(11)}]}>{texts.heroPill}</Text>
          </View>
          <Text style={[styles.kicker, {fontSize: resize(13)}]}>{header.heroKicker}</Text>
        </View>
        <Text numberOfLines={2} style={[styles.name, {fontSize: resize(nameSize)}]}>
          {heroChannel?.name?.trim() || 'Emisora'}
        </Text>
        <PreviewHeroBtn
          accessibilityLabel="Escuchar"
          disabled={!heroChannel}
          hasTVPreferredFocus
          onPress={header.onStartLivePlayback}
          nextFocusDown={header.firstRailFocusHandle}
          style={[styles.play, !heroChannel && styles.disabled]}
        >
          <View style={styles.playContent}>
            <Icon name="play" size={resize(18)} />
            <Text style={[styles.playText, {fontSize: resize(15)}]}>Escuchar</Text>
          </View>
        </PreviewHeroBtn>
      </View>
    </>
  )
}

/**
 * `fill` spans the box that holds the panel, so that box must have a size of its own. The shade
 * ignores touches, and `box-none` lets the caption pass on those that miss its children. An
 * arrow's `marginTop` is minus half its height, which centres it on 50%. It ends 14 + 44 = 58 from
 * the edge, so the caption's inset of 72 clears it by 14.
 */
const styles = StyleSheet.create({
  fill: {position: 'absolute', inset: 0},
  shade: {
    pointerEvents: 'none',
    ...gradientStyle(
      'linear-gradient(to bottom, rgba(0,0,0,0) 42%, rgba(0,0,0,0.45) 72%, rgba(0,0,0,0.88) 100%)',
    ),
  },
  arrow: {
    position: 'absolute',
    top: '50%',
    width: 44,
    height: 44,
    marginTop: -22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(2, 6, 15, 0.62)',
  },
  caption: {position: 'absolute', bottom: 18, alignItems: 'flex-start', gap: 10, pointerEvents: 'box-none'},
  badges: {flexDirection: 'row', alignItems: 'center', gap: 10},
  pill: {paddingHorizontal: 10, paddingVertical: 4, borderRadius: 999, backgroundColor: '#dc2626'},
  pillText: {color: '#FFFFFF', fontWeight: '800', letterSpacing: 0.8},
  kicker: {color: '#facc15', fontWeight: '700'},
  name: {color: '#FFFFFF', fontWeight: '800', letterSpacing: -0.4},
  play: {
    minHeight: 46,
    justifyContent: 'center',
    paddingHorizontal: 22,
    borderRadius: 999,
    backgroundColor: '#2563eb',
  },
  disabled: {opacity: 0.45},
  playContent: {flexDirection: 'row', alignItems: 'center', gap: 8},
  playText: {color: '#FFFFFF', fontWeight: '700'},
})

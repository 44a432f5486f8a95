import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {GlideView} from '../platform/GlideView'
import {MotionView} from '../platform/MotionView'
import {TV_FOCUS_CONTROL_ACTIVE} from './focusRing'
import type {HeroSlide} from './HeroCarousel'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusable} from './TvFocusable'
import type {TvHostRef} from './TvFocusPressable'

export type HeroCaptionStyles = {
  primeHeroBrandPill?: StyleProp<ViewStyle>
  primeHeroBrandPillText?: StyleProp<TextStyle>
}

type HeroCaptionProps = {
  slide: Omit<HeroSlide, 'key'>
  slideKey: string
  appName: string
  isPager: boolean
  /** Clear of the arrows. */
  inset: number
  isPlayDisabled: boolean
  onPlay: () => void
  playHost?: TvHostRef
  styles?: HeroCaptionStyles
  children?: ReactNode
}

/** A slide's texts and its button, over the art. Fingers swipe through all but the button. */
export function HeroCaption(props: HeroCaptionProps) {
  const {slide, slideKey, isPager, inset, isPlayDisabled} = props
  const shell = useShell()
  const tvRemote = useTvRemote()
  const pick = (onPhone: number, elsewhere: number) => (isPager ? onPhone : fitTv(elsewhere, shell))
  const progress = Math.min(1, Math.max(0, slide.progressRatio ?? 0))
  return (
    <View style={[styles.caption, {left: inset, right: inset, bottom: pick(34, 40)}]}>
      <MotionView
        // Starts over with each slide, but leaves the button, which may have the focus.
        key={slideKey}
        poses={[
          {opacity: 0, y: 14},
          {opacity: 1, y: 0},
        ]}
        durationMs={420}
        easing="out"
        style={styles.texts}
      >
        <View style={styles.line}>
          <View style={[styles.pill, props.styles?.primeHeroBrandPill]}>
            <Text
              style={[styles.pillText, props.styles?.primeHeroBrandPillText, {fontSize: fitTv(11, shell)}]}
            >
              {readBrandWords(props.appName)}
            </Text>
          </View>
          {!!slide.tag && (
            <Text numberOfLines={1} style={[styles.tag, {fontSize: pick(12, 13)}]}>
              {slide.tag}
            </Text>
          )}
        </View>
        <Text
          role="heading"
          numberOfLines={2}
          style={[styles.title, {fontSize: pick(24, 34), lineHeight: pick(28, 40)}]}
        >
          {slide.title}
        </Text>
        {progress > 0.01 && (
          <View style={[styles.track, {width: pick(160, 200)}]}>
            <GlideView
              to={{width: Math.round(100 * progress) / 100}}
              durationMs={620}
              style={styles.watched}
            />
          </View>
        )}
      </MotionView>
      <View style={isPlayDisabled && styles.disabled}>
        <TvFocusable
          accessibilityLabel={slide.playLabel}
          disabled={isPlayDisabled}
          onPress={props.onPlay}
          hostRef={props.playHost}
          style={[styles.play, tvRemote && styles.playInRing]}
        >
          {/* The focus fills the control's own ground. */}
          <View style={[styles.playContent, {minWidth: pick(148, 168), minHeight: fitTv(44, shell)}]}>
            <Icon name="play" size={pick(16, 18)} color="#0b0f19" />
            <Text style={[styles.playText, {fontSize: pick(15, 16)}]}>{slide.playLabel}</Text>
          </View>
        </TvFocusable>
      </View>
      {props.children}
    </View>
  )
}

/** Two words of a company's name fill the pill. */
export function readBrandWords(appName: string): string {
  return appName.trim().split(/\s+/).slice(0, 2).join(' ').toUpperCase() || 'APP'
}

const {padding: ringPadding, borderWidth: ringWidth} = TV_FOCUS_CONTROL_ACTIVE

const styles = StyleSheet.create({
  caption: {position: 'absolute', alignItems: 'flex-start', gap: 12, pointerEvents: 'box-none'},
  texts: {alignItems: 'flex-start', gap: 8, maxWidth: 720, pointerEvents: 'none'},
  line: {flexDirection: 'row', alignItems: 'center', gap: 10},
  pill: {borderRadius: 999, paddingHorizontal: 12, paddingVertical: 5, backgroundColor: '#1f2937'},
  pillText: {color: '#FFFFFF', fontWeight: '800', letterSpacing: 0.8},
  tag: {flexShrink: 1, color: '#f8fafc', fontWeight: '700'},
  title: {
    color: '#FFFFFF',
    fontWeight: '800',
    textShadowColor: 'rgba(0, 0, 0, 0.75)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 6,
  },
  track: {height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.28)'},
  watched: {height: '100%', backgroundColor: '#E50914'},
  disabled: {opacity: 0.45},
  play: {borderRadius: 16},
  // The ring's room lies outside, so that the button begins where the title does.
  playInRing: {marginLeft: -Number(ringPadding) - Number(ringWidth)},
  playContent: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    paddingHorizontal: 18,
    backgroundColor: '#f8fafc',
  },
  playText: {color: '#0b0f19', fontWeight: '800'},
})

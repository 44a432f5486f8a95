import {type ReactElement, type ReactNode, useEffect, useState} from 'react'
import {FlatList, Pressable, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {MotionView} from '../platform/MotionView'
import {HeroCaption, type HeroCaptionStyles} from './HeroCaption'
import {HeroDots} from './HeroDots'
import {Icon} from './Icon'
import {fitTv} from './primeCarouselMetrics'
import {useShell} from './shellContext'
import {useTvRemote} from './TVNavigationProvider'
import {TvFocusable} from './TvFocusable'
import type {TvHostRef} from './TvFocusPressable'
import {useMobileHeroPager} from './useMobileHeroPager'
import {useRowTrap} from './useRowTrap'
import {useScreenReader} from './useScreenReader'
import type {ShellLayout} from './useShellLayout'

export type HeroSlide = {
  key: string
  title: string
  /** Beside the brand. */
  tag: string
  playLabel: string
  /** Of a half-seen title. */
  progressRatio?: number
}

export type HeroTexts = {
  previous: string
  next: string
  /** `position` counts from 1. */
  goTo: (position: number) => string
}

export type HeroCarouselProps<Slide extends HeroSlide> = {
  slides: Slide[]
  /** Null draws the placeholder. */
  renderArt: (slide: Slide | null) => ReactElement
  onPlay: (slide: Slide) => void
  /** Receives the play button's view. */
  playHost?: TvHostRef
  texts: HeroTexts
  /** Stands in while there is no slide. */
  placeholder: Pick<HeroSlide, 'title' | 'tag' | 'playLabel'>
  appName: string
  advanceMs: number
  /** Out of sight nothing moves. */
  isActive?: boolean
  isPlayDisabled?: boolean
  /** For a hero whose arrows are there for mouse and finger only. */
  arrowsTakeFocus?: boolean
  /** Below the play button. */
  renderBelow?: (slide: Slide | null) => ReactNode
  styles?: HeroCaptionStyles & {primeHero?: StyleProp<ViewStyle>}
}

const FADE_MS = 480

/** What a section puts forward: pages to swipe on phones, pictures that fade into one another elsewhere. */
export function HeroCarousel<Slide extends HeroSlide>(props: HeroCarouselProps<Slide>) {
  const {slides, renderArt, texts, isActive = true, advanceMs, arrowsTakeFocus = true} = props
  const shell = useShell()
  const tvRemote = useTvRemote()
  const count = slides.length
  const isPager = isTouchLayout(shell)
  const [measured, setMeasured] = useState(0)
  const [isPaused, setIsPaused] = useState(false)
  const [place, setPlace] = useState({index: 0, count})
  if (place.count !== count) setPlace({index: 0, count})
  const index = Math.min(place.index, Math.max(0, count - 1))
  const slide = slides[index] ?? null
  const width = Math.max(1, measured || Math.round(shell.width))
  const height = resolveHeroHeight(shell, width)

  const setIndex = (update: (previous: number) => number) =>
    setPlace(now => ({...now, index: update(now.index)}))
  const step = (by: number) => setIndex(now => (now + by + count) % count)

  // The button would play another title than the one that was just read.
  const isReadAloud = useScreenReader()
  useEffect(() => {
    if (!isActive || isPaused || isReadAloud || count < 2) return
    const timer = setInterval(
      () => setPlace(now => ({...now, index: (now.index + 1) % now.count})),
      advanceMs,
    )
    return () => clearInterval(timer)
  }, [isActive, isPaused, isReadAloud, count, advanceMs])

  const hasArrows = !isPager && count > 1
  const Arrow = arrowsTakeFocus ? FocusArrow : PointerArrow
  const rowTrap = useRowTrap()
  return (
    <View
      {...rowTrap}
      onLayout={({nativeEvent}) => setMeasured(Math.round(nativeEvent.layout.width))}
      onPointerEnter={event => {
        if (event.nativeEvent.pointerType !== 'touch') setIsPaused(true)
      }}
      onPointerLeave={() => setIsPaused(false)}
      style={[props.styles?.primeHero, styles.hero, {height}]}
    >
      {isPager ? (
        <HeroPager {...{slides, renderArt, index, setIndex, width, height, setIsPaused}} />
      ) : (
        <FadingArt key={isActive ? 'active' : 'resting'} slide={slide} renderArt={renderArt} />
      )}
      <HeroCaption
        slide={slide ?? props.placeholder}
        slideKey={slide?.key ?? ''}
        appName={props.appName}
        isPager={isPager}
        // The placeholder stands where the first slide will.
        inset={isPager || count === 1 ? 16 : fitTv(72, shell)}
        isPlayDisabled={!slide || !!props.isPlayDisabled}
        onPlay={() => slide && props.onPlay(slide)}
        playHost={props.playHost}
        styles={props.styles}
      >
        {props.renderBelow?.(slide)}
      </HeroCaption>
      {hasArrows && (
        <>
          <Arrow icon="chevron-back" label={texts.previous} place={styles.left} onPress={() => step(-1)} />
          <Arrow icon="chevron-forward" label={texts.next} place={styles.right} onPress={() => step(1)} />
        </>
      )}
      {count > 1 && (
        <HeroDots
          count={count}
          index={index}
          onSelect={tvRemote ? undefined : next => setIndex(() => next)}
          readLabel={texts.goTo}
          style={{bottom: isPager ? 10 : 14}}
        />
      )}
    </View>
  )
}

export function isTouchLayout(shell: Pick<ShellLayout, 'tier' | 'isTVLike'>): boolean {
  return shell.tier === 'mobile' || !shell.isTVLike
}

/** In a low window the first rail still begins in view. */
export function resolveHeroHeight(shell: ShellLayout, width: number): number {
  const [share, least, most] = isTouchLayout(shell) ? [0.78, 300, 380] : [0.36, 320, 420]
  const wanted = Math.min(fitTv(most, shell), Math.max(fitTv(least, shell), Math.round(width * share)))
  return Math.min(wanted, Math.round(shell.height * 0.55))
}

type HeroPagerProps<Slide extends HeroSlide> = Pick<HeroCarouselProps<Slide>, 'slides' | 'renderArt'> & {
  index: number
  setIndex: (update: (previous: number) => number) => void
  setIsPaused: (isPaused: boolean) => void
  width: number
  height: number
}

function HeroPager<Slide extends HeroSlide>(props: HeroPagerProps<Slide>) {
  const {slides, renderArt, index, setIndex, setIsPaused, width, height} = props
  const {pagerRef, ...pager} = useMobileHeroPager({
    index,
    setIndex,
    setPaused: setIsPaused,
    pageWidth: width,
    itemCount: slides.length,
  })
  const pages: (Slide | null)[] = slides.length > 0 ? slides : [null]
  return (
    <FlatList
      ref={pagerRef}
      {...pager}
      data={pages}
      horizontal
      pagingEnabled
      bounces={false}
      overScrollMode="never"
      decelerationRate="fast"
      showsHorizontalScrollIndicator={false}
      focusable={false}
      initialNumToRender={1}
      maxToRenderPerBatch={1}
      windowSize={3}
      keyExtractor={slide => slide?.key ?? ''}
      renderItem={({item}) => <View style={{width, height}}>{renderArt(item)}</View>}
      style={styles.fill}
    />
  )
}

type FadingArtProps<Slide extends HeroSlide> = Pick<HeroCarouselProps<Slide>, 'renderArt'> & {
  slide: Slide | null
}

/** Each slide's art fades in over the one before it. */
function FadingArt<Slide extends HeroSlide>({slide, renderArt}: FadingArtProps<Slide>) {
  const key = slide?.key ?? ''
  const [arts, setArts] = useState({now: slide, before: slide})
  if ((arts.now?.key ?? '') !== key) setArts({now: slide, before: arts.now})
  useEffect(() => {
    const timer = setTimeout(
      () => setArts(last => ((last.now?.key ?? '') === key ? {...last, before: last.now} : last)),
      FADE_MS + 40,
    )
    return () => clearTimeout(timer)
  }, [key])

  const shown = (arts.before?.key ?? '') === key ? [slide] : [arts.before, slide]
  return (
    <View style={[styles.fill, styles.untouchable]}>
      {shown.map(art => (
        <MotionView
          key={art?.key ?? ''}
          poses={[{opacity: 0}, {opacity: 1}]}
          durationMs={FADE_MS}
          easing="out"
          style={styles.fill}
        >
          {renderArt(art)}
        </MotionView>
      ))}
    </View>
  )
}

type ArrowProps = {icon: string; label: string; place: ViewStyle; onPress: () => void}

function FocusArrow({icon, label, place, onPress}: ArrowProps) {
  return (
    <View style={[styles.arrowPlace, place]}>
      <TvFocusable accessibilityLabel={label} onPress={onPress} style={styles.arrow}>
        <Icon name={icon} size={22} color="#FFFFFF" />
      </TvFocusable>
    </View>
  )
}

function PointerArrow({icon, label, place, onPress}: ArrowProps) {
  return (
    <View style={[styles.arrowPlace, place]}>
      <Pressable
        role="button"
        aria-label={label}
        focusable={false}
        tabIndex={-1}
        onPress={onPress}
        style={styles.arrow}
      >
        <Icon name={icon} size={22} color="#FFFFFF" />
      </Pressable>
    </View>
  )
}

const styles = StyleSheet.create({
  hero: {width: '100%', minHeight: 0, marginBottom: 0, overflow: 'hidden', backgroundColor: '#05070c'},
  fill: {position: 'absolute', inset: 0},
  untouchable: {pointerEvents: 'none'},
  arrowPlace: {position: 'absolute', top: 0, bottom: 0, justifyContent: 'center', pointerEvents: 'box-none'},
  left: {left: 12},
  right: {right: 12},
  arrow: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: 'rgba(2, 6, 15, 0.55)',
  },
})

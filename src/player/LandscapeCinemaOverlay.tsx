/*
 * Draws the full-screen controls over a film: seek and play in the centre, a title row above,
 * brightness and volume sliders at the sides, and progress with options below. All playback values
 * come in as props and each change goes out through a callback, so the overlay's only state is the
 * short message it shows. Most actions pass through one wrapper that first tells the parent to
 * reveal the controls. While locked, a separate branch draws nothing but the unlock button and the
 * message.
 */
import {useEffect, useRef, useState} from 'react'
import {
  Animated,
  type GestureResponderEvent,
  type LayoutChangeEvent,
  StyleSheet,
  Text,
  View,
} from 'react-native'
import type {VideoFit} from '../platform/video.types'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {Icon} from '../ui/Icon'
import {PlayerControlTvBtn} from '../ui/PlayerControlTvBtn'
import {hideSubtree} from '../ui/TvPlayerControlsShell'
import {formatPlayerTime} from './formatPlayerTime'
import {PlayerProgressBar} from './PlayerProgressBar'
import {overlayShade} from './playerShades'
import {VerticalSlider} from './VerticalSlider'

const TOAST_MS = 1600

/**
 * The order is the cycling order, and the first entry also serves as the fallback for a fit that
 * is not listed.
 */
const fits: [fit: VideoFit, label: string][] = [
  ['contain', 'Relación de aspecto'],
  ['cover', 'Rellenar'],
  ['fill', 'Estirar'],
]
/**
 * Pressing the speed button walks through these from left to right and then starts over.
 */
const speeds = [0.75, 1, 1.25, 1.5, 2]

type Scrub = (event: GestureResponderEvent) => void

export type LandscapeCinemaOverlayProps = {
  /**
   * Hides the full controls without unmounting them. The locked branch does not read it and relies
   * on `fadeOpacity` alone.
   */
  visible: boolean
  /** Something else stands where the play button goes. */
  isCentreTaken?: boolean
  fadeOpacity: Animated.Value | number
  insetTop?: number
  insetBottom?: number
  insetLeft?: number
  insetRight?: number
  title?: string
  isPlaying: boolean
  positionMs: number
  durationMs: number
  /**
   * Expected from 0 to 1: it is multiplied by 100 for the slider's accessible value, whose limits
   * are 0 and 100.
   */
  progressRatio: number
  volume: number
  brightness: number
  playbackRate: number
  contentFit: VideoFit
  locked: boolean
  accentColor?: string
  onClose?: () => void
  onTogglePlay: () => void
  onSeekBy: (millis: number) => void
  onVolumeChange: (volume: number) => void
  onBrightnessChange: (brightness: number) => void
  onPlaybackRateChange: (speed: number) => void
  onContentFitChange: (fit: VideoFit) => void
  onToggleLock: () => void
  onOpenSettings?: () => void
  onReveal: () => void
  /**
   * The parent does the scrubbing arithmetic. It gets the bar's layout event as well as the
   * touches, and the overlay merely passes all four handlers on.
   */
  progressScrubHandlers: {
    onGrant: Scrub
    onMove: Scrub
    onRelease: Scrub
    onLayout: (event: LayoutChangeEvent) => void
  }
}

/**
 * After the last entry the remainder leads back to the first: 'fill' is at 2, and 3 % 3 is 0, so
 * 'contain' follows. An unknown fit gives -1 + 1 = 0 and also starts at the first.
 */
export function getNextFit(current: VideoFit): [fit: VideoFit, label: string] {
  return fits[(fits.findIndex(([fit]) => fit === current) + 1) % fits.length]
}

/**
 * The small tolerance finds a speed despite rounding, so 1.2500001 still counts as 1.25 and leads
 * to 1.5. A speed not in the list, such as 1.1, leads to 0.75.
 */
export function getNextSpeed(current: number): number {
  return speeds[(speeds.findIndex(speed => Math.abs(speed - current) < 0.01) + 1) % speeds.length]
}

/** A phone held sideways: the whole screen is the film's. */
export function LandscapeCinemaOverlay(props: LandscapeCinemaOverlayProps) {
  const {visible, fadeOpacity, locked, onReveal, accentColor = '#8B6BB5', volume} = props
  // The message state sits above the locked branch, so 'Controles bloqueados' survives the switch
  // to that branch and can be read there. Hooks must also run before the early return below.
  const [toast, showToast] = useToast()
  // A device inset replaces the minimum margin rather than adding to it: an inset of 44 gives 44,
  // none gives 16.
  const left = Math.max(props.insetLeft ?? 0, 16)
  const right = Math.max(props.insetRight ?? 0, 16)
  const top = Math.max(props.insetTop ?? 0, 4)
  const bottom = Math.max(props.insetBottom ?? 0, 12)

  // Builds a press handler that reveals the controls, runs the action if there is one, then shows
  // the message if it is not empty. The casting button passes no action and so does nothing but
  // reveal and explain.
  const acting =
    (action?: () => void, message = '') =>
    () => {
      onReveal()
      action?.()
      if (message) showToast(message)
    }

  if (locked) {
    // `box-none` lets touches beside the unlock button fall through to whatever lies beneath,
    // though the view covers the screen.
    return (
      <Animated.View style={[styles.cover, {opacity: fadeOpacity}]} pointerEvents="box-none">
        <View style={{position: 'absolute', top: top + 8, right: right + 8}}>
          <RoundButton
            label="Desbloquear controles"
            icon="lock-closed"
            ground={accentColor}
            onPress={acting(props.onToggleLock)}
          />
        </View>
        <Toast text={toast} />
      </Animated.View>
    )
  }

  // An unlisted fit is shown with the first label, which agrees with the cycle starting from
  // there.
  const fitLabel = (fits.find(([fit]) => fit === props.contentFit) ?? fits[0])[1]
  // The label comes from the fit being chosen, because the props still hold the old one when the
  // message appears. `acting` only returns a handler, hence the second pair of brackets, which
  // runs it at once.
  const cycleFit = () => {
    const [fit, label] = getNextFit(props.contentFit)
    acting(() => props.onContentFitChange(fit), label)()
  }
  // The new speed is worked out once, so the callback and the message agree: from 1 both get 1.25.
  const cycleSpeed = () => {
    const speed = getNextSpeed(props.playbackRate)
    acting(() => props.onPlaybackRateChange(speed), `Velocidad (${speed}x)`)()
  }
  // Up to 0.01 counts as mute, below 0.45 as low, and 0.45 itself already as high.
  const volumeIcon = volume <= 0.01 ? 'volume-mute' : volume < 0.45 ? 'volume-low' : 'volume-high'

  // Hiding takes three measures together: opacity for the eye, `pointerEvents` for touch, and
  // `hideSubtree` for the controls inside. The back button alone skips `acting`, so leaving does
  // not first reveal the controls. The sliders build and run a handler for each value, so dragging
  // also keeps reporting activity to the parent.
  return (
    <Animated.View
      style={[styles.cover, {opacity: visible ? fadeOpacity : 0}]}
      pointerEvents={visible ? 'box-none' : 'none'}
      {...hideSubtree(!visible)}
    >
      <View style={styles.shade} />
      {!props.isCentreTaken && (
        <View style={styles.centre}>
          <SeekButton
            seconds={-10}
            label="Retroceder 10 segundos"
            onPress={acting(() => props.onSeekBy(-10_000))}
          />
          <PlayerControlTvBtn
            accessibilityLabel={props.isPlaying ? 'Pausar' : 'Reproducir'}
            onPress={acting(props.onTogglePlay)}
            style={styles.play}
          >
            <Icon name={props.isPlaying ? 'pause' : 'play'} size={54} />
          </PlayerControlTvBtn>
          <SeekButton
            seconds={10}
            label="Avanzar 10 segundos"
            onPress={acting(() => props.onSeekBy(10_000))}
          />
        </View>
      )}

      <View style={[styles.topRow, {top, left, right}]}>
        <RoundButton label="Volver" icon="chevron-back" ground={accentColor} onPress={props.onClose} />
        <Text style={styles.title} numberOfLines={1}>
          {props.title || '—'}
        </Text>
        <RoundButton label="Transmitir" icon="cast" onPress={acting(undefined, 'Cast no disponible aún')} />
        <RoundButton
          label="Bloquear controles"
          icon="lock-open-outline"
          onPress={acting(props.onToggleLock, 'Controles bloqueados')}
        />
        <RoundButton
          label="Ajustes"
          icon="settings-outline"
          ground={accentColor}
          onPress={acting(props.onOpenSettings)}
        />
      </View>

      <VerticalSlider
        side="left"
        edgeOffset={left + 10}
        icon="sunny-outline"
        accessibilityLabel="Brillo"
        value={props.brightness}
        onChange={value => acting(() => props.onBrightnessChange(value))()}
      />
      <VerticalSlider
        side="right"
        edgeOffset={right + 10}
        icon={volumeIcon}
        accessibilityLabel="Volumen"
        value={volume}
        onChange={value => acting(() => props.onVolumeChange(value))()}
      />

      <View style={[styles.bottom, {bottom, left, right}]}>
        <PlayerProgressBar
          ratio={props.progressRatio}
          accent={accentColor}
          trackColor="rgba(255,255,255,0.28)"
          height={3}
          marginBottom={0}
          hitPaddingVertical={12}
          onLayout={props.progressScrubHandlers.onLayout}
          onScrubStart={props.progressScrubHandlers.onGrant}
          onScrub={props.progressScrubHandlers.onMove}
          onScrubEnd={props.progressScrubHandlers.onRelease}
          sliderProps={{
            role: 'slider',
            'aria-label': 'Progreso',
            'aria-valuemin': 0,
            'aria-valuemax': 100,
            'aria-valuenow': Math.round(props.progressRatio * 100),
            tabIndex: 0,
          }}
        />
        <View style={styles.spread}>
          <Text style={styles.time}>{formatPlayerTime(props.positionMs)}</Text>
          <Text style={styles.time}>{formatPlayerTime(props.durationMs)}</Text>
        </View>
        <View style={styles.options}>
          <TextButton icon="aspect-ratio" text={fitLabel} onPress={cycleFit} />
          <TextButton icon="speedometer" text={`Velocidad (${props.playbackRate}x)`} onPress={cycleSpeed} />
        </View>
      </View>
      <Toast text={toast} />
    </Animated.View>
  )
}

type RoundButtonProps = {label: string; icon: string; ground?: string; onPress?: () => void}

/**
 * The icon colour is picked against the button's ground, so an accent passed by the caller does
 * not need a matching icon colour.
 */
function RoundButton({label, icon, ground = 'transparent', onPress}: RoundButtonProps) {
  return (
    <PlayerControlTvBtn
      accessibilityLabel={label}
      onPress={onPress}
      style={[styles.round, {backgroundColor: ground}]}
    >
      <Icon name={icon} size={22} color={pickReadableTextOn(ground, '#FFFFFF')} />
    </PlayerControlTvBtn>
  )
}

/**
 * `seconds` only affects the look: its sign mirrors the arrow and its size is the number drawn.
 * The jump itself is in `onPress`, in milliseconds, so -10 here must go with -10_000 there.
 */
function SeekButton({seconds, label, onPress}: {seconds: number; label: string; onPress: () => void}) {
  return (
    <PlayerControlTvBtn accessibilityLabel={label} onPress={onPress} style={styles.seek}>
      <Icon name="reload-outline" size={46} style={seconds < 0 && styles.mirrored} />
      <Text style={styles.seekSeconds}>{Math.abs(seconds)}</Text>
    </PlayerControlTvBtn>
  )
}

/**
 * The visible text doubles as the accessible label, so the current fit or speed is part of what is
 * announced.
 */
function TextButton({icon, text, onPress}: {icon: string; text: string; onPress: () => void}) {
  return (
    <PlayerControlTvBtn accessibilityLabel={text} onPress={onPress} style={styles.textButton}>
      <Icon name={icon} size={18} />
      <Text style={styles.optionText}>{text}</Text>
    </PlayerControlTvBtn>
  )
}

/**
 * Renders nothing for an empty text, which is how a message disappears. `aria-live` asks screen
 * readers on the web to announce it without interrupting.
 */
function Toast({text}: {text: string}) {
  if (!text) return null
  return (
    <View style={styles.toastCover}>
      <Text style={styles.toast} aria-live="polite">
        {text}
      </Text>
    </View>
  )
}

/**
 * Holds one message at a time, and a new one replaces the old and starts the full time again.
 */
function useToast(): [string, (text: string) => void] {
  const [toast, setToast] = useState('')
  // A ref keeps the timer across renders without causing one.
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Clears a pending timer on unmount, so it does not set state on a component that is gone.
  useEffect(() => () => clearTimeout(timer.current), [])
  const show = (text: string) => {
    // Without this the earlier timer would cut the new message short: one shown at 0 ms and
    // another at 1000 ms would both vanish at 1600, where the second should last until 2600.
    clearTimeout(timer.current)
    setToast(text)
    timer.current = setTimeout(() => setToast(''), TOAST_MS)
  }
  return [toast, show]
}

/**
 * `as const` keeps the literal types; as plain strings these values would not fit the style types
 * where they are spread.
 */
const centred = {alignItems: 'center', justifyContent: 'center'} as const

/**
 * Containers that span more than their buttons use `box-none`, so the gaps between buttons let
 * touches through, while the shade, the times and the message take none at all. A new container
 * laid over the picture needs the same care, or it will swallow touches meant for what lies
 * beneath.
 */
const styles = StyleSheet.create({
  cover: {...StyleSheet.absoluteFill, zIndex: 30},
  shade: {...StyleSheet.absoluteFill, ...overlayShade, pointerEvents: 'none'},
  centre: {
    ...StyleSheet.absoluteFill,
    ...centred,
    flexDirection: 'row',
    gap: 44,
    pointerEvents: 'box-none',
  },
  topRow: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    pointerEvents: 'box-none',
  },
  title: {flex: 1, color: '#ffffff', fontSize: 16, fontWeight: '700'},
  round: {width: 44, height: 44, borderRadius: 22, ...centred},
  play: {width: 76, height: 76, borderRadius: 38, ...centred},
  seek: {width: 60, height: 60, borderRadius: 30, ...centred},
  mirrored: {transform: [{scaleX: -1}]},
  seekSeconds: {position: 'absolute', color: '#ffffff', fontSize: 12, fontWeight: '800', marginTop: 3},
  bottom: {position: 'absolute', pointerEvents: 'box-none'},
  spread: {flexDirection: 'row', justifyContent: 'space-between', pointerEvents: 'none'},
  time: {color: '#ffffff', fontSize: 12, fontWeight: '600', fontVariant: ['tabular-nums']},
  options: {flexDirection: 'row', justifyContent: 'center', gap: 28, pointerEvents: 'box-none'},
  textButton: {flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 10},
  optionText: {color: '#ffffff', fontSize: 13, fontWeight: '600'},
  // Above the play button.
  toastCover: {...StyleSheet.absoluteFill, ...centred, paddingBottom: 140, pointerEvents: 'none'},
  toast: {
    overflow: 'hidden',
    paddingHorizontal: 18,
    paddingVertical: 10,
    borderRadius: 999,
    backgroundColor: 'rgba(2, 6, 23, 0.86)',
    color: '#f8fafc',
    fontSize: 15,
    fontWeight: '700',
  },
})

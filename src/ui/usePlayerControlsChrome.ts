import {
  createContext,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import {Animated, type View} from 'react-native'
import {isBrowser} from '../platform/device'
import {scheduleFocusTvHost} from './focusTvHost'
import {setTvDpadHook} from './tvKeyHooks'
import {useScreenReader} from './useScreenReader'

export const PLAYER_CONTROLS_AUTO_HIDE_MS = 5000
export const PLAYER_CONTROLS_FADE_MS = 300

type PlayerControlsChromeOptions = {
  /** Without a stream there are no controls. */
  playbackUrl?: string
  /** The control that takes the focus when a television's controls come back. */
  preferredFocusRef?: RefObject<View | null>
  onVisibleChange?: (visible: boolean) => void
  autoHide?: boolean
  autoHideMs?: number
  /** A full-screen television player, driven by the remote. */
  tvPlayerMode?: boolean
  /** Keeps the controls up. */
  pinChromeVisible?: boolean
}

type PlayerControlsChromeState = {
  revealControls: (hideAfterMs?: number) => void
  controlsVisible: boolean
  tvPlayerMode: boolean
  preferredFocusRef?: RefObject<View | null>
}

export type PlayerControlsChrome = {
  showControls: boolean
  /** From 0, hidden, to 1. */
  fadeOpacity: Animated.Value
  revealControls: (hideAfterMs?: number) => void
  hideControls: () => void
  preferredFocusRef?: RefObject<View | null>
  /** For `PlayerControlsChromeContext` around the controls; none without a stream. */
  context: PlayerControlsChromeState | null
}

export const PlayerControlsChromeContext = createContext<PlayerControlsChromeState | null>(null)

export function usePlayerControlsChromeContext() {
  return useContext(PlayerControlsChromeContext)
}

/** When a player's controls appear, fade and hide. */
export function usePlayerControlsChrome({
  playbackUrl,
  preferredFocusRef,
  onVisibleChange,
  autoHide = true,
  autoHideMs = PLAYER_CONTROLS_AUTO_HIDE_MS,
  tvPlayerMode = false,
  pinChromeVisible = false,
}: PlayerControlsChromeOptions): PlayerControlsChrome {
  const [showControls, setShowControls] = useState(false)
  const [fadeOpacity] = useState(() => new Animated.Value(0))
  const isVisible = useRef(false)
  const hideTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const stopFocusing = useRef<() => void>(undefined)
  const tellVisible = useRef(onVisibleChange)
  useLayoutEffect(() => {
    tellVisible.current = onVisibleChange
  })

  const hasStream = !!playbackUrl
  // A reader finds only what is drawn, and nothing tells it where to press for the rest.
  const isReadAloud = useScreenReader()
  const canHide = autoHide && hasStream && !pinChromeVisible && !isReadAloud

  const setVisible = (visible: boolean) => {
    if (isVisible.current === visible) return
    isVisible.current = visible
    setShowControls(visible)
    tellVisible.current?.(visible)
  }

  const focusPreferred = (delaysMs: number[]) => {
    stopFocusing.current?.()
    stopFocusing.current = scheduleFocusTvHost(() => preferredFocusRef?.current, delaysMs)
  }

  const hideControls = () => {
    if (!canHide) return
    clearTimeout(hideTimer.current)
    if (!isVisible.current) return
    // A television's buttons let go of the focus before they fade.
    if (tvPlayerMode) setVisible(false)
    fadeTo(fadeOpacity, 0, finished => {
      if (finished && !tvPlayerMode) setVisible(false)
    })
  }

  const revealControls = (hideAfterMs = autoHideMs) => {
    if (!hasStream) return
    clearTimeout(hideTimer.current)
    const wasVisible = isVisible.current
    setVisible(true)
    fadeTo(fadeOpacity, 1)
    if (!wasVisible && tvPlayerMode) focusPreferred([80])
    if (canHide) hideTimer.current = setTimeout(hideControls, hideAfterMs)
  }

  // The callbacks are no settings: a caller may make new ones at each drawing.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new stream or setting starts the controls anew
  useEffect(() => {
    if (!hasStream) {
      fadeOpacity.setValue(0)
      setVisible(false)
    } else {
      revealControls()
      if (pinChromeVisible) fadeOpacity.setValue(1)
    }
    return () => clearTimeout(hideTimer.current)
  }, [playbackUrl, autoHide, autoHideMs, tvPlayerMode, pinChromeVisible, isReadAloud])

  useEffect(() => () => stopFocusing.current?.(), [])

  const onDpad = useEffectEvent(() => {
    if (isVisible.current) return
    revealControls()
    if (tvPlayerMode) focusPreferred([80, 120, 320])
  })
  useEffect(() => {
    if (!hasStream) return
    setTvDpadHook(() => onDpad())
    return () => setTvDpadHook(null)
  }, [hasStream])

  const context = hasStream
    ? {revealControls, controlsVisible: showControls, tvPlayerMode, preferredFocusRef}
    : null
  return {showControls, fadeOpacity, revealControls, hideControls, preferredFocusRef, context}
}

function fadeTo(fade: Animated.Value, toValue: number, onEnd?: (finished: boolean) => void) {
  fade.stopAnimation()
  Animated.timing(fade, {
    toValue,
    duration: PLAYER_CONTROLS_FADE_MS,
    useNativeDriver: !isBrowser,
  }).start(({finished}) => onEnd?.(finished))
}

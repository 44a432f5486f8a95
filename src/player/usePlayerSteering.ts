import {useRef} from 'react'
import type {ViewProps} from 'react-native'
import {isBrowser} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {focusTvHost} from '../ui/focusTvHost'
import type {PlayerControlsChrome} from '../ui/usePlayerControlsChrome'
import type {PlayerControls} from './playerPane.types'
import {usePlayerDeskKeys} from './usePlayerDeskKeys'
import {usePlayerTouchGestures} from './usePlayerTouchGestures'
import {useTvPlayerRemote} from './useTvPlayerRemote'

type PlayerSteeringOptions = {
  controls: PlayerControls & {volume: number}
  chrome: PlayerControlsChrome
  isLive: boolean
  tvMode: boolean
  /** Shows the controls by itself. */
  stepChannel?: (step: number) => void
  isLocked?: boolean
  layoutWidth: number
  onDockDown?: () => unknown
}

/** Remote, keyboard, finger and mouse, all to the same commands. */
export function usePlayerSteering({
  controls,
  chrome,
  isLive,
  tvMode,
  stepChannel,
  isLocked = false,
  layoutWidth,
  onDockDown,
}: PlayerSteeringOptions) {
  const {showControls, hideControls, preferredFocusRef} = chrome
  const revealControls = () => chrome.revealControls()
  const isOn = !!chrome.context

  const changeVolume = (delta: number) => {
    const current = Number.isFinite(controls.volume) ? controls.volume : 0.75
    const volume = Math.min(1, Math.max(0, current + delta))
    revealControls()
    controls.setVolumeRatio(volume)
    return volume
  }
  const seekRevealed = (millis: number) => {
    revealControls()
    controls.seekBy(millis)
  }

  const remote = {
    enabled: isOn,
    isLive,
    isPlaying: controls.playback.isPlaying,
    controlsVisible: showControls,
    onPlayPause: controls.togglePlay,
    onStepChannel: stepChannel,
    onRevealControls: revealControls,
    seekBy: isLive ? undefined : controls.seekBy,
  }
  useTvPlayerRemote({...remote, onDockDown})
  usePlayerDeskKeys({
    ...remote,
    enabled: isOn && !tvMode,
    changeVolume,
    // Hidden controls take the focus only once they are drawn again.
    focusControls: () => void setTimeout(() => focusTvHost(preferredFocusRef?.current), 40),
  })

  const {handlers, feedback} = usePlayerTouchGestures({
    enabled: isOn && !tvMode,
    isLive,
    isLocked,
    layoutWidth,
    onTap: () => (showControls && !isLocked ? hideControls() : revealControls()),
    onDoubleTapSeek: isLive ? undefined : direction => seekRevealed(direction * 10_000),
    onHorizontalSeek: isLive ? undefined : seekRevealed,
    onSwipeChannel: stepChannel,
    onVolumeDelta: changeVolume,
  })

  const {unlockSound, toggleMute} = useSoundUnlock(controls)
  const onMouseMove = useMouseReveal(revealControls)
  return {
    /** For the touch area over the picture. */
    handlers,
    feedback,
    toggleMute,
    /** For the view around the whole player. */
    hostProps: (isBrowser && !tvMode
      ? {onPointerUp: unlockSound, onPointerMove: onMouseMove}
      : {}) as ViewProps,
  }
}

/** Browsers allow sound only after a press. The one that unlocks it must not mute it again. */
function useSoundUnlock({
  soundBlocked,
  unlockWebAudio,
  toggleVolumeMute,
  volume,
}: PlayerSteeringOptions['controls']) {
  const unlockedAt = useRef(0)
  const unlockSound = () => {
    if (soundBlocked && volume > 0.001 && unlockWebAudio?.()) unlockedAt.current = readUptime()
  }
  const toggleMute = () => {
    unlockSound()
    if (readUptime() - unlockedAt.current > 500) toggleVolumeMute()
  }
  return {unlockSound, toggleMute}
}

/** Only a mouse moves without pressing. */
function useMouseReveal(reveal: () => void) {
  const revealedAt = useRef(0)
  return (event: {nativeEvent: {pointerType?: string; movementX?: number; movementY?: number}}) => {
    const {pointerType, movementX = 0, movementY = 0} = event.nativeEvent
    const hasMoved = Math.abs(movementX) + Math.abs(movementY) > 1
    if (pointerType !== 'mouse' || !hasMoved || readUptime() - revealedAt.current < 400) return
    revealedAt.current = readUptime()
    reveal()
  }
}

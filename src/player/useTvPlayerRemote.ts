import {useEffect, useEffectEvent} from 'react'
import {noteSteering} from '../ui/newPageGuard'
import type {TvPlayerAction} from '../ui/remoteKeys'
import {activateTvFocusedPress} from '../ui/tvFocusedPress'
import {setTvPlayerRemoteHook} from '../ui/tvKeyHooks'

export const SEEK_STEP_MS = 15_000

export type TvPlayerRemoteOptions = {
  enabled?: boolean
  isLive?: boolean
  isPlaying?: boolean
  controlsVisible?: boolean
  onPlayPause?: () => void
  onStepChannel?: (step: number) => void
  /** For callers without `onStepChannel`. */
  onNextChannel?: () => void
  onRevealControls?: () => void
  seekBy?: (millis: number) => void
  /** Answers true when it moved the focus down out of the dock. */
  onDockDown?: () => unknown
}

export function useTvPlayerRemote({enabled = false, ...options}: TvPlayerRemoteOptions): void {
  const onAction = useEffectEvent((action: TvPlayerAction) => runPlayerAction(action, options))
  useEffect(() => {
    if (!enabled) return
    setTvPlayerRemoteHook(action => onAction(action))
    return () => setTvPlayerRemoteHook(null)
  }, [enabled])
}

/** Answers whether the player used the key. */
export function runPlayerAction(
  action: TvPlayerAction,
  options: Omit<TvPlayerRemoteOptions, 'enabled'>,
): boolean {
  const {isLive = false, isPlaying = false, controlsVisible = true} = options
  const isHidden = !controlsVisible
  const reveal = () => options.onRevealControls?.()

  const toggle = (isNeeded: boolean) => {
    if (isHidden) reveal()
    if (isNeeded) options.onPlayPause?.()
    return true
  }
  const step = (by: number) => {
    if (!options.onStepChannel) return false
    reveal()
    options.onStepChannel(by)
    return true
  }
  const seekHidden = (by: number) => {
    if (!isHidden) return false
    reveal()
    if (!isLive) options.seekBy?.(by)
    return true
  }

  switch (action) {
    case 'playPause':
      return toggle(true)
    case 'play':
      return toggle(!isPlaying)
    case 'pause':
      return toggle(isPlaying)
    case 'select':
      if (activateTvFocusedPress()) return true
      reveal()
      // Nobody presses what they can't see; once it shows, the next OK may.
      if (isHidden) noteSteering()
      else options.onPlayPause?.()
      return true
    case 'next':
    case 'channelUp':
      if (options.onStepChannel || !isHidden) return step(1)
      reveal()
      options.onNextChannel?.()
      return !!options.onNextChannel
    case 'previous':
    case 'channelDown':
      return step(-1)
    case 'left':
      return seekHidden(-SEEK_STEP_MS)
    case 'right':
      return seekHidden(SEEK_STEP_MS)
    case 'down':
      if (!isHidden) return options.onDockDown?.() === true
      reveal()
      return true
    case 'up':
    case 'reveal':
      if (isHidden) reveal()
      return isHidden
    default:
      return false
  }
}

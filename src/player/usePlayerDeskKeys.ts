import {useEffect, useEffectEvent} from 'react'
import {listenToDeskKeys} from '../platform/deskKeys'
import type {WebKey} from '../platform/hardwareKeys.types'
import {mapWebKeyboardEventToPlayerAction} from '../ui/remoteKeys'
import {runPlayerAction, SEEK_STEP_MS, type TvPlayerRemoteOptions} from './useTvPlayerRemote'

const VOLUME_STEP = 0.05

type DeskKeyOptions = Omit<TvPlayerRemoteOptions, 'onDockDown'> & {
  changeVolume: (delta: number) => void
  /** The tab key finds no control while they are hidden. */
  focusControls: () => void
}

/** The player at a desk: arrows seek and change the volume, the blank plays and pauses. */
export function usePlayerDeskKeys({enabled = false, ...options}: DeskKeyOptions) {
  const onKey = useEffectEvent((key: WebKey, isOnControl: boolean) => {
    const {controlsVisible = true, isLive, seekBy, changeVolume, focusControls} = options
    const reveal = () => options.onRevealControls?.()
    if (key.key === 'Tab') {
      reveal()
      if (!controlsVisible) focusControls()
      return !controlsVisible
    }

    const action = mapWebKeyboardEventToPlayerAction(key)
    switch (action) {
      case undefined:
        return false
      case 'left':
      case 'right':
        reveal()
        if (!isLive) seekBy?.(action === 'left' ? -SEEK_STEP_MS : SEEK_STEP_MS)
        return true
      case 'up':
      case 'down':
        reveal()
        changeVolume(action === 'up' ? VOLUME_STEP : -VOLUME_STEP)
        return true
      case 'playPause':
      case 'select':
        if (!isOnControl || (key.key !== ' ' && key.key !== 'Enter')) return runPlayerAction(action, options)
        // The focused button presses itself.
        reveal()
        return false
      default:
        return runPlayerAction(action, options)
    }
  })
  useEffect(() => {
    if (enabled) return listenToDeskKeys((key, isOnControl) => onKey(key, isOnControl))
  }, [enabled])
}

import {useEffect, useEffectEvent} from 'react'
import {listenToBackButton} from '../platform/backButton'
import {listenToHardwareKeys} from '../platform/hardwareKeys'
import type {HardwareKeyEvent} from '../platform/hardwareKeys.types'
import {activateWebTvFocusedControl} from '../platform/tvFocus'
import {openAppAlerts} from './appAlert'
import {isPageNew, notePress, noteSteering} from './newPageGuard'
import {isTvBackKey, mapAndroidHwKeyEvent, mapWebKeyboardEventToPlayerAction, TV_KEY} from './remoteKeys'
import {isScreenCovered} from './screenCover'
import {endSelectPress, releaseSelectPress, startSelectPress} from './selectPress'
import {activateTvFocusedPress, readFocusedControl} from './tvFocusedPress'
import {runTvDpadHook, runTvHardwareKeyHook, runTvPlayerRemoteHook} from './tvKeyHooks'
import {runTvModalBackHandlers, type TvBackHandler} from './tvModalBack'

type TvNavigationEngineOptions = {
  /** Remote-control mode. The back button works without it too. */
  enabled: boolean
  onBack?: TvBackHandler
}

const dpadKeys: Record<string, string> = {
  up: TV_KEY.UP,
  down: TV_KEY.DOWN,
  left: TV_KEY.LEFT,
  right: TV_KEY.RIGHT,
  select: TV_KEY.ENTER,
}

export function useTvNavigationEngine({enabled, onBack}: TvNavigationEngineOptions): void {
  const goBack = useEffectEvent(() => {
    noteSteering()
    return runTvModalBackHandlers() || (typeof onBack === 'function' && onBack() !== false)
  })
  useEffect(() => listenToBackButton(() => goBack(), isTvBackKey), [])
  useEffect(() => {
    if (enabled) return listenToHardwareKeys(dispatchKey, mapWebKeyboardEventToPlayerAction)
  }, [enabled])
}

/** Held down, these would go on and off, or type a number of one digit over and over. */
const pressedOnce = /^(playPause|digit\d)$/

/** Offers the key to each taker in turn, until one uses it. */
function dispatchKey(event: HardwareKeyEvent): boolean {
  const action = mapAndroidHwKeyEvent(event)
  if (action && event.isRepeat && pressedOnce.test(action)) return true
  if (action !== 'select') {
    if (event.eventType === 'select') endSelectPress()
    else noteSteering()
    return !!action && offerKey(action, event)
  }

  // Holding OK down is still one press.
  if (event.isRepeat) return true
  startSelectPress('remote')
  if (isPageNew()) return true
  notePress(readFocusedControl())
  const isUsed = offerKey(action, event)
  if (!isUsed) releaseSelectPress()
  return isUsed
}

function offerKey(action: NonNullable<ReturnType<typeof mapAndroidHwKeyEvent>>, event: HardwareKeyEvent) {
  // What plays beneath an alert must not zap or seek, nor keep the arrows from the alert's buttons.
  const isAlertOpen = openAppAlerts.get().length > 0
  if (!isAlertOpen && runTvHardwareKeyHook(action, event)) return true
  if (!isAlertOpen && isScreenCovered()) return true
  if (action === 'select' && (activateTvFocusedPress() || activateWebTvFocusedControl())) return true
  if (isAlertOpen) return false
  if (runTvPlayerRemoteHook(action, event)) return true
  if (action in dpadKeys) runTvDpadHook(dpadKeys[action], event)
  return false
}

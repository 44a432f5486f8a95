import {useEffect} from 'react'
import {isTvDevice} from '../platform/device'
import {exitPageFullscreen, lockLandscape, lockPortrait} from '../platform/screenChrome'

/** The system turns the screen by itself when a video leaves fullscreen; ours comes after that. */
const PRIME_DELAY_MS = 250

let primeTimer: ReturnType<typeof setTimeout> | undefined
let isLandscapeLocked = false

export async function lockScreenOrientationLandscape(): Promise<void> {
  if (isTvDevice()) return
  isLandscapeLocked = true
  await lockLandscape().catch(() => {})
}

export async function releasePlayerOrientationToPortrait(): Promise<void> {
  if (isTvDevice()) return
  isLandscapeLocked = false
  await exitPageFullscreen().catch(() => {})
  if (!isLandscapeLocked) await lockPortrait().catch(() => {})
}

/** Leaves televisions alone, and a fullscreen video: coming back to the app must not turn it upright. */
export function primeScreenOrientationPortrait() {
  clearTimeout(primeTimer)
  if (!isTvDevice() && !isLandscapeLocked) void lockPortrait().catch(() => {})
}

export function schedulePrimeScreenOrientationPortrait() {
  clearTimeout(primeTimer)
  primeTimer = setTimeout(primeScreenOrientationPortrait, PRIME_DELAY_MS)
}

/** Turns the screen upright again when fullscreen ends or the caller goes away. */
export function usePlayerOrientation(isFullscreen: boolean, isEnabled = true) {
  useEffect(() => {
    if (!isEnabled || !isFullscreen || isTvDevice()) return
    return () => {
      void releasePlayerOrientationToPortrait().then(schedulePrimeScreenOrientationPortrait)
    }
  }, [isFullscreen, isEnabled])
}

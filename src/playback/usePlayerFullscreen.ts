/*
 * Keeps the fullscreen flag of the phone player and ties the screen's orientation to it. Entering
 * and leaving are handed to the mobile helpers, which receive the flag's setter and ensurePlaying;
 * the end of a stream takes a path of its own. Orientation is restored both by the functions here
 * and by the effect that follows the flag.
 */
import {useState} from 'react'
import {isTvDevice} from '../platform/device'
import {enterMobileFullscreen, exitMobileFullscreen, supportsImmersiveLandscape} from './mobileFullscreen'
import {setMobileImmersiveChrome} from './playbackSystemChrome'
import {
  lockScreenOrientationLandscape,
  releasePlayerOrientationToPortrait,
  schedulePrimeScreenOrientationPortrait,
  usePlayerOrientation,
} from './screenOrientation'

/** Televisions always show the whole picture and have nothing to switch. */
export function usePlayerFullscreen(ensurePlaying: () => void) {
  const [nativeVideoFullscreen, setNativeVideoFullscreen] = useState(false)
  usePlayerOrientation(nativeVideoFullscreen, !isTvDevice())

  // The release is awaited so that the delayed second turn is counted from its end.
  const returnToPortrait = async () => {
    await releasePlayerOrientationToPortrait()
    schedulePrimeScreenOrientationPortrait()
  }
  const syncFullscreenOrientation = async (landscape: boolean) => {
    if (isTvDevice()) return
    await (landscape ? lockScreenOrientationLandscape() : returnToPortrait())
  }
  // Returns the flag as it was at this drawing, so the caller learns whether there was a
  // fullscreen to leave.
  const exitNativeFullscreenIfActive = () => {
    if (nativeVideoFullscreen) exitMobileFullscreen({setActive: setNativeVideoFullscreen, ensurePlaying})
    return nativeVideoFullscreen
  }
  const toggleFullscreen = async () => {
    // The last condition acts as well as asks: in fullscreen it leaves and the toggle ends there.
    // It must stay last, so that the checks before it can prevent that.
    if (isTvDevice() || !supportsImmersiveLandscape() || exitNativeFullscreenIfActive()) return
    await enterMobileFullscreen({
      syncFullscreenOrientation,
      setActive: setNativeVideoFullscreen,
      ensurePlaying,
    })
  }
  /** The stream is over. */
  const endFullscreen = () => {
    if (isTvDevice()) return
    // Does without exitMobileFullscreen, which is handed ensurePlaying: a stream that is over has
    // nothing to keep playing.
    if (nativeVideoFullscreen) {
      setNativeVideoFullscreen(false)
      void setMobileImmersiveChrome(false)
    }
    // Runs whether or not the flag was set.
    void returnToPortrait()
  }
  return {
    endFullscreen,
    controls: {
      nativeVideoFullscreen,
      setNativeVideoFullscreen,
      syncFullscreenOrientation,
      exitNativeFullscreenIfActive,
      toggleFullscreen,
    },
  }
}

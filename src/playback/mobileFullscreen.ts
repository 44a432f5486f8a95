import {isBrowser, isTvDevice} from '../platform/device'
import {canPageFillScreen, enterPageFullscreen, exitPageFullscreen} from '../platform/screenChrome'

type FullscreenSteps = {
  syncFullscreenOrientation: (landscape: boolean) => Promise<void>
  setActive: (active: boolean) => void
  ensurePlaying: () => void
}

export function supportsImmersiveLandscape(): boolean {
  return isBrowser ? canPageFillScreen() : !isTvDevice()
}

/** Our own controls lie over the picture, so the video view never covers them with a fullscreen of its own. */
export const nativeFullscreenOptionsEnabled = (): boolean => false

export const useNativeVideoViewFullscreen = nativeFullscreenOptionsEnabled

export async function enterMobileFullscreen({
  syncFullscreenOrientation,
  setActive,
  ensurePlaying,
}: FullscreenSteps) {
  if (isBrowser) {
    try {
      await enterPageFullscreen(() => setActive(false))
    } catch {
      return
    }
  }
  setActive(true)
  await syncFullscreenOrientation(true)
  ensurePlaying()
}

export function exitMobileFullscreen({
  setActive,
  ensurePlaying,
}: Omit<FullscreenSteps, 'syncFullscreenOrientation'>) {
  void exitPageFullscreen()
  setActive(false)
  ensurePlaying()
}

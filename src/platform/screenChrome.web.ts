import type {ScreenChrome} from './screenChrome.types'

export const lockLandscape: ScreenChrome['lockLandscape'] = async () => {
  // Phones allow it while the page fills the screen; all others refuse.
  const orientation = screen.orientation as ScreenOrientation & {lock?: (to: string) => Promise<void>}
  await orientation?.lock?.('landscape').catch(() => {})
}

export const lockPortrait: ScreenChrome['lockPortrait'] = async () => {
  try {
    screen.orientation?.unlock()
  } catch {}
}

export const setSystemBarsHidden: ScreenChrome['setSystemBarsHidden'] = async () => {}

export const canPageFillScreen: ScreenChrome['canPageFillScreen'] = () => document.fullscreenEnabled === true

export const enterPageFullscreen: ScreenChrome['enterPageFullscreen'] = async onLeave => {
  if (!document.fullscreenElement) await document.documentElement.requestFullscreen()
  const onChange = () => {
    if (document.fullscreenElement) return
    document.removeEventListener('fullscreenchange', onChange)
    onLeave()
  }
  document.addEventListener('fullscreenchange', onChange)
}

export const exitPageFullscreen: ScreenChrome['exitPageFullscreen'] = async () => {
  if (document.fullscreenElement) await document.exitFullscreen().catch(() => {})
}

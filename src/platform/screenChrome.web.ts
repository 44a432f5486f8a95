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

/** An iPhone lets no page fill its screen, only a video, under controls of its own. */
type PhoneVideo = HTMLVideoElement & {webkitEnterFullscreen?: () => void; webkitExitFullscreen?: () => void}

function findPhoneVideo() {
  if ('requestFullscreen' in document.documentElement) return undefined
  const videos: PhoneVideo[] = [...document.querySelectorAll('video')]
  return videos.find(({clientWidth, webkitEnterFullscreen}) => clientWidth > 0 && webkitEnterFullscreen)
}

export const canPageFillScreen: ScreenChrome['canPageFillScreen'] = () =>
  document.fullscreenEnabled === true || findPhoneVideo() !== undefined

export const enterPageFullscreen: ScreenChrome['enterPageFullscreen'] = async onLeave => {
  const phoneVideo = findPhoneVideo()
  if (phoneVideo) {
    phoneVideo.webkitEnterFullscreen?.()
    return phoneVideo.addEventListener('webkitendfullscreen', onLeave, {once: true})
  }
  if (!document.fullscreenElement) await document.documentElement.requestFullscreen()
  const onChange = () => {
    if (document.fullscreenElement) return
    document.removeEventListener('fullscreenchange', onChange)
    onLeave()
  }
  document.addEventListener('fullscreenchange', onChange)
}

export const exitPageFullscreen: ScreenChrome['exitPageFullscreen'] = async () => {
  findPhoneVideo()?.webkitExitFullscreen?.()
  if (document.fullscreenElement) await document.exitFullscreen().catch(() => {})
}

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

type PhoneVideo = HTMLVideoElement & {webkitEnterFullscreen?: () => void; webkitExitFullscreen?: () => void}

/** An iPhone lets no page fill its screen, only a video, under controls of its own. A preview is never the largest. */
function findPhoneVideo(): PhoneVideo | undefined {
  if ('requestFullscreen' in document.documentElement) return undefined
  const readArea = ({clientWidth, clientHeight}: PhoneVideo) => clientWidth * clientHeight
  const videos: PhoneVideo[] = [...document.querySelectorAll('video')]
  return videos
    .filter(video => video.webkitEnterFullscreen && readArea(video) > 0)
    .sort((one, other) => readArea(other) - readArea(one))[0]
}

/** Time in which the phone pauses a video for leaving its screen. */
const LEAVING_MS = 600

function fillPhone(video: PhoneVideo, onLeave: () => void) {
  video.webkitEnterFullscreen?.()
  let pausedAt = Number.NEGATIVE_INFINITY
  const onPause = () => {
    pausedAt = performance.now()
  }
  video.addEventListener('pause', onPause)
  const onEnd = () => {
    const leftAt = performance.now()
    onLeave()
    setTimeout(() => {
      video.removeEventListener('pause', onPause)
      // Whoever has paused it before stays with that. A film that is over pauses and leaves, too.
      if (video.paused && !video.ended && pausedAt > leftAt - LEAVING_MS) video.play().catch(() => {})
    }, LEAVING_MS)
  }
  video.addEventListener('webkitendfullscreen', onEnd, {once: true})
}

export const canPageFillScreen: ScreenChrome['canPageFillScreen'] = () =>
  document.fullscreenEnabled === true || findPhoneVideo() !== undefined

export const enterPageFullscreen: ScreenChrome['enterPageFullscreen'] = async onLeave => {
  const phoneVideo = findPhoneVideo()
  if (phoneVideo) return fillPhone(phoneVideo, onLeave)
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

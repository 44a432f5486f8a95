import {useEffect} from 'react'
import {isTvDevice} from '../platform/device'
import {setSystemBarsHidden} from '../platform/screenChrome'

export async function setMobileImmersiveChrome(hidden: boolean): Promise<void> {
  if (!isTvDevice()) await setSystemBarsHidden(hidden).catch(() => {})
}

type PlaybackSystemChromeOptions = {
  nativeFullscreen?: boolean
  /** A stream plays in one of the sections that show pictures or sound. */
  nativeCinemaOpen?: boolean
  webFullscreen?: boolean
  webCinemaOpen?: boolean
}

export function usePlaybackSystemChrome({
  nativeFullscreen,
  nativeCinemaOpen,
}: PlaybackSystemChromeOptions = {}) {
  const isImmersive = Boolean(nativeFullscreen || nativeCinemaOpen)
  useEffect(() => {
    void setMobileImmersiveChrome(isImmersive)
    return () => void setMobileImmersiveChrome(false)
  }, [isImmersive])
}

/** The browser draws its own frame around a fullscreen page. */
export function setWebPlayerFullscreenChrome(_isFullscreen: boolean) {}

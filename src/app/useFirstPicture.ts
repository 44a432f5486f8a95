import {useEffect, useState} from 'react'
import {APP_VERSION_LABEL} from '../config/appVersion'
import {resolveWebFaviconHref} from '../config/packagedLogos'
import {type AppBrandSplashProps, resolveSplash} from '../home/AppBrandSplash'
import {endFirstPicture, isFirstPictureDrawn, rememberFirstPicture} from '../platform/firstPicture'
import {resolvePackagedImageUri} from '../platform/packagedImage'
import {readHexRgb} from '../theme/toColor'
import {useTvZoom} from '../ui/useTvZoom'

/** Whose splash this address shows: nothing is kept or forgotten before that is known. */
export type SplashOwner = 'company' | 'nobody' | 'awaited'

/** Takes over from what the page drew by itself, and keeps the welcome for its next start. */
export function useFirstPicture(
  welcome: AppBrandSplashProps,
  pageLogoUrl: string | null | undefined,
  owner: SplashOwner,
): {isStanding: boolean} {
  const [isStanding] = useState(isFirstPictureDrawn)
  useEffect(endFirstPicture, [])

  const zoom = useTvZoom()
  const {name, subtitle, ground, isPlain, text, accent, size, logo} = resolveSplash(welcome)
  const logoUrl = typeof logo === 'number' ? resolvePackagedImageUri(logo) : logo.uri
  const iconUrl = resolveWebFaviconHref({logoUrl: pageLogoUrl, companyKey: welcome.companyKey})
  useEffect(() => {
    if (owner === 'awaited') return
    const picture = {
      ...{name, subtitle, ground, isPlain, logoUrl, iconUrl, zoom},
      version: APP_VERSION_LABEL,
      textColor: text,
      accentRgb: readHexRgb(accent) ?? [0, 0, 0],
      textRgb: readHexRgb(text) ?? [0, 0, 0],
      logoSize: size,
    }
    rememberFirstPicture(owner === 'company' ? picture : null)
  }, [owner, name, subtitle, ground, isPlain, text, accent, size, logoUrl, iconUrl, zoom])
  return {isStanding}
}

/** A company's splash, in values that the page can check before it draws them. */
export type FirstPicture = {
  name: string
  subtitle: string
  version: string
  /** Any colour of CSS. */
  ground: string
  /** The ground doesn't fade to black. */
  isPlain: boolean
  textColor: string
  /** Red, green and blue, for what shines through. */
  accentRgb: number[]
  textRgb: number[]
  logoUrl: string
  /** Of the browser's tab, which also bears the name. */
  iconUrl: string
  logoSize: number
  zoom: number
}

/**
 * While the app's code is on its way, the page itself draws what this address showed the last time: `public/index.html`
 * reads it. Devices have no page.
 */
export type FirstPictureModule = {
  isFirstPictureDrawn: () => boolean
  /** On the page's clock; undefined when it has drawn none. */
  readFirstPictureTime: () => number | undefined
  /** The app has drawn the same underneath. */
  endFirstPicture: () => void
  /** Null when this address has no company's splash to show. */
  rememberFirstPicture: (picture: FirstPicture | null) => void
}

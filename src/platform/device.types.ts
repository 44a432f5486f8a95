export type Device = {
  isBrowser: boolean
  os: 'android' | 'ios' | 'web'
  /** Empty on devices. */
  userAgent: string
  /** A television or its box. In a browser its name says so, or the stored switch; never the window's size. */
  isTvDevice: () => boolean
  /** The switch "tovix_force_tv" of a browser: "1" shows the TV's layout and takes the keyboard as a remote. */
  isForceTvPreview: () => boolean
  clearForceTvPreview: () => void
}

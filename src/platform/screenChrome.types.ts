/** What lies around the page: which way the screen is turned, the system's bars, a browser's own frame. */
export type ScreenChrome = {
  lockLandscape: () => Promise<void>
  /** Back to how the app is held: upright on phones and tablets, freely in a browser. */
  lockPortrait: () => Promise<void>
  /** Status and navigation bar. */
  setSystemBarsHidden: (hidden: boolean) => Promise<void>
  /** Whether the page itself can fill the screen. Devices always do, so they answer false. */
  canPageFillScreen: () => boolean
  /** Only within a press. `onLeave` tells once that the page no longer fills the screen, whoever ended it. */
  enterPageFullscreen: (onLeave: () => void) => Promise<void>
  exitPageFullscreen: () => Promise<void>
}

export type AppStateModule = {
  /** Called with true when the app comes to the foreground, with false when it leaves it. */
  listenToForeground: (handler: (isForeground: boolean) => void) => () => void
  /** A page that its browser had put aside came back, by the way back or forward; devices never call. */
  listenToPageReturn: (handler: () => void) => () => void
  /** Somebody turns to the page's window again, which stood in sight beside another one; devices never call. */
  listenToWindowFocus: (handler: () => void) => () => void
  /** The network came back, by the platform's own word; devices give none and never call. */
  listenToNetworkReturn: (handler: () => void) => () => void
}

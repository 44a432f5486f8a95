export type ScrollRestListener = {
  onStart: () => void
  /** Receives where the list came to rest. */
  onRest: (offsetX: number) => void
}

/** Browsers tell neither drags nor momentum. Devices do, and nothing happens here. */
export type ListenToScrollRest = (
  scroller: {getScrollableNode: () => unknown},
  listener: ScrollRestListener,
) => () => void

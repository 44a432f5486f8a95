export type HlsSupport = {
  /**
   * Whether this video element opens HLS lists by itself. Without an element: whether the browser's own player is
   * the only one that can, since a script in its place gives control over buffers and downloads.
   */
  elementPlaysHls: (video?: unknown) => boolean
  /** The browser lets a script feed the element, which HLS and MPEG-TS players need. */
  scriptFeedsVideo: () => boolean
}

export type HlsSupport = {
  /** The browser's own player opens HLS lists in this element, or in any when none is given. */
  elementPlaysHls: (video?: unknown) => boolean
  /** The browser lets a script feed the element, which HLS and MPEG-TS players need. */
  scriptFeedsVideo: () => boolean
}

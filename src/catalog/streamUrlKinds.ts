import type {ContentKind} from '../theme/catalogTypes'

const ANY_KIND = /\/(?:series|movie|radio|live)\/|type=(?:series|movie|radio|live)/i
const SERIES = /\/series\/|type=series/i
const MOVIE = /\/movie\/|type=movie/i
const RADIO = /\/radio\/|type=radio/i

/** The kind that a URL itself names; of several the first one asked for here. */
export function readKindOfUrl(url: string): ContentKind | undefined {
  // Most URLs of live channels name none, and this runs for every entry of a list.
  if (!ANY_KIND.test(url)) return undefined
  if (SERIES.test(url)) return 'series'
  if (MOVIE.test(url)) return 'movie'
  return RADIO.test(url) ? 'radio' : 'live'
}

const VIDEO_FILE = /\.(?:mp4|mkv|avi|mov|wmv|m4v)(?:[?#]|$)/i
const LIVE_FILE = /\.(?:m3u8|ts)(?:[?#]|$)/i
const THREE_SEGMENTS_TO_A_NUMBER =
  /^(?:https?:\/\/)?(?!https?:)[^/?#]+\/+[^/?#]+\/+[^/?#]+\/+\d+(?:\.[a-z\d]+)?\/*(?:[?#]|$)/i

export function isVideoFileUrl(url: string): boolean {
  return VIDEO_FILE.test(url)
}

/** True for what looks like a channel: a live folder, HLS, MPEG-TS and the short Xtream form. */
export function looksLikeLinearStreamUrl(url: string | null | undefined): boolean {
  if (!url) return false
  const kind = readKindOfUrl(url)
  if ((kind && kind !== 'live') || isVideoFileUrl(url)) return false
  return kind === 'live' || LIVE_FILE.test(url) || THREE_SEGMENTS_TO_A_NUMBER.test(url)
}

import type {ContentKind} from '../theme/catalogTypes'
import {splitHttpUrl} from './plainUrl'
import {isDirectPlayableStreamUrl} from './streamUrls'

/** What the text of a URL tells of its stream. */
export type StreamUrlTraits = {
  /** The kind that the URL itself names. */
  kind: ContentKind | undefined
  isVideoFile: boolean
  /** Looks like a channel: a live folder, HLS, MPEG-TS or the short Xtream form. */
  isLinear: boolean
  /** The server's root when the URL is a single stream that can be played as it is, else empty. */
  directRoot: string
}

const VIDEO_FILE = /\.(?:mp4|mkv|avi|mov|wmv|m4v)(?:[?#]|$)/
const LIVE_FILE = /\.(?:m3u8|ts)(?:[?#]|$)/
const THREE_SEGMENTS_TO_A_NUMBER =
  /^(?:https?:\/\/)?[^/?#]+\/+[^/?#]+\/+[^/?#]+\/+\d+(?:\.[a-z0-9]+)?\/*(?:[?#]|$)/

export const readStreamUrlTraits = rememberByFolder((url: string): StreamUrlTraits => {
  const lowerUrl = url.toLowerCase()
  const kind = readKindOfUrl(lowerUrl)
  const isVideoFile = VIDEO_FILE.test(lowerUrl)
  const isLinear =
    (!kind || kind === 'live') &&
    !isVideoFile &&
    (kind === 'live' || LIVE_FILE.test(lowerUrl) || THREE_SEGMENTS_TO_A_NUMBER.test(lowerUrl))
  const directRoot = isDirectPlayableStreamUrl(url) ? `${splitHttpUrl(url)?.origin}/` : ''
  return {kind, isVideoFile, isLinear, directRoot}
})

/** When a URL names several kinds, the first one here counts. */
function readKindOfUrl(lowerUrl: string): ContentKind | undefined {
  if (lowerUrl.includes('/series/') || lowerUrl.includes('type=series')) return 'series'
  if (lowerUrl.includes('/movie/') || lowerUrl.includes('type=movie')) return 'movie'
  if (lowerUrl.includes('/radio/') || lowerUrl.includes('type=radio')) return 'radio'
  if (lowerUrl.includes('/live/') || lowerUrl.includes('type=live')) return 'live'
  return undefined
}

const FOLDERS_REMEMBERED = 500

/**
 * A provider's URLs differ by nothing but the number of the stream: ".../movie/user/password/55.mkv". What doesn't
 * depend on that number is read once for a folder and a file ending. And each entry's URL is asked about twice.
 */
function rememberByFolder<Answer>(read: (url: string) => Answer): (url: string) => Answer {
  let answersByFolder = new Map<string, Map<string, Answer>>()
  let lastUrl = ''
  let lastAnswer = read('')

  const readByFolder = (url: string): Answer => {
    const numberEnd = findFileEnding(url)
    let numberStart = numberEnd
    while (isDigit(url.charCodeAt(numberStart - 1))) numberStart--
    if (numberStart === numberEnd || url.charCodeAt(numberStart - 1) !== SLASH) return read(url)

    const folder = url.slice(0, numberStart)
    let answersByEnding = answersByFolder.get(folder)
    if (!answersByEnding) {
      if (answersByFolder.size >= FOLDERS_REMEMBERED) answersByFolder = new Map()
      answersByEnding = new Map()
      answersByFolder.set(folder, answersByEnding)
    }
    const ending = url.slice(numberEnd)
    let answer = answersByEnding.get(ending)
    if (answer === undefined) {
      answer = read(url)
      answersByEnding.set(ending, answer)
    }
    return answer
  }

  return url => {
    if (url !== lastUrl) {
      lastAnswer = readByFolder(url)
      lastUrl = url
    }
    return lastAnswer
  }
}

const DOT = 46
const SLASH = 47
const isDigit = (code: number) => code >= 48 && code <= 57

/** Where ".ts", ".mkv" or ".m3u8" begins; the URL's end when it has none. */
function findFileEnding(url: string): number {
  for (let position = url.length - 3; position >= url.length - 5; position--) {
    if (url.charCodeAt(position) === DOT) return position
  }
  return url.length
}

import {readFileSync} from 'node:fs'
import type {ServerResponse} from 'node:http'
import {join} from 'node:path'
import {fileReply, notFound, type Reply} from '../reply'
import {laterInTime} from './laterInTime'

export type LiveClip = 'tv' | 'radio'

const segmentCount = 15
const segmentSec = 4
const windowSize = 5
export const filmDurationSec = 600

const files = new Map<string, Buffer>()

function readClip(name: string): Buffer {
  const known = files.get(name)
  if (known) return known
  const bytes = readFileSync(join(__dirname, '../clips', name))
  files.set(name, bytes)
  return bytes
}

const segmentName = (clip: LiveClip, number: number) =>
  `${clip}${String(number % segmentCount).padStart(2, '0')}`

function segmentDurations(clip: LiveClip): string[] {
  return Array.from(
    readClip(`${clip}.m3u8`)
      .toString()
      .matchAll(/#EXTINF:([\d.]+)/g),
    match => match[1],
  )
}

/** The live window at a moment. It starts over after the last segment, as one stream that never ends. */
export function livePlaylist(clip: LiveClip, nowMs: number): string {
  const last = Math.floor(nowMs / 1000 / segmentSec)
  const first = last - windowSize + 1
  const durations = segmentDurations(clip)
  const lines = [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    '#EXT-X-TARGETDURATION:4',
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${Math.ceil(first / segmentCount)}`,
  ]
  for (let number = first; number <= last; number++) {
    if (number % segmentCount === 0) lines.push('#EXT-X-DISCONTINUITY')
    lines.push(`#EXTINF:${durations[number % segmentCount]},`, `/clips/${segmentName(clip, number)}.ts`)
  }
  return `${lines.join('\n')}\n`
}

export function liveReply(clip: LiveClip, nowMs = Date.now()): Reply {
  return {type: 'application/vnd.apple.mpegurl', body: livePlaylist(clip, nowMs)}
}

export function segmentReply(name: string): Reply {
  if (!/^(tv|radio)(0\d|1[0-4])$/.test(name)) return notFound()
  return {type: 'video/mp2t', headers: {'Cache-Control': 'max-age=3600'}, body: readClip(`${name}.mpegts`)}
}

/** The segments from a moment on, with clocks that never go back: a player freezes where they do. */
export function* endlessSegments(nowMs: number): Generator<Buffer> {
  const first = Math.floor(nowMs / 1000 / segmentSec) % segmentCount
  for (let number = first; ; number++) {
    const clip = readClip(`${segmentName('tv', number)}.mpegts`)
    yield laterInTime(clip, Math.floor(number / segmentCount) * segmentCount * segmentSec)
  }
}

export function endlessReply(): Reply {
  return {type: 'video/mp2t', stream: sendEndlessly}
}

function sendEndlessly(response: ServerResponse) {
  const segments = endlessSegments(Date.now())
  const sendNext = () => response.write(segments.next().value)
  sendNext()
  sendNext()
  const timer = setInterval(() => {
    // A paused player stops reading: nothing piles up for it.
    if (!response.writableNeedDrain) sendNext()
  }, segmentSec * 1000)
  response.on('close', () => clearInterval(timer))
}

export function filmReply(type: 'mp4' | 'mkv', range?: string): Reply {
  const mime = type === 'mp4' ? 'video/mp4' : 'video/x-matroska'
  return fileReply(readClip(`film.${type}`), mime, range)
}

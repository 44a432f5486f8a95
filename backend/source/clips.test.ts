/** @jest-environment node */
import {endlessSegments, livePlaylist} from './clips'

const loopSec = 60

/** First decoding clock of the video in a clip, in seconds. */
function videoClock(clip: Buffer) {
  for (let packet = 0; packet < clip.length; packet += 188) {
    const startsVideo = clip[packet + 1] & 0x40 && (clip.readUInt16BE(packet + 1) & 0x1fff) === 0x100
    if (!startsVideo) continue
    const at = packet + 4 + (clip[packet + 3] & 0x20 ? 1 + clip[packet + 4] : 0) + 9
    const high = ((clip[at] >> 1) & 7) * 2 ** 30
    return (high + (clip.readUInt16BE(at + 1) >> 1) * 2 ** 15 + (clip.readUInt16BE(at + 3) >> 1)) / 90_000
  }
  throw new Error('no video')
}

test('the endless stream moves on by 4 seconds a segment, also where the clip starts over', () => {
  const segments = endlessSegments(loopSec * 1000 - 12_000)
  const clocks = Array.from({length: 34}, () => videoClock(segments.next().value!))
  const steps = clocks.slice(1).map((clock, index) => Math.round((clock - clocks[index]) * 10) / 10)
  expect(new Set(steps)).toEqual(new Set([4]))
})

function readPlaylist(nowMs: number) {
  const text = livePlaylist('tv', nowMs)
  const numberOf = (tag: string) => Number(new RegExp(`#EXT-X-${tag}:(\\d+)`).exec(text)?.[1])
  const segments = Array.from(text.matchAll(/(#EXT-X-DISCONTINUITY\n)?#EXTINF:.*\n(.*)/g))
  return {
    first: numberOf('MEDIA-SEQUENCE'),
    joins: numberOf('DISCONTINUITY-SEQUENCE'),
    segments: segments.map(([, join, uri]) => ({join: Boolean(join), uri})),
  }
}

test('the live window moves on by one segment and counts each join that leaves it', () => {
  for (let second = 0; second < 2 * loopSec; second += 4) {
    const now = readPlaylist(1e12 + second * 1000)
    const next = readPlaylist(1e12 + (second + 4) * 1000)
    expect(next.first).toBe(now.first + 1)
    expect(next.segments.slice(0, -1)).toEqual(now.segments.slice(1))
    expect(next.joins - now.joins).toBe(now.segments[0].join ? 1 : 0)
  }
})

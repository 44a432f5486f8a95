/*
 * Measures in the browser how long the project's decoder and the platform's take for the same
 * bytes. The list is made once, and each call of `measureDecoding` feeds it to both in pieces.
 */
import {PlaylistDecoder} from '../src/catalog/PlaylistDecoder'
import {makePlaylist} from './makePlaylist'

declare global {
  interface Window {
    /** How long each needs for the same list, and the longest time without a turn for the remote's keys. */
    measureDecoding: () => {own: number; platform: number; longest: number}
  }
}

const PIECE_LENGTH = 64 * 1024
/**
 * One byte a letter works only while the list keeps to letters below 256: a higher code would lose
 * its upper bits here.
 */
const bytes = Uint8Array.from(makePlaylist(60_000), letter => letter.charCodeAt(0))

window.measureDecoding = () => {
  // A decoder that streams keeps state between pieces, so each round starts with new ones.
  const decoders = {own: new PlaylistDecoder(), platform: new TextDecoder('windows-1252')}
  const times = {own: 0, platform: 0, longest: 0}
  for (let start = 0; start < bytes.length; start += PIECE_LENGTH) {
    const piece = bytes.subarray(start, start + PIECE_LENGTH)
    for (const name of ['own', 'platform'] as const) {
      const begun = performance.now()
      decoders[name].decode(piece, {stream: true})
      const ms = performance.now() - begun
      times[name] += ms
      if (name === 'own') times.longest = Math.max(times.longest, ms)
    }
  }
  return times
}

import {readLatin1} from './readLatin1'
import type {Utf8DecoderClass} from './Utf8Decoder.types'

/**
 * A device's `TextDecoder` runs in script, byte by byte: a large catalog keeps a television busy for many seconds. The
 * functions used here are the engine's own, and several times as fast.
 */
export const Utf8Decoder: Utf8DecoderClass = class {
  #rest: Uint8Array = new Uint8Array()
  #hasBegun = false
  #isFatal: boolean

  constructor(_label = 'utf-8', {fatal = false} = {}) {
    this.#isFatal = fatal
  }

  decode(bytes: Uint8Array = new Uint8Array(), {stream = false} = {}) {
    const all = this.#rest.length > 0 ? joinBytes(this.#rest, bytes) : bytes
    const end = stream ? findLastWholeLetter(all) : all.length
    this.#rest = all.slice(end)
    const text = decodeWhole(all.subarray(0, end), this.#isFatal)
    if (this.#hasBegun || text === '') return text
    this.#hasBegun = true
    return text.startsWith('\ufeff') ? text.slice(1) : text
  }
}

function decodeWhole(bytes: Uint8Array, isFatal: boolean) {
  try {
    return decodeURIComponent(escape(readLatin1(bytes)))
  } catch (error) {
    if (isFatal) throw error
    return new TextDecoder('utf-8', {ignoreBOM: true}).decode(bytes)
  }
}

/** The end of what is complete: the last letter's further bytes may be still to come. */
function findLastWholeLetter(bytes: Uint8Array) {
  for (let back = 1; back <= Math.min(3, bytes.length); back++) {
    const byte = bytes[bytes.length - back]
    if (byte < 0x80) break
    if (byte < 0xc0) continue
    const length = byte < 0xe0 ? 2 : byte < 0xf0 ? 3 : 4
    return length > back ? bytes.length - back : bytes.length
  }
  return bytes.length
}

function joinBytes(first: Uint8Array, second: Uint8Array) {
  const joined = new Uint8Array(first.length + second.length)
  joined.set(first)
  joined.set(second, first.length)
  return joined
}

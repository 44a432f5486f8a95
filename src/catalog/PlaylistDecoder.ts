import {Utf8Decoder} from '../platform/Utf8Decoder'

const LINE_END = 10
/** What Windows-1252 has from 0x80 on. After these a byte is its letter's own number. */
const ODD_LETTERS = '€\x81‚ƒ„…†‡ˆ‰Š‹Œ\x8dŽ\x8f\x90‘’“”•–—˜™š›œ\x9džŸ'

/** Lists are put together by hand, on any machine: a line that isn't UTF-8 is read as Windows-1252. */
export class PlaylistDecoder {
  #utf8 = new Utf8Decoder('utf-8', {fatal: true})
  /** The beginning of a line whose end is still to come. */
  #rest: Uint8Array[] = []

  decode(bytes: Uint8Array = new Uint8Array(), {stream = false} = {}) {
    const end = stream ? bytes.lastIndexOf(LINE_END) + 1 : bytes.length
    if (stream && end === 0) {
      this.#rest.push(bytes)
      return ''
    }
    const lines = joinBytes([...this.#rest, bytes.subarray(0, end)])
    this.#rest = [bytes.subarray(end)]
    return this.#readUtf8(lines) ?? this.#readLines(lines)
  }

  #readUtf8(bytes: Uint8Array) {
    try {
      return this.#utf8.decode(bytes)
    } catch {
      return undefined
    }
  }

  #readLines(bytes: Uint8Array) {
    let text = ''
    for (let start = 0; start < bytes.length; ) {
      const end = bytes.indexOf(LINE_END, start) + 1 || bytes.length
      const line = bytes.subarray(start, end)
      text += this.#readUtf8(line) ?? readWindows1252(line)
      start = end
    }
    return text
  }
}

function readWindows1252(bytes: Uint8Array) {
  let text = ''
  for (const byte of bytes) text += ODD_LETTERS[byte - 0x80] ?? String.fromCharCode(byte)
  return text
}

function joinBytes(parts: Uint8Array[]) {
  const joined = new Uint8Array(parts.reduce((length, part) => length + part.length, 0))
  let end = 0
  for (const part of parts) {
    joined.set(part, end)
    end += part.length
  }
  return joined
}

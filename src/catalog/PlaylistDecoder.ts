import {readLatin1} from '../platform/readLatin1'
import {Utf8Decoder} from '../platform/Utf8Decoder'

const LINE_END = 10
/** What Windows-1252 has from 0x80 on. After these a byte is its letter's own number. */
const ODD_LETTERS = '€\x81‚ƒ„…†‡ˆ‰Š‹Œ\x8dŽ\x8f\x90‘’“”•–—˜™š›œ\x9džŸ'

/**
 * Lists are put together by hand, on any machine: a line is read as Windows-1252 if as UTF-8 it would lose more letters
 * than it keeps. One that was cut short in the middle of a letter loses that letter alone.
 */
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
    try {
      return this.#utf8.decode(lines)
    } catch {
      // Asking the decoder line by line would take a television several seconds.
      return readLatin1(lines).replace(BYTE_ORDER_MARK, '').split('\n').map(readLine).join('\n')
    }
  }
}

// From here on a text has each byte as one letter.

const BYTE_ORDER_MARK = /^\xef\xbb\xbf/
const BEYOND_ASCII = /[\x80-\xff]+/g
/** What belongs together in UTF-8; of a broken letter, what there is of it. */
const UTF8_LETTER =
  /[\xc2-\xdf][\x80-\xbf]?|(?:\xe0[\xa0-\xbf]|\xed[\x80-\x9f]|[\xe1-\xec\xee\xef][\x80-\xbf])[\x80-\xbf]?|(?:\xf0[\x90-\xbf]|[\xf1-\xf3][\x80-\xbf]|\xf4[\x80-\x8f])[\x80-\xbf]{0,2}|[\x80-\xff]/g
/** "�" */
const UNREADABLE = '\xef\xbf\xbd'

const isWhole = (letter: string) => letter.length === (letter < '\xe0' ? 2 : letter < '\xf0' ? 3 : 4)

function readLine(line: string) {
  // The simple search goes first: most of a line is ASCII.
  const letters = line.match(BEYOND_ASCII)?.join(' ').match(UTF8_LETTER)
  if (!letters) return line
  const wholeCount = letters.filter(isWhole).length
  if (letters.length - wholeCount > wholeCount) return line.replace(/[\x80-\x9f]/g, readOddLetter)
  const readable = line.replace(UTF8_LETTER, letter => (isWhole(letter) ? letter : UNREADABLE))
  return decodeURIComponent(escape(readable))
}

const readOddLetter = (letter: string) => ODD_LETTERS[letter.charCodeAt(0) - 0x80]

function joinBytes(parts: Uint8Array[]) {
  const joined = new Uint8Array(parts.reduce((length, part) => length + part.length, 0))
  let end = 0
  for (const part of parts) {
    joined.set(part, end)
    end += part.length
  }
  return joined
}

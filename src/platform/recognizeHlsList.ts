const FIRST_WORD = '#EXTM3U'

/**
 * Many addresses don't tell that they lead to an HLS list. Takes an answer's parts in their order and says whether it
 * is one. A byte order mark or empty lines may come first.
 */
export function recognizeHlsList(): (part: Uint8Array) => boolean {
  const decoder = new TextDecoder()
  let begin = ''
  return part => {
    if (begin.length < FIRST_WORD.length) begin = (begin + decoder.decode(part, {stream: true})).trimStart()
    return begin.startsWith(FIRST_WORD)
  }
}

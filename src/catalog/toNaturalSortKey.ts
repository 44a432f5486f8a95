import {foldText} from '../config/foldText'

/** Stands before a number of so many digits: below every letter, and the longer number is the larger one. */
const NUMBER_MARKS = Array.from({length: 20}, (_, digits) => `\u0001${String.fromCharCode(32 + digits)}`)

/**
 * A text whose plain order is the natural one of the name: numbers by their value and before all else, without
 * accents or case. Thousands of names are compared hundreds of thousands of times: engines do that fastest on texts.
 */
export function toNaturalSortKey(name: string): string {
  const folded = foldText(name.trim())
  let key = ''
  let copiedTo = 0
  for (let start = 0; start < folded.length; start++) {
    if (!isDigit(folded.charCodeAt(start))) continue
    let end = start + 1
    while (isDigit(folded.charCodeAt(end))) end++
    let valueStart = start
    while (valueStart < end && folded.charCodeAt(valueStart) === ZERO) valueStart++
    const mark = NUMBER_MARKS[Math.min(end - valueStart, NUMBER_MARKS.length - 1)]
    key += folded.slice(copiedTo, start) + mark + folded.slice(valueStart, end)
    copiedTo = end
    start = end
  }
  return key + folded.slice(copiedTo)
}

const ZERO = 48
const isDigit = (code: number) => code >= ZERO && code <= 57

import {cleanTitle, cutTitle, LAST_SEPARATOR, QUALITY_TAG} from './cleanTitle'
import {CROSSED_MARK, EPISODE_MARK, SEASON_MARK, SPELLED_MARK} from './episodeMarks'

/** What every one of them holds; most titles have none. */
const MAYBE_MARK = /\b(?:[ste]\d|\d{1,2}x\d|temp|season|cap|ep)/i
const MARKS = [SPELLED_MARK, CROSSED_MARK, SEASON_MARK, EPISODE_MARK]
const OPEN_BRACKET = /\s*[([{][^)\]}]*$/
const ANY_BRACKET = /[\])]/
const IN_BRACKETS = /\[[^\]]*\]|\(\s*\)/g
const DIGIT_AT_END = /\d$/
const LAST_NUMBER = /\s*[-|:·–—]\s*\d{1,3}\s*$/

/** The title that an episode shares with the others of its series; never empty. */
export function extractSeriesBaseTitle(name: string | null | undefined): string {
  const trimmed = cutTitle(name)
  if (!trimmed) return 'Serie'
  const unmarked = MAYBE_MARK.test(trimmed) ? listMarks(trimmed).reduce(cutMark, trimmed) : trimmed
  const title = dropTags(unmarked)
  // "Río Negro - 07", but not "9-1-1 S01E07".
  const isNumbered = unmarked === trimmed && DIGIT_AT_END.test(title)
  return (isNumbered ? title.replace(LAST_NUMBER, '').trim() : title) || trimmed
}

/** A series' episodes stand together in a list, and devices need long for these patterns: the last answer is kept. */
let lastTagged = ''
let lastTitle = ''

function dropTags(tagged: string): string {
  if (tagged === lastTagged) return lastTitle
  lastTagged = tagged
  lastTitle = (ANY_BRACKET.test(tagged) ? tagged.replace(IN_BRACKETS, ' ') : tagged)
    .replace(QUALITY_TAG, ' ')
    .replace(/\s{2,}/g, ' ')
    .replace(LAST_SEPARATOR, '')
    .trim()
  return lastTitle
}

function listMarks(name: string) {
  const crossed = name.match(CROSSED_MARK)
  const spelled = crossed && name.match(SPELLED_MARK)
  // "Apartamento 9x12 S01E03": such numbers are a part of the title, unless they tell the episode once more.
  const isOfTitle = spelled && Number(spelled[2]) !== Number(crossed[2])
  return isOfTitle ? MARKS.filter(mark => mark !== CROSSED_MARK) : MARKS
}

let lastFound: string | undefined

function isTitle(text: string): boolean {
  if (text !== lastFound && !cleanTitle(text)) return false
  lastFound = text
  return true
}

/** What stands before the mark, or what else there is if nothing does. */
function cutMark(name: string, mark: RegExp) {
  const at = name.search(mark)
  if (at < 0) return name
  const before = name.slice(0, at).replace(OPEN_BRACKET, '')
  if (isTitle(before)) return before
  const others = name.replace(mark, ' ')
  return isTitle(others) ? others : name
}

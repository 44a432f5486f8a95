import {LAST_SEPARATOR, QUALITY_TAG} from './cleanTitle'

/** Taken out in this order: a later one would else leave half of an earlier one standing. */
const EPISODE_MARKS = [
  /\bS\d{1,2}[\s.E_-]*E\d{1,3}\b/gi,
  /\bT\d{1,2}[\s.E_-]*EP?\d{1,3}\b/gi,
  /\b\d{1,2}x\d{1,3}\b/gi,
  /\b(?:TEMPORADA|SEASON|TEMP\.?)\s*\d{1,2}\b/gi,
  /\b(?:CAP[IÍ]TULO|CAP\.?|EP|EPISODIO)\s*\d{1,3}\b/gi,
  /\bE\d{1,3}\b/gi,
]
/** What every one of them holds; most titles are through after the first. */
const MAYBE_MARK = /\b(?:[ste]\d|\d{1,2}x\d|temp|season|cap|ep)/i
const IN_BRACKETS = /\[[^\]]*\]/g
const DIGIT_AT_END = /\d$/
const LAST_NUMBER = /\s*[-|:·–—]\s*\d{1,3}\s*$/

/** The title that an episode shares with the others of its series; never empty. */
export function extractSeriesBaseTitle(name: string | null | undefined): string {
  const trimmed = name?.trim() ?? ''
  if (!trimmed) return 'Serie'
  let title = trimmed
  for (const mark of EPISODE_MARKS) {
    if (!MAYBE_MARK.test(title)) break
    title = title.replace(mark, ' ')
  }
  if (title.includes(']')) title = title.replace(IN_BRACKETS, ' ')
  title = title
    .replace(QUALITY_TAG, ' ')
    .replace(/\s{2,}/g, ' ')
    .replace(LAST_SEPARATOR, '')
    .trim()
  if (DIGIT_AT_END.test(title)) title = title.replace(LAST_NUMBER, '').trim()
  return title || trimmed
}

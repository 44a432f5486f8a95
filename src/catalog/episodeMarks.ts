const EPISODE_WORD = '(?:EP|EPISOD(?:E|IO)|CAP|CAP[IÍ]TULO)[\\s.]*'

/** "S01E02", "S01 EP02", "T1 Cap. 2" */
export const SPELLED_MARK = new RegExp(
  `\\b[ST](\\d{1,2})[\\s.:|E_–-]*(?:E|${EPISODE_WORD})(\\d{1,3})\\b`,
  'i',
)
/** "1x02" */
export const CROSSED_MARK = /\b(\d{1,2})x(\d{1,3})\b/i
export const SEASON_MARK = /\b(?:TEMPORADA|SEASON|TEMP\.?)\s*(\d{1,2})\b/i
export const EPISODE_MARK = new RegExp(`\\b(?:E|${EPISODE_WORD})(\\d{1,3})\\b`, 'i')
/** Of an episode's name also "E 2", which in a title may be "and 2". */
export const LOOSE_EPISODE_MARK = new RegExp(`\\b(?:E\\s*|${EPISODE_WORD})(\\d{1,3})\\b`, 'i')

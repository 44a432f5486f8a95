const LANGUAGE_TAG = /^(?:ES|LAT|ESP|USA|UK|MX|AR|VOSE|VOS|MULTI)\s*[:|\-–—]\s*/i
const YEAR_IN_BRACKETS = /\(\d{4}\)/g
const IN_SQUARE_BRACKETS = /\[[^\]]+\]/g
export const QUALITY_TAG = /\b(?:4K|UHD|FHD|HDR?|H\.?265|HEVC|ATMOS|DV)\b/gi
export const LAST_SEPARATOR = /\s*[-|:·–—]\s*$/

export const LONGEST_TITLE = 500

/** A broken list's name of a million brackets would hold the page up for minutes. */
export const cutTitle = (name: string | null | undefined) => (name ?? '').trim().slice(0, LONGEST_TITLE)

/** What a search finds a title by; empty when the name was nothing but tags. */
export function cleanTitle(name: string | null | undefined): string {
  return cutTitle(name)
    .replace(LANGUAGE_TAG, '')
    .replace(YEAR_IN_BRACKETS, '')
    .replace(IN_SQUARE_BRACKETS, '')
    .replace(QUALITY_TAG, ' ')
    .replace(LAST_SEPARATOR, '')
    .replace(/\s{2,}/g, ' ')
    .trim()
}

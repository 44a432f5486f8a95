import {asText} from './readValue'

const INLINE_IMAGE_LIMIT = 512_000
const URL_LIMIT = 2000

export function isInlineImage(value: unknown): boolean {
  return /^data:image\//i.test(asText(value).trim())
}

/** Editors ask this before they take an image: one that is too long is dropped by every reader and writer. */
export function isInlineImageTooLong(value: unknown, limit = INLINE_IMAGE_LIMIT): boolean {
  return isInlineImage(value) && asText(value).trim().length > limit
}

/** The rule for every image address of a theme. Half an inline image is a broken one, so it is never cut. */
export function pickLogoUrl(value: unknown): string {
  return pickImageUrl(value, INLINE_IMAGE_LIMIT, URL_LIMIT)
}

export function pickImageUrl(value: unknown, inlineLimit: number, urlLimit: number): string {
  if (isInlineImageTooLong(value, inlineLimit)) return ''
  const url = asText(value).trim()
  return isInlineImage(url) ? url : url.slice(0, urlLimit)
}

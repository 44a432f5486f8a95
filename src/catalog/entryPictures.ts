import type {CatalogChannel} from '../theme/catalogTypes'

/** Everything that providers, the backend and the panel call an entry's picture, the best first. */
export const PICTURE_FIELDS = [
  'coverUrl',
  'poster',
  'cover',
  'image',
  'imageUrl',
  'thumbnail',
  'thumb',
  'logo',
  'logoUrl',
  'tvgLogo',
  'icon',
]

export function asHttpImageUrl(url: unknown): string {
  const text = typeof url === 'string' ? url.trim() : ''
  return /^https?:\/\//i.test(text) ? text : ''
}

/** The first picture field that holds any http(s) URL, an image or not. */
export function pickFirstHttpUrl(
  entry: CatalogChannel | object,
  fields: readonly string[] = PICTURE_FIELDS,
): string {
  for (const field of fields) {
    const url = asHttpImageUrl((entry as Record<string, unknown>)[field])
    if (url) return url
  }
  return ''
}

/** Some image services write a picture's width into its path: 420 is enough for a card. */
export function resizeCatalogImage(url: string, width = 420): string {
  return url.replace(/\/\d{2,4}px-/i, `/${width}px-`)
}

import {API_BASE} from '../config/appEnvironment'
import type {CatalogChannel} from '../theme/catalogTypes'
import {proxyCatalogImageUrl} from './catalogImageUrls'
import {PICTURE_FIELDS, pickFirstHttpUrl} from './entryPictures'

/** A channel's logo comes before its cover. */
export const LOGO_FIRST = [
  'tvgLogo',
  'logoUrl',
  'logo',
  'icon',
  'image',
  'imageUrl',
  'coverUrl',
  'thumbnail',
  'thumb',
]
/** A film's or a series' cover comes before its logo. */
export const COVER_FIRST = PICTURE_FIELDS

/** The picture of the first source that has one, as the page can load it; empty when none has. */
export function pickCoverUrl(
  fields: readonly string[],
  apiBase = '',
  ...sources: (CatalogChannel | null | undefined)[]
): string {
  for (const source of sources) {
    const url = source && pickFirstHttpUrl(source, fields)
    if (url) return toLoadableImage(url, apiBase)
  }
  return ''
}

export function toLoadableImage(url: string, apiBase = ''): string {
  return proxyCatalogImageUrl(url, apiBase.trim() || API_BASE) || url
}

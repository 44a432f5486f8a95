import {proxyCatalogImageUrl} from '../catalog/catalogImageUrls'
import {pickFirstHttpUrl} from '../catalog/entryPictures'
import {API_BASE} from '../config/appEnvironment'
import type {CatalogChannel} from '../theme/catalogTypes'

/** A channel's logo comes before its cover. */
const coverFields = [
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

/** The first source that has a picture gives it; empty when none has. */
export function pickCoverUrl(apiBase = '', ...sources: (CatalogChannel | null | undefined)[]): string {
  for (const source of sources) {
    const url = source && pickFirstHttpUrl(source, coverFields)
    if (url) return proxyCatalogImageUrl(url, apiBase.trim() || API_BASE) || url
  }
  return ''
}

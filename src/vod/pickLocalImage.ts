import {pickFirstHttpUrl, resizeCatalogImage} from '../catalog/entryPictures'
import {toLoadableImage} from '../catalog/pickCoverUrl'
import {splitHttpUrl} from '../catalog/plainUrl'
import {readBuildSetting} from '../config/buildSettings'
import type {CatalogChannel} from '../theme/catalogTypes'

/** The image host that draws its thumbnails in any width asked for. */
const THUMBNAIL_HOST = readBuildSetting('TOVIX_THUMBNAIL_HOST').toLowerCase()

const PAGE_WIDTH = 1200

/** The catalog's own picture, as large as the details page draws it; empty when there is none. */
export function pickLocalImage(entry: CatalogChannel): string {
  const url = pickFirstHttpUrl(entry)
  if (!url) return ''
  const host = splitHttpUrl(url)?.origin.replace(/^https?:\/\//, '')
  const isResizable = THUMBNAIL_HOST !== '' && host === THUMBNAIL_HOST
  return toLoadableImage(isResizable ? resizeCatalogImage(url, PAGE_WIDTH) : url)
}

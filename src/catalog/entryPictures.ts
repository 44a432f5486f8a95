import {readBuildSetting} from '../config/buildSettings'
import type {CatalogChannel} from '../theme/catalogTypes'
import {type HttpUrlParts, splitHttpUrl} from './plainUrl'

/** The movie-metadata service's image server. */
const METADATA_IMAGE_HOST = readHost(splitHttpUrl(readBuildSetting('TMDB_IMAGE_BASE')))

const SIZE_FOLDER = /\/t\/p\/w\d+(?:_and_h\d+)?_bestv2\/?(?=$|[?#])/i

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

/** Pictures written into a list are never drawn, and a device takes seconds to read their megabytes as addresses. */
export const leaveOutInlinePicture = (logo: string | null) => (/^data:/i.test(logo ?? '') ? null : logo)

/** The metadata service's pictures need no file extension. */
export function isMetadataPicture(parts: HttpUrlParts): boolean {
  return (
    METADATA_IMAGE_HOST !== '' &&
    readHost(parts).endsWith(METADATA_IMAGE_HOST) &&
    parts.path.includes('/t/p/')
  )
}

/** Providers name the folder of a size where the metadata service has no picture. */
export function isPictureFolder(url: string): boolean {
  const parts = SIZE_FOLDER.test(url) && splitHttpUrl(url)
  return parts ? isMetadataPicture(parts) : false
}

function readHost(parts: HttpUrlParts | null): string {
  return parts?.origin.replace(/^https?:\/\/|:\d+$/g, '') ?? ''
}

/** The first picture field that holds an http(s) URL, of an image file or not. */
export function pickFirstHttpUrl(
  entry: CatalogChannel | object,
  fields: readonly string[] = PICTURE_FIELDS,
): string {
  for (const field of fields) {
    const url = asHttpImageUrl((entry as Record<string, unknown>)[field])
    if (url && !isPictureFolder(url)) return url
  }
  return ''
}

/** Some image services write a picture's width into its path: 420 is enough for a card. */
export function resizeCatalogImage(url: string, width = 420): string {
  return url.replace(/\/\d{2,4}px-/i, `/${width}px-`)
}

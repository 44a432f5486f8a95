import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {readPageAddress} from '../platform/pageAddress'
import {isRecord} from '../theme/readValue'
import {
  asHttpImageUrl,
  isMetadataPicture,
  isPictureFolder,
  PICTURE_FIELDS,
  pickFirstHttpUrl,
} from './entryPictures'
import {splitHttpUrl} from './plainUrl'

type MaybeText = string | null | undefined

const LOGO_FIELDS = ['logoUrl', 'tvgLogo', 'logo', 'icon']

const IMAGE_FILE = /\.(?:png|jpe?g|webp|gif|svg|avif)$/i

/** Empty for pages, scripts and folders. */
export function asCatalogHttpImageUrl(url: unknown): string {
  const text = asHttpImageUrl(url)
  const parts = text && splitHttpUrl(text)
  if (!parts || isPictureFolder(text)) return ''
  return isMetadataPicture(parts) || IMAGE_FILE.test(parts.path) ? text : ''
}

/** The picture that an entry's card shows, or an empty text. */
export function pickCatalogEntryPosterUrl(entry: unknown): string {
  if (!isRecord(entry)) return ''
  for (const field of PICTURE_FIELDS) {
    const url = asCatalogHttpImageUrl(entry[field])
    if (url) return url
  }
  return pickFirstHttpUrl(entry, LOGO_FIELDS)
}

/** Browsers refuse plain http pictures on an https page; there they come through the backend. */
function needsImageProxy(url: string): boolean {
  return /^http:/i.test(url) && readPageAddress()?.protocol === 'https:'
}

export function proxyCatalogImageUrl(url: MaybeText, proxyBase?: MaybeText): string {
  const text = asHttpImageUrl(url)
  if (!text || !needsImageProxy(text)) return text
  const base = stripTrailingSlashes(proxyBase)
  const encoded = encodeURIComponent(text)
  return base ? `${base}/stream?url=${encoded}&ref=${encoded}` : ''
}

export function proxyLiveImageUrl(url: MaybeText, proxyBase?: MaybeText): string {
  return proxyCatalogImageUrl(url, proxyBase)
}

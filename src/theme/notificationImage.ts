import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {isInlineImage, pickImageUrl} from './pickLogoUrl'
import {asText} from './readValue'

export const NOTIFICATION_INLINE_IMAGE_LIMIT = 900_000

/** An inline image over the limit isn't taken: ask `isInlineImageTooLong` with the notices' limit to say so. */
export function pickNotificationImageUrl(value: unknown): string {
  return pickImageUrl(value, NOTIFICATION_INLINE_IMAGE_LIMIT, 2048)
}

export function isNotificationDataImageUrl(value: unknown): boolean {
  return isInlineImage(value)
}

export function notificationImageFieldLabel(value: unknown): string {
  if (isInlineImage(value)) return 'Imagen cargada desde archivo'
  const url = asText(value).trim()
  return url.length > 72 ? `${url.slice(0, 69)}…` : url
}

/** The address that a view loads the notice's image from: the backend may give a path of its own. */
export function resolveNotificationImageUri(value: unknown, apiBase = ''): string {
  const url = pickNotificationImageUrl(value)
  if (url.startsWith('//')) return `https:${url}`
  return url.startsWith('/') ? stripTrailingSlashes(apiBase) + url : url
}

import {isInlineImage} from '../../theme/pickLogoUrl'
import {asText} from '../../theme/readValue'
import {embedPicture} from '../../ui/form/embedPicture'

export const isEmbeddedPanelLogoUrl = isInlineImage

export function isJpegEmbeddedPanelLogoUrl(value: unknown): boolean {
  return /^data:image\/jpe?g/i.test(asText(value).trim())
}

export function isPngEmbeddedPanelLogoUrl(value: unknown): boolean {
  return /^data:image\/png/i.test(asText(value).trim())
}

/** Half a million characters are no address to read or to correct. */
export function panelLogoTextInputValue(value: unknown): string {
  return isInlineImage(value) ? '' : asText(value).trim()
}

/** `button`: the one that saves it on its page. */
export function panelLogoEmbeddedHint(value: unknown, button = 'Guardar personalización'): string {
  if (!isInlineImage(value)) return ''
  const kilobytes = Math.max(1, Math.round(asText(value).trim().length / 1024))
  return `Imagen cargada desde archivo (~${kilobytes} KB). Pulse «${button}» para aplicarla.`
}

/** An embedded picture upright and small, as PNG; whatever can't be drawn anew stays as it is. */
export async function convertEmbeddedImageUrlToPng(url: string, longestSide = 320): Promise<string> {
  const address = url.trim()
  if (!isInlineImage(address)) return address
  try {
    const side = Math.max(120, longestSide || 320)
    return (await embedPicture(address, {format: 'png', longestSide: side})) ?? address
  } catch {
    return address
  }
}

/** The address of a logo as it is saved; null for none. */
export async function preparePanelLogoForSave(
  url: string | null,
  longestSide?: number,
): Promise<string | null> {
  return (await convertEmbeddedImageUrlToPng(url ?? '', longestSide)) || null
}

/** JPEG alone has no transparency. */
export async function ensureEmbeddedLogoPng(url: string): Promise<string> {
  return isJpegEmbeddedPanelLogoUrl(url) ? convertEmbeddedImageUrlToPng(url) : url
}

/** The better of two addresses of one logo: a PNG before a JPEG, and of two PNGs the longer. */
export function preferPanelLogoUrl(current: string, candidate: string): string {
  const [now, other] = [current.trim(), candidate.trim()]
  if (!now || !other) return now || other
  if (!isPngEmbeddedPanelLogoUrl(other)) return now
  if (isJpegEmbeddedPanelLogoUrl(now)) return other
  return other.length > now.length ? other : now
}

import {isInlineImage} from '../../theme/pickLogoUrl'
import {asText} from '../../theme/readValue'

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

export function panelLogoEmbeddedHint(value: unknown): string {
  if (!isInlineImage(value)) return ''
  const kilobytes = Math.max(1, Math.round(asText(value).trim().length / 1024))
  return `Imagen cargada desde archivo (~${kilobytes} KB). Pulse «Guardar personalización» para aplicarla.`
}

/** The address of a logo as it is saved; null for none. */
export async function preparePanelLogoForSave(url: string | null): Promise<string | null> {
  return url?.trim() || null
}

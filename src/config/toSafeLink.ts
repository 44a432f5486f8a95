/** An address that may be opened from what others typed: web pages, mail and telephone; a bare host name is a page. */
export function toSafeLink(text: string | null | undefined): string {
  const link = text?.trim() ?? ''
  if (/^(https?:\/\/|mailto:|tel:)\S/i.test(link)) return link
  const isBareHost = /^[^\s:/?#@.]+(\.[^\s:/?#@.]+)+(:\d+)?([/?#]\S*)?$/.test(link)
  return isBareHost ? `https://${link}` : ''
}

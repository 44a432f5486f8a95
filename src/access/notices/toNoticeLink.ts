import {toSafeLink} from '../../config/toSafeLink'

/** What runs in the page, or reads the device. */
const REFUSED = ['javascript', 'data', 'file']

/** The address that a notice's link opens: a page, or another app by its own scheme. Empty when it may open nothing. */
export function toNoticeLink(text: string | null | undefined): string {
  const link = text?.trim() ?? ''
  // Browsers overlook blanks and control characters in a scheme.
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(link.replace(/[^!-~]/g, ''))?.[1].toLowerCase()
  const isOtherApp = scheme !== undefined && !REFUSED.includes(scheme)
  return toSafeLink(link) || (isOtherApp ? link : '')
}

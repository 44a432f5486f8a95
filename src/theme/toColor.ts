import {processColor} from 'react-native'
import {asText} from './readValue'

/**
 * The text as a colour that every view can draw, or "". A gradient given anything else crashes on devices.
 * Companies also type "ff8800" and "Tomato".
 */
export function toColor(value: unknown): string {
  const text = asText(value).trim()
  if (processColor(text) != null) return text
  if (/^(?:[\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i.test(text)) return `#${text}`
  const lowerCase = text.toLowerCase()
  return processColor(lowerCase) == null ? '' : lowerCase
}

/** 0 is black, 1 is white; what is no colour counts as black. */
export function readLuminance(color: string): number {
  const argb = Number(processColor(color) ?? 0)
  const [red, green, blue] = [argb >>> 16, argb >>> 8, argb].map(channel => channel & 255)
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255
}

/** Only hex colours: of an eight-digit one the alpha is left out. */
export function readHexRgb(value: unknown): [number, number, number] | undefined {
  const digits = asText(value).trim().replace(/^#/, '')
  const six = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits.slice(0, 6)
  if (!/^[\da-f]{6}$/i.test(six)) return undefined
  const [red, green, blue] = [0, 2, 4].map(at => Number.parseInt(six.slice(at, at + 2), 16))
  return [red, green, blue]
}

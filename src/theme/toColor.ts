import {processColor} from 'react-native'
import {asText, cutText} from './readValue'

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

/** A company's own colour, at its stored length. */
export function readScreenColor(value: unknown): string {
  return toColor(cutText(value, 32))
}

/** Any colour that can be drawn; what is none counts as black. */
export function readRgb(color: string): number[] {
  const argb = Number(processColor(color) ?? 0)
  return [argb >>> 16, argb >>> 8, argb].map(channel => channel & 255)
}

/** 0 is black, 1 is white. */
export function readLuminance(color: string): number {
  const [red, green, blue] = readRgb(color)
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255
}

/** The colour with the two hex digits as its alpha. */
export function withHexAlpha(color: string, alpha: string): string {
  if (/^#[\da-f]{6}$/i.test(color)) return color + alpha
  return `#${readRgb(color)
    .map(channel => channel.toString(16).padStart(2, '0'))
    .join('')}${alpha}`
}

/** Only hex colours: of an eight-digit one the alpha is left out. */
export function readHexRgb(value: unknown): [number, number, number] | undefined {
  const digits = asText(value).trim().replace(/^#/, '')
  const six = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits.slice(0, 6)
  if (!/^[\da-f]{6}$/i.test(six)) return undefined
  const [red, green, blue] = [0, 2, 4].map(at => Number.parseInt(six.slice(at, at + 2), 16))
  return [red, green, blue]
}

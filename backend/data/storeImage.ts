/*
 * Turns images sent as data URLs into uploads held in the state, so that records carry a short
 * address instead of the bytes. storeSplashImage does the same for a logo nested in a JSON text,
 * by way of storeImage.
 */
import {createHash} from 'node:crypto'
import type {State} from './state'

const extensions: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/svg+xml': 'svg',
  'image/x-icon': 'ico',
}

/** Keeps an inline image and answers its address; everything else comes back as it is. */
export function storeImage<Value>(state: State, value: Value): Value | string {
  if (typeof value !== 'string') return value
  const [, type, coding, data] =
    /^data:(image\/[\w.+-]+)(?:;[^,;]+)*?(;base64)?,(.*)$/is.exec(value.trim()) ?? []
  if (!type) return value

  // Without the base64 mark the data is percent-encoded text, as is common for SVG.
  const bytes = coding ? Buffer.from(data, 'base64') : Buffer.from(decodeURIComponent(data))
  // The name comes from the content, so storing the same image again replaces an equal entry
  // instead of adding one.
  const hash = createHash('sha256').update(bytes).digest('hex').slice(0, 32)
  const name = `${hash}.${extensions[type.toLowerCase()] ?? type.slice('image/'.length).toLowerCase()}`
  state.uploads.set(name, {type: type.toLowerCase(), bytes})
  return `${state.origin}/uploads/${name}`
}

/** The splash keeps its logo inside a JSON text. */
export function storeSplashImage(state: State, splashThemeJson: unknown): unknown {
  if (typeof splashThemeJson !== 'string') return splashThemeJson
  try {
    const splash = JSON.parse(splashThemeJson)
    const splashLogoUrl = storeImage(state, splash?.splashLogoUrl)
    // With no image to store, the text comes back exactly as it was, spacing included.
    return splashLogoUrl === splash?.splashLogoUrl
      ? splashThemeJson
      : JSON.stringify({...splash, splashLogoUrl})
  } catch {
    return splashThemeJson
  }
}

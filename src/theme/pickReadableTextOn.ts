import {readLuminance, readScreenColor} from './toColor'

/** The preferred colour where it can be read on the background, else black or white. */
export function pickReadableTextOn(background: unknown, preferred?: unknown): string {
  const backgroundLuminance = readLuminance(readScreenColor(background) || '#000000')
  const text = readScreenColor(preferred)
  if (text && Math.abs(readLuminance(text) - backgroundLuminance) >= 0.35) return text
  return backgroundLuminance > 0.55 ? '#0F172A' : '#FFFFFF'
}

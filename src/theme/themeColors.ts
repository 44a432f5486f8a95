/*
 * Turns a company's theme, which may be missing or hold unusable values, into the colours, corner
 * radius and border flag that views draw with. Raw colours go through toColor, and those of the
 * page, the navigation bar and the channel panel also through the legacy filter. An empty string
 * then means "not chosen", so `||` falls to the next choice. The resolvers build on one another:
 * the hero overlay and cards without a panel colour start from the page, the player accent from
 * the primary colour.
 */
import {DEFAULT_THEME} from '../config/defaultTheme'
import type {HomeTheme} from './homeTheme'
import {pickReadableAccentOn} from './pickReadableAccentOn'
import {pickReadableTextOn} from './pickReadableTextOn'
import {resolvePlayerUi} from './playerUi'
import {asNumber, asText, clamp} from './readValue'
import {readHexRgb, toColor} from './toColor'

type Theme = HomeTheme | null | undefined

/** Navy tones that earlier themes were created with. On the three surfaces they stand for "never chosen". */
const LEGACY_THEME_COLORS = new Set([
  '#02060f',
  '#070d1f',
  '#01040a',
  '#0a1220',
  '#071326',
  '#0b1934',
  '#0d1020',
  '#070b1a',
  '#050a14',
  '#121826',
  '#070b12',
  '#0a0f18',
  '#060e20',
  '#080e1c',
  '#09142c',
])

export const DEFAULT_APP_BACKGROUND = DEFAULT_THEME.backgroundColor

/**
 * Lower case comes before the lookup because the set holds lower-case text: "#02060F" and "02060f"
 * both end as "". The match is by spelling, so the same tone written as rgb(...) stays.
 */
function normalizeThemeColor(value: unknown): string {
  const color = toColor(value).toLowerCase()
  return LEGACY_THEME_COLORS.has(color) ? '' : color
}

/**
 * An alpha already in the colour is dropped for the given one: "#ff8800" at 0.5 gives
 * rgba(255,136,0,0.5). What isn't hex, a named colour included, counts as black.
 */
export function colorWithAlpha(color: unknown, alpha: number): string {
  return `rgba(${(readHexRgb(color) ?? [0, 0, 0]).join(',')},${alpha})`
}

/** Blue for everything but six digits. */
export function hexToRgbaAccent(color: unknown, alpha = 0.28): string {
  const digits = asText(color).replace('#', '').trim()
  // The length is tested too because readHexRgb also takes three and eight digits; "#abc"
  // therefore stays blue.
  return digits.length === 6 && readHexRgb(digits)
    ? colorWithAlpha(digits, alpha)
    : `rgba(59, 130, 246, ${alpha})`
}

/**
 * The mean channel must lie below 36: "#232323" sums to 105 and passes, "#242424" reaches 108 and
 * doesn't. An unreadable colour is not near black.
 */
export function isNearBlackHex(color: unknown): boolean {
  const rgb = readHexRgb(color)
  return rgb !== undefined && rgb[0] + rgb[1] + rgb[2] < 36 * 3
}

/**
 * At 0.08 a channel of 100 becomes 92, so "#646464" gives "#5c5c5c". Padding keeps small channels
 * at two digits. Undefined for anything but hex, so callers need a fallback.
 */
function darkenHex(color: string, fraction: number): string | undefined {
  const factor = clamp(1 - fraction, 0, 1)
  const channels = readHexRgb(color)?.map(channel =>
    Math.round(channel * factor)
      .toString(16)
      .padStart(2, '0'),
  )
  return channels && `#${channels.join('')}`
}

export function resolveAppBackgroundColor(theme: Theme): string {
  return normalizeThemeColor(theme?.backgroundColor) || DEFAULT_APP_BACKGROUND
}

export function resolveNavBarColor(theme: Theme): string {
  return normalizeThemeColor(theme?.secondaryColor) || DEFAULT_THEME.secondaryColor
}

export function resolveChannelsPanelColor(theme: Theme): string {
  return normalizeThemeColor(theme?.channelsPanelColor) || resolveNavBarColor(theme)
}

/**
 * A chosen panel colour is used as it is; otherwise the card is the page made 8% darker. The
 * literal serves pages whose colour isn't hex, such as a named one.
 */
export function resolveChannelCardBackground(theme: Theme): string {
  return (
    normalizeThemeColor(theme?.channelsPanelColor) ||
    darkenHex(resolveAppBackgroundColor(theme), 0.08) ||
    '#0A0A0A'
  )
}

export function resolveChannelCardMediaBackground(theme: Theme): string {
  const panel = normalizeThemeColor(theme?.channelsPanelColor)
  // A panel colour that can't be darkened is still the company's choice, so it is kept unchanged.
  if (panel) return darkenHex(panel, 0.12) ?? panel
  return darkenHex(resolveAppBackgroundColor(theme), 0.12) ?? '#050505'
}

export function resolvePrimaryColor(theme: Theme): string {
  return toColor(theme?.primaryColor) || DEFAULT_THEME.primaryColor
}

export function resolveTextColor(theme: Theme): string {
  const page = resolveAppBackgroundColor(theme)
  return toColor(theme?.textColor) || pickReadableTextOn(page, DEFAULT_THEME.textColor)
}

export function resolvePlayerAccentColor(theme: Theme): string {
  return toColor(theme?.playerColor) || resolvePrimaryColor(theme)
}

export function resolvePlayerBackgroundColor(theme: Theme): string {
  return resolvePlayerUi(theme).stageBg
}

type HeroOverlayColors = {
  surface: string
  shade: string
  gradientSolid: string
  gradientBottom: string
  /** CSS, for browser styles. */
  gradientWeb: string
  gradientBottomWeb: string
}

export function resolveHeroOverlayColors(theme: Theme): HeroOverlayColors {
  const surface = resolveAppBackgroundColor(theme)
  const fade = (alpha: number) => colorWithAlpha(surface, alpha)
  return {
    surface,
    shade: 'rgba(0,0,0,0.28)',
    gradientSolid: fade(0.75),
    gradientBottom: fade(0.92),
    gradientWeb:
      `linear-gradient(to top, ${surface} 0%, ${fade(0.55)} 45%, transparent 78%), ` +
      `linear-gradient(to right, ${fade(0.92)} 0%, ${fade(0.55)} 42%, transparent 100%)`,
    gradientBottomWeb: `linear-gradient(to top, ${surface} 0%, ${fade(0.72)} 32%, transparent 78%)`,
  }
}

/**
 * 7.6 becomes 8, 40 becomes 32 and -4 becomes 0. The fallback is returned as given, without the
 * limits.
 */
export function clampBorderRadius(value: unknown, fallback = 12): number {
  const radius = Math.round(asNumber(value))
  return Number.isFinite(radius) ? clamp(radius, 0, 32) : fallback
}

export function resolveBorderRadius(theme: Theme, fallback = 12): number {
  return clampBorderRadius(theme?.borderRadius, fallback)
}

/**
 * Only an explicit false hides the borders; a missing theme or value shows them.
 */
export function resolveShowBorders(theme: Theme): boolean {
  return theme?.showBorders !== false
}

/** For what stands on the page in the company's colour. Black becomes indigo where only grey could be seen. */
export function resolveVisibleAccent(theme: Theme): string {
  const page = resolveAppBackgroundColor(theme)
  const primary = resolvePrimaryColor(theme)
  // Being near black isn't enough: if the page lets such a colour stand unchanged, it is kept. The
  // indigo goes through the same choice below, as it must be readable on this page too.
  const isLost = isNearBlackHex(primary) && pickReadableAccentOn(page, primary) !== primary
  return pickReadableAccentOn(page, isLost ? '#6366f1' : primary)
}

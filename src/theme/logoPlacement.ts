/*
 * Turns the logo fields of a theme, which may hold anything, into numbers and React Native styles.
 * Each field first passes through a clamp or normalizer, so the style functions work with a size,
 * percentage and corner already in range. Only then is the size scaled to the window. The
 * background percentage has two readings: in a corner it resizes the logo box relative to 70,
 * while in the centre it is a share of the shell's shorter side.
 */
import type {ImageStyle, ViewStyle} from 'react-native'
import type {HomeTheme} from './homeTheme'
import {asNumber, asText, clamp} from './readValue'

export const LOGO_SIZE_MIN = 24
export const LOGO_SIZE_MAX = 400
export const LOGO_SIZE_DEFAULT = 68
export const LOGO_BG_PERCENT_MIN = 30
export const LOGO_BG_PERCENT_MAX = 120
export const LOGO_BG_PERCENT_DEFAULT = 70

export const LOGO_POSITIONS = [
  {key: 'top-left', label: 'Arriba izquierda'},
  {key: 'top-right', label: 'Arriba derecha'},
  {key: 'bottom-left', label: 'Abajo izquierda'},
  {key: 'bottom-right', label: 'Abajo derecha'},
  {key: 'center', label: 'Centro'},
] as const

type LogoPosition = (typeof LOGO_POSITIONS)[number]['key']

/** Maps a size in design points to the current window. */
export type Scale = (size: number) => number

export const keepSize: Scale = size => size

type Theme = HomeTheme | null | undefined
type WindowSize = {width?: number; height?: number}

/**
 * The fallback is for what doesn't read as a finite number. A finite number out of range moves to
 * the nearer bound instead: 10 becomes 24 and 900 becomes 400.
 */
export function clampLogoSize(value: unknown, fallback = LOGO_SIZE_DEFAULT): number {
  const size = Math.round(asNumber(value))
  return Number.isFinite(size) ? clamp(size, LOGO_SIZE_MIN, LOGO_SIZE_MAX) : fallback
}

export function clampLogoBackgroundPercent(value: unknown, fallback = LOGO_BG_PERCENT_DEFAULT): number {
  const percent = Math.round(asNumber(value))
  return Number.isFinite(percent) ? clamp(percent, LOGO_BG_PERCENT_MIN, LOGO_BG_PERCENT_MAX) : fallback
}

export function resolveLogoBoxPx(
  theme: Theme,
  {scale}: {scale?: Scale} = {},
): {width: number; height: number} {
  const size = clampLogoSize(theme?.logoSize)
  // Scaling comes after the clamp, so the limits hold in design points and the result may pass
  // them: 400 with a doubling scale gives 800.
  const side = Math.round(scale ? scale(size) : size)
  return {width: side, height: side}
}

export function resolveLogoBackgroundPercent(theme: Theme): number {
  return clampLogoBackgroundPercent(theme?.logoBackgroundSize)
}

export function normalizeLogoPosition(value: unknown): LogoPosition {
  const wanted = asText(value).toLowerCase().trim()
  return LOGO_POSITIONS.find(({key}) => key === wanted)?.key ?? 'top-left'
}

export type LogoPlacementOptions = {inset?: number | null; zIndex?: number | null}

export function resolveLogoPlacementStyle(
  position: unknown,
  {inset, zIndex}: LogoPlacementOptions = {},
): ViewStyle {
  const distance = asNumber(inset)
  // The finite test keeps an inset of 0, which a truthiness test would turn into 12.
  const edge = Number.isFinite(distance) ? distance : 12
  const place = normalizeLogoPosition(position)
  const base: ViewStyle = {position: 'absolute', zIndex: zIndex ?? 8}
  if (place === 'center') {
    const edges = {top: edge, left: edge, right: edge, bottom: edge}
    return {...base, ...edges, alignItems: 'center', justifyContent: 'center'}
  }
  // Keys read vertical-horizontal, so their start picks one edge and their end the other. The
  // centre has to be handled before this, or it would land at the bottom right.
  return {
    ...base,
    ...(place.startsWith('top') ? {top: edge} : {bottom: edge}),
    ...(place.endsWith('left') ? {left: edge} : {right: edge}),
  }
}

/** Covers its parent. */
export function resolveLogoBackgroundContainerStyle(position: unknown, padding = 16): ViewStyle {
  const layer: ViewStyle = {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    pointerEvents: 'none',
    zIndex: 1,
    elevation: 0,
  }
  const place = normalizeLogoPosition(position)
  if (place === 'center') return {...layer, alignItems: 'center', justifyContent: 'center'}
  const isTop = place.startsWith('top')
  const isLeft = place.endsWith('left')
  // In a column `alignItems` moves the child sideways and `justifyContent` up or down. Only the
  // two sides that meet in the corner get padding.
  return {
    ...layer,
    alignItems: isLeft ? 'flex-start' : 'flex-end',
    justifyContent: isTop ? 'flex-start' : 'flex-end',
    [isTop ? 'paddingTop' : 'paddingBottom']: padding,
    [isLeft ? 'paddingLeft' : 'paddingRight']: padding,
  }
}

export function resolveLogoBackgroundOpacity(theme: Theme): number {
  // The percentages 30, 70 and 120 give opacities of 0.295, 0.395 and 0.52.
  return clamp(0.22 + (resolveLogoBackgroundPercent(theme) / 120) * 0.3, 0.2, 0.55)
}

export function resolveLogoBackgroundImageStyle(
  theme: Theme,
  {scale, shell}: {scale?: Scale; shell?: WindowSize | null} = {},
): ImageStyle {
  const opacity = resolveLogoBackgroundOpacity(theme)
  const percent = resolveLogoBackgroundPercent(theme)
  if (normalizeLogoPosition(theme?.logoPosition) !== 'center') {
    // At 70 percent the box keeps its size: 68 stays 68, and at 120 it grows to 117. Results below
    // 40 are raised to 40.
    const side = Math.max(40, Math.round((resolveLogoBoxPx(theme, {scale}).width * percent) / 70))
    return {opacity, width: side, height: side}
  }
  const {width = 0, height = 0} = shell ?? {}
  // A shell of 1280 by 720 at 70 percent gives a side of 504. If either measure is missing the
  // side is 0, and the width becomes a percentage of the parent instead, with `aspectRatio`
  // supplying the height.
  const side = Math.round((Math.min(width, height) * percent) / 100)
  const size: Pick<ImageStyle, 'width' | 'height'> = side
    ? {width: side, height: side}
    : {width: `${percent}%`}
  return {
    opacity,
    ...size,
    aspectRatio: 1,
    ...(width && {maxWidth: Math.min(Math.round(width * 0.92), 720)}),
    ...(height && {maxHeight: Math.min(Math.round(height * 0.72), 520)}),
  }
}

export function isThemeLogoOverlayActive(theme: Theme): boolean {
  // Only an explicit false switches the logo off; a missing theme or a null field counts as on.
  return theme?.logoOverlayEnabled !== false
}

export function isLauncherWatermarkActive(theme: Theme): boolean {
  if (!isThemeLogoOverlayActive(theme) || !asText(theme?.logoUrl).trim()) return false
  return Boolean(theme?.logoAsBackground) || normalizeLogoPosition(theme?.logoPosition) === 'center'
}

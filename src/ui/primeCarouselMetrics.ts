import {isBrowser} from '../platform/device'
import {scaled} from './getResponsiveMetrics'
import type {ShellLayout} from './useShellLayout'

/** Portrait 2:3, or landscape 16:9. */
export type PrimeCarouselAspect = 'poster' | 'live' | 'video'

type RailShell = Partial<Pick<ShellLayout, 'isTVLike' | 'tier' | 'width' | 'uiScale'>> | null

type DensityOptions = {visible?: number; gap?: number; min?: number; max?: number; pad?: number}

export const PRIME_RAIL_VISIBLE_CARDS = 5.4
export const PRIME_RAIL_GAP = 10
export const TV_CAROUSEL_TILE_WIDTH = 240
export const TV_CAROUSEL_TILE_HEIGHT = 135
export const TV_CAROUSEL_ITEM_STRIDE = 240
export const TV_LIVE_CAROUSEL_TILE_WIDTH = 240
export const TV_LIVE_CAROUSEL_TILE_HEIGHT = 135
export const TV_LIVE_CAROUSEL_ITEM_STRIDE = 240

const TV_POSTER_WIDTH = 168
const LANDSCAPE_RATIO = 0.5625
const POSTER_RATIO = 1.5

const densities = {
  mobile: {
    poster: {visible: 2.85, gap: 6, min: 118, max: 148, pad: 20},
    landscape: {visible: 2.25, gap: 6, min: 148, max: 200, pad: 24},
  },
  larger: {
    poster: {visible: 7.2, gap: 10, min: 130, max: 180, pad: 48},
    landscape: {visible: 5.4, gap: 10, min: 190, max: 290, pad: 48},
  },
}

/** Reads the layout alone, so that a preview can draw a television's rail anywhere. */
export function hasTvRails(shell?: RailShell): boolean {
  return shell?.isTVLike === true || shell?.tier === 'tv'
}

/** Fits a number of tiles, a part of one included, into a width: the cut tile says that the rail goes on. */
export function primeDensityTileWidth(width?: number, options: DensityOptions = {}): number {
  const visible = Number(options.visible) > 0 ? Number(options.visible) : PRIME_RAIL_VISIBLE_CARDS
  const gap = readNumber(options.gap, PRIME_RAIL_GAP)
  const min = readNumber(options.min, 168)
  const max = readNumber(options.max, 300)
  const pad = readNumber(options.pad, 56)
  const available = Math.max(280, Math.max(320, Number(width) || 1024) - pad)
  const raw = Math.round((available - gap * Math.max(0, visible - 1)) / visible)
  return Math.min(max, Math.max(min, raw))
}

export function primeCarouselTileWidth(
  shell?: RailShell,
  width?: number,
  aspect: PrimeCarouselAspect = 'poster',
): number {
  if (hasTvRails(shell)) {
    if (aspect === 'poster') return fitTv(TV_POSTER_WIDTH, shell)
    return fitTv(aspect === 'live' ? TV_LIVE_CAROUSEL_TILE_WIDTH : TV_CAROUSEL_TILE_WIDTH, shell)
  }
  const density = shell?.tier === 'mobile' ? densities.mobile : densities.larger
  return primeDensityTileWidth(
    Number(width) || shell?.width,
    aspect === 'poster' ? density.poster : density.landscape,
  )
}

export function primeCarouselTileHeight(
  width?: number,
  aspect: PrimeCarouselAspect = 'poster',
  shell?: RailShell,
): number {
  const isLandscape = aspect === 'live' || aspect === 'video'
  if (isLandscape && hasTvRails(shell)) {
    return fitTv(aspect === 'live' ? TV_LIVE_CAROUSEL_TILE_HEIGHT : TV_CAROUSEL_TILE_HEIGHT, shell)
  }
  return Math.round((Number(width) || 160) * (isLandscape ? LANDSCAPE_RATIO : POSTER_RATIO))
}

/** The width of one rail cell; on a television every kind of tile keeps the same rhythm. */
export function primeCarouselItemStride(shell?: RailShell, width?: number): number {
  if (!hasTvRails(shell)) return Number(width) || TV_CAROUSEL_TILE_WIDTH
  const isLive = width === TV_LIVE_CAROUSEL_TILE_WIDTH
  return fitTv(isLive ? TV_LIVE_CAROUSEL_ITEM_STRIDE : TV_CAROUSEL_ITEM_STRIDE, shell)
}

export function resolvePrimeRailGap(shell?: RailShell): number {
  return shell?.tier === 'mobile' ? 6 : PRIME_RAIL_GAP
}

/** Every TV box has the same window, 960 wide; a television's browser has one of up to 1920 and needs more. */
export function fitTv(size: number, shell?: RailShell): number {
  return isBrowser && hasTvRails(shell) ? scaled(size, shell?.uiScale ?? 1) : size
}

function readNumber(value: number | undefined, fallback: number) {
  return Number.isFinite(Number(value)) ? Number(value) : fallback
}

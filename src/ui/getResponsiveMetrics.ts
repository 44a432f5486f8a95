/**
 * Turns a window's width and tier into font sizes, paddings and touch sizes. `getResponsiveTier`
 * picks a tier from the width, but `getResponsiveMetrics` takes the tier as an argument, so a
 * caller may choose another. Fonts and side padding grow with the width through `fluidSize`; the
 * remaining sizes are multiplied by the interface's scale through `scaled`.
 */
export type ResponsiveTier = 'mobile' | 'tablet' | 'desktop' | 'tv'

export type ResponsiveMetrics = {
  tier: ResponsiveTier
  fontBody: number
  fontNav: number
  fontTitle: number
  fontSmall: number
  /** The smallest height or width of a touch target. */
  touchMin: number
  /** A share of the parent's width, such as "4%". */
  padH: `${number}%`
  padV: number
  gap: number
  contentMaxWidthPct: number
  navUsesDrawer: false
  navShowsInline: true
  navChipPadH: number
  navChipPadV: number
}

/**
 * Only the Min bounds decide a tier, so a fractional width such as 767.5 is still mobile.
 */
export const BREAKPOINTS = {
  mobileMax: 767,
  tabletMin: 768,
  tabletMax: 1024,
  desktopMin: 1025,
  desktopMax: 1439,
  tvMin: 1440,
} as const

export function getResponsiveTier(width: number): ResponsiveTier {
  if (width >= BREAKPOINTS.tvMin) return 'tv'
  if (width >= BREAKPOINTS.desktopMin) return 'desktop'
  return width >= BREAKPOINTS.tabletMin ? 'tablet' : 'mobile'
}

/** Never below 1, so that a small scale cannot make a gap or a border vanish. */
export function scaled(value: number, scale: number): number {
  return Math.max(1, Math.round(value * scale))
}

/**
 * Starts at `min`, adds a share of the width and stops at `max`: for 390, 14, 1.8 and 15 that is
 * 14 + 7.02, held to 15. Without a `max` the result stays at `min`. Anything that is not a number
 * counts as 0.
 */
export function fluidSize(width: number, min: number, widthPct = 0, max?: number): number {
  const low = Number(min) || 0
  const high = Number(max) || low
  const raw = low + ((Number(width) || 0) * widthPct) / 100
  return Math.round(Math.min(high, Math.max(low, raw)))
}

/**
 * `fonts` holds the ceilings for body, nav, title and small, in that order. `padH` is minimum,
 * share of the width and maximum, and `chip` is horizontal, then vertical.
 */
const sizes = {
  tv: {fonts: [22, 17, 36, 18], touch: 44, padH: [1.5, 2, 3], padV: 20, gap: 16, chip: [12, 6], content: 100},
  desktop: {
    fonts: [18, 14, 28, 15],
    touch: 48,
    padH: [2.5, 3, 5],
    padV: 16,
    gap: 12,
    chip: [8, 3],
    content: 96,
  },
  tablet: {
    fonts: [16, 14, 22, 15],
    touch: 44,
    padH: [2, 2.5, 4],
    padV: 16,
    gap: 12,
    chip: [8, 3],
    content: 100,
  },
  mobile: {fonts: [15, 15, 20, 15], touch: 48, padH: [3, 4, 5], padV: 12, gap: 8, chip: [8, 3], content: 100},
} as const

export function getResponsiveMetrics(width: number, tier: ResponsiveTier, uiScale = 1): ResponsiveMetrics {
  const size = sizes[tier]
  const [body, nav, title, small] = size.fonts
  // These are percentages of the parent: a mobile width of 390 gives 3 + 15.6, held to "5%".
  const [padMin, padShare, padMax] = size.padH
  return {
    tier,
    fontBody: fluidSize(width, 14, 1.8, body),
    fontNav: fluidSize(width, 12, 1.2, nav),
    fontTitle: fluidSize(width, 18, 2.2, title),
    fontSmall: fluidSize(width, 11, 1.2, small),
    touchMin: scaled(size.touch, uiScale),
    padH: `${fluidSize(width, padMin, padShare, padMax)}%`,
    padV: scaled(size.padV, uiScale),
    gap: scaled(size.gap, uiScale),
    contentMaxWidthPct: size.content,
    navUsesDrawer: false,
    navShowsInline: true,
    navChipPadH: scaled(size.chip[0], uiScale),
    navChipPadV: scaled(size.chip[1], uiScale),
  }
}

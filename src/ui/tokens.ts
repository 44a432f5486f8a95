export const space = {xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32} as const

export const radius = {sm: 6, md: 10, lg: 14, xl: 18, pill: 999} as const

export const type = {
  caption: {fontSize: 10, lineHeight: 14},
  small: {fontSize: 11, lineHeight: 15},
  body: {fontSize: 13, lineHeight: 18},
  title: {fontSize: 18, lineHeight: 24},
  display: {fontSize: 22, lineHeight: 28},
} as const

/** How far a device may enlarge a text whose tile or bar doesn't grow with it. */
export const tileTextZoom = 1.3

/** Stacking order. */
export const z = {base: 0, raised: 2, overlay: 4, topBar: 5} as const

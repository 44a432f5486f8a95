export const DEFAULT_ALLOWED_SCREENS = 3
export const MAX_ALLOWED_SCREENS = 9
/** Offered as one-touch choices. */
export const SCREEN_PRESETS = [3, 6, 9] as const

const limit = (screens: number) => Math.min(MAX_ALLOWED_SCREENS, Math.max(1, Math.trunc(screens)))

/** A limit from 1 to 9 of whatever was typed or sent. */
export function normalizeAllowedScreens(value: unknown): number {
  const isMissing = value == null || String(value).trim() === ''
  const screens = isMissing ? Number.NaN : Number(value)
  return Number.isFinite(screens) ? limit(screens) : DEFAULT_ALLOWED_SCREENS
}

type ServiceUnits = {screensPerService?: number | null; quantity?: number | null}

/** The screens that a login's services grant together. */
export function computeTotalScreens(services: readonly ServiceUnits[]): number {
  const total = services.reduce(
    (sum, {screensPerService, quantity}) =>
      sum + limit(Number(screensPerService) || DEFAULT_ALLOWED_SCREENS) * Math.max(1, Number(quantity) || 1),
    0,
  )
  return total > 0 ? limit(total) : DEFAULT_ALLOWED_SCREENS
}

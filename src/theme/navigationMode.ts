/*
 * Reduces the spellings of a navigation setting to a fixed set of modes, and 'auto' to an actual
 * side.
 */
import {asText} from './readValue'

export type NavigationMode = 'auto' | 'top' | 'bottom' | 'left' | 'right'
type NavigationPlacement = Exclude<NavigationMode, 'auto'>

const modes = new Map<string, NavigationMode>([
  ['top', 'top'],
  ['topbar', 'top'],
  ['bottom', 'bottom'],
  ['left', 'left'],
  ['sidebar', 'left'],
  ['side', 'left'],
  ['right', 'right'],
])

export function normalizeNavigationMode(value: unknown): NavigationMode {
  // Unknown or blank text becomes 'auto', which `resolveNavigationPlacement` then places at the
  // top.
  return modes.get(asText(value).toLowerCase().trim()) ?? 'auto'
}

export function resolveNavigationPlacement(
  theme: {navigationMode?: string | null} | null | undefined,
): NavigationPlacement {
  const mode = normalizeNavigationMode(theme?.navigationMode)
  return mode === 'auto' ? 'top' : mode
}

/**
 * Compares exactly, so aliases such as 'sidebar' must be resolved first.
 */
export function isVerticalNavigation(placement: unknown): boolean {
  return placement === 'left' || placement === 'right'
}

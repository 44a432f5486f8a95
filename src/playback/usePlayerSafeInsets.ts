import {initialWindowMetrics, useSafeAreaInsets} from 'react-native-safe-area-context'

export type PlayerSafeInsets = {top: number; bottom: number; left: number; right: number}

/** Hidden system bars take their insets with them, but a swipe brings them back over the controls. */
export function usePlayerSafeInsets(): PlayerSafeInsets {
  const now = useSafeAreaInsets()
  const atStart = initialWindowMetrics?.insets
  const larger = (side: keyof PlayerSafeInsets) =>
    Math.max(readInset(now?.[side]), readInset(atStart?.[side]))
  return {top: larger('top'), bottom: larger('bottom'), left: larger('left'), right: larger('right')}
}

function readInset(inset: unknown) {
  return typeof inset === 'number' && Number.isFinite(inset) ? inset : 0
}

import {resolveEffectiveAppName} from '../config/packagedApps'
import type {HomeTheme} from './homeTheme'
import {isRecord} from './readValue'

/** Later layers win field by field; a name that was never chosen gives way to the base's. */
export function mergeThemeLayers(
  base: HomeTheme | null | undefined,
  ...layers: (HomeTheme | null | undefined)[]
): HomeTheme {
  const merged: HomeTheme = Object.assign({}, ...[base, ...layers].filter(isRecord))
  merged.appName = resolveEffectiveAppName(merged.appName, base?.appName as string | undefined)
  return merged
}

import {isBrowser} from '../platform/device'
import type {HomeTheme} from '../theme/homeTheme'
import {
  resolveAppBackgroundColor,
  resolveBorderRadius,
  resolveChannelsPanelColor,
  resolveNavBarColor,
  resolvePlayerAccentColor,
  resolvePrimaryColor,
  resolveTextColor,
} from '../theme/themeColors'

/** Lets the page around the app wear the company's look: its ground shows while a window grows. */
export function applyThemeCssVariables(theme: HomeTheme | null | undefined): void {
  if (!isBrowser) return
  const background = resolveAppBackgroundColor(theme)
  const variables = {
    primary: resolvePrimaryColor(theme),
    player: resolvePlayerAccentColor(theme),
    background,
    secondary: resolveNavBarColor(theme),
    panel: resolveChannelsPanelColor(theme),
    text: resolveTextColor(theme),
    radius: `${resolveBorderRadius(theme)}px`,
  }
  const {style} = document.documentElement
  for (const [name, value] of Object.entries(variables)) style.setProperty(`--tovix-${name}`, value)
  style.backgroundColor = background
}

import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {ShellLayout} from '../ui/useShellLayout'

type HomeShell = Partial<Pick<ShellLayout, 'tier' | 'isCompact' | 'metrics'>>
type Sheet = Record<string, StyleProp<ViewStyle | TextStyle>>

/** The window's sizes over a home sheet. The sheet and its records stay as they are. */
export function mergeResponsiveHomeStyles<Styles extends object | null | undefined>(
  sheet: Styles,
  shell: HomeShell,
): Styles {
  const {metrics} = shell
  if (!sheet || !metrics) return sheet
  const {touchMin, fontTitle, fontBody, fontSmall, navChipPadV} = metrics
  const isTv = (shell.tier || metrics.tier) === 'tv'

  const merged = {...sheet} as Sheet
  const lay = (name: string, layer: ViewStyle | TextStyle) => {
    merged[name] = [...[merged[name] ?? []].flat(), layer] as StyleProp<ViewStyle | TextStyle>
  }
  const layWhenPresent = (name: string, layer: TextStyle) => {
    if (merged[name]) lay(name, layer)
  }

  lay('homeSidebar', {paddingHorizontal: '3%'})
  layWhenPresent('homeSidebarBrand', {fontSize: fontTitle})
  lay('homeSidebarItem', {minHeight: touchMin, paddingVertical: navChipPadV})
  layWhenPresent('homeSidebarItemLabel', {fontSize: fontBody})
  const compactHero = primeHeroCardExtras(shell)
  if (compactHero) lay('primeHero', compactHero)
  layWhenPresent('primeHeroTitle', {fontSize: fontTitle + (isTv ? 12 : 4)})
  layWhenPresent('primeHeroSubtitle', {fontSize: fontBody})
  layWhenPresent('primePosterText', {fontSize: fontSmall})
  layWhenPresent('channelRow', {minHeight: touchMin})
  layWhenPresent('playerTitle', {fontSize: fontTitle})
  return merged as Styles
}

/** A lower hero for phones; null elsewhere. */
export function primeHeroCardExtras(shell: HomeShell): ViewStyle | null {
  if (!shell.isCompact && shell.tier !== 'mobile') return null
  const touchMin = shell.metrics?.touchMin || 44
  return {minHeight: Math.max(176, Math.round(2.6 * touchMin)), justifyContent: 'flex-end'}
}

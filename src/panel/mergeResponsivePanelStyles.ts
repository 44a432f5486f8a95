import type {TextStyle} from 'react-native'
import type {ShellLayout} from '../ui/useShellLayout'
import type {PanelStyles} from './panelStyles'

/** The panel's styles with what depends on the window laid over them. */
export function mergeResponsivePanelStyles(
  styles: PanelStyles,
  {metrics, isCompact}: Partial<Pick<ShellLayout, 'metrics' | 'isCompact'>>,
): PanelStyles {
  if (!metrics) return styles
  const {touchMin} = metrics
  const title = sizeText(metrics.fontTitle)
  const body = sizeText(metrics.fontBody)
  const small = sizeText(metrics.fontSmall)

  const changes: Partial<Record<keyof PanelStyles, Omit<TextStyle, 'cursor'>>> = {
    sectionTitle: title,
    dashboardStatValue: title,
    sectionDescription: body,
    adminBreadcrumbLoginStrong: body,
    personalizacionSubNavChipText: body,
    sidebarNavLabel: body,
    sidebarNavSubLabel: small,
    dashboardStatLabel: small,
    personalizacionSubNavChip: {minHeight: touchMin},
    loginModuleSummaryLabel: {width: '22%', minWidth: '18%'},
    panelUserMenuTrigger: isCompact
      ? {minHeight: touchMin, width: '100%', maxWidth: '100%', minWidth: 0}
      : {minHeight: touchMin, maxWidth: 280},
    ...(isCompact && {
      loginCenter: {width: '100%', maxWidth: '92%'},
      adminTopBar: {paddingHorizontal: 10, flexWrap: 'wrap'},
      adminScrollContent: {padding: 10},
      registryTabFill: {padding: 10},
    }),
  }
  const merged = Object.entries(changes).map(([name, change]) => [
    name,
    [styles[name as keyof PanelStyles], change],
  ])
  return {...styles, ...Object.fromEntries(merged)}
}

function sizeText(fontSize: number) {
  return {fontSize, lineHeight: Math.max(Math.round(fontSize * 1.45), fontSize + 4)}
}

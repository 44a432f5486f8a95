import type {Company} from './company.types'

const nothing = null

/** What a look is without a change; a cleared number, switch or position falls back to it. */
export const defaultLook: Record<string, unknown> = {
  appName: nothing,
  welcomeText: nothing,
  secondaryText: nothing,
  primaryColor: '#000000',
  playerColor: nothing,
  secondaryColor: '#0A0A0A',
  channelsPanelColor: nothing,
  backgroundColor: '#000000',
  textColor: '#EAF2FF',
  showBorders: true,
  borderRadius: 12,
  logoUrl: nothing,
  logoSize: 68,
  logoPosition: 'top-left',
  logoBackground: false,
  logoAsBackground: false,
  logoBackgroundOutside: false,
  logoOverlayEnabled: true,
  logoBackgroundSize: 70,
  channelsEnabled: true,
  channelsPosition: 'left',
  channelsTitle: 'Canales',
  channelsPanelWidthPct: nothing,
  channelsPanelMinPx: nothing,
  channelsPanelMaxPx: nothing,
  headerText: 'Live',
  footerText: nothing,
  headerShowLogo: true,
  headerShowClock: true,
  headerShowDate: true,
  headerHidePageName: false,
  launcherModulesJson: nothing,
  liveCategoriesJson: nothing,
  navigationMode: 'auto',
  sidebarBgColor: nothing,
  sidebarTextColor: nothing,
  loginThemeJson: nothing,
  accessScreensJson: nothing,
  notificationsConfigJson: nothing,
  splashThemeJson: nothing,
  playerUiJson: nothing,
}

const positions = new Set(['logoPosition', 'channelsPosition', 'navigationMode'])

/** What null stores in a field: texts become null, the client would read null as 0 or off elsewhere. */
function clearedLookValue(field: string): unknown {
  const fallback = defaultLook[field] ?? null
  return typeof fallback === 'string' && !positions.has(field) ? null : fallback
}

export function changeLook(company: Company, changes: Record<string, unknown>) {
  const look: Record<string, unknown> = {...(company.look ?? defaultLook)}
  for (const [field, value] of Object.entries(changes)) {
    look[field] = value ?? clearedLookValue(field)
  }
  company.look = look
  renewLookTime(company)
}

/** Editors reload when it differs, so two changes within a millisecond must differ too. */
export function renewLookTime(company: Company) {
  const previous = Date.parse(company.lookUpdatedAt ?? '') || 0
  company.lookUpdatedAt = new Date(Math.max(Date.now(), previous + 1)).toISOString()
}

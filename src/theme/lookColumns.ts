/** The columns of a company's look that an older backend has too, with their types. */
export const olderLookColumns = {
  appName: 'String',
  welcomeText: 'String',
  secondaryText: 'String',
  primaryColor: 'String',
  playerColor: 'String',
  secondaryColor: 'String',
  channelsPanelColor: 'String',
  backgroundColor: 'String',
  textColor: 'String',
  showBorders: 'Boolean',
  borderRadius: 'Int',
  logoUrl: 'String',
  logoSize: 'Int',
  logoPosition: 'String',
  logoBackground: 'Boolean',
  logoAsBackground: 'Boolean',
  logoBackgroundOutside: 'Boolean',
  logoOverlayEnabled: 'Boolean',
  logoBackgroundSize: 'Int',
  headerText: 'String',
  footerText: 'String',
  headerShowLogo: 'Boolean',
  headerShowClock: 'Boolean',
  headerShowDate: 'Boolean',
  launcherModulesJson: 'String',
} as const

/** All that a save of the look can send, and client and panel read. What a column means stands in `lookFields.ts`. */
export const lookColumns = {
  ...olderLookColumns,
  channelsEnabled: 'Boolean',
  channelsPosition: 'String',
  channelsTitle: 'String',
  headerHidePageName: 'Boolean',
  liveCategoriesJson: 'String',
  navigationMode: 'String',
  sidebarBgColor: 'String',
  sidebarTextColor: 'String',
  loginThemeJson: 'String',
  accessScreensJson: 'String',
  notificationsConfigJson: 'String',
  splashThemeJson: 'String',
  playerUiJson: 'String',
} as const

/** Read with the look, saved by a request of their own. */
export const channelsPanelColumns = {
  channelsPanelWidthPct: 'Int',
  channelsPanelMinPx: 'Int',
  channelsPanelMaxPx: 'Int',
} as const

export const CATALOG_ENTRY = 'name streamUrl tvgId streamType groupTitle tvgLogo logoUrl'

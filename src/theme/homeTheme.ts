import type {AccessScreensForm} from './accessScreens'
import type {CatalogChannel, EpgProgram} from './catalogTypes'
import type {LauncherModulesForm} from './launcherModules'
import type {LoginThemeForm} from './loginTheme'
import type {NotificationsConfigForm} from './notificationsConfig'
import type {PlayerUiForm} from './playerUi'
import type {SplashThemeForm} from './splashTheme'

/** A company's look as the backend keeps it. Any field may be missing or null. */
export type TemaEmpresa = {
  companyKey?: string | null
  appName?: string | null
  welcomeText?: string | null
  secondaryText?: string | null
  primaryColor?: string | null
  playerColor?: string | null
  secondaryColor?: string | null
  channelsPanelColor?: string | null
  backgroundColor?: string | null
  textColor?: string | null
  showBorders?: boolean | null
  borderRadius?: number | null
  logoUrl?: string | null
  logoSize?: number | null
  logoPosition?: string | null
  logoBackground?: boolean | null
  logoAsBackground?: boolean | null
  logoBackgroundOutside?: boolean | null
  logoOverlayEnabled?: boolean | null
  logoBackgroundSize?: number | null
  channelsEnabled?: boolean | null
  channelsPosition?: string | null
  channelsTitle?: string | null
  channelsPanelWidthPct?: number | null
  channelsPanelMinPx?: number | null
  channelsPanelMaxPx?: number | null
  channelsList?: string[] | null
  channelsCatalog?: CatalogChannel[] | null
  epgPrograms?: EpgProgram[] | null
  iptvPlaylistUrl?: string | null
  epgUrl?: string | null
  headerText?: string | null
  footerText?: string | null
  headerShowLogo?: boolean | null
  headerShowClock?: boolean | null
  headerShowDate?: boolean | null
  headerHidePageName?: boolean | null
  launcherModulesJson?: string | null
  liveCategoriesJson?: string | null
  navigationMode?: string | null
  sidebarBgColor?: string | null
  sidebarTextColor?: string | null
  loginThemeJson?: string | null
  accessScreensJson?: string | null
  notificationsConfigJson?: string | null
  splashThemeJson?: string | null
  playerUiJson?: string | null
  updatedAt?: string | null
}

/** The theme that screens receive: the company's look over the defaults, with its blocks decoded. */
export type HomeTheme = TemaEmpresa & {
  splashBackgroundColor?: string
  splashSpinnerColor?: string
  splashTextColor?: string
  splashText?: string
  splashLogoUrl?: string
  splashLogoSize?: number
  playerUi?: Partial<PlayerUiForm> | null
  splashTheme?: Partial<SplashThemeForm> | null
  launcherModules?: Partial<LauncherModulesForm> | null
  loginTheme?: Partial<LoginThemeForm> | null
  accessScreens?: Partial<AccessScreensForm> | null
  notificationsConfig?: Partial<NotificationsConfigForm> | null
}

/** The backend's switches for a company's modules; only false switches off. */
export type ModuleSwitches = {
  permitirTvEnVivo?: boolean | null
  permitirSeries?: boolean | null
  permitirPeliculas?: boolean | null
  permitirRadio?: boolean | null
}

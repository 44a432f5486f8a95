import type {ValuesOf} from '../config/writeDocument'
import type {AccessScreensForm} from './accessScreens'
import type {CatalogChannel, EpgProgram} from './catalogTypes'
import type {LauncherModulesForm} from './launcherModules'
import type {LoginThemeForm} from './loginTheme'
import type {channelsPanelColumns, lookColumns} from './lookColumns'
import type {NotificationsConfigForm} from './notificationsConfig'
import type {PlayerUiForm} from './playerUi'
import type {SplashThemeForm} from './splashTheme'

/** A company's look as the backend keeps it. Any field may be missing or null. */
export type TemaEmpresa = ValuesOf<typeof lookColumns & typeof channelsPanelColumns> & {
  companyKey?: string | null
  channelsList?: string[] | null
  channelsCatalog?: CatalogChannel[] | null
  epgPrograms?: EpgProgram[] | null
  iptvPlaylistUrl?: string | null
  epgUrl?: string | null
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

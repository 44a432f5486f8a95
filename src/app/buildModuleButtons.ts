import {LIVE_ART_IMAGE, MOVIE_ART_IMAGE, SERIES_ART_IMAGE} from '../config/brand'
import type {HomeTheme} from '../theme/homeTheme'
import {type LauncherModuleButton, mergeLauncherModuleButtons} from '../theme/launcherModules'
import type {I18nContext} from '../ui/LanguageProvider'
import type {ShellCatalog} from './useShellCatalog'

const modules = [
  {key: 'movie', text: 'tv.home.movies', icon: 'film-outline', artSource: MOVIE_ART_IMAGE},
  {key: 'series', text: 'tv.home.series', icon: 'tv-outline', artSource: SERIES_ART_IMAGE},
  {key: 'live', text: 'tv.home.live', icon: 'desktop-outline', artSource: LIVE_ART_IMAGE},
  {key: 'radio', text: 'tv.home.radio', icon: 'radio-outline'},
] as const

/** The modules that the company offers, under its own names. */
export function buildModuleButtons(
  access: ShellCatalog['moduleAccess'],
  theme: Pick<HomeTheme, 'launcherModules' | 'launcherModulesJson'>,
  t: I18nContext['t'],
): LauncherModuleButton[] {
  const buttons = modules
    .filter(({key}) => access[key])
    .map(({text, ...button}) => ({...button, label: t(text), helper: t(`${text}Helper`)}))
  return mergeLauncherModuleButtons(buttons, theme.launcherModules ?? theme.launcherModulesJson)
}

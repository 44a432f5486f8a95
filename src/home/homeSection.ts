import {LAUNCHER_MODULE_KEYS, type LauncherModuleKey} from '../theme/launcherModules'

/** What is open in the home: nothing (the launcher), a module or a menu page. */
export type HomeSection = '' | LauncherModuleKey | 'settings' | 'screens' | 'notifications'

export function isModuleSection(section: string): section is LauncherModuleKey {
  return (LAUNCHER_MODULE_KEYS as readonly string[]).includes(section)
}

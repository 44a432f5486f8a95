export type LauncherMenuItem = {
  id: 'screens' | 'notifications' | 'reload' | 'settings'
  icon: string
  label: string
  menuBadgeDot?: boolean
}

/** The buttons at the end of the home's navigation, and what they do. */
export type HomeMenu = {
  launcherMenuItems: readonly LauncherMenuItem[]
  onLauncherMenuSelect: (id: LauncherMenuItem['id']) => void
  unreadNotificationCount: number
  showTvLogout: boolean
  onTvLogout: () => void
  onReloadCatalog: () => void
  isReloadingCatalog: boolean
}

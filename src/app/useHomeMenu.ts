import type {HomeMenu, LauncherMenuItem} from '../home/homeMenu.types'
import {useI18n} from '../ui/LanguageProvider'
import {canUsePullToRefresh} from '../ui/pullToRefresh'
import {useShell} from '../ui/shellContext'
import type {ClientState} from './clientState.types'

/** The viewer's own pages, and what else the navigation's end offers. */
export function useHomeMenu({
  home,
  sections,
  viewer,
}: Pick<ClientState, 'home' | 'sections' | 'viewer'>): HomeMenu {
  const {t} = useI18n()
  const shell = useShell()
  const {launcherSummary} = viewer
  const items: LauncherMenuItem[] = [
    {
      id: 'screens',
      icon: 'desktop-outline',
      label: t('tv.menu.screens'),
      menuBadgeDot: launcherSummary?.anyActiveScreen === true,
    },
    {id: 'notifications', icon: 'notifications-outline', label: t('tv.menu.notifications')},
    {id: 'reload', icon: 'refresh-outline', label: t('tv.menu.reloadCatalog')},
    {id: 'settings', icon: 'settings-outline', label: t('tv.menu.settings')},
  ]
  return {
    // A finger pulls the page down instead.
    launcherMenuItems: items.filter(({id}) => id !== 'reload' || !canUsePullToRefresh(shell)),
    onLauncherMenuSelect: id => {
      if (id === 'reload') void home.onPullRefresh()
      else sections.setHomeSection(id)
    },
    unreadNotificationCount: launcherSummary?.unreadNotificationCount ?? 0,
    showTvLogout: viewer.canLogOut,
    onTvLogout: () => {
      sections.setHomeSection('')
      void viewer.logOut()
    },
    onReloadCatalog: () => void home.onPullRefresh(),
    isReloadingCatalog: home.pullRefreshing,
  }
}

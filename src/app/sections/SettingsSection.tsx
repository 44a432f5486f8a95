/*
 * Gives the settings page the viewer's session and its ways out: to the screens section, or back
 * to the launcher. Reloading the catalog is the home's pull to refresh, so both share one progress
 * flag.
 */
import {LauncherSettingsSection} from '../../access/settings/LauncherSettingsSection'
import type {SectionProps} from '../clientState.types'

export function SettingsSection({client, home, sections, viewer, onPersonalListSaved}: SectionProps) {
  return (
    <LauncherSettingsSection
      companyKey={client.companyKey}
      tvJwt={viewer.tvSessionJwt}
      accessAuthType={viewer.companyAccessBootstrap?.authType ?? 'OPEN'}
      tvUsuarioLabel={viewer.tvUserLabel}
      onTvLogout={viewer.logOut}
      onOpenScreens={() => sections.setHomeSection('screens')}
      onReloadCatalog={home.onPullRefresh}
      isReloadingCatalog={home.pullRefreshing}
      onPersonalListSaved={onPersonalListSaved}
      onBack={() => sections.setHomeSection('')}
    />
  )
}

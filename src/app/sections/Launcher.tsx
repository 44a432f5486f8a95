/*
 * Feeds the launcher view from the app's shared state: the module buttons, preview rows, titles to
 * continue and the viewer's access. An empty `homeSection` means that the launcher itself is open,
 * and both the preview rows and the view are told so.
 */
import {ModuleLauncherView} from '../../home/ModuleLauncherView'
import type {LauncherModuleButton} from '../../theme/launcherModules'
import type {SectionProps} from '../clientState.types'
import {useLauncherActions} from '../useLauncherActions'
import {useModulePreviewRows} from '../useModulePreviewRows'

type LauncherProps = SectionProps & {moduleButtons: LauncherModuleButton[]}

/** The home's own page. It stays while a section is open, out of sight. */
export function Launcher(props: LauncherProps) {
  const {client, home, sections, shellCatalog, viewer, playback} = props
  const isLauncherOpen = sections.homeSection === ''
  const modulePreviewRows = useModulePreviewRows({
    catalog: shellCatalog.catalog,
    apiBase: client.apiBase,
    isLauncherOpen,
    isCatalogAwaited: home.isCatalogAwaited,
  })
  // useLauncherActions is a hook called among the props, so it has to run on every render; putting
  // it behind a condition would break the order of hooks. A pull to refresh also counts as
  // refreshing live, but not the other way round.
  return (
    <ModuleLauncherView
      styles={props.styles}
      apiBase={client.apiBase}
      moduleButtons={props.moduleButtons}
      modulePreviewRows={modulePreviewRows}
      continueWatchingItems={playback.watching.launcherItems}
      maintenanceState={home.homeMaintenance}
      isRefreshingLive={home.isRefreshingLive || home.pullRefreshing}
      pullRefreshing={home.pullRefreshing}
      onPullRefresh={home.onPullRefresh}
      setHomeSection={sections.setHomeSection}
      onLauncherItemPress={useLauncherActions(props)}
      tvUsuarioLabel={viewer.tvUserLabel}
      accessAuthType={viewer.companyAccessBootstrap?.authType ?? ''}
      tvJwt={viewer.tvSessionJwt}
      homeActive={isLauncherOpen}
    />
  )
}

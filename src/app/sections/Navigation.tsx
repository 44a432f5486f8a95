/*
 * Shows the menu as a sidebar or a top bar and, over the launcher, the global search. The frame
 * decides the placement; both forms get the same sections, buttons and menu, so they differ in
 * layout only. Whether the search is open is state of this component, and a chosen result goes
 * through the launcher's actions.
 */
import {Suspense, useState} from 'react'
import {HomeSidebarNav} from '../../home/HomeSidebarNav'
import type {HomeStyles} from '../../home/homeStyles'
import {TopBarView} from '../../home/TopBarView'
import type {LauncherModuleButton} from '../../theme/launcherModules'
import type {ClientState} from '../clientState.types'
import {GlobalSearch} from '../lazySections'
import {useHomeMenu} from '../useHomeMenu'
import {useLauncherActions} from '../useLauncherActions'

type NavigationProps = ClientState & {moduleButtons: LauncherModuleButton[]; styles: HomeStyles}

/** The way between the sections, at the edge that the company chose, and the search over all of them. */
export function Navigation(props: NavigationProps) {
  const {client, home, sections, frame, shellCatalog, playback, moduleButtons} = props
  const {homeSection, setHomeSection} = sections
  const menu = useHomeMenu(props)
  const openResult = useLauncherActions(props)
  const [isSearchOpen, setIsSearchOpen] = useState(false)
  // Setting state while rendering makes React render again at once, and the condition is false by
  // then, so it doesn't loop. Without it the search would still count as open and reappear on the
  // return to the launcher.
  if (isSearchOpen && homeSection !== '') setIsSearchOpen(false)
  const onOpenGlobalSearch = () => setIsSearchOpen(true)

  // Left and right give the sidebar; whatever else the placement is goes to the top bar as its
  // edge.
  const {placement} = frame
  return (
    <>
      {placement === 'left' || placement === 'right' ? (
        <HomeSidebarNav
          {...{placement, homeSection, setHomeSection, moduleButtons, menu, onOpenGlobalSearch}}
          styles={props.styles}
          topPadding={frame.topPadding}
        />
      ) : (
        <TopBarView
          {...{homeSection, setHomeSection, moduleButtons, menu, onOpenGlobalSearch}}
          mobileLandscapeCompact={frame.mobileLandscapeCompact}
          topBarTopPadding={frame.topBarTopPadding}
          edge={placement}
        />
      )}
      {isSearchOpen && homeSection === '' && (
        <Suspense>
          <GlobalSearch
            visible
            onClose={() => setIsSearchOpen(false)}
            catalog={shellCatalog.catalog}
            isCatalogAwaited={home.isCatalogAwaited}
            historyItems={playback.watching.historyItems}
            moduleAccess={shellCatalog.moduleAccess}
            apiBase={client.apiBase}
            onSelectResult={openResult}
          />
        </Suspense>
      )}
    </>
  )
}

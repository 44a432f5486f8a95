import {TopBarView} from '../../home/TopBarView'
import type {LauncherModuleButton} from '../../theme/launcherModules'
import {resolveNavBarColor} from '../../theme/themeColors'
import {useShell} from '../../ui/shellContext'
import type {ClientState} from '../clientState.types'

type NavigationProps = ClientState & {moduleButtons: LauncherModuleButton[]}

/** The way between the sections, at the edge that the company chose. */
export function Navigation({home, sections, frame, moduleButtons}: NavigationProps) {
  const {homeTheme} = home
  return (
    <TopBarView
      shell={useShell()}
      homeTheme={homeTheme}
      homeSection={sections.homeSection}
      setHomeSection={sections.setHomeSection}
      moduleButtons={moduleButtons}
      tvRemote={frame.tvRemote}
      mobileLandscapeCompact={frame.mobileLandscapeCompact}
      topBarTopPadding={frame.topBarTopPadding}
      barBackgroundColor={resolveNavBarColor(homeTheme)}
      edge={frame.placement === 'bottom' ? 'bottom' : 'top'}
    />
  )
}

import {ModuleLauncherView} from '../../home/ModuleLauncherView'
import type {LauncherModuleButton} from '../../theme/launcherModules'
import {useShell} from '../../ui/shellContext'
import type {SectionProps} from '../clientState.types'

type LauncherProps = SectionProps & {moduleButtons: LauncherModuleButton[]}

/** The home's own page. It stays while a section is open, out of sight. */
export function Launcher({home, sections, styles, moduleButtons}: LauncherProps) {
  return (
    <ModuleLauncherView
      shell={useShell()}
      styles={styles}
      homeTheme={home.homeTheme}
      moduleButtons={moduleButtons}
      setHomeSection={sections.setHomeSection}
      maintenanceState={home.homeMaintenance}
    />
  )
}

import {useLookStore} from '../look/lookContext'
import type {ThemeForm} from '../look/themeForm'

type LookBlockName = 'loginTheme' | 'accessScreens' | 'notificationsConfig' | 'splashTheme' | 'playerUi'

/** One of the look's blocks, such as the start screen, as a form of its own. */
export function useLookBlock<Name extends LookBlockName>(name: Name) {
  const {themeForm, patchTheme} = useLookStore()
  return {
    values: themeForm[name],
    onChange: (change: Partial<ThemeForm[Name]>) => patchTheme({[name]: change}),
  }
}

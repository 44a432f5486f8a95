import type {ComponentType} from 'react'
import {View} from 'react-native'
import {AppLinkCard} from './AppLinkCard'
import {PanelAppColorsSection} from './PanelAppColorsSection'
import {PersonalizacionSubNav} from './PersonalizacionSubNav'
import {ReconnectDelayCard} from './ReconnectDelayCard'
import {SaveCategoriesCard, SaveMessagesCard} from './SaveLookCard'
import {type PersonalizationSubTab, resolveSubTab} from './subTabs'
import {ThemeActionsCard} from './ThemeActionsCard'
import {WelcomeCard} from './WelcomeCard'

/** The editors of each page, from top to bottom. A new one is a file with its table of fields and a line here. */
const editors: Record<PersonalizationSubTab, readonly ComponentType[]> = {
  app: [ThemeActionsCard, PanelAppColorsSection, WelcomeCard, ReconnectDelayCard, AppLinkCard],
  categorias: [SaveCategoriesCard],
  portadas: [],
  login: [],
  mensajes: [SaveMessagesCard],
}

type PersonalizacionHubProps = {
  activeSubTab: string
  onSubTabChange: (key: PersonalizationSubTab) => void
  /** The company's viewers sign in. */
  hasLoginMode: boolean
  /** Where no sidebar lists the pages. */
  showSubNav?: boolean
}

export function PersonalizacionHub({
  activeSubTab,
  onSubTabChange,
  hasLoginMode,
  showSubNav = true,
}: PersonalizacionHubProps) {
  const active = resolveSubTab(activeSubTab, hasLoginMode)
  const shown: readonly ComponentType[] = Object.hasOwn(editors, active)
    ? editors[active as PersonalizationSubTab]
    : []
  return (
    <View>
      {showSubNav && <PersonalizacionSubNav {...{active, hasLoginMode}} onChange={onSubTabChange} />}
      {shown.map((Editor, index) => (
        <Editor key={`${active}-${index}`} />
      ))}
    </View>
  )
}

import type {ComponentType} from 'react'
import {View} from 'react-native'
import {BREAKPOINTS} from '../../ui/getResponsiveMetrics'
import {useShell} from '../../ui/shellContext'
import {PanelChannelLogosSection} from '../channels/PanelChannelLogosSection'
import {PanelIptvCatalogCard} from '../channels/PanelIptvCatalogCard'
import {PanelLiveCategoriesSection} from '../channels/PanelLiveCategoriesSection'
import {usePanel} from '../panelContext'
import {AppLinkCard} from './AppLinkCard'
import {PanelAccessMessagesSection} from './PanelAccessMessagesSection'
import {PanelAppColorsSection} from './PanelAppColorsSection'
import {PanelLoginThemeSection} from './PanelLoginThemeSection'
import {PanelPlayerUiThemeSection} from './PanelPlayerUiThemeSection'
import {PanelSplashThemeSection} from './PanelSplashThemeSection'
import {PanelVisualThemeSection} from './PanelVisualThemeSection'
import {PersonalizacionLivePreview} from './PersonalizacionLivePreview'
import {PersonalizacionSubNav} from './PersonalizacionSubNav'
import {ReconnectDelayCard} from './ReconnectDelayCard'
import {SaveCategoriesCard, SaveMessagesCard} from './SaveLookCard'
import {listSubTabs, type PersonalizationSubTab} from './subTabs'
import {ThemeActionsCard} from './ThemeActionsCard'
import {WelcomeCard} from './WelcomeCard'

/** The editors of each page, from top to bottom. A new one is a file with its table of fields and a line here. */
const editors: Record<PersonalizationSubTab, readonly ComponentType[]> = {
  app: [
    PanelIptvCatalogCard,
    ThemeActionsCard,
    PanelAppColorsSection,
    PanelPlayerUiThemeSection,
    PanelVisualThemeSection,
    PanelSplashThemeSection,
    WelcomeCard,
    ReconnectDelayCard,
    AppLinkCard,
  ],
  categorias: [PanelIptvCatalogCard, PanelLiveCategoriesSection, SaveCategoriesCard],
  portadas: [PanelIptvCatalogCard, PanelChannelLogosSection],
  login: [PanelLoginThemeSection],
  mensajes: [PanelAccessMessagesSection, SaveMessagesCard],
}

/** Where no sidebar lists the pages, they stand above their editors. */
export function PersonalizacionHub() {
  const {navigation, hasLoginMode} = usePanel()
  const {width} = useShell()
  const tabs = listSubTabs(hasLoginMode)
  const active = tabs.find(({key}) => key === navigation.place.entry)?.key ?? 'app'
  return (
    <View>
      {width <= BREAKPOINTS.mobileMax && tabs.length > 1 && (
        <PersonalizacionSubNav
          {...{tabs, active}}
          onChange={key => navigation.open('personalizacion', key)}
        />
      )}
      {editors[active].map((Editor, index) => (
        <Editor key={`${active}-${index}`} />
      ))}
      <PersonalizacionLivePreview kind={active} />
    </View>
  )
}

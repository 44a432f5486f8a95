import {type ComponentType, useLayoutEffect} from 'react'
import {View} from 'react-native'
import {BREAKPOINTS} from '../../ui/getResponsiveMetrics'
import {useShell} from '../../ui/shellContext'
import {PanelChannelLogosSection} from '../channels/PanelChannelLogosSection'
import {PanelIptvCatalogCard} from '../channels/PanelIptvCatalogCard'
import {PanelLiveCategoriesSection} from '../channels/PanelLiveCategoriesSection'
import {LookReadingCard} from '../look/LookReadingCard'
import {useLookStore} from '../look/lookContext'
import {usePanel} from '../panelContext'
import {useRenewal} from '../useRenewal'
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
    ThemeActionsCard,
    PanelAppColorsSection,
    PanelPlayerUiThemeSection,
    PanelVisualThemeSection,
    PanelSplashThemeSection,
    WelcomeCard,
    ReconnectDelayCard,
    AppLinkCard,
  ],
  categorias: [PanelLiveCategoriesSection, SaveCategoriesCard],
  portadas: [PanelChannelLogosSection],
  login: [PanelLoginThemeSection],
  mensajes: [PanelAccessMessagesSection, SaveMessagesCard],
}

/** The pages that begin with the company's list. */
const pagesWithList: readonly PersonalizationSubTab[] = ['app', 'categorias', 'portadas']
/** Those that edit what is in it. It is read with them alone: it may be a thousand times as long as the look. */
const pagesOfChannels: readonly PersonalizationSubTab[] = ['categorias', 'portadas']

/** Where no sidebar lists the pages, they stand above their editors. */
export function PersonalizacionHub() {
  const {navigation, hasLoginMode} = usePanel()
  const {isLoaded, isCatalogKnown, reading, temaActual, readAnew, readLookAnew, onCatalogSynced} =
    useLookStore()
  const {width} = useShell()
  const tabs = listSubTabs(hasLoginMode)
  const active = tabs.find(({key}) => key === navigation.place.entry)?.key ?? 'app'
  const isOfChannels = pagesOfChannels.includes(active)
  // Before anything is drawn of what was read earlier: rows that are edited now would outlast a colleague's.
  useLayoutEffect(() => {
    if (pagesOfChannels.includes(active)) readAnew()
    else void readLookAnew()
  }, [active, readAnew, readLookAnew])
  useRenewal(isOfChannels ? onCatalogSynced : readLookAnew)
  // Rows that come while one edits them would move under the hand.
  const hasRows = reading === 'done' || reading === 'again'
  const isHere = active === 'categorias' ? hasRows : isOfChannels ? isCatalogKnown : isLoaded
  const canBeSeen = isHere || (temaActual !== null && !isOfChannels)
  return (
    <View>
      {width <= BREAKPOINTS.mobileMax && tabs.length > 1 && (
        <PersonalizacionSubNav
          {...{tabs, active}}
          onChange={key => navigation.open('personalizacion', key)}
        />
      )}
      {pagesWithList.includes(active) && <PanelIptvCatalogCard key={`${active}-list`} />}
      {!isHere && <LookReadingCard key={`${active}-reading`} />}
      {canBeSeen && (
        <>
          {editors[active].map((Editor, index) => (
            <Editor key={`${active}-${index}`} />
          ))}
          <PersonalizacionLivePreview kind={active} />
        </>
      )}
    </View>
  )
}

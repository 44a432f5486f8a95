/*
 * Lists the panel's pages in one table and turns it into the sections that the console's
 * navigation takes. The table holds dictionary keys in place of labels, so it can be built once at
 * load, and `listPanelSections` translates it for the language at hand. Visibility is settled in
 * the same pass.
 */
import type {ConsoleSection} from '../ui/console/console.types'
import type {OfficeI18n, OfficeTextKey} from '../ui/console/useOfficeI18n'
import {AccesoTvSection} from './AccesoTvSection'
import {PanelLiveConnectionsSection} from './connections/PanelLiveConnectionsSection'
import {PanelApiSection} from './crm/PanelApiSection'
import {PanelCustomersSection} from './customers/PanelCustomersSection'
import {PanelServiciosSection} from './customers/services/PanelServiciosSection'
import {PanelDashboardSection} from './dashboard/PanelDashboardSection'
import {PanelNoticesPage} from './notices/PanelNoticesPage'
import {PanelAuthConfigSection} from './PanelAuthConfigSection'
import {PersonalizacionHub} from './personalization/PersonalizacionHub'
import {PERSONALIZATION_SUB_TABS} from './personalization/subTabs'
import {PanelPerfilSection} from './profile/PanelPerfilSection'

/**
 * A console section whose label is still a key, at every depth: `sections` is replaced too, so
 * that nested entries are held to the same rule.
 */
type PanelSection = Omit<ConsoleSection, 'label' | 'sections'> & {
  label: OfficeTextKey
  sections?: readonly PanelSection[]
}

/** The panel's pages in the sidebar's order, with their labels in the dictionary. */
const sections: readonly PanelSection[] = [
  {
    key: 'dashboard',
    label: 'panel.nav.dashboard',
    icon: '◉',
    Page: PanelDashboardSection,
  },
  {
    key: 'personalizacion',
    label: 'panel.nav.personalization',
    icon: '⚙',
    sections: PERSONALIZATION_SUB_TABS,
    Page: PersonalizacionHub,
  },
  {key: 'notificaciones', label: 'panel.nav.notifications', icon: '⚠', Page: PanelNoticesPage},
  {key: 'servicios', label: 'panel.nav.services', icon: '⚒', Page: PanelServiciosSection},
  {key: 'acceso_tv', label: 'panel.nav.tvAccess', icon: '▶', Page: AccesoTvSection},
  {key: 'conexiones_vivo', label: 'panel.nav.liveConnections', icon: '◎', Page: PanelLiveConnectionsSection},
  {key: 'api', label: 'panel.nav.api', icon: '⚙', Page: PanelApiSection},
  {
    key: 'whitelist_blacklist',
    label: 'panel.nav.whitelistBlacklist',
    icon: '▦',
    Page: PanelAuthConfigSection,
  },
  {key: 'clientes', label: 'panel.nav.customerRegistry', icon: '≡', Page: PanelCustomersSection},
  {key: 'perfil', label: 'panel.nav.profile', isHidden: true, Page: PanelPerfilSection},
]

/** The editor of the login screen is there only where viewers sign in. */
export function listPanelSections(t: OfficeI18n['t'], hasLoginMode: boolean): ConsoleSection[] {
  // Calls itself for nested sections, so subpages are translated and hidden by the same rules. An
  // entry marked hidden in the table stays so in either mode; one with the key 'login' is hidden
  // only when `hasLoginMode` is false. The copy leaves the shared table untouched.
  const name = (section: PanelSection): ConsoleSection => ({
    ...section,
    label: t(section.label),
    isHidden: section.isHidden || (section.key === 'login' && !hasLoginMode),
    sections: section.sections?.map(name),
  })
  return sections.map(name)
}

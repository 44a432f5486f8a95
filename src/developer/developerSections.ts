import type {ConsoleSection} from '../ui/console/console.types'
import {CompaniesPage} from './companies/CompaniesPage'
import {NewCompanyPage} from './companies/NewCompanyPage'
import {DeveloperConnectionsModule} from './connections/ConnectionsPage'
import {DeveloperApiModule} from './DeveloperApiModule'
import {DeveloperForceUpdateModule} from './ForceUpdatePage'
import {GlobalStatsPage} from './GlobalStatsPage'
import {DeveloperHealthModule} from './health/HealthPage'
import {DeveloperChannelLabModule} from './lab/ChannelLabPage'
import {DeveloperIptvDashboard} from './lists/IptvDashboard'
import {DeveloperIptvListsModule} from './lists/IptvListsPage'
import {DeveloperNotificationsModule} from './notices/DeveloperNotificationsModule'

/** A new section is a page and a line. */
export const DEVELOPER_SECTIONS: readonly ConsoleSection[] = [
  {key: 'inicio', label: 'Inicio', icon: '⌂', Page: DeveloperIptvDashboard},
  {key: 'listas_iptv', label: 'Listas M3U / IPTV', icon: '☷', Page: DeveloperIptvListsModule},
  {
    key: 'registro',
    label: 'Pre-registro empresa',
    icon: '➕',
    Page: NewCompanyPage,
  },
  {
    key: 'empresas',
    label: 'Lista de empresas',
    icon: '≡',
    Page: CompaniesPage,
  },
  {
    key: 'estadisticas',
    label: 'Estadísticas',
    icon: '◇',
    Page: GlobalStatsPage,
  },
  {key: 'conexiones', label: 'Conexiones', icon: '⚡', Page: DeveloperConnectionsModule},
  {key: 'salud', label: 'Salud catálogo', icon: '♥', Page: DeveloperHealthModule},
  {key: 'lab', label: 'Laboratorio canales', icon: '🧪', Page: DeveloperChannelLabModule},
  {key: 'api', label: 'API', icon: '⚙', Page: DeveloperApiModule},
  {key: 'notificaciones', label: 'Notificaciones', icon: '⚠', Page: DeveloperNotificationsModule},
  {
    key: 'actualizacion',
    label: 'Actualización app',
    icon: '⬆',
    Page: DeveloperForceUpdateModule,
  },
]

import type {HomeMaintenance} from '../session/homeData.types'
import type {ClientCompany} from './useClientCompany'

export type ClientGate = 'companyLoadError' | 'screenLimit' | 'maintenance' | 'offline'

export type ClientGateInput = {
  isHome: boolean
  accessPreviewMode: boolean
  companyKey: string
  homeMaintenance: HomeMaintenance
  screenLimitMessage: string
  /** The viewer has a token of a company with logins. */
  isLoggedIn: boolean
  maintenanceModeActive: boolean
}

/** What takes the place of the whole home; null lets it show. Only these end what plays. */
export function resolveClientGate(input: ClientGateInput): Exclude<ClientGate, 'offline'> | null {
  if (!input.isHome || input.accessPreviewMode) return null
  if (input.homeMaintenance.mode === 'company_load_error') return 'companyLoadError'
  if (!input.companyKey) return null
  if (input.screenLimitMessage && input.isLoggedIn) return 'screenLimit'
  return input.maintenanceModeActive === true ? 'maintenance' : null
}

type Connection = Pick<ClientCompany, 'networkOnline' | 'accessPreviewMode' | 'companyKey'>

/** There is no network, and nothing left that plays. */
export function isCutOff(client: Connection, playbackUrl: string): boolean {
  return !client.networkOnline && playbackUrl === '' && !client.accessPreviewMode && client.companyKey !== ''
}

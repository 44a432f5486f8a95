import type {HomeMaintenance} from '../session/homeData.types'
import type {ClientCompany} from './useClientCompany'

export type ClientGate = 'forceUpdate' | 'companyLoadError' | 'screenLimit' | 'maintenance' | 'offline'

export type ClientGateInput = {
  isUpdateForced: boolean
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
  if (input.accessPreviewMode) return null
  if (input.isUpdateForced) return 'forceUpdate'
  if (input.homeMaintenance.mode === 'company_load_error') return 'companyLoadError'
  if (!input.companyKey) return null
  if (input.screenLimitMessage && input.isLoggedIn) return 'screenLimit'
  return input.maintenanceModeActive === true ? 'maintenance' : null
}

/** There is no network, and nothing left that plays. */
export function isCutOff(
  {accessPreviewMode, companyKey}: Pick<ClientCompany, 'accessPreviewMode' | 'companyKey'>,
  networkOnline: boolean,
  playbackUrl: string,
): boolean {
  return !networkOnline && playbackUrl === '' && !accessPreviewMode && companyKey !== ''
}

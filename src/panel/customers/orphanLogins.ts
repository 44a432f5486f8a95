import type {PanelCustomerCredential} from './customerCredentials'
import type {CustomerRecord} from './customerRecords'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'

/** A TV login without a customer, drawn as if it were one. */
export type OrphanLoginRow = Omit<CustomerRecord, 'id'> & {
  id: string
  orphanTvLogin: true
  loginId: number
  orphanCredential: PanelCustomerCredential
}

export type RegistryRow = CustomerRecord | OrphanLoginRow

export const isOrphanRow = (row: RegistryRow): row is OrphanLoginRow => 'orphanTvLogin' in row

/** By this a user name is compared: neither letter case nor blanks tell two apart. */
export function normalizeTvUsuario(value: unknown): string {
  return String(value ?? '')
    .toLowerCase()
    .replace(/\s+/g, '')
}

/** The logins that the server calls orphans and that no customer claims by key, user name or document. */
export function listOrphanTvLogins(
  rows: readonly CustomerRecord[],
  credentials: readonly PanelCustomerCredential[],
): OrphanLoginRow[] {
  const orphans = credentials.filter(({orphan, loginId}) => orphan === true && Number(loginId) > 0)
  if (orphans.length === 0) return []
  const keys = new Set(rows.map(({customerKey}) => customerKey?.trim()))
  const names = new Set(
    rows.flatMap(({username, documentNumber}) => [username, documentNumber].map(normalizeTvUsuario)),
  )
  const isClaimed = ({customerKey, usuarioCi}: PanelCustomerCredential) => {
    const key = customerKey?.trim()
    const name = normalizeTvUsuario(usuarioCi)
    return (!!key && keys.has(key)) || (!!name && names.has(name))
  }
  return orphans.filter(credential => !isClaimed(credential)).map(toRow)
}

function toRow(credential: PanelCustomerCredential): OrphanLoginRow {
  const username = credential.usuarioCi?.trim() ?? ''
  const loginId = Number(credential.loginId)
  return {
    id: `orphan-login-${loginId}`,
    orphanTvLogin: true,
    loginId,
    customerKey: credential.customerKey ?? null,
    fullName: username || 'Usuario TV sin ficha',
    email: '',
    phone: '',
    documentNumber: '',
    plan: '',
    username,
    authPreference: 'login',
    allowedScreens: DEFAULT_ALLOWED_SCREENS,
    status: 'active',
    note: 'Acceso TV sin ficha de cliente en el panel (puede bloquear un usuario nuevo con el mismo nombre).',
    orphanCredential: credential,
  }
}

export const mergeCustomerRowsWithOrphanLogins = (
  rows: readonly CustomerRecord[],
  credentials: readonly PanelCustomerCredential[],
): RegistryRow[] => [...listOrphanTvLogins(rows, credentials), ...rows]

/** A customer or an orphan login bears this name. */
export function tvUsernameTaken(
  name: string,
  rows: readonly CustomerRecord[],
  credentials: readonly PanelCustomerCredential[],
): boolean {
  const key = normalizeTvUsuario(name)
  if (!key) return false
  return mergeCustomerRowsWithOrphanLogins(rows, credentials).some(({username, documentNumber, fullName}) =>
    [username, documentNumber, fullName].some(text => normalizeTvUsuario(text) === key),
  )
}

import type {PanelCustomerCredential} from './customerCredentials'
import type {CustomerRecord} from './customerRecords'
import {DEFAULT_ALLOWED_SCREENS} from './screenLimits'
import type {LoginClienteEmpresa} from './tvUsers'

export type TvUsersIndex = ReadonlyMap<string, readonly LoginClienteEmpresa[]>

const fold = (text: string | null | undefined) => text?.trim().toLowerCase() ?? ''

/** The accounts by their user name and by their id. */
export function indexTvUsers(users: readonly LoginClienteEmpresa[]): TvUsersIndex {
  const index = new Map<string, LoginClienteEmpresa[]>()
  for (const user of users) {
    for (const key of [`id:${user.id}`, `ui:${fold(user.usuarioCi)}`]) {
      const known = index.get(key)
      if (known) known.push(user)
      else index.set(key, [user])
    }
  }
  return index
}

/** By this name a customer's TV login is looked for. */
export const readTvName = (customer: CustomerRecord, credential: PanelCustomerCredential | null) =>
  (credential?.usuarioCi || customer.username || customer.documentNumber || '').trim()

/** A customer's TV logins. One that is known only from the credentials is drawn as far as it is known. */
export function findTvUsersForCustomer(
  index: TvUsersIndex,
  companyKey: string,
  customer: CustomerRecord,
  credential: PanelCustomerCredential | null,
): readonly LoginClienteEmpresa[] {
  const name = fold(customer.username || customer.documentNumber)
  const found = [
    ...(name ? (index.get(`ui:${name}`) ?? []) : []),
    ...(credential?.loginId ? (index.get(`id:${credential.loginId}`) ?? []) : []),
  ]
  if (found.length > 0 || !credential?.loginId) return [...new Set(found)]
  return [
    {
      id: credential.loginId,
      companyKey,
      usuarioCi: readTvName(customer, credential),
      nombreClienteUsuario: customer.fullName || credential.usuarioCi || '',
      allowedScreens: Number(customer.allowedScreens) || DEFAULT_ALLOWED_SCREENS,
      activeSessionsCount: 0,
      screensManualOverride: false,
      serviceAffiliations: [],
      sessions: [],
    },
  ]
}

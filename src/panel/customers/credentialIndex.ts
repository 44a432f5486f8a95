/*
 * Finds the TV login that belongs to a row of the registry. The credentials are first indexed by
 * customer key and by user name, and lookups then try those maps in turn. Both sides have to clean
 * their keys in the same way, or equal names would miss each other.
 */
import type {PanelCustomerCredential} from './customerCredentials'
import {isOrphanRow, type RegistryRow} from './orphanLogins'

export type CredentialIndex = {
  byCustomerKey: ReadonlyMap<string, PanelCustomerCredential>
  byUsuario: ReadonlyMap<string, PanelCustomerCredential>
}

export function buildCredentialIndex(credentials: readonly PanelCustomerCredential[]): CredentialIndex {
  const byCustomerKey = new Map<string, PanelCustomerCredential>()
  const byUsuario = new Map<string, PanelCustomerCredential>()
  const add = (map: typeof byUsuario, key: string, credential: PanelCustomerCredential) => {
    // Blank keys are skipped, so a row without a key can't match a credential without one. On
    // duplicates the first credential stays.
    if (key && !map.has(key)) map.set(key, credential)
  }
  for (const credential of credentials) {
    add(byCustomerKey, credential.customerKey?.trim() ?? '', credential)
    add(byUsuario, fold(credential.usuarioCi), credential)
  }
  return {byCustomerKey, byUsuario}
}

const fold = (text: string | null | undefined) => text?.trim().toLowerCase() ?? ''

/** The TV login of a row: by its key, else by its user name, else by its document. */
export function findCredential(
  {byCustomerKey, byUsuario}: CredentialIndex,
  row: RegistryRow | null | undefined,
): PanelCustomerCredential | null {
  if (!row) return null
  // An orphan row carries its own credential, so no index is consulted.
  if (isOrphanRow(row)) return row.orphanCredential
  return (
    byCustomerKey.get(row.customerKey?.trim() ?? '') ??
    byUsuario.get(fold(row.username)) ??
    byUsuario.get(fold(row.documentNumber)) ??
    null
  )
}

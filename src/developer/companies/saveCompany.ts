/*
 * Stores an edited company in two steps: first the record's changed fields, then the access mode,
 * each only when its helper finds a change. The record is reported as soon as it is stored. The
 * answer is the new access, or null when none was sent.
 */
import type {ClientAuthConfig} from '../../panel/accessMode'
import {saveAccess} from '../../panel/saveAccess'
import {type Client, updateClient} from '../api/companies'
import {buildClientChange, pickAccessChange} from './companyEditor'
import type {CompanyValues} from './companyForm.types'

type SaveInput = {
  company: Client
  before: CompanyValues
  values: CompanyValues
  shownAccess: ClientAuthConfig | null | undefined
  /** Before the access, which may fail by itself. */
  onSavedRecord: (saved: Partial<Client>) => void
  onOtherAccess: (newest: ClientAuthConfig | null) => void
}

/** Answers the access where that was changed. */
export async function saveCompany(input: SaveInput) {
  const {company, before, values, shownAccess, onSavedRecord, onOtherAccess} = input
  const change = buildClientChange(company.id, before, values)
  if (change) {
    await updateClient(change)
    // The panel password stays out of what the caller gets back.
    const {panelPassword: _, ...saved} = change
    onSavedRecord(saved)
  }
  const clientKey = company.clientKey?.trim()
  const pressed = pickAccessChange(before, values)
  if (!clientKey || !pressed) return null
  const {isOutdated, config} = await saveAccess({clientKey, shown: shownAccess, pressed})
  // The caller gets the newest access before the throw, so the screen already shows it when the
  // message appears.
  if (isOutdated) {
    onOtherAccess(config)
    throw new Error(
      'Alguien cambió el acceso de la empresa entretanto. Ahora se muestra el actual: revíselo antes de guardar.',
    )
  }
  if (!config) throw new Error('No se pudo guardar el modo de acceso')
  return config
}

/*
 * Applies a set of changes to a company in place. The panel user name is checked first, so a
 * refused change leaves the company as it was. Then the fields are laid over it, the logo is
 * stored and the time of the change is renewed.
 */
import type {Company} from '../data/company.types'
import {makeCompany} from '../data/newCompany'
import {nowIso, type State} from '../data/state'
import {storeImage} from '../data/storeImage'
import {refuse} from './call'

const cleared: Record<string, unknown> = {...makeCompany(0, {})}
const always = new Set(['id', 'clientKey', 'companyToken', 'claveEmpresa', 'panelPassword'])

/** Compared without letter case, as the login does. */
export function refuseTakenPanelUser(state: State, username: unknown, owner?: Company) {
  const name = typeof username === 'string' ? username.trim() : ''
  const isSame = (other: string | null) => other?.toLowerCase() === name.toLowerCase()
  const taken = state.companies.some(known => known !== owner && isSame(known.panelUsername))
  if (name && taken) refuse(`Duplicate entry '${name}' for key 'panelUsername'`)
}

/** Lays the arguments of a change over the company. */
export function changeCompany(state: State, company: Company, changes: Record<string, unknown>) {
  refuseTakenPanelUser(state, changes.panelUsername, company)
  for (const [field, value] of Object.entries(changes)) {
    if (always.has(field) || (field === 'name' && !value)) continue
    // Only null and undefined fall back to a new company's value, or to null if it has none; false
    // and 0 are kept.
    Object.assign(company, {[field]: value ?? cleared[field] ?? null})
  }
  company.logoUrl = storeImage(state, company.logoUrl)
  // The loop skips the password, so that an empty or null one leaves the old one in force.
  if (typeof changes.panelPassword === 'string' && changes.panelPassword)
    company.panelPassword = changes.panelPassword
  company.updatedAt = nowIso()
}

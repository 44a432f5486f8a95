/*
 * Keeps a company's customer records and answers with them. A record is stored apart from the TV
 * login that belongs to it, so each answer joins the two, and a change or removal has to carry
 * over to the login as well. Records are changed in place, in the list that the company itself
 * holds. The paging helper here also serves the lists of other operations.
 */
import type {Company, Customer} from '../data/company.types'
import {allowedScreensOf, endLogin, limitScreens} from '../data/deviceRules'
import {findLogins, servicesSummaryOf} from '../data/loginAnswers'
import {companyIdOf, makeCustomer, newId} from '../data/newCompany'
import {findCompany, type State} from '../data/state'
import {type Call, requireCompany} from './call'

interface CustomerInput {
  fullName?: string | null
  email?: string | null
  phone?: string | null
  documentType?: string | null
  documentNumber?: string | null
  username?: string | null
  authPreference?: string | null
  allowedScreens?: number | null
  status?: string | null
  plan?: string | null
  note?: string | null
}

export interface Page {
  search?: string | null
  limit?: number | null
  offset?: number | null
}

/**
 * Searches first and cuts the page afterwards, so the offset counts within the matches. A row
 * matches if any of its texts contains the search, whatever the letter case; null texts are passed
 * over.
 */
export function pageOf<Row>(
  rows: Row[],
  {search, limit, offset}: Page,
  textsOf: (row: Row) => (string | null)[],
) {
  const wanted = search?.trim().toLowerCase()
  const found = wanted
    ? rows.filter(row => textsOf(row).some(text => text?.toLowerCase().includes(wanted)))
    : rows
  const start = offset ?? 0
  // Offset 20 with limit 10 gives rows 20 to 29, counted from zero. A limit of null or 0 means all
  // the remaining rows.
  return found.slice(start, limit ? start + limit : undefined)
}

/**
 * `findLogin` can be handed in, so that a list prepares the lookup once and not for every row.
 * With a login, the limit that is in force for it replaces the number stored on the customer.
 */
function toAnswer(company: Company, customer: Customer, findLogin = findLogins(company)) {
  const login = findLogin(customer)
  return {
    ...customer,
    allowedScreens: login ? allowedScreensOf(company, login) : customer.allowedScreens,
    servicesSummary: servicesSummaryOf(company, login),
  }
}

/** Cleared texts are null; these three always say something. */
const defaults = {authPreference: 'login', status: 'active', allowedScreens: 3}

/**
 * An absent field stays as it is, while null resets it. The screen limit is taken out of the loop
 * because it may have to change the login too.
 */
function changeCustomer(company: Company, customer: Customer, {allowedScreens, ...input}: CustomerInput) {
  for (const [field, value] of Object.entries(input)) {
    // A customer keeps the old name rather than lose it to an empty one.
    if (field === 'fullName' && !value) continue
    Object.assign(customer, {[field]: value ?? defaults[field as keyof typeof defaults] ?? null})
  }
  // Absent means unchanged; null goes on, to reset the limit.
  if (allowedScreens === undefined) return

  const login = findLogins(company)(customer)
  // With null the customer gets the default of 3 and the login loses its manual limit. With 5, on
  // a login that now has 3, the manual limit becomes 5, provided `limitScreens` lets 5 pass.
  customer.allowedScreens = limitScreens(allowedScreens ?? defaults.allowedScreens)
  // A form sends the limit along with every other change; only another number is a limit by hand.
  if (login && allowedScreens === null) login.manualLimit = null
  else if (login && customer.allowedScreens !== allowedScreensOf(company, login)) {
    login.manualLimit = customer.allowedScreens
  }
}

function findCustomer(state: State, id: number) {
  // The customer's id alone leads to the company, so these calls need no company key.
  const company = state.companies.find(known => known.id === companyIdOf(id))
  const customer = company?.customers().find(known => known.id === id)
  return company && customer ? {company, customer} : undefined
}

/** Removes customers with their TV logins, services and allowed addresses. Answers how many there were. */
function removeCustomers(state: State, company: Company, ids: Set<number>): number {
  const customers = company.customers()
  const removed = customers.filter(({id}) => ids.has(id))
  const kept = customers.filter(({id}) => !ids.has(id))
  // The list is emptied and refilled, not replaced, because `customers()` hands out the list and
  // offers no way to set another one.
  customers.length = 0
  for (const customer of kept) customers.push(customer)

  const keys = new Set(removed.map(({customerKey}) => customerKey))
  // Logins are ended while they are still in the company's list; only then are they filtered out.
  // Logins and addresses without a customer key stay.
  for (const login of company.logins) if (keys.has(login.customerKey ?? '')) endLogin(state, company, login)
  company.logins = company.logins.filter(({customerKey}) => !keys.has(customerKey ?? ''))
  company.authEntries = company.authEntries.filter(({customerKey}) => !keys.has(customerKey ?? ''))
  return removed.length
}

export const customerOperations = {
  customerRecords({companyKey, ...page}: {companyKey: string} & Page, {state}: Call) {
    const company = findCompany(state, companyKey)
    if (!company) return []
    const found = pageOf(
      company.customers(),
      page,
      ({fullName, username, email, phone, documentNumber, note}) => {
        return [fullName, username, email, phone, documentNumber, note]
      },
    )
    // One lookup serves the whole page.
    const findLogin = findLogins(company)
    return found.map(customer => toAnswer(company, customer, findLogin))
  },

  addCustomerRecord(
    {companyKey, fullName, ...input}: CustomerInput & {companyKey: string; fullName: string},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    const customer = makeCustomer(newId(company), fullName)
    // Runs the same rules as a later update, so null texts get their defaults on a new customer
    // too.
    changeCustomer(company, customer, input)
    // New customers come first in the list.
    company.customers().unshift(customer)
    return toAnswer(company, customer)
  },

  updateCustomerRecord({id, ...input}: CustomerInput & {id: number}, {state}: Call) {
    const found = findCustomer(state, id)
    if (!found) return null
    changeCustomer(found.company, found.customer, input)
    return toAnswer(found.company, found.customer)
  },

  removeCustomerRecord({id}: {id: number}, {state}: Call) {
    const found = findCustomer(state, id)
    // An unknown id answers false and removes nothing.
    return found ? removeCustomers(state, found.company, new Set([id])) > 0 : false
  },

  removeCustomerRecordsBulk({companyKey, ids}: {companyKey: string; ids: number[]}, {state}: Call) {
    const company = requireCompany(state, companyKey)
    const wanted = new Set(ids)
    // Must be read before the removal, or the removed ids would count as missing as well. For ids
    // 1, 1 and 2 where only 1 exists, the answer is 1 deleted and 1 failed, since repeated ids
    // merge in the set.
    const present = new Set(company.customers().map(({id}) => id))
    const missing = Array.from(wanted).filter(id => !present.has(id))
    const deleted = removeCustomers(state, company, wanted)
    return {deleted, failed: missing.length, errors: missing.map(id => `El cliente ${id} no existe.`)}
  },

  agregarWhitelistEmpresa(
    {
      companyKey,
      customerKey,
      entryValue,
    }: {companyKey: string; customerKey?: string | null; entryValue: string},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    const entry = {
      id: newId(company),
      entry: entryValue.trim(),
      listType: 'whitelist',
      customerKey: customerKey ?? undefined,
    }
    company.authEntries.push(entry)
    return entry
  },
}

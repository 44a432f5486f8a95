/*
 * Decides whether a request must fail as it would on an older backend, and with what message. The
 * variables show whether the request concerns the company marked as older; only then is the
 * query's text tested against the known faults. Undefined means that the request can go on as
 * usual.
 */
import {companyIdOf} from './data/newCompany'
import type {State} from './data/state'

const missingField = (field: string, type: string) => `Cannot query field "${field}" on type "${type}".`

/** What an older backend says to documents that it doesn't know; the first match wins. */
const faults: {asks: RegExp[]; message: string}[] = [
  {asks: [/companyRuntimeConfig/], message: missingField('companyRuntimeConfig', 'Query')},
  {asks: [/liveCategoriesJson/], message: missingField('liveCategoriesJson', 'TemaEmpresa')},
  {
    asks: [/headerHidePageName/],
    message: "ER_BAD_FIELD_ERROR: Unknown column 'header_hide_page_name' in 'field list'",
  },
  {
    asks: [/allowedScreens/, /customerRecords|addCustomerRecord|updateCustomerRecord/],
    message: missingField('allowedScreens', 'CustomerRecord'),
  },
]

/** One sample company is served as if by an older backend. */
export function olderBackendFault(query: string, variables: Record<string, unknown>, state: State) {
  // Texts are trimmed, so a key sent with spaces around it is still recognised.
  const keys = Object.values(variables).map(value => (typeof value === 'string' ? value.trim() : value))
  const company = state.companies.find(({isOlder}) => isOlder)
  // Any of the company's three keys may stand in any variable; a numeric `id` counts if it belongs
  // to this company.
  const isAddressed =
    company &&
    ([company.clientKey, company.companyToken, company.claveEmpresa].some(key => keys.includes(key)) ||
      (typeof variables.id === 'number' && companyIdOf(variables.id) === company.id))
  return isAddressed
    ? faults.find(({asks}) => asks.every(pattern => pattern.test(query)))?.message
    : undefined
}

import type {Client} from '../api/companies'

const SHOWN = 40

/** By name or key; the rest is reached by typing more. */
export function findCompanies(companies: readonly Client[], text: string): Client[] {
  const sought = text.trim().toLowerCase()
  return companies
    .filter(({name, clientKey}) =>
      [name, clientKey].some(value => (value ?? '').toLowerCase().includes(sought)),
    )
    .slice(0, SHOWN)
}

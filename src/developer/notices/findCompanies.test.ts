/*
 * Filters fifty companies: an empty text matches all and is cut to 40, while case and outer spaces
 * don't matter.
 */
import {findCompanies} from './findCompanies'

test('companies are found by name or key, forty at most', () => {
  const companies = Array.from({length: 50}, (_, id) => ({
    id,
    name: `Filial ${id}`,
    clientKey: `clave-${id}`,
  }))
  expect(findCompanies(companies, '')).toHaveLength(40)
  expect(findCompanies(companies, ' FILIAL 47 ')).toEqual([companies[47]])
  expect(findCompanies(companies, 'Clave-49')).toEqual([companies[49]])
})

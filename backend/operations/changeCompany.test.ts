/** @jest-environment node */
import {createState} from '../data/state'
import {changeCompany} from './changeCompany'

test('a company keeps a field that the samples lack, and null clears it', () => {
  const state = createState('http://localhost')
  const [company] = state.companies
  // `clientKey` is skipped without an error, so the rest of the change still applies.
  changeCompany(state, company, {website: 'https://brumal.example', clientKey: 'other'})
  expect(company).toMatchObject({website: 'https://brumal.example'})
  expect(company.clientKey).not.toBe('other')
  // `website` has no default and stays null, while `permitirRadio` returns to a new company's
  // value, true.
  changeCompany(state, company, {website: null, permitirRadio: null})
  expect(company).toMatchObject({website: null, permitirRadio: true})
})

/** @jest-environment node */
import {changeLook} from './look'
import {makeCompany} from './newCompany'

test('a look keeps a field that the default one lacks, and null clears it', () => {
  const company = makeCompany(1, {})
  changeLook(company, {accentColor: '#00FF00', logoSize: null})
  expect(company.look).toMatchObject({accentColor: '#00FF00', logoSize: 68})
  changeLook(company, {accentColor: null})
  expect(company.look).toMatchObject({accentColor: null, logoSize: 68})
})

/** @jest-environment node */
import {makeNotice} from './newCompany'
import {noticesFor} from './noticeRules'
import {createState, findCompany} from './state'

// The first notice differs from the login in case, the second matches through the customer's
// document number, so ana gets both. Neither beto nor a reader without a login gets one. Assigning
// the list drops the sample notices, which would otherwise count.
test('a notice for one customer is found by their identity number as by their user’s name', () => {
  const company = findCompany(createState('http://localhost'), 'nubera')!
  const [ana, beto] = ['ana', 'beto'].map(name => company.logins.find(({usuarioCi}) => usuarioCi === name)!)
  const {documentNumber} = company.customers().find(({customerKey}) => customerKey === ana.customerKey)!
  company.notices = ['ANA', documentNumber].map(usuarioCi => makeNotice(company, 'Aviso', {usuarioCi}))
  expect([ana, beto, undefined].map(login => noticesFor(company, {login, ip: '203.0.113.7'}).length)).toEqual(
    [2, 0, 0],
  )
})

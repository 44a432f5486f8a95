/*
 * Checks which title a form is refused with and what is sent of its changed fields.
 */
import {emptyProfile, findRefusal, toProfileInput} from './companyProfile'

/**
 * The user name is filled in because a form without one is refused, which would hide what the
 * other rows are about.
 */
const form = {...emptyProfile(), panelUsername: ' Nubera '}

// Each row changes this form. `undefined` means accepted: `findRefusal` gives null, and `?.[0]`
// turns that into undefined.
test.each([
  ['nothing new', {}, undefined],
  ['a confirmation alone', {panelPasswordConfirm: 'demo1234'}, 'Clave corta'],
  ['seven characters, and no user name', {panelPassword: '1234567', panelUsername: ''}, 'Clave corta'],
  ['another confirmation', {panelPassword: 'demo1234', panelPasswordConfirm: 'demo1235'}, 'No coincide'],
  ['eight blanks', {panelPassword: ' '.repeat(8), panelPasswordConfirm: ' '.repeat(8)}, undefined],
  ['a blank user name', {panelUsername: '  '}, 'Usuario requerido'],
])('%s', (_, change, title) => expect(findRefusal({...form, ...change})?.[0]).toBe(title))

test('empty texts clear, the user name is folded, and a password goes as it was typed', () => {
  const changed = {panelUsername: ' Nubera ', city: ' ', address: ' Calle 1 ', specialTaxpayer: false}
  const password = {panelPassword: ' demo123 ', panelPasswordConfirm: ' demo123 '}
  expect(toProfileInput({...changed, ...password})).toEqual({
    panelUsername: 'nubera',
    city: null,
    address: 'Calle 1',
    specialTaxpayer: false,
    panelPassword: ' demo123 ',
  })
  // An empty password is left out altogether, not sent as null like other empty texts, so it can't
  // clear the one in use.
  expect(toProfileInput({panelPassword: ''})).toEqual({})
})

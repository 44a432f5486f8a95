/*
 * Checks the registry's plain rules without a server or a screen: how limits and granted screens
 * are worked out, which TV logins belong to nobody, when a user name is taken, what a search finds
 * and how a CSV export is written. Rows of literal input go straight into the functions, and the
 * two builders below fill in the fields that a case doesn't care about.
 */
import type {PanelCustomerCredential} from './customerCredentials'
import {writeCustomersCsv} from './customerCsvExport'
import type {CustomerRecord} from './customerRecords'
import {findCustomers} from './customerSearch'
import {listOrphanTvLogins, tvUsernameTaken} from './orphanLogins'
import {computeTotalScreens, normalizeAllowedScreens} from './screenLimits'

// Zero is a number, so it is raised to 1, while blank text and a word fall back to the default of
// 3.
test.each([
  [undefined, 3],
  ['  ', 3],
  ['0', 1],
  ['-2', 1],
  ['4.8', 4],
  ['12', 9],
  ['dos', 3],
])('a limit of %p is %p', (value, limit) => expect(normalizeAllowedScreens(value)).toBe(limit))

// In the last row the first service gives 1 × 2 and the second, with no quantity, 2 × 1: together
// 4. A zero for screens counts as the default 3, and a zero quantity as one unit.
test.each([
  [[], 3],
  [[{screensPerService: 12, quantity: 1}], 9],
  [[{screensPerService: 0, quantity: 0}], 3],
  [[{screensPerService: 1, quantity: 2}, {screensPerService: 2}], 4],
])('the services %j grant %p screens', (services, screens) =>
  expect(computeTotalScreens(services)).toBe(screens),
)

const customer = (fields: Partial<CustomerRecord>) =>
  ({id: 1, fullName: 'Ana Robles', ...fields}) as CustomerRecord
const login = (usuarioCi: string, fields: Partial<PanelCustomerCredential> = {}) =>
  ({loginId: 7, usuarioCi, customerKey: null, orphan: true, ...fields}) as PanelCustomerCredential

test.each([
  ['claimed by name', login(' Ana  R '), []],
  ['claimed by key', login('otra', {customerKey: 'cli-1'}), []],
  ['no orphan for the server', login('otra', {orphan: false}), []],
  ['without an id', login('otra', {loginId: 0}), []],
  ['claimed by nobody', login('otra'), ['otra']],
  ['without a name', login(' '), ['Usuario TV sin ficha']],
])('a login %s', (_, credential, names) => {
  // The customer's user name is “anar”, so the first row also shows that capitals and spaces don't
  // keep a login from being claimed.
  const rows = listOrphanTvLogins([customer({username: 'anar', customerKey: 'cli-1'})], [credential])
  expect(rows.map(({fullName}) => fullName)).toEqual(names)
})

test.each([
  ['ANA robles', true],
  ['juan', true],
  ['beto', false],
  ['', false],
])('the user name %p is taken: %p', (name, isTaken) =>
  expect(tvUsernameTaken(name, [customer({})], [login('Juan')])).toBe(isTaken),
)

test('a search finds the same, however it was typed', () => {
  const rows = [
    customer({note: 'Torre Norte'}),
    customer({fullName: 'Beto Luna', email: 'TORRE@example.com'}),
  ]
  const count = (search: string) => findCustomers(rows, search).length
  // “torre” is in one customer's note and in the other's address, hence 2; “torre n” fits the note
  // alone. An empty search keeps everyone.
  expect([' torre ', 'torre n', 'torr', 'luna', 'a', ''].map(count)).toEqual([2, 1, 2, 1, 2, 2])
})

test('an export has the columns of the access mode, and quotes what would break a line', () => {
  // The empty status comes out as “active” and the missing limit as 3. The note has a comma,
  // quotes and a line break, so it is wrapped in quotes and its own quotes are doubled.
  const row = customer({username: 'ana', note: 'Paga en efectivo, pide "factura"\ny llama antes', status: ''})
  expect(writeCustomersCsv([row], 'login')).toBe(
    'fullName,email,phone,documentNumber,allowedScreens,status,plan,services,username,password,note\n' +
      'Ana Robles,,,,3,active,,—,ana,,"Paga en efectivo, pide ""factura""\ny llama antes"',
  )
  expect(writeCustomersCsv([], 'whitelist')).toContain(',ip,note')
})

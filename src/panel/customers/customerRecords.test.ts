/*
 * Checks the customer requests against a local backend, with one company on the current schema and
 * one on an older one. The tests compare what the functions return with the calls that the backend
 * has noted, read through readPages as a list of offsets. The backend is shared by the whole file,
 * so a test that counts calls from zero resets it first.
 */
import {withSettings} from '../../config/withSettings.fake'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {addCustomerRecord, fetchCustomerRecords, updateCustomerRecord} from './customerRecords'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const readPages = async () => {
  const calls = await backend.listCalls()
  return calls.filter(({on}) => on === 'customerRecords').map(({variables}) => variables?.offset)
}

test('all customers come page by page, each of them once', async () => {
  const records = await fetchCustomerRecords('nubera__c1')
  expect(new Set(records.map(({id}) => id)).size).toBe(2600)
  // Five full pages of 500 and a last one of 100, whose shortness ends the reading.
  expect(await readPages()).toEqual([0, 500, 1000, 1500, 2000, 2500])
  // Only 600 of the 2600 lie beyond offset 2000, so the maximum of 700 isn't reached.
  expect(await fetchCustomerRecords('nubera__c1', {maxRecords: 700, startOffset: 2000})).toHaveLength(600)
  expect(await fetchCustomerRecords('nubera__c1', {search: 'Torre Norte'})).toHaveLength(25)
})

test('an older server gives its whole list at once', async () => {
  const records = await fetchCustomerRecords('antigua__c7')
  expect(records.every(({allowedScreens}) => allowedScreens === 3)).toBe(true)
  await backend.reset()
  expect(await fetchCustomerRecords('antigua__c7', {startOffset: records.length})).toEqual([])
})

test('where the page says that the server is older, it is asked in its own words at once', async () => {
  await backend.reset()
  const page = {LEGACY_CUSTOMER_SCHEMA: '1'}
  // The setting is read once, when the module loads, so the module has to be required while the
  // setting is in place.
  const client = withSettings(
    {page},
    () => require('./customerRecords') as typeof import('./customerRecords'),
  )
  expect(await client.fetchCustomerRecords('nubera__c1')).toHaveLength(2600)
  // One call without an offset: the newer query wasn't tried first.
  expect(await readPages()).toEqual([undefined])
})

test('an older server is told only what it knows of a customer', async () => {
  const contact = {email: null, phone: null, documentNumber: null, username: null}
  const person = {fullName: 'Ana Robles', ...contact, authPreference: 'login', note: null}
  const added = await addCustomerRecord({
    ...person,
    companyKey: 'antigua__c7',
    ...{status: 'active', plan: 'Oro', allowedScreens: 6},
  })
  expect(added).toMatchObject({fullName: 'Ana Robles', allowedScreens: 6})
  const changed = await updateCustomerRecord({...person, id: added!.id, note: 'Avisar', plan: 'Oro'})
  // The change names no limit and the older server tells none, so the default of 3 stands in.
  expect(changed).toMatchObject({note: 'Avisar', allowedScreens: 3})
  await expect(updateCustomerRecord({id: added!.id, plan: 'Plata'})).rejects.toThrow()
})

test('nobody waits for the pages that a signed-out user would have read', async () => {
  await backend.reset()
  const leaving = new AbortController()
  const reading = fetchCustomerRecords('nubera__c1', {signal: leaving.signal})
  // The first page has been asked for by now; the abort keeps the second from following.
  leaving.abort()
  await expect(reading).rejects.toThrow()
  expect(await readPages()).toEqual([0])
})

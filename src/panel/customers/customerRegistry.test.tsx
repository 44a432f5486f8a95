/*
 * Drives the customer registry hook against a local backend, with an eye to what goes wrong
 * between the two: refused steps, lost or late answers, and changes made by a colleague while a
 * page stands open. A test opens the registry, prepares the backend's next answers, acts through
 * the hook and then compares its rows with what the server holds, asked directly through the
 * request functions. Held answers fix the order in which things arrive, so they have to be set up
 * before the call they concern and let go after the rival step. The backend is shared and reset
 * before each test; app alerts gather in a common list.
 */
import {act, renderHook, waitFor} from '@testing-library/react-native'
import type {ReactNode} from 'react'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {fetchClientAuthConfig, setClientAuthConfig} from '../accessMode'
import {fetchPanelCustomerCredentials} from './customerCredentials'
import {importCustomerCsvRows, parseCustomerCsvText} from './customerCsvImport'
import {
  addCustomerRecord,
  fetchCustomerRecords,
  removeCustomerRecord,
  updateCustomerRecord,
} from './customerRecords'
import {createPanelTvUser, findPanelTvUsers, updatePanelTvUserAllowedScreens} from './tvUsers'
import {useCustomerRegistryState} from './useCustomerRegistryState'
import {useTvUsers} from './useTvUsers'

/**
 * The sums below rest on this company: it starts with 2600 customers and with access by login.
 */
const COMPANY = 'nubera__c1'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
// Tests add and remove customers, so without the reset the fixed sums would depend on their order.
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * Each rendered hook gets a provider of its own, so two registries in one test stand for two open
 * pages.
 */
const wrapper = ({children}: {children: ReactNode}) => (
  <ServerDataProvider user="panel">{children}</ServerDataProvider>
)

async function openRegistry() {
  const {result} = await renderHook(() => useCustomerRegistryState(COMPANY), {wrapper})
  // A failed reading counts as settled too, so that the tests of failures can open the registry
  // the same way.
  await waitFor(() => expect(result.current.isWhole || result.current.hasFailed).toBe(true))
  await waitFor(() => expect(result.current.companyAuthMode).toBe('login'))
  // What is returned is the live holder: its current has to be read again after each act to see
  // the new state.
  return result
}

/**
 * Holds both a password and an address, so the same values will do for either closed mode.
 */
const eva = {
  fullName: 'Eva Mora',
  username: 'eva',
  loginPassword: 'demo1234',
  whitelistIp: '198.51.100.7',
}
const contact = {email: null, phone: null, documentNumber: null, username: null, note: null}
const person = {fullName: 'Eva Mora', authPreference: 'login', ...contact}

// An empty answer leads to the registry's own text, while an error from the server is passed on in
// the server's words.
test.each([
  ['login', 'agregarLoginClienteEmpresa', {value: null}, 'No se pudo crear el acceso TV.'],
  ['whitelist', 'agregarWhitelistEmpresa', {error: 'IP reservada.'}, 'IP reservada.'],
  ['whitelist', 'agregarWhitelistEmpresa', {value: null}, 'No se pudo autorizar la IP del cliente.'],
] as const)(
  'a customer without the access of mode %s isn’t kept (%s, %o)',
  async (mode, on, answer, text) => {
    const registry = await openRegistry()
    // The registry opens in login mode, so the other modes need a change first.
    if (mode !== 'login') await act(() => registry.current.setCompanyAccessMode(mode))
    await backend.next({on, ...answer})
    await expect(registry.current.addRecordFromValues(eva)).rejects.toThrow(text)
    expect(await fetchCustomerRecords(COMPANY, {search: 'Eva Mora'})).toEqual([])
    // The prepared answer is used up by now. The same values go through, and exactly one record
    // shows that the refused attempt left none behind.
    await registry.current.addRecordFromValues(eva)
    expect(await fetchCustomerRecords(COMPANY, {search: 'Eva Mora'})).toHaveLength(1)
  },
)

const LOST = /^No llegó la respuesta del servidor\./

test.each([
  ['login', 'addCustomerRecord'],
  ['login', 'agregarLoginClienteEmpresa'],
  ['open', 'addCustomerRecord'],
] as const)(
  'with access %s a second press after a lost answer to %s makes nobody twice',
  async (mode, on) => {
    const registry = await openRegistry()
    if (mode !== 'login') await act(() => registry.current.setCompanyAccessMode(mode))
    await act(() => registry.current.changeForm(eva))
    // The server does its work and just the answer goes missing, which is why the list grows to
    // 2601 after the error.
    backend.loseAnswer(on)
    await act(() => registry.current.addRecord())
    expect(registry.current.formFeedback).toMatchObject({type: 'error', message: expect.stringMatching(LOST)})
    // The list that shows by now whom the first press has made.
    await waitFor(() => expect(registry.current.rows).toHaveLength(2601))

    // The first press had no phone. One filled in afterwards still means the same person, so the
    // second press has to bring the existing record up to date.
    await act(() => registry.current.changeForm({phone: '+34 600 111 222'}))
    await act(() => registry.current.addRecord())
    expect(registry.current.formFeedback?.type).toBe('success')
    const found = await fetchCustomerRecords(COMPANY, {search: 'Eva Mora'})
    expect(found).toMatchObject([{phone: '+34 600 111 222'}])
    const logins = await fetchPanelCustomerCredentials(COMPANY, {usuarioCi: 'eva'})
    // An open company gives no login, so none may turn up there; with login there must be one and
    // not two.
    expect(logins).toHaveLength(mode === 'login' ? 1 : 0)
  },
)

// Two different phones under one name mean two people, while the same name and phone mean a
// repeated press, even with somebody else registered in between. The expected phones stand newest
// first.
test.each<[string, [name: string, phone: string][], phones: string[]]>([
  [
    'somebody else of the same name is registered as well',
    [
      ['Eva Mora', '+34 600 111 222'],
      ['Eva Mora', '+34 600 333 444'],
    ],
    ['+34 600 333 444', '+34 600 111 222'],
  ],
  [
    'nobody is made twice when somebody else was registered',
    [
      ['Eva Mora', '+34 600 111 222'],
      ['Sol Paz', '+34 600 333 444'],
      ['Eva Mora', '+34 600 111 222'],
    ],
    ['+34 600 111 222'],
  ],
])('%s after a lost answer', async (_, people, phones) => {
  const registry = await openRegistry()
  await act(() => registry.current.setCompanyAccessMode('open'))
  // Set up once, ahead of the loop, so it concerns the first person of each list.
  backend.loseAnswer('addCustomerRecord')
  for (const [fullName, phone] of people) {
    await act(() => registry.current.changeForm({fullName, phone}))
    await act(() => registry.current.addRecord())
  }
  const found = await fetchCustomerRecords(COMPANY, {search: 'Eva Mora'})
  expect(found.map(({phone}) => phone)).toEqual(phones)
})

test('who was removed without an answer leaves the list', async () => {
  const registry = await openRegistry()
  backend.loseAnswer('removeCustomerRecord')
  // The error is told, yet the server did remove the customer, so the list goes from 2600 to 2599.
  await act(() => registry.current.removeRecord(registry.current.rows[0].id))
  expect(openAppAlerts.get().at(-1)?.message).toMatch(LOST)
  await waitFor(() => expect(registry.current.rows).toHaveLength(2599))
})

test('a page that stood open gives nobody a second login, and removes none that a colleague gave away', async () => {
  const registry = await openRegistry()
  // Lucía is a customer without a login, and the orphan is a login without a customer.
  const [lucia] = registry.current.rows.filter(row => !registry.current.resolveCredentialForRow(row))
  const [orphan] = registry.current.orphanRows
  // Sent past the open page: the orphan's username becomes Lucía's document, so the login now
  // belongs to her. The page still shows it as an orphan and has to find out before it removes
  // anything.
  await updateCustomerRecord({id: lucia.id, documentNumber: orphan.username})
  expect(await act(() => registry.current.removeOrphanTvLogin(orphan.loginId))).toBe(false)
  expect(await findPanelTvUsers(COMPANY, orphan.username!)).toHaveLength(1)

  // A second page gives Lucía a login that the first one hasn't seen; the first must then refuse
  // another and name the one she has.
  const colleague = await openRegistry()
  const giveLogin = ({current}: typeof registry, username: string) =>
    current.createTvAccessForRecord(lucia, {username, clave: 'demo1234'})
  await act(() => giveLogin(colleague, 'lucia'))
  await expect(giveLogin(registry, 'lucia2')).rejects.toThrow('ya tiene el usuario TV «lucia»')
})

test('what many customers hang on is read anew after 5 minutes, and always before they are removed', async () => {
  const registry = await openRegistry()
  const countAll = async (maxAgeMs?: number) =>
    (await act(() => registry.current.waitForAllRows(maxAgeMs))).length
  const [one, other, third] = registry.current.rows
  await removeCustomerRecord(one.id)
  // The removal went past the registry. A list that is fresh enough still counts 2600, while an
  // age of 0 forces a new reading and gives 2599.
  expect([await countAll(), await countAll(0)]).toEqual([2600, 2599])

  await removeCustomerRecord(other.id)
  // What is changed here doesn't make the rest newer.
  await act(() => registry.current.removeRecord(third.id))
  // One minute past the limit of five, worked out before the clock is replaced.
  const later = Date.now() + 6 * 60_000
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => later)
  // Three are gone from 2600. Had the registry's own removal made the list count as new, the
  // second customer would still be in it and the count would be 2598.
  expect(await countAll()).toBe(2597)
  // Later tests need the real clock again.
  clock.mockRestore()
})

test('a part that fails leaves true sums, and the list without those who are gone', async () => {
  const registry = await openRegistry()
  const on = 'removeCustomerRecordsBulk'
  // The 450 ids go out in parts of 200, 200 and 50. The first entry lets two parts through and the
  // second makes the last one fail, hence 400 deleted and 50 failed.
  await backend.next({on, times: 2, delayMs: 1}, {on, error: 'Servidor ocupado.'})
  const ids = registry.current.rows.slice(0, 450).map(({id}) => id)
  const result = await act(() => registry.current.bulkRemoveRecords(ids))
  expect(result).toEqual({deleted: 400, failed: 50, errors: ['Servidor ocupado.']})
  expect(registry.current.rows).toHaveLength(2200)
})

// The part whose answer is lost has still been removed, and no part is sent after it. With none
// answered before it 200 are gone and 250 remain; with one answered, 400 and 50.
test.each([
  ['the first part’s', 0, 200],
  ['a later part’s', 1, 400],
])(
  'when %s answer gets lost the list tells how many customers are gone',
  async (_, answeredParts, deleted) => {
    const registry = await openRegistry()
    const ids = registry.current.rows.slice(0, 450).map(({id}) => id)
    const on = 'removeCustomerRecordsBulk'
    // A hold that is let go at once lets one part through normally, so the lost answer falls on
    // the part after it.
    for (let part = 0; part < answeredParts; part++) backend.hold(on)()
    backend.loseAnswer(on)
    const result = await act(() => registry.current.bulkRemoveRecords(ids))
    expect(result).toEqual({deleted, failed: 450 - deleted, errors: [], isCounted: true})
    expect(openAppAlerts.get().at(-1)?.message).toMatch(LOST)
    expect(registry.current.rows).toHaveLength(2600 - deleted)
  },
)

test('where the list can’t be read after a lost answer nobody is counted, and who is known to be gone leaves it', async () => {
  const registry = await openRegistry()
  const ids = registry.current.rows.slice(0, 450).map(({id}) => id)
  const on = 'removeCustomerRecordsBulk'
  // The first part is answered and the second part's answer is lost, with no list to settle what
  // became of it.
  backend.hold(on)()
  backend.loseAnswer(on)
  await backend.next({on: 'customerRecords', times: 0, error: 'Servidor ocupado.'})
  // Null stands for an unknown outcome. Just the 200 of the answered part leave the rows, which
  // makes 2400.
  expect(await act(() => registry.current.bulkRemoveRecords(ids))).toBeNull()
  await waitFor(() => expect(registry.current.rows).toHaveLength(2400))
})

test('a page that fails is asked for again; what is missing then isn’t taken for nothing', async () => {
  const on = 'customerRecords'
  // Lets the first two pages through, so that the error prepared after it meets the third.
  const page = {on, times: 2, delayMs: 1}
  await backend.next(page, {on, error: 'Servidor ocupado.'})
  expect((await openRegistry()).current.rows).toHaveLength(2600)

  await backend.reset()
  // Two errors in a row use up the first try and its repeat, so this reading ends as failed, where
  // the single error above was made good.
  await backend.next({on: 'panelCustomerCredentials', error: 'Servidor ocupado.'}, page, {
    on,
    times: 2,
    error: 'Servidor ocupado.',
  })
  const registry = await openRegistry()
  expect(registry.current).toMatchObject({isWhole: false, hasFailed: true, areCredentialsKnown: false})
  // Asking for all rows starts another reading instead of handing out the two pages that are
  // there.
  expect(await act(() => registry.current.waitForAllRows())).toHaveLength(2600)
})

test.each([
  ['who went to the television meanwhile has the whole list', null, 2600],
  ['who went to the television meanwhile is told that the list can’t be had', 'Servidor ocupado.', 0],
])('%s', async (_, error, count) => {
  // The text matches the variables of the second page's request, so the first page arrives and the
  // rest waits.
  const letGo = backend.hold('offset":500')
  const {result, unmount} = await renderHook(() => useCustomerRegistryState(COMPANY), {
    wrapper: ({children}: {children: ReactNode}) => (
      <ServerDataProvider user="panel" isSignedIn={() => true}>
        {children}
      </ServerDataProvider>
    ),
  })
  await waitFor(() => expect(result.current.rows).toHaveLength(500))
  // Alerts from earlier tests are still in the list, so just the difference counts.
  const before = openAppAlerts.get().length
  // A failed reading becomes an empty list here, which is the 0 expected in the second case.
  const reading = result.current.waitForAllRows().catch(() => [])
  // The hook goes away while the second page is held; whoever waits for the rows must still get an
  // outcome.
  await unmount()
  if (error) await backend.next({on: 'customerRecords', times: 2, error})
  letGo()
  expect(await reading).toHaveLength(count)
  expect(openAppAlerts.get()).toHaveLength(before + (error ? 1 : 0))
})

test('customers and access mode that fail one after the other are told as one failed load', async () => {
  const error = 'Servidor ocupado.'
  await backend.next({on: 'clientAuthConfig', error}, {on: 'customerRecords', times: 2, error})
  // With the customers held back the access mode fails first and raises its alert alone. The later
  // failure of the customers then belongs to the same load and must stay silent.
  const letGo = backend.hold('customerRecords')
  const before = openAppAlerts.get().length
  const {result} = await renderHook(() => useCustomerRegistryState(COMPANY), {wrapper})
  await waitFor(() => expect(openAppAlerts.get()).toHaveLength(before + 1))
  letGo()
  await waitFor(() => expect(result.current.isReading).toBe(false))
  expect(openAppAlerts.get()).toHaveLength(before + 1)

  await backend.next({on: 'customerRecords', times: 2, error})
  // A reload is a new load, so its failure gets an alert of its own.
  await act(() => result.current.reloadCustomerList())
  await waitFor(() => expect(openAppAlerts.get()).toHaveLength(before + 2))
})

/** Registers Eva. The list is read anew while her login is on its way. */
async function registerSlowly(registry: Awaited<ReturnType<typeof openRegistry>>, meanwhile: () => unknown) {
  const letGo = backend.hold('agregarLoginClienteEmpresa')
  await act(() => registry.current.changeForm(eva))
  await act(async () => {
    const adding = registry.current.addRecord()
    const calls = async () => (await backend.listCalls()).map(({on}) => on)
    // Once this call is out her record has been made, so the reload that follows finds her while
    // her registration is still unfinished.
    await waitFor(async () => expect(await calls()).toContain('agregarLoginClienteEmpresa'))
    await registry.current.reloadCustomerList()
    await meanwhile()
    letGo()
    await adding
  })
}

test('a customer whose login is refused late leaves the list that was read meanwhile', async () => {
  const registry = await openRegistry()
  const isListed = () => registry.current.rows.some(({fullName}) => fullName === 'Eva Mora')
  await backend.next({on: 'agregarLoginClienteEmpresa', error: 'Servidor ocupado.'})
  // The reload brings Eva into the list first; otherwise her absence at the end would prove
  // nothing.
  await registerSlowly(registry, () => waitFor(() => expect(isListed()).toBe(true)))
  await waitFor(() => expect(isListed()).toBe(false))
})

const countPages = async () => (await backend.listCalls()).filter(({on}) => on === 'customerRecords').length

test('nobody stands there twice when a colleague registers somebody while the list is read', async () => {
  const letGo = backend.hold('customerRecords')
  const {result} = await renderHook(() => useCustomerRegistryState(COMPANY), {wrapper})
  // The first page must be on its way before the colleague adds somebody, or there would be no
  // shift between the pages.
  await waitFor(async () => expect(await countPages()).toBe(1))
  await addCustomerRecord({...person, companyKey: COMPANY})
  letGo()
  await waitFor(() => expect(result.current.isWhole).toBe(true))
  // New customers stand first, so the addition moves everybody down by one and the last row of the
  // first page comes again at the head of the second. The repeat has to be dropped. The newcomer
  // isn't in the held page, hence 2600 and not 2601.
  expect(result.current.rows).toHaveLength(2600)
  expect(new Set(result.current.rows.map(({id}) => id)).size).toBe(2600)
})

test('a customer who was read into the list before their registration ended stands there once', async () => {
  const registry = await openRegistry()
  let letGoList = () => {}
  await registerSlowly(registry, () => {
    // Keeps the next reading waiting, so the rows can be looked at before a fresh list could cover
    // up a double entry.
    letGoList = backend.hold('customerRecords')
  })
  // Before the list is read anew.
  const found = registry.current.rows.filter(({fullName}) => fullName === eva.fullName)
  letGoList()
  await waitFor(() => expect(registry.current.isReading).toBe(false))
  expect(found).toHaveLength(1)
})

test('a removal reads the list anew where a part of it couldn’t be read, and only there', async () => {
  const page = {on: 'customerRecords', delayMs: 1}
  // The first page arrives and the second fails on both tries, which leaves 500 rows.
  await backend.next(page, {on: 'customerRecords', times: 2, error: 'Servidor ocupado.'})
  const registry = await openRegistry()
  expect(registry.current.hasFailed).toBe(true)
  expect(registry.current.rows).toHaveLength(500)
  await act(() => registry.current.removeRecord(registry.current.rows[0].id))
  await waitFor(() => expect(registry.current.isWhole).toBe(true))
  // The removal led to a new reading, which also filled in the part that was missing: 2600 less
  // one.
  expect(registry.current.rows).toHaveLength(2599)

  const read = await countPages()
  await act(() => registry.current.removeRecord(registry.current.rows[0].id))
  expect(registry.current.isReading).toBe(false)
  expect(registry.current.rows).toHaveLength(2598)
  // A whole list needs no reading after a removal; the row is just taken out.
  expect(await countPages()).toBe(read)
})

test('what is exported right after a limit was changed tells the new one', async () => {
  const registry = await openRegistry()
  const ana = registry.current.rows.find(({username}) => username === 'ana')!
  const [{id}] = await findPanelTvUsers(COMPANY, 'ana')
  // Changed at the login and past the registry, whose row for Ana is now out of date.
  await updatePanelTvUserAllowedScreens(id, 6)
  const read = await countPages()
  const rows = await act(async () => {
    // Not awaited on purpose: the rows asked for right after it have to wait for the renewal by
    // themselves.
    registry.current.renewCustomer(ana)
    return registry.current.waitForAllRows()
  })
  expect(rows.find(row => row.id === ana.id)).toMatchObject({allowedScreens: 6})
  // One request renews the one customer, where a new reading of the list would take six.
  expect(await countPages()).toBe(read + 1)
})

test('a customer gets in by the way that a colleague has chosen since', async () => {
  const registry = await openRegistry()
  // Writes to the server directly, as a colleague's page would, so the open registry keeps its old
  // mode until it asks.
  const setMode = (authMode: string) =>
    setClientAuthConfig({clientKey: COMPANY, authMode, whitelistEnabled: true, blacklistEnabled: false})
  await setMode('whitelist')
  await act(() => registry.current.changeForm({...eva, whitelistIp: ''}))
  await act(() => registry.current.addRecord())
  // The form was filled in for a login, but the attempt is judged by the mode now in force, which
  // wants an address.
  expect(registry.current.formFeedback?.message).toMatch('debe indicar la IP del cliente')
  // The registry has taken over the new mode, and the password already typed is still in the form.
  expect(registry.current).toMatchObject({companyAuthMode: 'whitelist', form: {loginPassword: 'demo1234'}})
  const [lucia] = registry.current.rows.filter(row => !registry.current.resolveCredentialForRow(row))
  const access = {username: 'lucia', clave: 'demo1234'}
  // Giving a login to an existing customer checks the present mode as well.
  await expect(registry.current.createTvAccessForRecord(lucia, access)).rejects.toThrow('ya no usa login')
  expect(await fetchCustomerRecords(COMPANY, {search: 'Eva Mora'})).toEqual([])

  // The list that is off stays off.
  await act(() => registry.current.setCompanyAccessMode('whitelist'))
  expect(await fetchClientAuthConfig(COMPANY)).toMatchObject({blacklistEnabled: false})
})

test('“Libre” in an old page doesn’t open a company that a colleague has closed since', async () => {
  const registry = await openRegistry()
  await act(() => registry.current.setCompanyAccessMode('open'))
  // The page still believes the company to be open while the server has it closed.
  await setClientAuthConfig({
    clientKey: COMPANY,
    authMode: 'login',
    whitelistEnabled: false,
    blacklistEnabled: false,
  })
  // The page's idea of the mode is out of date, so the press changes nothing: it returns false,
  // tells of the change and shows the mode in force.
  expect(await act(() => registry.current.setCompanyAccessMode('open'))).toBe(false)
  expect(openAppAlerts.get().at(-1)?.title).toBe('El acceso ya había cambiado')
  expect(registry.current.companyAuthMode).toBe('login')
  expect(await fetchClientAuthConfig(COMPANY)).toMatchObject({authMode: 'login'})
})

test('an import reads the access mode once for all its rows', async () => {
  const registry = await openRegistry()
  // Clears the calls made on opening, among them the first reading of the access mode, so the
  // count below covers the import alone.
  await backend.reset()
  const rows = parseCustomerCsvText(
    'name,username,password\nEva,eva,demo1234\nLía,lia,demo1234\nSol,sol,demo1234',
  )
  const {addRecordFromValues, readAccessMode} = registry.current
  // The mode is read once before the rows start and is handed to the import; three customers must
  // not lead to three more readings.
  const result = await act(async () =>
    importCustomerCsvRows(rows, {addRecordFromValues, companyAuthMode: await readAccessMode()}),
  )
  expect(result).toMatchObject({ok: 3})
  expect((await backend.listCalls()).filter(({on}) => on === 'clientAuthConfig')).toHaveLength(1)
})

test('who is removed while the list is read again doesn’t come back with it', async () => {
  const registry = await openRegistry()
  // The opening has already asked for pages; from here the count starts at zero.
  await backend.reset()
  const letGo = backend.hold('customerRecords')
  const reading = act(() => registry.current.reloadCustomerList())
  await waitFor(async () => expect(await countPages()).toBe(1))
  const [{id}] = registry.current.rows
  // The held page still contains this customer, so putting it into the list as it came would bring
  // them back.
  await act(() => registry.current.removeRecord(id))
  letGo()
  await reading
  await waitFor(() => expect(registry.current.isReading).toBe(false))
  expect(registry.current.rows).toHaveLength(2599)
  expect(registry.current.rows.some(row => row.id === id)).toBe(false)
})

test('a change of status sends the status alone', async () => {
  const registry = await openRegistry()
  const {id} = registry.current.rows.find(({username}) => username === 'ana')!
  await act(() => registry.current.updateCustomerStatus(id, 'Suspendido'))
  const sent = (await backend.listCalls()).filter(({on}) => on === 'updateCustomerRecord')
  // Nothing else of the row is sent, so an old page can't write its outdated values over newer
  // ones. The word from the form arrives in its normalized spelling.
  expect(sent.map(({variables}) => variables)).toEqual([{id, status: 'suspended'}])
  expect(registry.current.rows.find(row => row.id === id)).toMatchObject({status: 'suspended'})
})

test('a login is found behind more than ten others whose names hold its own', async () => {
  const modules = {tvDigitalActivo: true, seriesActivo: true, peliculasActivo: true}
  // Eleven names from zeta0 to zeta10 come first, then the one looked for, so a look at the first
  // ten matches could miss it. Its capital also shows that the search ignores case.
  for (const usuarioCi of [...Array.from({length: 11}, (_, index) => `zeta${index}`), 'Zeta']) {
    const login = {usuarioCi, nombreClienteUsuario: usuarioCi, clave: 'demo1234', allowedScreens: 3}
    await createPanelTvUser({companyKey: COMPANY, ...login, ...modules})
  }
  const found = await findPanelTvUsers(COMPANY, 'zeta')
  expect(found.map(({usuarioCi}) => usuarioCi)).toContain('Zeta')
})

test('a late answer about one customer’s screens leaves those of another', async () => {
  const on = 'panelTvUsers'
  // As with a company whose first 500 logins hold neither of them.
  await backend.next({on, value: []}, {on, value: []})
  const {result} = await renderHook(
    () => {
      const registry = useCustomerRegistryState(COMPANY)
      return {registry, tvUsers: useTvUsers({companyKey: COMPANY, registry, pageRows: []})}
    },
    {wrapper},
  )
  await waitFor(() => expect(result.current.registry.areCredentialsKnown).toBe(true))
  await waitFor(() => expect(result.current.registry.isWhole).toBe(true))
  await waitFor(() => expect(result.current.tvUsers.isLoading).toBe(false))
  const [ana, david] = ['ana', 'david'].map(
    name => result.current.registry.rows.find(({username}) => username === name)!,
  )
  // Catches Ana's request while David's, made later, is answered.
  const letGo = backend.hold(on)
  await act(async () => {
    const reloading = result.current.tvUsers.reloadTvUsers(ana)
    await waitFor(async () =>
      expect((await backend.listCalls()).filter(call => call.on === on)).toHaveLength(3),
    )
    await result.current.tvUsers.lookUpCustomer(david)
    letGo()
    await reloading
  })
  // Ana's answer arrives last and may fill in just her own entry. If it replaced the whole state,
  // David's two sessions would be gone.
  expect(result.current.tvUsers.tvUsersForCustomer(david)[0].sessions).toHaveLength(2)
  expect(result.current.tvUsers.tvUsersForCustomer(ana)[0].serviceAffiliations).toHaveLength(1)
})

test('a mode that the server didn’t take isn’t told as the company’s', async () => {
  const registry = await openRegistry()
  // An empty answer without an error still means that the mode wasn't saved, so the registry must
  // keep showing login.
  await backend.next({on: 'setClientAuthConfig', value: null})
  const isChanged = await act(() => registry.current.setCompanyAccessMode('whitelist'))
  expect(isChanged).toBe(false)
  expect(registry.current.companyAuthMode).toBe('login')
  expect(openAppAlerts.get().at(-1)?.message).toBe('No se pudo cambiar el modo de acceso de la empresa')
})

import {act, fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {ServerDataProvider} from '../ui/console/serverData'
import {AuthConfig} from './AuthConfig'
import {fetchAuthEntries, setClientAuthConfig} from './accessMode'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterAll(() => backend.close())

const open = () =>
  render(
    <ServerDataProvider user="panel">
      <AuthConfig clientKey="cercana__c1" onClose={() => {}} />
      <AppAlertHost />
    </ServerDataProvider>,
  )
const press = (name: string) => fireEvent.press(screen.getByRole('button', {name}))
const listSaved = async () =>
  (await backend.listCalls()).filter(({on}) => on === 'setClientAuthConfig').map(({variables}) => variables)

test('no mode is marked, and none can be set, until the company’s own is known', async () => {
  await backend.next({on: 'clientAuthConfig', error: 'Servidor ocupado.'})
  const letGo = backend.hold('clientAuthConfig')
  await open()
  const expectUnknown = () => {
    for (const name of ['Libre', 'Login', 'Whitelist/IP']) {
      expect(screen.getByRole('button', {name})).toBeDisabled()
    }
    expect(screen.queryByText(/^Actual:/)).toBeNull()
  }
  expectUnknown()
  letGo()
  await screen.findByText('No se pudo leer la configuración de acceso.')
  expectUnknown()

  await press('Reintentar')
  expect(await screen.findByRole('button', {name: 'Whitelist/IP ✓'})).toBeEnabled()
  expect(await listSaved()).toEqual([])
})

test('a company that has no mode yet can be given one', async () => {
  const on = 'clientAuthConfig'
  await backend.next({on, value: null}, {on, times: 0, error: 'Servidor ocupado.'})
  await open()
  await waitFor(() => expect(screen.getByRole('button', {name: 'Login'})).toBeEnabled())
  await press('Login')
  const saved = await screen.findByLabelText('Guardado')
  await fireEvent.press(within(saved).getByRole('button', {name: 'OK'}))
  expect(await screen.findByRole('button', {name: 'Login ✓'})).toBeEnabled()
  const lists = {whitelistEnabled: false, blacklistEnabled: false}
  expect(await listSaved()).toEqual([{clientKey: 'cercana__c1', authMode: 'login', ...lists}])
})

test('a list that a colleague has switched on since stays on', async () => {
  await open()
  const whitelist = await screen.findByRole('button', {name: /^Whitelist (in)?activa/})
  const access = {clientKey: 'cercana__c1', authMode: 'whitelist', whitelistEnabled: true}
  await setClientAuthConfig({...access, blacklistEnabled: true})
  await fireEvent.press(whitelist)
  await fireEvent.press(within(await screen.findByLabelText('Guardado')).getByRole('button', {name: 'OK'}))
  expect((await listSaved()).at(-1)).toMatchObject({whitelistEnabled: false, blacklistEnabled: true})
})

test.each([
  ['Whitelist activa ✓', {authMode: 'login'}, 'Login ✓'],
  ['Whitelist activa ✓', {authMode: 'whitelist', whitelistEnabled: true}, 'Blacklist inactiva'],
  ['Libre', {authMode: 'login'}, 'Login ✓'],
])('“%s” in an old page leaves what a colleague has chosen: %j', async (name, chosen, newest) => {
  const off = {clientKey: 'cercana__c1', whitelistEnabled: false, blacklistEnabled: false}
  await setClientAuthConfig({...off, authMode: 'whitelist', whitelistEnabled: true, blacklistEnabled: true})
  await open()
  await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled())
  await setClientAuthConfig({...off, ...chosen})
  await press(name)
  const told = await screen.findByLabelText('El acceso ya había cambiado')
  await fireEvent.press(within(told).getByRole('button', {name: 'OK'}))
  expect(screen.getByRole('button', {name: newest})).toBeEnabled()
  expect(await listSaved()).toHaveLength(2)
})

test('nothing is sent when nobody knows how the access is by now', async () => {
  await open()
  await screen.findByRole('button', {name: 'Whitelist activa ✓'})
  await backend.next({on: 'clientAuthConfig', error: 'Servidor ocupado.'})
  await press('Whitelist activa ✓')
  await fireEvent.press(within(await screen.findByLabelText('Error')).getByRole('button', {name: 'OK'}))
  expect(screen.getByRole('button', {name: 'Whitelist activa ✓'})).toBeEnabled()
  expect(await listSaved()).toEqual([])
})

test('after a failure the page shows how the access is by now: a change may be done without an answer', async () => {
  await open()
  await screen.findByRole('button', {name: 'Whitelist/IP ✓'})
  await backend.next({on: 'setClientAuthConfig', error: 'El servidor no respondió a tiempo.'})
  const letGo = backend.hold('setClientAuthConfig')
  const pressing = press('Libre')
  await waitFor(async () => expect(await listSaved()).toHaveLength(1))
  await setClientAuthConfig({
    clientKey: 'cercana__c1',
    authMode: 'login',
    whitelistEnabled: false,
    blacklistEnabled: false,
  })
  letGo()
  await pressing
  await fireEvent.press(within(await screen.findByLabelText('Error')).getByRole('button', {name: 'OK'}))
  expect(await screen.findByRole('button', {name: 'Login ✓'})).toBeOnTheScreen()
})

test('an address whose answer got lost isn’t told as refused, shows, and isn’t added twice by who presses again', async () => {
  await open()
  await screen.findByText('203.0.113.0/24 (whitelist)')
  backend.loseAnswer('addAuthEntry')
  const input = screen.getByLabelText('Dirección IP')
  await fireEvent.changeText(input, '198.51.100.7')
  await fireEvent(input, 'submitEditing')
  const alert = within(await screen.findByLabelText('Error'))
  expect(alert.getByText(/^No llegó la respuesta del servidor\./)).toBeOnTheScreen()
  await fireEvent.press(alert.getByRole('button', {name: 'OK'}))
  expect(await screen.findByText('198.51.100.7 (whitelist)')).toBeOnTheScreen()

  // Also with another one in between.
  for (const entry of ['198.51.100.8', '198.51.100.7']) {
    await fireEvent.changeText(input, entry)
    await fireEvent(input, 'submitEditing')
    await waitFor(() => expect(input).toHaveProp('value', ''))
  }
  expect(screen.getAllByText('198.51.100.7 (whitelist)')).toHaveLength(1)
  const entries = await fetchAuthEntries('cercana__c1')
  expect(entries.filter(({entry}) => entry === '198.51.100.7')).toHaveLength(1)
})

test('of thousands of addresses only those in sight are drawn', async () => {
  const value = Array.from({length: 5000}, (_, id) => ({id, entry: `2001:db8::${id}`, listType: 'blacklist'}))
  await backend.next({on: 'authEntries', value})
  await open()
  expect(await screen.findByText('2001:db8::0 (blacklist)')).toBeOnTheScreen()
  expect(screen.getAllByRole('button', {name: /^Quitar/}).length).toBeLessThan(100)
})

test('an entry is added and removed once, however often it is pressed', async () => {
  const letGo = ['addAuthEntry', 'removeAuthEntry'].map(backend.hold)
  await open()
  const input = screen.getByLabelText('Dirección IP')
  await fireEvent.changeText(input, '198.51.100.9')
  await fireEvent(input, 'submitEditing')
  await waitFor(() => expect(screen.getByRole('button', {name: '...'})).toBeDisabled())
  await fireEvent(input, 'submitEditing')
  await fireEvent.changeText(input, '198.51.100.10')
  letGo[0]()
  await waitFor(() => expect(screen.getByText('198.51.100.9 (whitelist)')).toBeOnTheScreen())
  expect(input).toHaveProp('value', '198.51.100.10')

  const quit = () => screen.getByRole('button', {name: 'Quitar 198.51.100.9'})
  await waitFor(() => expect(quit()).toBeEnabled())
  await press('Quitar 198.51.100.9')
  await waitFor(() => expect(quit()).toBeDisabled())
  await press('Quitar 198.51.100.9')
  letGo[1]()
  await waitFor(() => expect(screen.queryByText('198.51.100.9 (whitelist)')).toBeNull())
  const sent = (await backend.listCalls()).map(({on}) => on)
  expect(sent.filter(on => /AuthEntry$/.test(on))).toEqual(['addAuthEntry', 'removeAuthEntry'])
})

test('a second press doesn’t remove the address that has moved up', async () => {
  await open()
  const [first, second] = ['203.0.113.0/24', '2001:db8::/64'].map(entry => `Quitar ${entry}`)
  await waitFor(() => expect(screen.getByRole('button', {name: first})).toBeEnabled())
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now())
  await press(first)
  await waitFor(() => expect(screen.queryByRole('button', {name: first})).toBeNull())
  await press(second)
  clock.mockRestore()
  expect((await backend.listCalls()).filter(({on}) => on === 'removeAuthEntry')).toHaveLength(1)
})

test('what was saved stays, although a former reading comes late', async () => {
  const page = (isOpen: boolean) => (
    <ServerDataProvider user="panel">
      {isOpen && <AuthConfig clientKey="cercana__c1" onClose={() => {}} />}
      <AppAlertHost />
    </ServerDataProvider>
  )
  const {rerender} = await render(page(true))
  await screen.findByRole('button', {name: 'Whitelist/IP ✓'})
  await screen.findByText('203.0.113.0/24 (whitelist)')

  await rerender(page(false))
  const letGo = ['clientAuthConfig', 'authEntries'].map(backend.hold)
  await rerender(page(true))
  await press('Libre')
  await fireEvent.press(within(await screen.findByLabelText('Guardado')).getByRole('button', {name: 'OK'}))
  const input = screen.getByLabelText('Dirección IP')
  await fireEvent.changeText(input, '198.51.100.9')
  await fireEvent(input, 'submitEditing')
  await screen.findByText('198.51.100.9 (whitelist)')

  for (const go of letGo) go()
  // Once nothing is on its way any more.
  await waitFor(() => expect(screen.getByText('203.0.113.0/24 (whitelist)')).toBeOnTheScreen())
  await act(() => new Promise(done => setTimeout(done, 300)))
  expect(screen.getByRole('button', {name: 'Libre ✓'})).toBeOnTheScreen()
  expect(screen.getByText('198.51.100.9 (whitelist)')).toBeOnTheScreen()
})

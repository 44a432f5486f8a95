/*
 * Renders the registration, the list of companies and the editor against a local backend whose
 * answers a test can hold back, lose or turn into an error. The cases are about timing: what
 * happens to typed values and stored access when an answer is late or missing, or when a colleague
 * saves in between. Each test acts through labels and buttons, then checks the screen, the alerts
 * or what the backend holds. One backend serves them all, so a test that counts or changes
 * companies resets it first where earlier ones would disturb it.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {type ReactNode, useState} from 'react'
import {Text} from 'react-native'
import {fetchClientAuthConfig, setClientAuthConfig} from '../../panel/accessMode'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {dropAppAlerts, openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {fetchClients, updateClient} from '../api/companies'
import {type ConsoleState, ConsoleStateContext} from '../consoleState'
import {CompaniesPage} from './CompaniesPage'
import {CompanyEditor} from './CompanyEditor'
import {NewCompanyPage} from './NewCompanyPage'
import {NEW_COMPANY_FORM_DEFAULTS} from './newCompany'

// Lets the screens ask for their insets without a provider around them. Jest lifts this call above
// the imports, so the components already load the replacement.
jest.mock('react-native-safe-area-context', () => ({useSafeAreaInsets: () => ({top: 0, bottom: 0})}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const Frame = ({children}: {children: ReactNode}) => (
  <LanguageProvider>
    <ShellContext value={getShellLayout(1440, 900)}>
      <ServerDataProvider user="developer">{children}</ServerDataProvider>
    </ShellContext>
  </LanguageProvider>
)

/**
 * Passes every rule of validateNewCompanyForm, so pressing the register button leads straight to
 * the backend.
 */
const form = {
  ...NEW_COMPANY_FORM_DEFAULTS,
  ...{name: 'Nube', legalName: 'Nube SL', taxId: 'J-1', fiscalAddress: 'a', legalRepresentation: 'b'},
  ...{contactName: 'c', contactEmail: 'c@nube.example', contactPhone: '1', address: 'd'},
  ...{panelUsername: 'nube', panelPassword: '12345678', panelPasswordRepeat: '12345678'},
}

/**
 * Keeps the console's state for real, so that a page can change it. The list's part is printed as
 * JSON because the registration page doesn't show it; it starts on page 2 with a search so that a
 * return to the defaults is visible.
 */
function Console({children = <NewCompanyPage />}) {
  const [state, setState] = useState<ConsoleState>({
    companyList: {page: 2, search: 'brumal', text: 'brumal'},
    registration: {form, section: 'empresa', feedback: null, isRunning: false},
  })
  return (
    <ConsoleStateContext value={{state, setState}}>
      {children}
      <Text>{JSON.stringify(state.companyList)}</Text>
    </ConsoleStateContext>
  )
}

test('a company without its access mode is registered with a warning that says why; nothing typed meanwhile is lost', async () => {
  await backend.next({on: 'setClientAuthConfig', error: 'Servidor ocupado.'})
  // Holds the registration's answer until letGo is called, which leaves time to type while it
  // runs. The refusal prepared above meets the later call for the access mode.
  const letGo = backend.hold('addDeveloperClient')
  await render(
    <Frame>
      <Console />
    </Frame>,
  )
  await fireEvent.press(screen.getByRole('button', {name: 'Registrar empresa'}))
  const name = screen.getByLabelText(/^Nombre comercial/)
  await fireEvent.changeText(name, 'Nube Fibra')
  // Typing has no effect while the registration runs, so the form can't drift from what was sent.
  expect(name).toHaveProp('value', 'Nube')
  letGo()
  const warning =
    'Nube se guardó correctamente, pero el modo de acceso no se aplicó: Servidor ocupado. Puede ajustarlo editando la empresa.'
  expect(await screen.findByText(warning)).toBeOnTheScreen()
  // The list of companies shows it, whatever was looked for before.
  expect(screen.getByText('{"page":0,"search":"","text":""}')).toBeOnTheScreen()
})

test.each([
  ['registration', 'addDeveloperClient', /está en la lista, edítela: falta aplicar su modo de acceso/],
  ['access mode', 'setClientAuthConfig', /puede que el modo de acceso no se aplicara/],
])('a new company’s %s without an answer isn’t told as refused', async (_, on, text) => {
  // Companies registered by earlier tests and rows would spoil the count at the end.
  await backend.reset()
  backend.loseAnswer(on)
  await render(
    <Frame>
      <Console />
    </Frame>,
  )
  await fireEvent.press(screen.getByRole('button', {name: 'Registrar empresa'}))
  expect(await screen.findByText(text)).toBeOnTheScreen()
  // The count is the same in both rows: the company was stored even where the registration's own
  // answer got lost. That is why the message sends the operator to the list instead of calling it
  // refused.
  expect(await fetchClients({search: 'nube'})).toHaveLength(2)
})

test('a company that a colleague has made another one of isn’t removed', async () => {
  await backend.reset()
  dropAppAlerts()
  // The page has stood for long when it is pressed.
  jest.spyOn(Date, 'now').mockReturnValue(0)
  await render(
    <Frame>
      <Console>
        <CompaniesPage />
      </Console>
    </Frame>,
  )
  await fireEvent.press(screen.getByRole('button', {name: 'Buscar'}))
  const remove = await screen.findByRole('button', {name: 'Eliminar'})
  // The list was loaded at time 0, so with the real clock back it is decades old when the button
  // is pressed.
  jest.restoreAllMocks()
  const [{id}] = await fetchClients({search: 'brumal'})
  // The colleague's rename falls between the loading of the list and the press, so the page still
  // shows the old name.
  await updateClient({id, name: 'Fibra Norte'})
  await fireEvent.press(remove)
  // The first alert asks for confirmation and its last button goes ahead; the refusal then comes
  // as a later alert.
  openAppAlerts.get()[0].buttons.at(-1)?.onPress?.()
  await waitFor(() => expect(openAppAlerts.get().at(-1)?.message).toMatch(/se llama ahora «Fibra Norte»/))
  expect(await fetchClients({search: 'norte'})).toHaveLength(1)
})

test('a mode chosen before the company’s own is known is the one that is saved', async () => {
  const [{id}] = await fetchClients({search: 'cercana'})
  // Held before the editor renders, so its company's mode is still unknown when 'Libre' is
  // pressed. The answer arrives after the choice and must not replace it.
  const letGo = backend.hold('clientAuthConfig')
  await render(
    <Frame>
      <CompanyEditor id={id} onClose={() => {}} onOpenAccess={() => {}} />
    </Frame>,
  )
  await fireEvent.press(await screen.findByRole('menuitem', {name: 'Seguridad (IP / login)'}))
  await fireEvent.press(screen.getByRole('radio', {name: 'Libre'}))
  letGo()
  await fireEvent.press(await screen.findByRole('button', {name: 'Guardar'}))
  await waitFor(async () =>
    expect(await backend.listCalls()).toContainEqual(
      expect.objectContaining({
        on: 'setClientAuthConfig',
        variables: expect.objectContaining({authMode: 'open'}),
      }),
    ),
  )
})

describe('an older tab', () => {
  // Both lists are on, so that one can be switched off while the mode still has the other.
  const access = {
    clientKey: 'cercana__c1',
    authMode: 'whitelist',
    whitelistEnabled: true,
    blacklistEnabled: true,
  }
  const readAccess = () => fetchClientAuthConfig(access.clientKey)
  const onClose = jest.fn()

  // The access is stored before the editor renders, because what the editor reads on opening is
  // what it later compares with. Each test then starts with the whitelist switched off in the form
  // but not saved.
  beforeEach(async () => {
    await backend.reset()
    dropAppAlerts()
    onClose.mockClear()
    await setClientAuthConfig(access)
    const [{id}] = await fetchClients({search: 'cercana'})
    await render(
      <Frame>
        <CompanyEditor id={id} onClose={onClose} onOpenAccess={() => {}} />
      </Frame>,
    )
    await fireEvent.press(await screen.findByRole('menuitem', {name: 'Seguridad (IP / login)'}))
    await fireEvent(await screen.findByLabelText('Whitelist activa'), 'valueChange', false)
  })
  const save = async () => {
    await fireEvent.press(screen.getByRole('button', {name: 'Guardar'}))
    // A save ends either in an alert or in closing. The sum must be exactly 1, so both at once
    // would fail too; it relies on beforeEach having emptied the two.
    await waitFor(() => expect(openAppAlerts.get().length + onClose.mock.calls.length).toBe(1))
  }

  test('keeps the list that a colleague has switched since', async () => {
    // The colleague made the very change that waits in this tab, so the save simply closes and the
    // blacklist stays on.
    await setClientAuthConfig({...access, whitelistEnabled: false, blacklistEnabled: true})
    await save()
    expect(onClose).toHaveBeenCalled()
    expect(await readAccess()).toMatchObject({whitelistEnabled: false, blacklistEnabled: true})
  })

  // In the first row the colleague left only the whitelist on, so this tab's change would leave no
  // list at all. In the second the mode is login, where lists don't apply. Both times the
  // colleague's access has to survive.
  test.each([
    ['the company’s last list off', {...access, blacklistEnabled: false}],
    [
      'lists in another mode',
      {...access, authMode: 'login', whitelistEnabled: false, blacklistEnabled: false},
    ],
  ])('doesn’t switch %s: it shows what holds by now, and says so', async (_, newest) => {
    await setClientAuthConfig(newest)
    await save()
    expect(openAppAlerts.get()[0].message).toMatch(/^Alguien cambió el acceso/)
    expect(await readAccess()).toMatchObject(newest)
    const mode = newest.authMode === 'login' ? 'Login' : 'IP / Whitelist'
    expect(screen.getByRole('radio', {name: mode})).toBeChecked()
  })

  test('sends no former access where the newest can’t be read', async () => {
    await fireEvent.press(screen.getByRole('menuitem', {name: 'Contacto'}))
    await fireEvent.changeText(screen.getByLabelText('Teléfono'), '+34 600')
    await setClientAuthConfig({...access, blacklistEnabled: false})
    // Set after the colleague's write, so that the failure meets the read that the save makes. The
    // phone typed above must stay in the form, since nobody has confirmed it as saved.
    await backend.next({on: 'clientAuthConfig', error: 'Servidor ocupado.'})
    await save()
    expect(openAppAlerts.get()[0].message).toBe('Servidor ocupado.')
    expect(await readAccess()).toMatchObject({whitelistEnabled: true, blacklistEnabled: false})
    expect(screen.getByLabelText('Teléfono')).toHaveProp('value', '+34 600')
  })
})

test('what was typed in a company’s CRM wizard is still there after a look at another tab', async () => {
  await backend.reset()
  const [{id}] = await fetchClients({search: 'brumal'})
  await render(
    <Frame>
      <CompanyEditor id={id} onClose={() => {}} onOpenAccess={() => {}} />
    </Frame>,
  )
  const open = async (name: string) => fireEvent.press(await screen.findByRole('menuitem', {name}))
  await open('API / CRM')
  await fireEvent.press(await screen.findByRole('radio', {name: /Tengo una URL/}))
  await fireEvent.press(screen.getByRole('button', {name: 'Siguiente'}))
  await fireEvent.changeText(screen.getByLabelText('Bearer token'), 'a-long-token')
  await open('Contacto')
  // The field is gone from the screen here, so its text can only come back if it is kept outside
  // the field.
  expect(screen.queryByLabelText('Bearer token')).toBeNull()
  await open('API / CRM')
  expect(screen.getByLabelText('Bearer token')).toHaveProp('value', 'a-long-token')
})

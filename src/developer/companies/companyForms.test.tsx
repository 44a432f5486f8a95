import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {type ReactNode, useState} from 'react'
import {fetchClientAuthConfig, setClientAuthConfig} from '../../panel/accessMode'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {fetchClients} from '../api/companies'
import {type ConsoleState, ConsoleStateContext} from '../consoleState'
import {CompanyEditor} from './CompanyEditor'
import {NewCompanyPage} from './NewCompanyPage'
import {NEW_COMPANY_FORM_DEFAULTS} from './newCompany'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const Frame = ({children}: {children: ReactNode}) => (
  <ShellContext value={getShellLayout(1440, 900)}>
    <ServerDataProvider user="developer">{children}</ServerDataProvider>
  </ShellContext>
)

const form = {
  ...NEW_COMPANY_FORM_DEFAULTS,
  ...{name: 'Nube', legalName: 'Nube SL', taxId: 'J-1', fiscalAddress: 'a', legalRepresentation: 'b'},
  ...{contactName: 'c', contactEmail: 'c@nube.example', contactPhone: '1', address: 'd'},
  ...{panelUsername: 'nube', panelPassword: '12345678', panelPasswordRepeat: '12345678'},
}

function Console() {
  const [state, setState] = useState({
    registration: {form, section: 'empresa', feedback: null, isRunning: false},
  } as unknown as ConsoleState)
  return (
    <ConsoleStateContext value={{state, setState}}>
      <NewCompanyPage />
    </ConsoleStateContext>
  )
}

test('a company without its access mode is registered with a warning that says why; nothing typed meanwhile is lost', async () => {
  await backend.next({on: 'setClientAuthConfig', error: 'Servidor ocupado.'})
  const letGo = backend.hold('addDeveloperClient')
  await render(
    <Frame>
      <Console />
    </Frame>,
  )
  await fireEvent.press(screen.getByRole('button', {name: 'Registrar empresa'}))
  const name = screen.getByLabelText(/^Nombre comercial/)
  await fireEvent.changeText(name, 'Nube Fibra')
  expect(name).toHaveProp('value', 'Nube')
  letGo()
  const warning =
    'Nube se guardó correctamente, pero el modo de acceso no se aplicó: Servidor ocupado. Puede ajustarlo editando la empresa.'
  expect(await screen.findByText(warning)).toBeOnTheScreen()
})

test('a mode chosen before the company’s own is known is the one that is saved', async () => {
  const [{id}] = await fetchClients({search: 'cercana'})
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

test('a list that is turned on leaves the mode that a colleague has chosen since', async () => {
  const [{id, clientKey}] = await fetchClients({search: 'cercana'})
  const access = {clientKey: clientKey!, whitelistEnabled: true, blacklistEnabled: false}
  await setClientAuthConfig({...access, authMode: 'whitelist'})
  const onClose = jest.fn()
  await render(
    <Frame>
      <CompanyEditor id={id} onClose={onClose} onOpenAccess={() => {}} />
    </Frame>,
  )
  await fireEvent.press(await screen.findByRole('menuitem', {name: 'Seguridad (IP / login)'}))
  await fireEvent(await screen.findByLabelText('Blacklist activa'), 'valueChange', true)
  await setClientAuthConfig({...access, authMode: 'open', whitelistEnabled: false})
  await fireEvent.press(screen.getByRole('button', {name: 'Guardar'}))
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  expect(await fetchClientAuthConfig(clientKey!)).toMatchObject({authMode: 'open'})
})

/*
 * Runs the whole developer panel against a local backend to check how failures are told across
 * sections. The first group sends a change, leaves the section while the answer is held back, and
 * expects the error to appear anyway. The second makes a search fail, closes its alert and comes
 * back, and expects silence.
 */
import {fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {ServerDataProvider} from '../ui/console/serverData'
import {LanguageProvider} from '../ui/LanguageProvider'
import {ShellContext} from '../ui/shellContext'
import {getShellLayout} from '../ui/useShellLayout'
import {DeveloperPanel} from './DeveloperPanel'

// Jest lifts this call above the imports, so the panel loads the fake video module from the start.
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * Several buttons may share a name, one per row for instance; the first is taken.
 */
const findButton = async (name: string | RegExp) => (await screen.findAllByRole('button', {name}))[0]
const press = async (name: string | RegExp) => {
  // A press on a disabled button does nothing, so this waits until it is enabled. The button is
  // then looked up again, as a render in between may have replaced it.
  await waitFor(async () => expect(await findButton(name)).toBeEnabled())
  await fireEvent.press(await findButton(name))
}

async function removeCompany() {
  await findButton('Eliminar')
  // A press right after the rows have moved may mean another one.
  await new Promise(resolve => setTimeout(resolve, 600))
  await press('Eliminar')
  // The row's button is called "Eliminar" too, so the confirming one is sought inside the dialog
  // only.
  const question = within(await screen.findByLabelText('Eliminar empresa'))
  await fireEvent.press(question.getByRole('button', {name: 'Eliminar'}))
}
async function changeMode() {
  await press('Login / Whitelist')
  await press(/^Libre/)
  await press('Cerrar')
}
async function renameCompany() {
  await press('Editar')
  await fireEvent.changeText(await screen.findByLabelText(/^Nombre comercial/), 'Otro nombre')
  await press('Guardar')
  await press('Cerrar')
}
async function startProbe() {
  await press(/^Nubera/)
  await press(/INICIAR/)
}

const BUSY = 'Servidor ocupado.'

const open = () =>
  render(
    <LanguageProvider>
      <ShellContext value={getShellLayout(1440, 900)}>
        <ServerDataProvider user="developer">
          <DeveloperPanel onBack={() => {}} onLogout={() => {}} />
        </ServerDataProvider>
        <AppAlertHost />
      </ShellContext>
    </LanguageProvider>,
  )

test.each([
  ['an update rule', 'Actualización app', () => press('Guardar'), 'upsertAppForceUpdateConfig', BUSY],
  ['a removal', 'Lista de empresas', removeCompany, 'removeDeveloperClient', /^No se pudo eliminar/],
  ['an access mode', 'Lista de empresas', changeMode, 'setClientAuthConfig', /^Brumal TV: Fallo al conectar/],
  ['a company', 'Lista de empresas', renameCompany, 'updateClient', `Brumal TV: ${BUSY}`],
  ['a probe', 'Salud catálogo', startProbe, '/developer/probe/start', /iniciar el probe$/],
])('the refusal of %s reaches the operator, who is elsewhere by then', async (_, section, send, on, text) => {
  await open()
  // A name with a leading slash is refused with HTTP status 503, the others with an error text.
  // That is why some expected messages contain BUSY and others the panel's own words.
  await backend.next({on, ...(on.startsWith('/') ? {reply: {status: 503}} : {error: BUSY})})
  // Must come before the change is sent: the answer then waits until "Estadísticas" is open.
  const letGo = backend.hold(on)
  await press(section)
  await send()
  await press('Estadísticas')
  letGo()
  const alert = await screen.findByLabelText('Error')
  expect(within(alert).getByText(text)).toBeOnTheScreen()
  await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
})

test.each([
  ['Lista de empresas', 'listClients'],
  ['API', 'developerCrmIntegrationList'],
])('whoever comes back to “%s” isn’t told again what failed before', async (section, on) => {
  await open()
  await press(section)
  await press('Buscar')
  // The first search was sent without a prepared error; this one is for the next search, whose
  // alert is closed with OK.
  await backend.next({on, error: BUSY})
  await press('Buscar')
  await press('OK')
  await press('Estadísticas')
  // While the new answer is held, only the remembered failure could raise an alert, which is what
  // the next check looks for.
  const letGo = backend.hold(on)
  await press(section)
  expect(screen.queryByRole('button', {name: 'OK'})).toBeNull()
  letGo()
})

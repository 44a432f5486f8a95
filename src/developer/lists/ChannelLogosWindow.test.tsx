/*
 * Checks that the answer to one import leaves alone a list pasted after it was sent. It sends the
 * first list, closes and reopens the window, types a second list and only then lets the answers
 * through.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {DeveloperIptvListsModule} from './IptvListsPage'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const press = async (name: string) => fireEvent.press((await screen.findAllByRole('button', {name}))[0])
const findList = () => screen.findByLabelText('Lista de nombres y logos')

test('a list pasted while the former one is still being sent stays', async () => {
  await render(
    <ShellContext value={getShellLayout(1440, 900)}>
      <ServerDataProvider user="developer">
        <DeveloperIptvListsModule />
      </ServerDataProvider>
    </ShellContext>,
  )
  const open = () => press('Ver nombres de canales y logos')
  await open()
  await press('Importar lista (nombre→URL)')
  await fireEvent.changeText(await findList(), 'Canal 5,https://tv.example/5.png')
  // Two holds make two moments: the answer to the import, and the reading of the overview that
  // follows it.
  const letGo = backend.hold('applyChannelLogosByName')
  const letOverviewGo = backend.hold('developerIptvOverview')
  await press('Aplicar import')
  await press('Cerrar')
  await open()
  await fireEvent.changeText(await findList(), 'Canal 6,https://tv.example/6.png')
  letGo()
  // The import is known to be done here, so its clean-up had its chance to empty the field.
  await waitFor(() => expect(openAppAlerts.get()).toMatchObject([{title: 'Listo'}]))
  // Waiting for this text to come and go makes sure that the last check runs after the overview
  // was read again, too.
  await screen.findByText('Actualizando…')
  letOverviewGo()
  await waitFor(() => expect(screen.queryByText('Actualizando…')).toBeNull())
  expect(await findList()).toHaveProp('value', 'Canal 6,https://tv.example/6.png')
})

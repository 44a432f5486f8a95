/*
 * Runs the whole module against a local backend: companies are searched, opened, switched and
 * saved through the rendered page, and the outcome is looked up on the screen, in the alerts and
 * on the server. Direct calls to the API play the part of other people who change the company
 * meanwhile. One backend serves the tests from first to last, while spies are undone after each of
 * them.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {fetchPanelLook, saveGuardarTemaEmpresa} from '../../panel/look/themeOperations'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {parseNotificationsConfigJson} from '../../theme/notificationsConfig'
import {openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {fetchClients, updateClient} from '../api/companies'
import {DeveloperNotificationsModule} from './DeveloperNotificationsModule'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())
afterEach(() => jest.restoreAllMocks())

test('choosing the chosen company again shows how it is by now, and a save leaves what others changed', async () => {
  await render(
    <ServerDataProvider user="developer">
      <DeveloperNotificationsModule />
    </ServerDataProvider>,
  )
  const choose = async () => fireEvent.press(await screen.findByRole('button', {name: 'Brumal TV'}))
  await choose()
  expect(await screen.findByRole('heading', {name: 'Brumal TV'})).toBeOnTheScreen()
  const [{id}] = await fetchClients({search: 'brumal'})
  // Changed without the page, so the second press has to read the company anew to show it.
  await updateClient({id, maintenanceModeActive: true})
  await choose()
  expect(await screen.findByRole('heading', {name: 'Brumal TV · Mantenimiento ON'})).toBeOnTheScreen()

  // The computer's clock is set back, and the company's own staff writes another message meanwhile.
  const {now} = Date
  // Readings from here on bear a time an hour before the one on screen; a page that took only
  // later times for new would stay on the old data. The real now is taken out first, or the mock
  // would call itself.
  jest.spyOn(Date, 'now').mockImplementation(() => now() - 3_600_000)
  const companyKey = 'brumal__c1'
  const notificationsConfigJson = JSON.stringify({maintenanceMessage: 'Volvemos a las seis'})
  await saveGuardarTemaEmpresa({companyKey, notificationsConfigJson})
  await updateClient({id, maintenanceModeActive: false})
  // Only the title is typed. The message on the page is still the old one, and saving must not
  // write it over the new.
  await fireEvent.changeText(screen.getByLabelText('Título'), 'Un momento')
  await fireEvent.press(screen.getByRole('button', {name: 'Guardar mantenimiento'}))
  expect(await screen.findByDisplayValue('Volvemos a las seis')).toBeOnTheScreen()
  const look = await fetchPanelLook(companyKey)
  expect(parseNotificationsConfigJson(look?.notificationsConfigJson)).toMatchObject({
    maintenanceTitle: 'Un momento',
    maintenanceMessage: 'Volvemos a las seis',
  })
  // Nor is the maintenance told as on that they have ended.
  await waitFor(() => expect(openAppAlerts.get()[0]?.message).toMatch(/^Configuración .* guardada/))
  // Maintenance was switched off on the server before the save, and the heading follows the
  // reading made after it.
  expect(screen.getByRole('heading', {name: 'Brumal TV'})).toBeOnTheScreen()
})

test('a refused switch stands as before, also where the company can’t be read anew', async () => {
  await render(
    <ServerDataProvider user="developer">
      <DeveloperNotificationsModule />
    </ServerDataProvider>,
  )
  // Opened, it is read once more.
  const on = 'getClient'
  // The press takes the first answer and the window's own reading the second, whose other name in
  // the heading tells that it is in before the switch is touched.
  await backend.next({on, delayMs: 1}, {on, value: {id: 1, name: 'Brumal Fibra'}})
  await fireEvent.press(await screen.findByRole('button', {name: 'Brumal TV'}))
  await screen.findByRole('heading', {name: 'Brumal Fibra'})
  const maintenance = screen.getByLabelText(/^Activar mantenimiento/)
  const error = 'Servidor ocupado.'
  // With the company unreadable as well, no new reading can put the heading right; only the return
  // to the former press can.
  await backend.next({on: 'updateClient', error}, {on, times: 0, error})
  await fireEvent(maintenance, 'valueChange', true)
  await waitFor(() => expect(openAppAlerts.get().at(-1)?.message).toBe(error))
  // A name given as a string must match as a whole, so a heading that ends in 'Mantenimiento ON'
  // would not be found.
  expect(screen.getByRole('heading', {name: 'Brumal Fibra'})).toBeOnTheScreen()
  await backend.reset()
})

test('a company that isn’t among the newest 500 is found all the same', async () => {
  // Just as many as the module reads at first: with 499 it would take the list as complete and not
  // ask the server for 'brumal', which none of these names holds.
  const value = Array.from({length: 500}, (_, index) => ({id: 1000 + index, name: `Cable ${index}`}))
  await backend.next({on: 'listClients', value})
  await render(
    <ServerDataProvider user="developer">
      <DeveloperNotificationsModule />
    </ServerDataProvider>,
  )
  await screen.findByRole('button', {name: 'Cable 0'})
  await fireEvent.changeText(screen.getByLabelText('Buscar empresa'), 'brumal')
  expect(await screen.findByRole('button', {name: 'Brumal TV'})).toBeOnTheScreen()
})

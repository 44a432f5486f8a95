import {fireEvent, render, screen} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {ServerDataProvider} from '../../ui/console/serverData'
import {fetchClients, updateClient} from '../api/companies'
import {DeveloperNotificationsModule} from './DeveloperNotificationsModule'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('choosing the chosen company again shows how it is by now', async () => {
  await render(
    <ServerDataProvider user="developer">
      <DeveloperNotificationsModule />
    </ServerDataProvider>,
  )
  const choose = async () => fireEvent.press(await screen.findByRole('button', {name: 'Brumal TV'}))
  await choose()
  expect(await screen.findByRole('heading', {name: 'Brumal TV'})).toBeOnTheScreen()
  const [{id}] = await fetchClients({search: 'brumal'})
  await updateClient({id, maintenanceModeActive: true})
  await choose()
  expect(await screen.findByRole('heading', {name: 'Brumal TV · Mantenimiento ON'})).toBeOnTheScreen()
})

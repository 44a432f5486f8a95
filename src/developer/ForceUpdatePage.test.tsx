import {fireEvent, render, screen} from '@testing-library/react-native'
import {connectLocalBackend} from '../session/localBackend.fake'
import {ServerDataProvider} from '../ui/console/serverData'
import {saveAppForceUpdateConfig} from './api/forceUpdate'
import {DeveloperForceUpdateModule} from './ForceUpdatePage'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('former rules can’t be saved over the newer ones that are on their way', async () => {
  await render(
    <ServerDataProvider user="developer">
      <DeveloperForceUpdateModule />
    </ServerDataProvider>,
  )
  await screen.findAllByRole('button', {name: 'Guardar'})
  await saveAppForceUpdateConfig({appId: 'vantorotv', enabled: true, minVersion: '5.1.0'})
  await backend.next({on: 'developerAppForceUpdateConfigs', delayMs: 300})
  await fireEvent.press(screen.getByRole('button', {name: 'Recargar'}))
  await screen.findByRole('button', {name: 'Cargando…'})
  expect(screen.queryByRole('button', {name: 'Guardar'})).toBeNull()
  expect(await screen.findByDisplayValue('5.1.0')).toBeOnTheScreen()
})

import {fireEvent, render, screen, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../../../session/localBackend.fake'
import {AppAlertHost} from '../../../ui/AppAlertHost'
import {ServerDataProvider} from '../../../ui/console/serverData'
import {ShellContext} from '../../../ui/shellContext'
import {getShellLayout} from '../../../ui/useShellLayout'
import {PanelContext} from '../../panelContext'
import {PanelServiciosSection} from './PanelServiciosSection'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterAll(() => backend.close())

const answer = async (title: string, choice: string) => {
  const alert = await screen.findByLabelText(title)
  await fireEvent.press(within(alert).getByRole('button', {name: choice}))
  return alert
}

test('a service that the server kept is told so', async () => {
  await render(
    <ServerDataProvider user="panel">
      <ShellContext value={getShellLayout(390, 844)}>
        <PanelContext value={{company: {id: 1, clientKey: 'nubera__c1'}} as PanelContext}>
          <PanelServiciosSection />
          <AppAlertHost />
        </PanelContext>
      </ShellContext>
    </ServerDataProvider>,
  )
  await backend.next({on: 'deleteCompanyService', value: false})
  const [remove] = await screen.findAllByRole('button', {name: /^Eliminar /})
  await fireEvent.press(remove)
  await answer('Eliminar servicio', 'Eliminar')
  expect(await screen.findByText('No se pudo eliminar')).toBeOnTheScreen()
})

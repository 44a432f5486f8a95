/*
 * Renders the live connections card against a local backend whose first reading fails, then
 * refreshes by hand, to tell unknown figures from a real zero.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {ServerDataProvider} from '../../ui/console/serverData'
import {PanelContext} from '../panelContext'
import {PanelLiveConnectionsSection} from './PanelLiveConnectionsSection'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('while nobody could say who watches, no figure says that nobody does', async () => {
  // Set before rendering, because the card reads as soon as it is mounted.
  await backend.next({on: 'panelLiveConnections', error: 'Servidor ocupado.'})
  await render(
    <ServerDataProvider user="panel">
      <PanelContext value={{companyKey: 'nubera__c1'} as PanelContext}>
        <PanelLiveConnectionsSection />
      </PanelContext>
    </ServerDataProvider>,
  )
  await screen.findByText('Servidor ocupado.')
  expect(screen.queryByText('0')).toBeNull()
  await fireEvent.press(screen.getByRole('button', {name: 'Actualizar ahora'}))
  // Open connections and users become numbers once a report is there; the IPTV figure may still be
  // a dash, hence at least two.
  expect((await screen.findAllByText(/^\d+$/)).length).toBeGreaterThanOrEqual(2)
})

/*
 * Checks that both overview pages report a failed request as a failure and don't pass it off as an
 * empty list.
 */
import {render, screen} from '@testing-library/react-native'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {DeveloperIptvDashboard} from './IptvDashboard'
import {DeveloperIptvListsModule} from './IptvListsPage'

test.each([
  ['the dashboard', DeveloperIptvDashboard],
  ['the lists', DeveloperIptvListsModule],
])('%s that can’t be read isn’t called empty', async (_, Page) => {
  // A TypeError is what fetch rejects with when the network fails.
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  await render(
    <ShellContext value={getShellLayout(1440, 900)}>
      <ServerDataProvider user="developer">
        <Page />
      </ServerDataProvider>
    </ShellContext>,
  )
  expect(await screen.findByText(/^No se pudieron cargar las empresas/)).toBeVisible()
  // Covers the empty texts of both pages, and a counter showing 0 where a dash belongs.
  expect(screen.queryByText(/^No hay empresas|^0$/)).toBeNull()
})

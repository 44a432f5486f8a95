/*
 * Renders the whole lab page against a local fake backend and checks that a chosen company keeps
 * its pressed chip while a search for another one replaces the list.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {DeveloperChannelLabModule} from './ChannelLabPage'

// The page's imports reach the video platform module, so the fake takes its place for the whole
// test file.
jest.mock('../../platform/video', () => jest.requireActual('../../platform/video.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('whose catalog the button brings stays in sight while another company is looked for', async () => {
  await render(
    <ShellContext value={getShellLayout(1440, 900)}>
      <ServerDataProvider user="developer">
        <DeveloperChannelLabModule />
      </ServerDataProvider>
    </ShellContext>,
  )
  await fireEvent.press(await screen.findByRole('button', {name: 'Nubera Play'}))
  await fireEvent.changeText(screen.getByPlaceholderText('Empresa...'), 'cercana')
  await fireEvent.press(screen.getByRole('button', {name: 'BUSCAR'}))
  expect(await screen.findByRole('button', {name: 'Cercana Fibra'})).toBeOnTheScreen()
  // Waiting for an unchosen company to vanish shows that the search result has replaced the first
  // list. Without it the last check could pass on the old chips.
  await waitFor(() => expect(screen.queryByRole('button', {name: 'Brumal TV'})).toBeNull())
  expect(screen.getByRole('button', {name: 'Nubera Play'})).toHaveProp('aria-pressed', true)
})

import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Image, TVEventHandler} from 'react-native'
import {fakePlayers} from '../platform/video.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {App} from './App'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/video', () => require('../platform/video.fake'))
jest.mock('../platform/device', () => ({...jest.requireActual('../platform/device'), isTvDevice: () => true}))
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)

type RemoteEvent = {eventType: string; eventKeyAction: number}
const listeners = new Set<(event: RemoteEvent) => void>()

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
  for (const level of ['log', 'info'] as const) jest.spyOn(console, level).mockImplementation(() => {})
  jest.spyOn(Image, 'getSize').mockImplementation(() => undefined as never)
  jest.spyOn(TVEventHandler, 'addListener').mockImplementation(listener => {
    listeners.add(listener)
    return {remove: () => void listeners.delete(listener)} as never
  })
})
afterAll(() => backend.close())

const playing = () => fakePlayers.find(({source, muted}) => source && !muted)?.source?.uri ?? ''

test('a television plays a channel with OK, and the next one with the remote', async () => {
  await backend.next({on: 'companyKeyByPublicHostname', value: {found: true, companyKey: 'brumal__t1'}})
  await render(<App />)
  const patience = {timeout: 20_000}
  const focus = async (label: string) => {
    const [control] = await screen.findAllByLabelText(label, {}, patience)
    await fireEvent(control, 'focus')
  }
  const press = async (eventType: string) => {
    for (const eventKeyAction of [0, 1]) {
      await act(async () => {
        for (const listener of [...listeners]) listener({eventType, eventKeyAction})
      })
    }
  }

  // Nothing under the welcome can be steered: who was too early presses again. The new page takes OK once it has stood
  // for half a second.
  while (screen.queryAllByLabelText('Buscar canal').length === 0) {
    await focus('TV en vivo')
    await press('select')
    await act(() => new Promise(done => setTimeout(done, 1000)))
  }
  // The system moves the focus with the arrow; without one the next OK would be the first one's echo.
  await press('right')
  await focus('Canal 2')
  await press('select')
  await waitFor(() => expect(playing()).toContain('canal-002'), patience)
  await press('channelUp')
  await waitFor(() => expect(playing()).toContain('canal-003'), patience)
}, 60_000)

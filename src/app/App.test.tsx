import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Image, Linking} from 'react-native'
import {fakePlayers} from '../platform/video.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {App} from './App'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/video', () => require('../platform/video.fake'))
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)

let mockPressBack = () => false
jest.mock('../platform/backButton', () => ({
  listenToBackButton: (handler: () => boolean) => {
    mockPressBack = handler
    return () => {}
  },
}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
  for (const level of ['log', 'info'] as const) jest.spyOn(console, level).mockImplementation(() => {})
  // Jest's own one answers as another platform's.
  jest.spyOn(Image, 'getSize').mockImplementation(() => undefined as never)
})
afterAll(async () => {
  await backend.close()
  // A phone's screen turns upright a moment after its player has closed.
  await new Promise(resolve => setTimeout(resolve, 500))
})

/** The preview above the channels has no sound. */
const isHeard = (stream: string) =>
  fakePlayers.some(({source, muted}) => !muted && source?.uri?.includes(stream))

test('a phone finds its company, plays a channel, and its back button leads out again', async () => {
  await backend.next({on: 'companyKeyByPublicHostname', value: {found: true, companyKey: 'brumal__t1'}})
  await render(<App />)
  const patience = {timeout: 45_000}
  const find = (label: string) => screen.findByLabelText(label, {}, patience)
  await fireEvent.press(await find('TV'))
  await fireEvent.press(await find('Canal 2'))
  await waitFor(() => expect(isHeard('canal-002')).toBe(true), patience)
  expect(screen.queryByLabelText('TV')).toBeNull()

  const pressBack = () => act(async () => mockPressBack())
  expect(await pressBack()).toBe(true)
  await find('Canal 2')
  await waitFor(() => expect(isHeard('canal-002')).toBe(false), patience)
  expect(await pressBack()).toBe(true)
  await find('TV')
  // The system's turn: it leaves the app.
  expect(await pressBack()).toBe(false)
}, 150_000)

test('an app that is too old shows the way to its store, and nothing else', async () => {
  const rule = {
    appId: 'lumatrix',
    enabled: true,
    minVersion: '99.0.0',
    androidStoreUrl: 'https://store.example',
  }
  await backend.next({on: 'appForceUpdateConfig', value: rule})
  await backend.next({on: 'companyKeyByPublicHostname', value: {found: true, companyKey: 'brumal__t1'}})
  await render(<App />)
  await screen.findByText('Actualización requerida', {}, {timeout: 20_000})
  expect(screen.getByText('Versión requerida: v99.0.0')).toBeTruthy()
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true)
  await fireEvent.press(screen.getByLabelText('Actualizar aplicación'))
  expect(openURL).toHaveBeenCalledWith(rule.androidStoreUrl)
  expect(screen.queryByLabelText('TV')).toBeNull()
}, 150_000)

import {fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {DEFAULT_CONFIG} from '../config/defaultConfig'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {Panel} from './Panel'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  await backend.reset()
  await render(
    <LanguageProvider>
      <Panel config={DEFAULT_CONFIG} onSave={() => {}} onCancel={() => {}} />
      <AppAlertHost />
    </LanguageProvider>,
  )
})
afterAll(() => backend.close())

const press = async (name: string) => {
  await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled())
  await fireEvent.press(screen.getByRole('button', {name}))
}
const type = async (label: string | RegExp, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text)

async function openSection(name: string) {
  await press('Menú')
  await press(name)
}

async function signIn(username: string) {
  await type('Usuario', username)
  await type('Contraseña', 'demo1234')
  await press('Entrar')
  await screen.findByRole('button', {name: 'Menú'})
}

test('the refusal of a new list reaches the administrator, who is in another section by then', async () => {
  await signIn('nubera')
  await type('URL de la lista IPTV', 'https://tv.example/otra.m3u')
  await backend.next({on: 'updateClient', error: 'Servidor ocupado.'})
  const letGo = backend.hold('updateClient')
  await press('Guardar URL de lista')
  await openSection('Servicios')
  letGo()
  const alert = await screen.findByLabelText('Error')
  expect(within(alert).getByText('Servidor ocupado.')).toBeOnTheScreen()
  await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
})

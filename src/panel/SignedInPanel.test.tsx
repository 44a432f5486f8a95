/*
 * Drives the whole panel as a user would, with a local backend behind it and fakes for the stores,
 * the app state and the page address. The tests sign in through the form and open the
 * personalization page with `openLook`, then look at the field for the reconnect delay or at
 * whether the page reloads. `Application` stands in for the host: it holds the config and merges
 * each save into it.
 */
import {act, fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {useState} from 'react'
import {type AppConfig, DEFAULT_CONFIG} from '../config/defaultConfig'
import {bringPageBack} from '../platform/appState.fake'
import {reloadPage} from '../platform/pageAddress'
import {stored} from '../platform/stores.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {Panel} from './Panel'

// Jest lifts these calls above the imports, so the factories require the fakes themselves instead
// of using imported names. The tab store is given the same fake as the key-value store.
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/tabStore', () => ({tabStore: require('../platform/stores.fake').keyValueStore}))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/pageAddress', () => ({readPageAddress: () => null, reloadPage: jest.fn()}))
beforeEach(() => stored.clear())

/**
 * One backend serves all the tests in turn; nothing here resets it between them.
 */
let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

type ApplicationProps = {first: Partial<AppConfig>; onSave?: (saved: Partial<AppConfig>) => void}

/** Keeps what a save hands on, as the application does. */
function Application({first, onSave}: ApplicationProps) {
  const [config, setConfig] = useState<AppConfig>({...DEFAULT_CONFIG, ...first})
  const save = (saved: Partial<AppConfig>) => {
    onSave?.(saved)
    setConfig({...config, ...saved})
  }
  return (
    <LanguageProvider>
      <Panel config={config} onSave={save} onCancel={() => {}} />
      <AppAlertHost />
    </LanguageProvider>
  )
}

/**
 * Waits for the button to be there and enabled, since a press on a disabled one would do nothing
 * and the test would fail further on.
 */
const press = async (name: string) => {
  await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled())
  await fireEvent.press(screen.getByRole('button', {name}))
}
const findDelay = () => screen.findByLabelText('Segundos antes de reintentar el stream')

async function openLook(
  username: string,
  first: ApplicationProps['first'],
  onSave?: ApplicationProps['onSave'],
) {
  await render(<Application {...{first, onSave}} />)
  await fireEvent.changeText(await screen.findByLabelText('Usuario'), username)
  await fireEvent.changeText(screen.getByLabelText('Contraseña'), 'demo1234')
  await press('Entrar')
  await press('Menú')
  await press('Personalización')
}

// The config belongs to brumal. Its own panel shows the saved 45; nubera's key differs, so the
// panel starts from the default config and 8 is expected instead.
test.each([
  ['brumal', '45'],
  ['nubera', '8'],
])(
  'the seconds before a reconnect that brumal has saved, in the panel of %s: %s',
  async (username, shown) => {
    await openLook(username, {companyKey: 'brumal__c1', streamReconnectDelaySec: 45})
    expect(await findDelay()).toHaveProp('value', shown)
  },
)

test('the seconds before a reconnect are saved as they stood at the press; what is typed since stays', async () => {
  const onSave = jest.fn()
  await openLook('brumal', {}, onSave)
  await screen.findByRole('button', {name: 'Guardar personalización'})
  await fireEvent.changeText(await findDelay(), '45')
  // The reply is held before the press, and the press isn't awaited yet, so the field can change
  // to 4 while the save of 45 is still under way.
  const letGo = backend.hold('updateClient')
  const saving = fireEvent.press(screen.getByRole('button', {name: 'Guardar personalización'}))
  await fireEvent.changeText(await findDelay(), '4')
  letGo()
  await saving
  const told = await screen.findByLabelText('Guardado')
  await fireEvent.press(within(told).getByRole('button', {name: 'OK'}))
  expect(onSave).toHaveBeenCalledWith(expect.objectContaining({streamReconnectDelaySec: 45}))
  expect(await findDelay()).toHaveProp('value', '4')
})

test('a panel that comes back by the way back shows no company that has signed out since', async () => {
  await openLook('brumal', {companyKey: 'brumal__c1'})
  await findDelay()
  await act(async () => bringPageBack())
  expect(reloadPage).not.toHaveBeenCalled()
  // With the stored sign-in gone, the same return that left the page alone a moment ago must now
  // reload it.
  stored.clear()
  await act(async () => bringPageBack())
  expect(reloadPage).toHaveBeenCalledTimes(1)
})

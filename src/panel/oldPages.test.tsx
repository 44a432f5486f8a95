/*
 * Checks what the panel shows and sends when the page in front of the user is out of step with the
 * server: after a lost answer, after minutes in the background, or after a colleague's change.
 * Before each test the whole panel is rendered and signed in as one company, and the test waits
 * until its list is loaded. The helpers then press, type and answer alerts, while `listSent` and
 * `listReadings` tell from the backend's record which requests were made.
 */
import {act, fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {DEFAULT_CONFIG} from '../config/defaultConfig'
import {setForeground} from '../platform/appState.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {syncPanelTvSources, updatePanelChannelIntegration} from './companyOperations'
import {Panel} from './Panel'

// Jest lifts these calls above the imports, so the factories load the fakes with `require`.
// `setForeground` comes from the same fake and so reaches what the panel listens to.
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

const companyKey = 'brumal__c1'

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
  await type('Usuario', 'brumal')
  await type('Contraseña', 'demo1234')
  await press('Entrar')
  await screen.findByText(/^Lista cargada/)
})
// Gives back the real `Date.now` after the test that moves the clock.
afterEach(() => jest.restoreAllMocks())
afterAll(() => backend.close())

/**
 * Waits until the button is enabled, since a press on a disabled one does nothing. Where several
 * share a name, the first is taken.
 */
const press = async (name: string) => {
  await waitFor(() => expect(screen.getAllByRole('button', {name})[0]).toBeEnabled())
  await fireEvent.press(screen.getAllByRole('button', {name})[0])
}
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text)
/**
 * The menu is opened first. A further 'Menú' among the names opens it again for a page below the
 * first: 'Personalización', 'Menú', 'Portadas canales'.
 */
const openSection = async (...names: string[]) => {
  for (const name of ['Menú', ...names]) await press(name)
}
/** Reads the alert and closes it. */
const answerAlert = async (title: string, choice = 'OK') => {
  // The newest alert is the last one, as others on the screen may bear the same label. Its first
  // text is the title, its second the message.
  const alert = (await screen.findAllByLabelText(title)).at(-1)!
  const [, text] = within(alert).getAllByText(/./)
  await fireEvent.press(within(alert).getByRole('button', {name: choice}))
  return String(text.children[0])
}
const listSent = async (on: string) =>
  (await backend.listCalls()).filter(call => call.on === on).map(({variables}) => variables)

// In the second row reading the company fails as well, so the switch can't rely on a fresh record
// to show what was sent.
test.each([
  ['', []],
  [', also while the company can’t be read', [{on: 'getClient', error: 'Servidor ocupado.', times: 0}]],
])('maintenance whose answer got lost shows as it is and can be turned back%s', async (_, rules) => {
  await openSection('Notificaciones')
  const find = () => screen.findByLabelText(/^Activar mantenimiento/)
  if (rules.length) await backend.next(...rules)
  backend.loseAnswer('updateClient')
  await fireEvent(await find(), 'valueChange', true)
  await press('Guardar mantenimiento')
  expect(await answerAlert('Error')).toMatch(/^No llegó la respuesta.*compruébelo antes de repetirlo/)
  await screen.findByRole('button', {name: 'Guardar mantenimiento'})
  // The change may well have been made, so the switch stays on and can be turned off from there.
  expect(await find()).toHaveProp('on', true)

  await fireEvent(await find(), 'valueChange', false)
  await press('Guardar mantenimiento')
  await answerAlert('Guardado')
  // Turning it back has to reach the server as a second request, not be dropped as no change.
  expect((await listSent('updateClient')).map(sent => sent?.maintenanceModeActive)).toEqual([true, false])
})

test('a look whose deletion got lost shows as viewers have it, and what was typed stays', async () => {
  await openSection('Personalización')
  await type('Color del reproductor', '#aa3366')
  backend.loseAnswer('eliminarTemaEmpresa')
  await press('Eliminar personalización')
  await answerAlert('Eliminar personalización', 'Borrar')
  expect(await answerAlert('Error')).toMatch(/^No llegó la respuesta/)
  // The untouched field follows the deleted look and becomes empty, while the colour typed before
  // the deletion stays.
  await waitFor(() => expect(screen.getByLabelText('Nombre de la aplicación')).toHaveProp('value', ''))
  expect(screen.getByLabelText('Color del reproductor')).toHaveProp('value', '#aa3366')
})

/** For each reading of the look whether it asked for the catalog, too. */
const listReadings = async () =>
  (await backend.listCalls())
    .filter(({on}) => on === 'temaEmpresa')
    .map(({query}) => query?.includes('channelsCatalog'))

// Each entry of `opening` is one reading of the look up to that page, true where the catalog was
// asked for. The channels page adds a third reading, with the catalog.
test.each([
  ['the look alone', 'App y bienvenida', 'Color del reproductor', [true, false], false],
  ['channels with their catalog', 'Portadas canales', 'Logo de Canal 1', [true, false, true], true],
])('an old tab reads %s anew, and what was typed stays', async (_, page, label, opening, hasCatalog) => {
  await openSection('Personalización', 'Menú', page)
  await type(label, 'typed')
  // The opening readings must be finished before the clock moves, or a late one could be taken for
  // the new one.
  await waitFor(async () => expect(await listReadings()).toEqual(opening))
  // The clock jumps six minutes ahead and stands still there, so what was read counts as old once
  // the application is back in front.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 6 * 60_000)
  await act(async () => setForeground(true))
  // Exactly one more reading is expected: [true, false] becomes [true, false, false] for the look
  // alone.
  await waitFor(async () => expect(await listReadings()).toEqual([...opening, hasCatalog]))
  expect(await screen.findByLabelText(label)).toHaveProp('value', 'typed')
})

/** A colleague has given the company another list. */
async function changeList(name: string) {
  // Calls the operations directly, past the rendered panel, so the open page keeps showing the
  // former list.
  await updatePanelChannelIntegration({id: 1, iptvPlaylistUrl: `${backend.origin}/lists/${name}.m3u`})
  await syncPanelTvSources(companyKey)
}

test('logos for channels that the list no longer has aren’t told as saved', async () => {
  await openSection('Personalización', 'Menú', 'Portadas canales')
  await type('Logo de Canal 1', 'https://tv.example/uno.png')
  // Comes after typing, so the logo belongs to a channel that is gone by the time it is saved.
  await changeList('nubera')
  await press('Guardar portadas')
  expect(await answerAlert('Portadas sin guardar')).toMatch(/1 de 1 portada\(s\) no se guardaron/)
})

test('rows are taken from the newest list, though the page still shows a former one', async () => {
  await openSection('Personalización', 'Menú', 'Categorías TV')
  // The page must have opened with the former list before it is replaced.
  await screen.findByRole('button', {name: 'Actualizar desde lista IPTV'})
  await changeList('nubera')
  await press('Actualizar desde lista IPTV')
  await screen.findByRole('button', {name: 'Eliminar categoría Generales'})
  // Three rows in all, so none of the former list may be left among them.
  expect(screen.getAllByRole('button', {name: /^Eliminar categoría ./})).toHaveLength(3)
})

test('the hint below a picked logo names a button of its page', async () => {
  await openSection('Personalización', 'Menú', 'Portadas canales')
  await type('Logo de Canal 1', 'data:image/png;base64,AAAA')
  const hint = await screen.findByText(/^Imagen cargada desde archivo/)
  // The hint quotes the button's name between « and »; that very name must lead to a button that
  // can be pressed.
  const [, name] = /Pulse «(.+)»/.exec(String(hint.children[0]))!
  expect(screen.getByRole('button', {name})).toBeEnabled()
})

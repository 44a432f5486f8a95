/*
 * Drives the rendered panel through its buttons, fields and labels while a local backend answers,
 * reset before each test. What a colleague does meanwhile is played by calling the panel's
 * operations directly, past the screen. backend.hold stops an operation until the function it
 * returned is called, and backend.next prepares an answer; both have to be set before the press
 * that triggers the request. The result is then checked on the screen, in the calls that the
 * backend listed, or in the look read back from it.
 */
import {fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {addLiveCategory} from '../catalog/editLiveCategories'
import {parseLiveCategoriesFormValue, serializeLiveCategoriesJson} from '../catalog/liveCategories'
import {DEFAULT_CONFIG} from '../config/defaultConfig'
import {connectLocalBackend} from '../session/localBackend.fake'
import {AppAlertHost} from '../ui/AppAlertHost'
import {LanguageProvider} from '../ui/LanguageProvider'
import {loginPanelEmpresa, updateChannelLogos} from './companyOperations'
import {fetchPanelTemaEmpresaFull, saveGuardarTemaEmpresa} from './look/themeOperations'
import {updateCompanyMaintenanceMode} from './notices/noticeOperations'
import {Panel} from './Panel'

// jest.mock is hoisted above the imports, so the panel already gets the fake store; the factory
// requires it by itself, because imported names aren't ready at that point.
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  await backend.reset()
  // Rendering comes after the reset, so the panel's first requests meet fresh data. The alert host
  // stands beside the panel and not inside it, so an alert doesn't depend on the section that
  // caused it.
  await render(
    <LanguageProvider>
      <Panel config={DEFAULT_CONFIG} onSave={() => {}} onCancel={() => {}} />
      <AppAlertHost />
    </LanguageProvider>,
  )
})
afterAll(() => backend.close())

/**
 * Waits for the button to be there and enabled, since it may be disabled while something is being
 * saved, and looks it up again for the press because a render may have replaced it.
 */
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

async function acceptAlert(title: string) {
  const alert = await screen.findByLabelText(title)
  await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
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

/**
 * The variables of each request that saved a look since the reset, oldest first. They show which
 * fields were sent, which the stored look can't tell.
 */
const listSavedLooks = async () =>
  (await backend.listCalls()).filter(({on}) => on === 'guardarTemaEmpresa').map(({variables}) => variables)

test('rows of the list that were only looked at don’t go out with a colour', async () => {
  await signIn('nubera')
  await openSection('Personalización')
  await press('Categorías TV')
  expect(await screen.findByText('Detectadas en lista IPTV')).toBeOnTheScreen()
  await openSection('App y bienvenida')
  await type('Color del reproductor', '#aa3366')
  await press('Guardar personalización')
  await acceptAlert('Guardado')
  // toEqual refuses surplus fields: had the visit to the categories counted as an edit,
  // liveCategoriesJson would stand here, too.
  expect(await listSavedLooks()).toEqual([{companyKey: 'nubera__c1', playerColor: '#aa3366'}])

  await openSection('Categorías TV')
  // Pressed on the categories' own page, the save does take the detected rows along, though none
  // was edited.
  await press('Guardar cambios')
  await acceptAlert('Guardado')
  expect((await listSavedLooks()).at(-1)).toHaveProperty('liveCategoriesJson', expect.any(String))
})

test('the look is read anew with its page: rows wait for it, and a logo typed meanwhile stays', async () => {
  await signIn('brumal')
  expect(await screen.findByText(/^Lista cargada/)).toBeOnTheScreen()
  const companyKey = 'brumal__c1'
  const {channelsCatalog, liveCategoriesJson} = (await fetchPanelTemaEmpresaFull(companyKey))!
  // A colleague adds a row after the panel has read its look, so the panel's copy is now old.
  // Without the new reading, 'Vecinos' would be missing on the page.
  const rows = addLiveCategory(parseLiveCategoriesFormValue(liveCategoriesJson), 'Vecinos')
  await saveGuardarTemaEmpresa({companyKey, liveCategoriesJson: serializeLiveCategoriesJson(rows)})
  let letGo = backend.hold('temaEmpresa')
  await openSection('Personalización')
  await press('Categorías TV')
  expect(await screen.findByText(/^Cargando la personalización/)).toBeOnTheScreen()
  expect(screen.queryByRole('button', {name: 'Nueva categoría'})).toBeNull()
  letGo()
  expect(await screen.findByRole('button', {name: 'Vecinos'})).toBeOnTheScreen()

  const {streamUrl} = channelsCatalog!.find(({name}) => name === 'Canal 2')!
  await updateChannelLogos(companyKey, [{streamUrl, logoUrl: 'https://tv.example/dos.png'}])
  // The page has to be left and opened again, because opening it starts the reading. The hold is
  // set in between, so that the logo of Canal 1 is typed before the answer comes; the answer then
  // brings the logo of Canal 2 and leaves one pending change.
  await openSection('Dashboard')
  letGo = backend.hold('temaEmpresa')
  await openSection('Personalización')
  await press('Portadas canales')
  await type('Logo de Canal 1', 'https://tv.example/uno.png')
  letGo()
  await waitFor(() =>
    expect(screen.getByLabelText('Logo de Canal 2')).toHaveProp('value', 'https://tv.example/dos.png'),
  )
  expect(screen.getByText(/1 cambio\(s\) pendiente\(s\)/)).toBeOnTheScreen()
})

test('maintenance that others switched shows when its page opens, and in what a save answers', async () => {
  await signIn('brumal')
  const {id} = (await loginPanelEmpresa({username: 'brumal', password: 'demo1234'}))!.company!
  await updateCompanyMaintenanceMode(id, true)
  await openSection('Notificaciones')
  const maintenance = await screen.findByLabelText(/^Activar mantenimiento/)
  await waitFor(() => expect(maintenance).toHaveProp('on', true))

  // Switched off past the panel, whose switch still shows on. The administrator changes just the
  // title, so the save must not send that outdated state, and the switch has to turn off once it
  // is answered.
  await updateCompanyMaintenanceMode(id, false)
  await type('Título', 'Volvemos a las seis')
  await press('Guardar mantenimiento')
  const alert = await screen.findByLabelText('Guardado')
  expect(within(alert).getByText(/^Configuración de notificaciones/)).toBeOnTheScreen()
  await acceptAlert('Guardado')
  expect(maintenance).toHaveProp('on', false)
})

test('maintenance that was turned on and back shows as others have switched it since', async () => {
  await signIn('brumal')
  await openSection('Notificaciones')
  const find = () => screen.findByLabelText(/^Activar mantenimiento/)
  // On and back off ends at the value that was read, so no change is left over. If the panel kept
  // false as an edit, it would hide the true that a colleague sets below.
  for (const isOn of [true, false]) {
    await fireEvent(await find(), 'valueChange', isOn)
    expect(await find()).toHaveProp('on', isOn)
  }
  await openSection('Dashboard')
  const {id} = (await loginPanelEmpresa({username: 'brumal', password: 'demo1234'}))!.company!
  await updateCompanyMaintenanceMode(id, true)
  await openSection('Notificaciones')
  const maintenance = await find()
  await waitFor(() => expect(maintenance).toHaveProp('on', true))
})

test('a logo typed while the look is still being saved goes on waiting', async () => {
  await signIn('brumal')
  await openSection('Personalización')
  await type('Color del reproductor', '#aa3366')
  const letGo = backend.hold('guardarTemaEmpresa')
  // Not awaited: the save is held, and the logo has to be typed while it runs. Its pending change
  // must outlast the answer, which knows nothing of it.
  const saving = press('Guardar personalización')
  await press('Portadas canales')
  await type('Logo de Canal 1', 'https://tv.example/uno.png')
  letGo()
  await saving
  await acceptAlert('Guardado')
  expect(screen.getByText(/1 cambio\(s\) pendiente\(s\)/)).toBeOnTheScreen()
})

test('what is being saved can’t be reset: the next save would take it back', async () => {
  await signIn('brumal')
  await openSection('Personalización')
  await type('Color del reproductor', '#aa3366')
  const letGo = backend.hold('guardarTemaEmpresa')
  const saving = press('Guardar personalización')
  await waitFor(() => expect(screen.getByRole('button', {name: 'Restablecer cambios'})).toBeDisabled())
  letGo()
  await saving
  await acceptAlert('Guardado')
  await waitFor(() => expect(screen.getByRole('button', {name: 'Restablecer cambios'})).toBeEnabled())
})

test('the maintenance screen goes out as it stood at the press, though its switch is sent before it', async () => {
  await signIn('brumal')
  await openSection('Notificaciones')
  await fireEvent(await screen.findByLabelText(/^Activar mantenimiento/), 'valueChange', true)
  await type('Mensaje', 'Volvemos a las seis')
  // The press sends two requests, the switch by updateClient and then the texts by
  // guardarTemaEmpresa. Holding the first one opens the gap in which typing goes on, and
  // 'Guardando…' shows that the press has been taken before the text changes.
  const letGo = backend.hold('updateClient')
  const saving = press('Guardar mantenimiento')
  await screen.findByRole('button', {name: 'Guardando…'})
  await type('Mensaje', 'Volvemos a las seis y m')
  letGo()
  await saving
  await acceptAlert('Guardado')
  const [save] = await listSavedLooks()
  expect(JSON.parse(String(save?.notificationsConfigJson))).toMatchObject({
    maintenanceMessage: 'Volvemos a las seis',
  })
  expect(await screen.findByLabelText('Mensaje')).toHaveProp('value', 'Volvemos a las seis y m')
})

test('maintenance that is on already is told, though its screen was refused', async () => {
  await signIn('brumal')
  await openSection('Notificaciones')
  await fireEvent(await screen.findByLabelText(/^Activar mantenimiento/), 'valueChange', true)
  await type('Mensaje', 'Volvemos a las seis')
  // Just the second request is refused. By then the switch has been accepted, so a plain error
  // would leave the administrator believing that maintenance is still off.
  await backend.next({on: 'guardarTemaEmpresa', error: 'Servidor ocupado.'})
  await press('Guardar mantenimiento')
  const alert = await screen.findByLabelText('Error')
  expect(within(alert).getByText(/ya quedó activo.*Servidor ocupado/)).toBeOnTheScreen()
  await acceptAlert('Error')
})

test('a row counts the channels that the list has; those that are missing for now stay assigned', async () => {
  const companyKey = 'brumal__c1'
  const {channelsCatalog} = (await fetchPanelTemaEmpresaFull(companyKey))!
  const here = channelsCatalog!.find(({name}) => name === 'Canal 2')!.streamUrl!.toLowerCase()
  const gone = 'https://antes.example/live/7.m3u8'
  const row = {id: 'vecinos', name: 'Vecinos', channelKeys: [here, gone]}
  const liveCategoriesJson = serializeLiveCategoriesJson({userConfigured: true, categories: [row]})
  await saveGuardarTemaEmpresa({companyKey, liveCategoriesJson})
  await signIn('brumal')
  await openSection('Personalización')
  await press('Categorías TV')
  // The row has two keys but one channel in the list, so both counts say 1. Renaming it then must
  // send both keys back, or the missing channel would be lost when the list has it again.
  expect(await screen.findByText(/^1 de \d+ canales asignados$/)).toBeOnTheScreen()
  expect(screen.getByText('1 canal')).toBeOnTheScreen()
  await type('Nombre visible en la app', 'Barrio')
  await fireEvent(screen.getByLabelText('Nombre visible en la app'), 'blur')
  await press('Guardar cambios')
  await acceptAlert('Guardado')
  const saved = (await fetchPanelTemaEmpresaFull(companyKey))!.liveCategoriesJson
  expect(parseLiveCategoriesFormValue(saved).categories).toContainEqual({
    ...row,
    name: 'Barrio',
    system: false,
  })
})

test('an emptied logo is told as saved only where it was the company’s own', async () => {
  await signIn('brumal')
  await openSection('Personalización')
  await press('Portadas canales')
  await press('Quitar logo de Canal 1')
  await press('Guardar portadas')
  const alert = await screen.findByLabelText('Logo de la lista IPTV')
  expect(within(alert).getByText(/«Canal 1» viene con la lista IPTV/)).toBeOnTheScreen()
  await acceptAlert('Logo de la lista IPTV')

  await type('Logo de Canal 1', 'https://tv.example/uno.png')
  await press('Guardar portadas')
  await acceptAlert('Portadas guardadas')
  await press('Quitar logo de Canal 1')
  await press('Guardar portadas')
  await acceptAlert('Portadas guardadas')
})

test('a saved logo shows also where the catalog can’t be read again', async () => {
  await signIn('brumal')
  await openSection('Personalización')
  await press('Portadas canales')
  await type('Logo de Canal 1', 'https://tv.example/uno.png')
  // Prepared before the save, so the new logo can't come from a fresh reading. Once nothing is
  // pending any more, the field has to get it from what was saved.
  await backend.next({on: 'temaEmpresa', error: 'Servidor ocupado.', times: 0})
  await press('Guardar portadas')
  await acceptAlert('Portadas guardadas')
  await waitFor(() => expect(screen.queryByText(/pendiente/)).toBeNull())
  expect(screen.getByLabelText('Logo de Canal 1')).toHaveDisplayValue('https://tv.example/uno.png')
})

// The company starts with four rows that can be deleted: one press makes three or five of them, a
// second one that counted would make two or six.
test.each([
  ['Eliminar categoría', 'Noticias', 3],
  ['Nueva categoría', 'Nueva categoría', 5],
])('a second press on “%s” does no more than the first', async (name, open, count) => {
  await signIn('brumal')
  await openSection('Personalización')
  await press('Categorías TV')
  const field = 'Nombre visible en la app'
  await waitFor(() => expect(screen.getByLabelText(field)).toHaveDisplayValue('Selección'))
  const button = screen.getByRole('button', {name})
  // However busy the machine is, the second one follows at once.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now())
  await fireEvent.press(button)
  await fireEvent.press(button)
  jest.restoreAllMocks()
  expect(screen.getByLabelText(field)).toHaveDisplayValue(open)
  expect(screen.getAllByRole('button', {name: /^Eliminar categoría ./})).toHaveLength(count)
})

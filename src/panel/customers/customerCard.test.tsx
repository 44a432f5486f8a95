/*
 * Tests the customer registry as a user meets it: the whole panel is rendered against a local
 * backend, and the tests press, type and read what is on screen. Many of them disturb the server
 * on the way, by refusing a call, holding it back, losing its answer or changing data as a
 * colleague would. They then check the messages shown, what was sent, and what the server has
 * stored. The backend is shared and reset before each test, so the order of steps matters within a
 * test but not between tests.
 */
import {fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {CustomerRegistryPanel} from './CustomerRegistryPanel'
import {
  addCompanyService,
  deleteCompanyService,
  fetchCompanyServiceCatalog,
  updateCustomerServiceQuantity,
} from './companyServices'
import {fetchCustomerRecords, updateCustomerRecord} from './customerRecords'
import {fetchPanelTvUsers, findPanelTvUsers, updatePanelTvUserAllowedScreens} from './tvUsers'

const COMPANY = 'nubera__c1'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * Waits until the button is enabled, as it may be blocked by a request still running, and then
 * looks it up anew in case it was drawn again.
 */
const press = async (name: string) => {
  await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled())
  await fireEvent.press(screen.getByRole('button', {name}))
}
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text)
/**
 * Doubles as an assertion: it fails unless a message with this title appears. The button is sought
 * inside that message, so one of the same name behind it isn't pressed.
 */
const close = async (title: string, choice = 'OK') => {
  const alert = await screen.findByLabelText(title)
  await fireEvent.press(within(alert).getByRole('button', {name: choice}))
}
const closeCard = () =>
  fireEvent.press(within(screen.getByLabelText('Ficha del cliente')).getByRole('button', {name: 'Cerrar'}))
/**
 * Variables of the calls to one field, in the order sent. Matched against an array, the length
 * counts too, so one expected entry also proves that there was no second call.
 */
const listSent = async (on: string) =>
  (await backend.listCalls()).filter(call => call.on === on).map(({variables}) => variables)

/**
 * AppAlertHost is needed beside the panel, as the messages that close() waits for are drawn there.
 */
const draw = () =>
  render(
    <ServerDataProvider user="panel">
      <ShellContext value={getShellLayout(1440, 900)}>
        <CustomerRegistryPanel company={{clientKey: COMPANY}} mode="list" onClose={() => {}} />
        <AppAlertHost />
      </ShellContext>
    </ServerDataProvider>,
  )

async function openRegistry() {
  await draw()
  await screen.findByText('2600 clientes registrados')
  const [table] = screen.container.queryAll(({type: name}) => name === 'RCTScrollView')
  // No real layout happens in the test renderer, so the table has to be told its width by hand.
  await fireEvent(table.parent!, 'layout', {nativeEvent: {layout: {width: 1152}}})
}

/**
 * The tab is chosen in both cases, so a test doesn't depend on which one the card opens with.
 */
async function openCard(name: string, tab: 'Resumen' | 'Acceso TV') {
  await openRegistry()
  await fireEvent.press(await screen.findByText(name))
  await fireEvent.press(await screen.findByRole('tab', {name: tab}))
}

const PASSWORD = 'Nueva contraseña TV (opcional)'

test('a password that was saved isn’t sent again, and the next form begins with the current record', async () => {
  await openCard('Ana Robles', 'Resumen')
  await press('Editar cliente')
  await type(PASSWORD, 'nueva-1')
  await type('Teléfono', '+34 600 111 222')
  await press('Guardar cambios')
  await close('Cliente actualizado')
  await waitFor(() => expect(screen.queryByLabelText(PASSWORD)).toBeNull())

  // The form is opened a second time: the password field has to be empty again, and the telephone
  // has to be the one just saved.
  await press('Editar cliente')
  expect(screen.getByLabelText(PASSWORD)).toHaveProp('value', '')
  expect(screen.getByLabelText('Teléfono')).toHaveProp('value', '+34 600 111 222')
  await press('Guardar cambios')
  await close('Cliente actualizado')
  await waitFor(() => expect(screen.queryByLabelText(PASSWORD)).toBeNull())
  // Two saves, but a single password call: the second form had nothing typed in that field.
  expect(await listSent('actualizarLoginClienteEmpresa')).toMatchObject([{clave: 'nueva-1'}])
})

test('a note leaves what others entered since the card was opened', async () => {
  await openCard('Ana Robles', 'Resumen')
  await press('Editar cliente')
  // From here on the open form is out of date: telephone and screen limit change on the server
  // behind its back.
  const [{id}] = await fetchCustomerRecords(COMPANY, {search: 'Ana Robles'})
  await updateCustomerRecord({id, phone: '+34 600 111 222'})
  const [login] = await fetchPanelTvUsers(COMPANY, {search: 'ana'})
  await updatePanelTvUserAllowedScreens(login.id, 6)

  await type('Nota interna', 'Paga en efectivo')
  await press('Guardar cambios')
  await close('Cliente actualizado')
  // Sending the whole form would have put the old telephone and limit back; the note alone may
  // change.
  expect(await fetchCustomerRecords(COMPANY, {search: 'Ana Robles'})).toMatchObject([
    {phone: '+34 600 111 222', note: 'Paga en efectivo', allowedScreens: 6},
  ])
})

test('a customer without a login has no password to change', async () => {
  await openCard('Lucía García 1', 'Resumen')
  await press('Editar cliente')
  // Shows that the form is open, so the missing password field below isn't just a form that hasn't
  // been drawn.
  expect(screen.getByLabelText('Teléfono')).toBeOnTheScreen()
  expect(screen.queryByLabelText(PASSWORD)).toBeNull()
})

test('while the logins can’t be read nobody is offered a second one', async () => {
  const offer = 'Crear usuario TV para este cliente'
  // The customers still load; just the reading of their logins fails.
  await backend.next({on: 'panelCustomerCredentials', error: 'Servidor ocupado.'})
  await openRegistry()
  expect(screen.getByText('Lucía García 1')).toBeOnTheScreen()
  expect(screen.queryByRole('button', {name: offer})).toBeNull()
  await press('Actualizar lista')
  // Once the logins can be read the offer appears, which shows that its absence before came from
  // the failed reading.
  expect((await screen.findAllByRole('button', {name: offer})).length).toBeGreaterThan(0)
})

// Typed text, line shown and limit saved. Nothing typed keeps the present 3, a 0 is raised to 1,
// and 7 is taken as it is. The field itself keeps the typed text in each case.
test.each([
  ['', '0 / 3 pantallas', 3],
  ['0', '0 / 1 pantalla', 1],
  ['7', '0 / 7 pantallas', 7],
])(
  'the limit typed as %j stands there as typed, and the line tells what is saved',
  async (text, line, limit) => {
    await openCard('Ana Robles', 'Acceso TV')
    await screen.findByLabelText('Otro límite')
    await type('Otro límite', text)
    expect(screen.getByLabelText('Otro límite')).toHaveProp('value', text)
    expect(screen.getByText(new RegExp(`^Sesiones activas: ${line} ·`))).toBeOnTheScreen()
    await press('Guardar límite')
    await close('Guardado')
    expect(await listSent('actualizarLoginClienteEmpresa')).toMatchObject([{allowedScreens: limit}])
  },
)

/**
 * Asks the server directly for Ana's first service, whatever the screen says.
 */
const readUnits = async () => (await fetchPanelTvUsers(COMPANY, {search: 'ana'}))[0].serviceAffiliations[0]

test('each “+1” gives one unit more than the customer has by then, and the summary tells them', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  const plus = await screen.findByRole('button', {name: 'Una unidad más de IPTV'})
  // The card still shows 1 unit while the server now has 5. Two presses have to end at 5 + 1 + 1 =
  // 7; counting from the screen would give 2 or 3.
  await updateCustomerServiceQuantity((await readUnits()).id, 5)
  // Holding the first call makes the second press fall into the time when nothing has been
  // answered yet.
  const letGo = backend.hold('updateCustomerServiceQuantity')
  await fireEvent.press(plus)
  await fireEvent.press(plus)
  letGo()
  expect(await screen.findByText(/IPTV ×7$/)).toBeOnTheScreen()
  await fireEvent.press(screen.getByRole('tab', {name: 'Resumen'}))
  expect(await screen.findByText('IPTV × 7')).toBeOnTheScreen()
})

// Three ways for a unit not to be given: an error, a null answer, which
// updateCustomerServiceQuantity turns into an error, and a service that has left the catalogue.
test.each([
  [
    'the server refuses',
    () => backend.next({on: 'updateCustomerServiceQuantity', error: 'Servidor ocupado.'}),
  ],
  ['the server doesn’t know', () => backend.next({on: 'updateCustomerServiceQuantity', value: null})],
  ['was deleted since', async () => deleteCompanyService((await fetchCompanyServiceCatalog(COMPANY))[0].id)],
])('a unit of a service that %s isn’t given, and that is told', async (_, arrange) => {
  await openCard('Ana Robles', 'Acceso TV')
  await screen.findByRole('button', {name: 'Una unidad más de IPTV'})
  // Happens after the button is on screen, so the card still offers what the server will no longer
  // give.
  await arrange()
  await press('Una unidad más de IPTV')
  await close('Error')
  expect(await readUnits()).toMatchObject({quantity: 1})
})

test('a service that was deleted is no longer offered to who has it', async () => {
  // Deleted before the card is opened, unlike above: here the card can know, and shows "Inactivo"
  // in place of the button.
  await deleteCompanyService((await fetchCompanyServiceCatalog(COMPANY))[0].id)
  await openCard('Ana Robles', 'Acceso TV')
  expect(await screen.findByText('Inactivo')).toBeOnTheScreen()
  expect(screen.queryByRole('button', {name: 'Una unidad más de IPTV'})).toBeNull()
})

test('a limit typed on while the one before is saved stays', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await screen.findByText(/IPTV ×1$/)
  await type('Otro límite', '5')
  const letGo = backend.hold('actualizarLoginClienteEmpresa')
  await press('Guardar límite')
  // Typed while the 5 is on its way. When its answer comes, the field must not fall back from 7 to
  // 5.
  await type('Otro límite', '7')
  letGo()
  await close('Guardado')
  expect(await screen.findByText(/límite manual/)).toBeOnTheScreen()
  expect(screen.getByLabelText('Otro límite')).toHaveProp('value', '7')

  await press('Guardar límite')
  await close('Guardado')
  const [{id}] = await fetchPanelTvUsers(COMPANY, {search: 'ana'})
  // With no draft left, the card has to follow the server each time it is opened. The second round
  // shows that the 4 isn't kept either.
  for (const limit of [4, 3]) {
    await updatePanelTvUserAllowedScreens(id, limit)
    await closeCard()
    await fireEvent.press(screen.getByText('Ana Robles'))
    await fireEvent.press(await screen.findByRole('tab', {name: 'Acceso TV'}))
    await waitFor(() => expect(screen.getByLabelText('Otro límite')).toHaveProp('value', String(limit)))
  }
})

test('a password that was refused is still typed, and the rest isn’t sent again', async () => {
  await openCard('Ana Robles', 'Resumen')
  await press('Editar cliente')
  await type(PASSWORD, 'nueva-1')
  await type('Teléfono', '+34 600 111 222')
  // The record is saved first and the password after it, so this refusal leaves the job half done:
  // one message of success, then one of error.
  await backend.next({on: 'actualizarLoginClienteEmpresa', error: 'Servidor ocupado.'})
  await press('Guardar cambios')
  await close('Cliente actualizado')
  await close('Error')
  expect(screen.getByLabelText(PASSWORD)).toHaveProp('value', 'nueva-1')
  await press('Guardar cambios')
  await close('Cliente actualizado')
  await waitFor(() => expect(screen.queryByLabelText(PASSWORD)).toBeNull())
  const [first, second] = await listSent('updateCustomerRecord')
  // The repeat carries the id alone, as the telephone was saved the first time. Comparing each id
  // with the other call's shows that both mean the same customer.
  expect([first, second]).toEqual([{id: second?.id, phone: '+34 600 111 222'}, {id: first?.id}])
})

test('who was removed by their card leaves the selection', async () => {
  await openRegistry()
  await press('Gestión por lotes')
  for (const name of ['Ana Robles', 'Beto Luna']) {
    await fireEvent.press(screen.getByRole('checkbox', {name: `Seleccionar ${name}`}))
  }
  expect(screen.getByText(/^2 seleccionados/)).toBeOnTheScreen()
  // The first card in the list is Ana's; she is removed there, not through the batch button.
  await fireEvent.press(screen.getAllByRole('button', {name: 'Ver ficha del cliente'})[0])
  await press('Eliminar')
  await close('Eliminar cliente', 'Eliminar')
  await close('Cliente eliminado')
  // The space after the singular word keeps the plural "seleccionados" from matching.
  expect(screen.getByText(/^1 seleccionado /)).toBeOnTheScreen()
})

test('up to three customers are named before they are removed, the others counted', async () => {
  const [ana] = await fetchCustomerRecords(COMPANY, {search: 'Ana Robles'})
  // A full name of blanks counts as none, so the document number has to stand in for it in the
  // list and in the question.
  await updateCustomerRecord({id: ana.id, fullName: ' ', documentNumber: 'V-1234'})
  await openRegistry()
  await press('Gestión por lotes')
  const tick = async (name: string) =>
    fireEvent.press(await screen.findByRole('checkbox', {name: `Seleccionar ${name}`}))
  const readQuestion = async (count: number) => {
    await press(`Eliminar seleccionados (${count})`)
    const question = screen.getByText(/^¿Eliminar \d cliente/).props.children
    // Cancelled on purpose, so that the same selection can be added to and asked about again.
    await close('Eliminar seleccionados', 'Cancelar')
    return question
  }
  for (const name of ['V-1234', 'Beto Luna', 'Carla Ríos']) await tick(name)
  const question = '¿Eliminar 3 cliente(s) seleccionado(s) y su acceso TV? Esta acción no se puede deshacer.'
  expect(await readQuestion(3)).toBe([question, 'V-1234', 'Beto Luna', 'Carla Ríos'].join('\n\n'))
  await tick('David Soler')
  // Four are too many to name, so the bare question remains. Just the first "3", the count, is
  // replaced.
  expect(await readQuestion(4)).toBe(question.replace('3', '4'))
})

test('an answer that got lost leaves no wrong sums of who was removed', async () => {
  await openRegistry()
  await press('Gestión por lotes')
  const remove = async (names: string[]) => {
    for (const name of names) {
      await fireEvent.press(screen.getByRole('checkbox', {name: `Seleccionar ${name}`}))
    }
    // The server does the removal, but the panel never hears of it and has to find out by reading
    // the list.
    backend.loseAnswer('removeCustomerRecordsBulk')
    await press(`Eliminar seleccionados (${names.length})`)
    await close('Eliminar seleccionados', 'Eliminar')
    await close('Error')
  }
  await remove(['Ana Robles', 'Beto Luna'])
  await close('Eliminación completada')
  // The list can still be read here: both are gone from it, so the sums are known despite the
  // error.
  expect(screen.getByText('Eliminados: 2. Siguen en la lista: 0.')).toBeOnTheScreen()

  // Now the list fails as well, so neither success nor failure can be worked out, and no figure
  // may be shown.
  await backend.next({on: 'customerRecords', times: 0, error: 'Servidor ocupado.'})
  await remove(['David Soler'])
  // That the list can't be read is told, too.
  await close('Error')
  expect(await screen.findByText(/^No se sabe cuántos clientes se eliminaron/)).toBeOnTheScreen()
  expect(screen.queryByText(/^Eliminados:/)).toBeNull()
})

test('who is selected while others are removed stays selected', async () => {
  await openRegistry()
  await press('Gestión por lotes')
  const tick = (name: string) => fireEvent.press(screen.getByRole('checkbox', {name: `Seleccionar ${name}`}))
  await tick('Ana Robles')
  const letGo = backend.hold('removeCustomerRecordsBulk')
  await press('Eliminar seleccionados (1)')
  // Not awaited yet: the removal is held by the server, and Beto has to be ticked before it ends.
  const removing = close('Eliminar seleccionados', 'Eliminar')
  await screen.findByText(/^Eliminando clientes/)
  await tick('Beto Luna')
  letGo()
  await removing
  await close('Eliminación completada')
  // Ana has gone and Beto is left. Clearing the whole selection afterwards would have lost him.
  expect(screen.getByText(/^1 seleccionado /)).toBeOnTheScreen()
})

test('who was changed since they were selected isn’t removed with the others', async () => {
  await openRegistry()
  await press('Gestión por lotes')
  for (const name of ['Ana Robles', 'Beto Luna']) {
    await fireEvent.press(screen.getByRole('checkbox', {name: `Seleccionar ${name}`}))
  }
  const [beto] = await fetchCustomerRecords(COMPANY, {search: 'Beto Luna'})
  // Beto changes on the server after he was ticked, so what the user agreed to remove is no longer
  // what is there.
  await updateCustomerRecord({id: beto.id, status: 'active'})
  const later = Date.now() + 6 * 60_000
  // Puts the clock 6 × 60,000 = 360,000 ms ahead for the first attempt, and is undone before the
  // second.
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => later)
  await press('Eliminar seleccionados (2)')
  await close('Clientes modificados')
  clock.mockRestore()
  // The count fell from 2 to 1: Beto was taken out of the selection, and the user has to press
  // again for the rest.
  await press('Eliminar seleccionados (1)')
  await close('Eliminar seleccionados', 'Eliminar')
  await close('Eliminación completada')
  expect(await fetchCustomerRecords(COMPANY, {search: 'Beto Luna'})).toHaveLength(1)
  expect(await fetchCustomerRecords(COMPANY, {search: 'Ana Robles'})).toHaveLength(0)
})

test('a service that the server didn’t add isn’t told as added, and a late catalogue changes no choice', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await press('+ Crear servicio adicional')
  await screen.findByRole('radio', {name: /^Internet/})
  // This first visit leaves a catalogue without Deco behind, from which a choice can be made while
  // the next reading is held.
  await press('Cancelar')

  const deco = {nombre: 'Deco', codigo: null, screensPerService: 1, observacion: null, informacion: null}
  await addCompanyService({...deco, companyKey: COMPANY, activo: true})
  const letGo = backend.hold('companyServiceCatalog')
  await press('+ Crear servicio adicional')
  await fireEvent.press(await screen.findByRole('radio', {name: /^Internet/}))
  letGo()
  await screen.findByRole('radio', {name: /^Deco/})
  // The list that arrived late brought Deco, but the user's choice of Internet has to survive it.
  expect(screen.getByRole('radio', {name: /^Internet/})).toBeChecked()

  // A null answer is no error from the server, yet nothing was added, so it has to be told as a
  // failure.
  await backend.next({on: 'addCustomerAdditionalService', value: null})
  await press('Agregar servicio')
  await close('Error')
  expect(screen.getByRole('radio', {name: /^Internet/})).toBeChecked()
  await press('Agregar servicio')
  await close('Servicio agregado')
  // Both attempts name Internet, so the failed one didn't switch the choice unnoticed.
  expect(await listSent('addCustomerAdditionalService')).toMatchObject([
    {serviceName: 'Internet'},
    {serviceName: 'Internet'},
  ])
})

// Two things that can be made for a customer while their form is open: a further unit for one with
// a login, and a login for one without. The radio for Internet is merely waited for as a sign that
// the list is there; the unit goes to IPTV, which was already chosen.
test.each([
  [
    'Ana Robles',
    async () => {
      await press('+ Crear servicio adicional')
      await screen.findByRole('radio', {name: /^Internet/})
      await press('Agregar servicio')
      await close('Servicio agregado')
    },
    /IPTV ×2$/,
  ],
  [
    'Lucía García 1',
    async () => {
      await press('Crear usuario TV')
      await type('Usuario TV', 'lucia')
      await type('Clave del cliente', 'demo1234')
      await press('Crear usuario')
      await close('Usuario TV activado')
    },
    'Sesiones activas: 0 / 3 pantallas · por servicios',
  ],
])('%s’s new telephone is still typed once more was made for them', async (name, make, made) => {
  await openCard(name, 'Resumen')
  await press('Editar cliente')
  await type('Teléfono', '+34 600 111 222')
  // Leaves the form with its telephone unsaved; what is made on the other tab refreshes the
  // customer underneath it.
  await fireEvent.press(screen.getByRole('tab', {name: 'Acceso TV'}))
  await make()
  expect(await screen.findByText(made)).toBeOnTheScreen()
  await press('Guardar cambios')
  await close('Cliente actualizado')
  expect(await listSent('updateCustomerRecord')).toMatchObject([{phone: '+34 600 111 222'}])
})

const LOST = /^No llegó la respuesta del servidor\./

test('after a lost answer the card shows what was done', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await press('+ Crear servicio adicional')
  await fireEvent.press(await screen.findByRole('radio', {name: /^Internet/}))
  // The preview before the purchase. After the lost answer it has to start from 1, which proves
  // that the unit was really added and read anew.
  expect(screen.getByText('Internet: 0 → 1 servicio')).toBeOnTheScreen()
  backend.loseAnswer('addCustomerAdditionalService')
  await press('Agregar servicio')
  expect(await screen.findByText(LOST)).toBeOnTheScreen()
  await close('Error')
  expect(await screen.findByText('Internet: 1 → 2 servicios')).toBeOnTheScreen()
  await press('Cancelar')

  backend.loseAnswer('eliminarLoginClienteEmpresa')
  await press('Eliminar acceso TV')
  await screen.findByText(/^¿Eliminar el acceso TV de Ana Robles/)
  // The card has a button of the same name, so the last one, in the question, is pressed.
  await fireEvent.press(screen.getAllByRole('button', {name: 'Eliminar'}).at(-1)!)
  expect(await screen.findByText(LOST)).toBeOnTheScreen()
  await close('Error')
  expect(await screen.findByText(/^Sin acceso TV vinculado/)).toBeOnTheScreen()
  // The deletion went through though its answer was lost, so the old login must not stay on
  // screen.
  expect(screen.queryByText('Usuario TV: ana')).toBeNull()
})

test('a unit whose answer got lost is told, and not sold again in a window opened anew', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  backend.loseAnswer('updateCustomerServiceQuantity')
  await press('Una unidad más de IPTV')
  // Told as a success despite the lost answer, since the unit did arrive.
  await close('Unidad agregada')
  expect(await screen.findByText(/IPTV ×2$/)).toBeOnTheScreen()

  backend.loseAnswer('addCustomerAdditionalService')
  // The first round adds the unit but reports an error. The second, in a window opened anew, has
  // to recognise that unit instead of selling another.
  for (const [told, next] of [
    ['Error', 'Cancelar'],
    ['Servicio agregado', ''],
  ]) {
    await press('+ Crear servicio adicional')
    await screen.findByRole('radio', {name: /^IPTV/})
    await press('Agregar servicio')
    await close(told)
    if (next) await press(next)
  }
  await waitFor(() => expect(screen.queryByText('Agregar servicio adicional')).toBeNull())
  // One at the start, one by the button and one by the window make 3; a repeated sale would make
  // 4.
  expect(await readUnits()).toMatchObject({quantity: 3})
})

test('“Guardar límite” with nothing typed takes no screens away that a colleague has sold since', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await screen.findByText(/ 3 pantallas · por servicios$/)
  const [{id}] = await findPanelTvUsers(COMPANY, 'ana')
  // A colleague raises the limit to 9 while the card still shows 3.
  await updatePanelTvUserAllowedScreens(id, 9)
  await press('Guardar límite')
  await close('Error')
  expect(await screen.findByText(/ 9 pantallas · límite manual$/)).toBeOnTheScreen()
  // Saving the untouched field would have written the 3 back. It is refused, the card shows 9, and
  // pressing again is then allowed.
  expect(await findPanelTvUsers(COMPANY, 'ana')).toMatchObject([{allowedScreens: 9}])
  await press('Guardar límite')
  await close('Guardado')
})

test('a limit that was just saved can be saved again before the card was read anew', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await screen.findByLabelText('Otro límite')
  await type('Otro límite', '5')
  // The readings after the save fail, so the card can't learn the new limit from the server. The
  // second save must not take the user's own 5 for somebody else's change.
  await backend.next({on: 'panelTvUsers', error: 'Servidor ocupado.', times: 2})
  await press('Guardar límite')
  await close('Guardado')
  await press('Guardar límite')
  await close('Guardado')
})

test('services that can’t be read aren’t told as missing from the catalogue', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await backend.next({on: 'companyServiceCatalog', error: 'Servidor ocupado.'})
  await press('+ Crear servicio adicional')
  await screen.findByText('No se pudieron cargar los servicios.')
  // The hint to create services belongs to an empty catalogue; after a failed reading it would
  // mislead.
  expect(screen.queryByText(/^Cree servicios/)).toBeNull()
  await press('Reintentar')
  expect(await screen.findByRole('radio', {name: /^IPTV/})).toBeOnTheScreen()
})

test('a removal that ends late leaves the card that was opened since, and what was typed there', async () => {
  await openCard('Ana Robles', 'Resumen')
  // Ana's removal is still running when her card is closed and Beto's is opened.
  const letGo = backend.hold('removeCustomerRecord')
  await press('Eliminar')
  await close('Eliminar cliente', 'Eliminar')
  await closeCard()
  await fireEvent.press(screen.getByText('Beto Luna'))
  letGo()
  // Waits for the late answer to be dealt with, as the button stays blocked until then.
  await waitFor(() => expect(screen.getByRole('button', {name: 'Editar cliente'})).toBeEnabled())
  await close('Cliente eliminado')
  // The end of Ana's removal must not close whichever card happens to be open.
  expect(screen.getByLabelText('Ficha del cliente')).toBeOnTheScreen()
  expect(screen.queryByText('Ana Robles')).toBeNull()
})

test('nothing can be typed into a form that is being sent: it would be lost', async () => {
  await openCard('Ana Robles', 'Resumen')
  await press('Editar cliente')
  const finishUpdate = backend.hold('updateCustomerRecord')
  await press('Guardar cambios')
  // The form closes on success, so anything typed after sending would disappear unsaved.
  expect(screen.getByLabelText('Teléfono')).toHaveProp('editable', false)
  finishUpdate()
  await close('Cliente actualizado')
  await waitFor(() => expect(screen.queryByLabelText('Teléfono')).toBeNull())
  await closeCard()

  await press('+ Registrar cliente')
  await type('Nombre completo', 'Eva Mora')
  await type('Usuario login', 'eva')
  await type('Clave del cliente', 'demo1234')
  // The same rule for the form that registers a new customer, which stays open and has to be
  // editable again afterwards.
  const finishAdding = backend.hold('addCustomerRecord')
  await press('Agregar registro')
  for (const label of ['Nombre completo', 'Usuario login', 'Nota']) {
    expect(screen.getByLabelText(label)).toHaveProp('editable', false)
  }
  finishAdding()
  await close('Cliente creado')
  await waitFor(() => expect(screen.getByLabelText('Nombre completo')).toHaveProp('editable', true))
})

test('a password typed halfway is still there after a look at the other tab', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await press('Cambiar clave')
  await type('Nueva contraseña', 'a medi')
  // Goes away and comes back. The text is local state of PasswordEditor, so unmounting the tab
  // would lose it.
  for (const tab of ['Resumen', 'Acceso TV']) await fireEvent.press(screen.getByRole('tab', {name: tab}))
  expect(screen.getByLabelText('Nueva contraseña')).toHaveProp('value', 'a medi')
})

test('Enter pressed twice changes a password once', async () => {
  await openCard('Ana Robles', 'Acceso TV')
  await press('Cambiar clave')
  await type('Nueva contraseña', 'nueva-1')
  const letGo = backend.hold('actualizarLoginClienteEmpresa')
  const input = screen.getByLabelText('Nueva contraseña')
  // The first Enter starts the save; the second has to find the handler gone.
  await fireEvent(input, 'submitEditing')
  await fireEvent(input, 'submitEditing')
  // Nobody would tell that the rest isn't in it.
  await fireEvent.changeText(input, 'nueva-12')
  expect(input).toHaveProp('value', 'nueva-1')
  letGo()
  await close('Clave actualizada')
  // A second save would have left a second message behind the one just closed.
  expect(screen.queryByLabelText('Clave actualizada')).toBeNull()
  expect(await listSent('actualizarLoginClienteEmpresa')).toHaveLength(1)
})

test('a list that can’t be read isn’t told as one without customers', async () => {
  await backend.next({on: 'customerRecords', times: 2, error: 'Servidor ocupado.'})
  await draw()
  // Checked before the error and after it, since in both moments a list without rows could pass
  // for zero customers.
  expect(screen.queryByText('0 clientes registrados')).toBeNull()
  await close('Error')
  expect(screen.getByText('No se pudieron cargar los clientes.')).toBeOnTheScreen()
  expect(screen.queryByText('0 clientes registrados')).toBeNull()
  await press('Reintentar')
  expect(await screen.findByText('2600 clientes registrados')).toBeOnTheScreen()
})

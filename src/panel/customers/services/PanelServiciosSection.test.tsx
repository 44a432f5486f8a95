/*
 * Renders the services section with its data provider and alert host, and works it by labels and
 * button names as a user would. The local backend supplies the catalogue and can refuse, hold or
 * lose an answer. Changes by a colleague are made by calling the service functions directly while
 * a form is open. Results are checked on the screen or by reading the catalogue back, and alerts
 * are dropped after each test so that none is left for the next.
 */
import {fireEvent, render, screen, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../../../session/localBackend.fake'
import {AppAlertHost} from '../../../ui/AppAlertHost'
import {dropAppAlerts} from '../../../ui/appAlert'
import {ServerDataProvider} from '../../../ui/console/serverData'
import {ShellContext} from '../../../ui/shellContext'
import {getShellLayout} from '../../../ui/useShellLayout'
import {PanelContext} from '../../panelContext'
import {fetchCompanyServiceCatalog, updateCompanyService} from '../companyServices'
import {PanelServiciosSection} from './PanelServiciosSection'

const COMPANY = 'nubera__c1'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterEach(dropAppAlerts)
afterAll(() => backend.close())

/**
 * Looks for the button inside the alert, since the page may have one of the same name. Waiting for
 * the title also makes a test wait until the save or failure has been told.
 */
const answer = async (title: string, choice: string) => {
  const alert = await screen.findByLabelText(title)
  await fireEvent.press(within(alert).getByRole('button', {name: choice}))
  return alert
}

/**
 * The company has no token here, so the section takes clientKey as its key. Another key draws
 * another company's catalogue.
 */
const draw = (clientKey = COMPANY) =>
  render(
    <ServerDataProvider user="panel">
      <ShellContext value={getShellLayout(390, 844)}>
        <PanelContext value={{company: {id: 1, clientKey}} as PanelContext}>
          <PanelServiciosSection />
          <AppAlertHost />
        </PanelContext>
      </ShellContext>
    </ServerDataProvider>,
  )

test('a service that the server kept is told so', async () => {
  await draw()
  // The request itself succeeds but answers false, which the section has to turn into a failure.
  await backend.next({on: 'deleteCompanyService', value: false})
  const [remove] = await screen.findAllByRole('button', {name: /^Eliminar /})
  await fireEvent.press(remove)
  await answer('Eliminar servicio', 'Eliminar')
  expect(await screen.findByText('No se pudo eliminar')).toBeOnTheScreen()
})

test('a note leaves the screens that a colleague has set, and both show before the catalogue is read again', async () => {
  await draw()
  await fireEvent.press(await screen.findByRole('button', {name: 'Editar IPTV'}))
  const [{id}] = await fetchCompanyServiceCatalog(COMPANY)
  // Done after the form has opened, so the form still holds the old number of screens. Saving the
  // note must not write that old number over the 5.
  await updateCompanyService(id, {screensPerService: 5})

  await fireEvent.changeText(screen.getByLabelText('Observación (opcional)'), 'Con deco')
  // With the catalogue held back, the 5 and the note can only come from what the save put into the
  // list. Without this the reload might bring them and hide a missing update.
  const letGo = backend.hold('companyServiceCatalog')
  await fireEvent.press(screen.getByRole('button', {name: 'Guardar cambios'}))
  await answer('Guardado', 'OK')
  await fireEvent.press(screen.getByRole('button', {name: 'Editar IPTV'}))
  expect(screen.getByRole('radio', {name: '5'})).toBeChecked()
  expect(screen.getByLabelText('Observación (opcional)')).toHaveProp('value', 'Con deco')
  letGo()
})

// In both rows the service is switched off while its form is open; the last value is whether it is
// active after saving.
test.each([
  ['IPTV', 'stays as a colleague has switched it off', false],
  ['Cable', 'is active again', true],
])('%s %s when its note is saved', async (name, _, activo) => {
  await draw()
  await fireEvent.press(await screen.findByRole('button', {name: `Editar ${name}`}))
  // Inactive services are asked for too, so that a service that is off can be found by name here
  // and compared after the save.
  const list = await fetchCompanyServiceCatalog(COMPANY, {includeInactive: true})
  const {id} = list.find(({nombre}) => nombre === name)!
  await updateCompanyService(id, {activo: false})
  await fireEvent.changeText(screen.getByLabelText('Observación (opcional)'), 'Con deco')
  await fireEvent.press(screen.getByRole('button', {name: 'Guardar cambios'}))
  await answer('Guardado', 'OK')
  const saved = await fetchCompanyServiceCatalog(COMPANY, {includeInactive: true})
  expect(saved).toContainEqual(expect.objectContaining({id, observacion: 'Con deco', activo}))
})

test('“+ Nuevo servicio” pressed twice opens its form', async () => {
  await draw()
  const button = await screen.findByRole('button', {name: '+ Nuevo servicio'})
  await fireEvent.press(button)
  // Once the form is open this button hides it, so a hasty second press must be ignored.
  await fireEvent.press(button)
  expect(screen.getByRole('button', {name: 'Crear servicio'})).toBeOnTheScreen()
})

test('“Crear primer servicio” leaves what was typed below it', async () => {
  // This company's catalogue is empty, which is what brings up the button for a first service. The
  // button stays beside the open form, and another opening would mount an empty one over the typed
  // name.
  await draw('vacia__c1')
  const first = await screen.findByRole('button', {name: 'Crear primer servicio'})
  await fireEvent.press(first)
  await fireEvent.changeText(screen.getByLabelText('Nombre del servicio'), 'Fibra')
  await fireEvent.press(first)
  expect(screen.getByLabelText('Nombre del servicio')).toHaveProp('value', 'Fibra')
})

// A row gives the name typed for the second try, the services that must be new afterwards, and
// whether the form is closed and opened in between. The same name ends as one service with the
// later note; another name ends as two, the first without a note.
test.each([
  ['isn’t made twice by who presses again', 'Fibra', [{nombre: 'Fibra', observacion: 'Con deco'}]],
  ['isn’t made twice in a form opened anew', 'Fibra', [{nombre: 'Fibra', observacion: 'Con deco'}], true],
  [
    'stays when the next one is typed',
    'Cable 2',
    [{nombre: 'Fibra', observacion: null}, {nombre: 'Cable 2'}],
  ],
])('a service whose answer got lost %s', async (_, next, made, opensAnew = false) => {
  await draw()
  // The section must have its list before the form is sent, because that list is what tells an
  // older service from one made by the lost try.
  await screen.findByRole('button', {name: 'Editar IPTV'})
  const before = await fetchCompanyServiceCatalog(COMPANY)
  await fireEvent.press(screen.getByRole('button', {name: '+ Nuevo servicio'}))
  await fireEvent.changeText(screen.getByLabelText(/^Nombre del servicio/), 'Fibra')
  // The service is made and only its answer goes missing, so the form reports an error about
  // something that exists.
  backend.loseAnswer('addCompanyService')
  await fireEvent.press(screen.getByRole('button', {name: 'Crear servicio'}))
  await answer('Error', 'OK')
  if (opensAnew) {
    await fireEvent.press(screen.getByRole('button', {name: 'Cancelar'}))
    await fireEvent.press(screen.getByRole('button', {name: '+ Nuevo servicio'}))
  }
  await fireEvent.changeText(screen.getByLabelText(/^Nombre del servicio/), next)
  await fireEvent.changeText(screen.getByLabelText('Observación (opcional)'), 'Con deco')
  await fireEvent.press(screen.getByRole('button', {name: 'Crear servicio'}))
  await answer('Creado', 'OK')
  const services = await fetchCompanyServiceCatalog(COMPANY)
  const ids = before.map(({id}) => id)
  // Filtering by the earlier ids leaves what this test made. toMatchObject also compares the
  // length of the arrays, so a service made twice fails here.
  expect(services.filter(({id}) => !ids.includes(id))).toMatchObject(made)
})

/*
 * Checks writing and publishing notices by rendering the panel's notices section against a local
 * fake backend, which the tests share and which is reset before each one. A test opens the notices
 * tab with `openNotices`, presses and types as a user would, and reads the outcome from fields and
 * alerts. `AppAlertHost` stands beside the section so that alerts are on the screen to be found
 * and closed. An answer prepared with `backend.next` or `loseAnswer` has to be set before the
 * press or the rendering that asks for it.
 */
import {fireEvent, render, screen, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {ServerDataProvider} from '../../ui/console/serverData'
import {mapTemaEmpresaToThemeForm} from '../look/themeForm'
import {fetchAdminInAppNotifications} from './noticeOperations'
import {PanelNotificationsSection} from './PanelNotificationsSection'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * The last test uses this both ways: the text must be missing after a failed reading and present
 * after an empty one.
 */
const EMPTY = /^No hay avisos publicados/
const openTab = (name: string) => fireEvent.press(screen.getByRole('tab', {name}))

async function openNotices() {
  await render(
    <ServerDataProvider user="panel">
      <PanelNotificationsSection
        company={{id: 1}}
        companyKey="nubera__c1"
        themeForm={mapTemaEmpresaToThemeForm(null)}
        patchTheme={() => {}}
        maintenanceModeActive={false}
        setMaintenanceModeActive={() => {}}
        saveMaintenance={async () => false}
      />
      <AppAlertHost />
    </ServerDataProvider>,
  )
  await openTab('Avisos en la app')
}

test('a half-written notice is still there after a look at the maintenance', async () => {
  await openNotices()
  // The title must come back from the draft when the tab is opened again, not start empty.
  await fireEvent.changeText(screen.getByLabelText(/^Título/), 'Corte el lunes')
  await openTab('Mantenimiento')
  await openTab('Avisos en la app')
  expect(screen.getByLabelText(/^Título/)).toHaveProp('value', 'Corte el lunes')
})

test('a notice whose answer got lost isn’t published twice by who presses again, and can be by who means it', async () => {
  await openNotices()
  // The published list has to be loaded first: without it the draft has nothing to compare with
  // later and doesn't remember the lost notice.
  await screen.findAllByRole('button', {name: /^Eliminar/})
  // Counts on the backend itself, not on the page, and always for 'Corte el lunes', even when
  // another title was sent.
  const publish = async (answer: string, written = 'Corte el lunes') => {
    await fireEvent.changeText(screen.getByLabelText(/^Título/), written)
    await fireEvent.press(screen.getByRole('button', {name: 'Publicar en campanita'}))
    const alert = await screen.findByLabelText(answer)
    await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
    const notices = await fetchAdminInAppNotifications('nubera__c1')
    return notices.filter(({title}) => title === 'Corte el lunes').length
  }
  // The notice is made although its answer never arrives, so the alert says 'Error' while the
  // count is already 1.
  backend.loseAnswer('createInAppNotification')
  expect(await publish('Error')).toBe(1)
  // Another notice in between is published normally and doesn't make the draft forget the lost
  // one.
  expect(await publish('Publicado', 'Fiesta el martes')).toBe(1)
  // The same notice again finds the one already made, so the count stays 1; with that settled, the
  // next press means a second one and gives 2.
  expect(await publish('Publicado')).toBe(1)
  expect(await publish('Publicado')).toBe(2)
})

test('a planned notice that a server in another time zone shows at once is told as visible', async () => {
  await openNotices()
  const [known] = await fetchAdminInAppNotifications('nubera__c1')
  const publishAt = '2090-05-21T00:00:00'
  // The answer says 'active' although the date lies far ahead, so the alert has to follow the
  // server's status and not the date typed below.
  await backend.next({on: 'createInAppNotification', value: {...known, publishAt, scheduleStatus: 'active'}})
  await fireEvent.changeText(screen.getByLabelText(/^Título/), 'Corte el lunes')
  await fireEvent(screen.getByLabelText(/^Programar publicación/), 'valueChange', true)
  await fireEvent.changeText(screen.getByLabelText(/^Fecha/), '2090-05-21')
  await fireEvent.press(screen.getByRole('button', {name: 'Programar aviso'}))
  const alert = await screen.findByLabelText('Publicado')
  expect(within(alert).getByText(/los clientes ya lo ven/)).toBeOnTheScreen()
  await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
})

test('notices that can’t be read aren’t told as none, and can be read again', async () => {
  // Set before rendering, because the section reads its notices as soon as it opens.
  await backend.next({on: 'adminInAppNotifications', error: 'Servidor ocupado.'})
  await openNotices()
  const alert = await screen.findByLabelText('Error')
  await fireEvent.press(within(alert).getByRole('button', {name: 'OK'}))
  expect(screen.getByText('No se pudieron cargar los avisos.')).toBeOnTheScreen()
  expect(screen.queryByText(EMPTY)).toBeNull()

  // Now the reading succeeds with no notices, so the retry must swap the failure text for the
  // empty one.
  await backend.next({on: 'adminInAppNotifications', value: []})
  await fireEvent.press(screen.getByRole('button', {name: 'Reintentar'}))
  expect(await screen.findByText(EMPTY)).toBeOnTheScreen()
  expect(screen.queryByText('No se pudieron cargar los avisos.')).toBeNull()
})

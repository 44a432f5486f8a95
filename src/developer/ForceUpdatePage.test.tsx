/*
 * Plays the races between one operator's page and changes made elsewhere, against a local backend.
 * Calling the API functions directly stands for another tab, while presses and typing go through
 * the page. Answers can be held back or replaced, which fixes the order in which a reading and a
 * save finish. Each test then checks what the page shows, what the backend holds, or both.
 */
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {loseChange} from '../config/lostChanges'
import {connectLocalBackend} from '../session/localBackend.fake'
import {ServerDataProvider} from '../ui/console/serverData'
import {fetchDeveloperAppForceUpdateConfigs, saveAppForceUpdateConfig} from './api/forceUpdate'
import {DeveloperForceUpdateModule} from './ForceUpdatePage'

/**
 * One backend serves the whole file, so a rule saved in one test may still be there in the next.
 * Each test therefore uses version numbers of its own.
 */
let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const open = () =>
  render(
    <ServerDataProvider user="developer">
      <DeveloperForceUpdateModule />
    </ServerDataProvider>,
  )

test('former rules can’t be saved over the newer ones that are on their way', async () => {
  await open()
  await screen.findAllByRole('button', {name: 'Guardar'})
  await saveAppForceUpdateConfig({appId: 'vantorotv', enabled: true, minVersion: '5.1.0'})
  // While this answer is held, the page knows nothing of 5.1.0 and must offer no button that could
  // save the former rule.
  const letGo = backend.hold('developerAppForceUpdateConfigs')
  await fireEvent.press(screen.getByRole('button', {name: 'Recargar'}))
  await screen.findByRole('button', {name: 'Cargando…'})
  expect(screen.queryByRole('button', {name: 'Guardar'})).toBeNull()
  letGo()
  expect(await screen.findByDisplayValue('5.1.0')).toBeOnTheScreen()
})

test('a rule that is still being saved shows in the end, also when it was reloaded meanwhile', async () => {
  await open()
  const [version] = await screen.findAllByLabelText('Versión mínima requerida')
  await fireEvent.changeText(version, '6.0.0')
  await backend.next({
    on: 'developerAppForceUpdateConfigs',
    value: await fetchDeveloperAppForceUpdateConfigs(),
  })
  // Holds the save itself, so that the reload overtakes it.
  const letGo = backend.hold('upsertAppForceUpdateConfig')
  await fireEvent.press(screen.getAllByRole('button', {name: 'Guardar'})[0])
  await fireEvent.press(screen.getByRole('button', {name: 'Recargar'}))
  // Reloading takes the cards off the page and their typed values with them, so 6.0.0 must vanish
  // first.
  await waitFor(() => expect(screen.queryByDisplayValue('6.0.0')).toBeNull())
  await waitFor(() => expect(screen.getAllByRole('button', {name: 'Guardar'})).toHaveLength(3))
  expect(screen.queryByDisplayValue('6.0.0')).toBeNull()
  // Typed into a card mounted after the reload, while the first rule's save is still open.
  const [, other] = screen.getAllByLabelText('Versión mínima requerida')
  await fireEvent.changeText(other, '7.0.0')
  // The card that sent the save has gone by now. Its answer still reaches the shared list, from
  // which the new card draws its values.
  letGo()
  expect(await screen.findByDisplayValue('6.0.0')).toBeOnTheScreen()
  // What is typed into another rule stays.
  expect(screen.getByDisplayValue('7.0.0')).toBeOnTheScreen()
})

test('a store’s address typed in an older tab leaves the blocking that another one has switched on', async () => {
  await open()
  const [address] = await screen.findAllByLabelText('URL Google Play')
  const [{appId}] = await fetchDeveloperAppForceUpdateConfigs()
  // Turned and turned back.
  await fireEvent(screen.getAllByLabelText('Desactivado')[0], 'valueChange', true)
  // The card now holds an edit "enabled: false", equal to the rule it was shown. Sent as a change,
  // it would switch off the blocking saved on the next line.
  await fireEvent(screen.getAllByLabelText(/^Forzar actualización/)[0], 'valueChange', false)
  await saveAppForceUpdateConfig({appId, enabled: true, minVersion: '8.0.0'})
  await fireEvent.changeText(address, 'https://store.example/app')
  await fireEvent.press(screen.getAllByRole('button', {name: 'Guardar'})[0])
  expect(await screen.findByText('Activo · mínimo 8.0.0')).toBeOnTheScreen()
  // The backend must hold both: the other tab's switch and the address typed here.
  const [saved] = await fetchDeveloperAppForceUpdateConfigs()
  expect(saved).toMatchObject({enabled: true, androidStoreUrl: 'https://store.example/app'})
})

test('a rule that can’t be read anew isn’t replaced by the one shown', async () => {
  await open()
  const [message] = await screen.findAllByLabelText('Mensaje (opcional / legacy)')
  await fireEvent.changeText(message, 'Hola')
  const [{appId}] = await fetchDeveloperAppForceUpdateConfigs()
  await saveAppForceUpdateConfig({appId, enabled: true, minVersion: '9.0.0'})
  // Meant for the reading that a save makes before it writes. With no rule found there, the save
  // must stop.
  await backend.next({on: 'developerAppForceUpdateConfigs', value: null})
  await fireEvent.press(screen.getAllByRole('button', {name: 'Guardar'})[0])
  expect(await screen.findByText('No se pudo guardar')).toBeOnTheScreen()
  expect((await fetchDeveloperAppForceUpdateConfigs())[0].minVersion).toBe('9.0.0')
  // A failed save drops no edits, so the operator can press again without retyping.
  expect(message).toHaveProp('value', 'Hola')
})

test('read anew behind a lost answer, the page shows what is saved by now and keeps what is typed', async () => {
  await open()
  const [message] = await screen.findAllByLabelText('Mensaje (opcional / legacy)')
  await fireEvent.changeText(message, 'Hola')
  const [{appId}] = await fetchDeveloperAppForceUpdateConfigs()
  await saveAppForceUpdateConfig({appId, enabled: true, minVersion: '9.1.0'})
  // This rereading isn't the reload button's, so the cards stay mounted and the same input still
  // holds its text.
  await act(async () => loseChange())
  expect(await screen.findByDisplayValue('9.1.0')).toBeOnTheScreen()
  expect(message).toHaveProp('value', 'Hola')
})

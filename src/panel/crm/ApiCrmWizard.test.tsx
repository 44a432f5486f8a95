/*
 * Drives the CRM wizard through its buttons against a local backend and checks that screen and
 * server agree after renewals, changes of mode, refusals and lost answers. The backend starts once
 * and is reset before each test. connectByWebhook brings a new company to the token step, where
 * most tests begin. A colleague is played by calling the crmOperations functions directly, which
 * changes the server without telling the mounted wizard.
 */
import {fireEvent, render, screen, waitFor, within} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {AppAlertHost} from '../../ui/AppAlertHost'
import {ServerDataProvider} from '../../ui/console/serverData'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {ApiCrmWizard} from './ApiCrmWizard'
import {
  fetchCompanyIntegrationApiBundle,
  regenerateDeveloperCrmInboundApiKey,
  saveCompanyJsonUsersApi,
  saveDeveloperCrmIntegration,
} from './crmOperations'

jest.mock('react-native-safe-area-context', () => ({useSafeAreaInsets: () => ({top: 0, bottom: 0})}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
// The tests share one company, and connectByWebhook expects the choice of mode, which a leftover
// integration could skip.
beforeEach(() => backend.reset())
afterAll(() => backend.close())

/**
 * `isOpen` removes the wizard alone; the data provider and the alert host stay mounted, so what
 * they hold outlives it.
 */
const Panel = ({isOpen = true}) => (
  <LanguageProvider>
    <ServerDataProvider user="panel">
      {isOpen && <ApiCrmWizard companyKey="brumal__c1" companyName="Brumal" embedded panelMode />}
      <AppAlertHost />
    </ServerDataProvider>
  </LanguageProvider>
)

const press = async (name: string) => {
  // Waits because a button may be disabled while a request runs, and pressing it then would do
  // nothing.
  await waitFor(() => expect(screen.getByRole('button', {name})).toBeEnabled())
  await fireEvent.press(screen.getByRole('button', {name}))
}
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text)
const choose = async (name: RegExp) => fireEvent.press(await screen.findByRole('radio', {name}))
const answer = async (title: string, choice = 'OK') => {
  // A button may bear the same name; the alert is drawn last.
  const alert = (await screen.findAllByLabelText(title)).at(-1)!
  // Gathers the alert's texts in drawing order, the title first and the message second, before the
  // press closes it.
  const text = within(alert)
    .getAllByText(/./)
    .map(({children}) => String(children[0]))
  await fireEvent.press(within(alert).getByRole('button', {name: choice}))
  return text[1]
}
/**
 * Copying shows the token as the alert's message, which is how the tests learn its value.
 */
const readToken = async () => {
  await press('Copiar token')
  return answer('Token (X-API-Key)')
}

async function connectByWebhook() {
  await choose(/Mi CRM me avisa/)
  await press('Siguiente')
  await press('Siguiente')
  return readToken()
}

test('the wizard goes on with the token that was renewed, not with the dead one', async () => {
  const {rerender} = await render(<Panel />)
  const first = await connectByWebhook()
  await press('Nuevo token')
  // Without this wait, the next reading could still catch the first token.
  await waitFor(() => expect(screen.queryByText(first)).toBeNull())
  const second = await readToken()
  await press('Atrás')
  await press('Atrás')
  await press('Ver token y webhook')
  // The way back and the shortcut must not revive a token remembered by an earlier step.
  expect(await readToken()).toBe(second)

  // Also whoever leaves before the answer, and comes back at once.
  const letGo = backend.hold('/api/crm/generar-token')
  // The answer is held back, so the wizard closes and a new one opens while the renewal is still
  // under way.
  await press('Nuevo token')
  await rerender(<Panel isOpen={false} />)
  await rerender(<Panel />)
  letGo()
  // The new wizard must end up with the late token, though the one that asked for it is gone.
  expect(await readToken()).not.toBe(second)
})

test('the wizard goes on in the mode that was saved last', async () => {
  await render(<Panel />)
  await connectByWebhook()
  await press('Atrás')
  await press('Atrás')
  await choose(/Tengo una URL/)
  await press('Siguiente')
  await type('URL del JSON de usuarios', 'https://crm.example/users.json')
  await type('Bearer token', 'demo1234')
  await press('Siguiente')
  const reply = {type: 'application/json', body: '{"success": true}'}
  // Queued before the press, so that the connection test succeeds without a real CRM.
  await backend.next({on: '/api/crm/probar-conexion', reply})
  await press('Probar y continuar')
  await screen.findByText('¡Configuración lista!')
  // Runs for steps 4, 3 and 2: three presses lead from the last step to the first.
  for (let step = 4; step > 1; step--) await press('Atrás')
  expect(screen.getByText(/\(JSON API\)\.$/)).toBeOnTheScreen()
  await press('Ver token y webhook')
  // The same shortcut must now open the JSON mode's step, although a webhook was saved earlier.
  expect(screen.getByRole('button', {name: 'Probar conexión'})).toBeOnTheScreen()
})

test('an integration that the server kept isn’t told as removed', async () => {
  await render(<Panel />)
  await connectByWebhook()
  // A null answer to the deletion has to count as a refusal, not as done.
  await backend.next({on: 'deleteCompanyIntegration', value: null})
  await press('Eliminar integración')
  await answer('Eliminar integración', 'Sí, eliminar')
  expect(await answer('Error')).toBe('No se pudo eliminar la integración')
  // The token can still be read, so the wizard kept the integration on screen.
  await readToken()
})

test('after a lost answer the wizard shows what came of it', async () => {
  await render(<Panel />)
  const first = await connectByWebhook()
  // Two calls are set to lose their answers: the REST one and the GraphQL one that renew a token.
  backend.loseAnswer('/api/crm/generar-token')
  backend.loseAnswer('regenerateDeveloperCrmInboundApiKey')
  await press('Nuevo token')
  expect(await answer('Error')).toMatch(/^No llegó la respuesta/)
  // The renewal did happen on the server, so the old token must leave the screen despite the
  // error.
  await waitFor(() => expect(screen.queryByText(first)).toBeNull())

  backend.loseAnswer('deleteCompanyIntegration')
  await press('Eliminar integración')
  await answer('Eliminar integración', 'Sí, eliminar')
  expect(await answer('Error')).toMatch(/^No llegó la respuesta/)
  // The deletion went through as well, and the wizard is back at the choice of mode.
  expect(await screen.findByRole('radio', {name: /Mi CRM me avisa/})).toBeOnTheScreen()
})

describe('an older tab leaves what a colleague has changed since', () => {
  const companyKey = 'brumal__c1'

  test('the CRM’s name', async () => {
    await render(<Panel />)
    await connectByWebhook()
    await saveDeveloperCrmIntegration({companyKey, crmLabel: 'Nuevo CRM'})
    // Going back and on again without typing must not write the name that this wizard loaded
    // earlier.
    await press('Atrás')
    await press('Siguiente')
    await screen.findByText('Token y webhook')
    expect((await fetchCompanyIntegrationApiBundle(companyKey))?.crm?.crmLabel).toBe('Nuevo CRM')
  })

  test('another kind of integration, which then shows', async () => {
    await render(<Panel />)
    await connectByWebhook()
    const source = {companyKey, authHeaderKey: 'Authorization', authHeaderValue: 'Bearer one'}
    // The server now holds a JSON integration while the wizard still shows the webhook; deleting
    // must not hit the newer one.
    await saveCompanyJsonUsersApi({...source, active: true, jsonUrl: 'https://crm.example/new.json'})
    await press('Eliminar integración')
    await answer('Eliminar integración', 'Sí, eliminar')
    expect(await answer('Error')).toMatch(/^La integración había cambiado/)
    expect((await fetchCompanyIntegrationApiBundle(companyKey))?.json?.jsonUrl).toMatch(/new/)
    // This button belongs to the JSON mode, so the wizard has moved on to what the server holds.
    expect(screen.getByRole('button', {name: 'Probar conexión'})).toBeOnTheScreen()
  })

  test('the token: it is neither copied as it was nor renewed again', async () => {
    await render(<Panel />)
    const first = await connectByWebhook()
    const renewed = await regenerateDeveloperCrmInboundApiKey(companyKey)
    await press('Nuevo token')
    expect(await answer('Error')).toMatch(/^La integración había cambiado/)
    // Equal to the colleague's token, which shows that the refused press didn't renew it once
    // more.
    expect(await readToken()).toBe(renewed?.inboundApiKey)
    expect(renewed?.inboundApiKey).not.toBe(first)
    const newest = await regenerateDeveloperCrmInboundApiKey(companyKey)
    // No press on the renewal comes between, so copying itself has to fetch the current token.
    expect(await readToken()).toBe(newest?.inboundApiKey)
  })

  test('the address of the customers’ list, which then shows', async () => {
    const source = {companyKey, active: true, authHeaderKey: 'Authorization', authHeaderValue: 'Bearer one'}
    await saveCompanyJsonUsersApi({...source, jsonUrl: 'https://crm.example/old.json'})
    await render(<Panel />)
    // Makes sure that the wizard has loaded the old address before the colleague replaces it.
    await screen.findByRole('button', {name: 'Probar y continuar'})
    await saveCompanyJsonUsersApi({...source, jsonUrl: 'https://crm.example/new.json'})
    const reply = {type: 'application/json', body: '{"success": true}'}
    await backend.next({on: '/api/crm/probar-conexion', reply})
    await press('Probar y continuar')
    // The connection test would succeed, yet going on must not save the old address over the new
    // one.
    expect(await answer('Error')).toMatch(/^Alguien cambió la URL/)
    expect((await fetchCompanyIntegrationApiBundle(companyKey))?.json?.jsonUrl).toMatch(/new/)
    await press('Atrás')
    // The form must take over the new address, or the next save would bring the old one back.
    expect(screen.getByLabelText('URL del JSON de usuarios')).toHaveProp(
      'value',
      'https://crm.example/new.json',
    )
  })
})

import {importClients, normalizeTestResult, renewToken, saveWebhook, testJsonSource} from './crmActions'
import {
  isIntegrationConfigured,
  learnIntegration,
  openWizard,
  readCredentials,
  takeNewest,
  typeInWizard,
} from './wizardState'

type Answer = {status?: number; body: unknown}

const company = {companyKey: 'brumal', panel: true}
const source = {jsonUrl: ' https://crm.example/u.json ', bearerToken: ' abc '}
const html: Answer = {body: '<html>'}
let sent: {to: string; body: Record<string, unknown>}[] = []

/** Answers by the end of the REST path, or by the GraphQL operation. */
function answerWith(answers: Record<string, Answer | Error>) {
  sent = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const body = JSON.parse(String(options?.body))
    const name = Object.keys(answers).find(
      key => String(url).endsWith(key) || body.query?.includes(`${key}(`),
    )
    sent.push({to: name ?? String(url), body: body.variables ?? body})
    const answer = answers[name ?? '']
    if (answer instanceof Error) throw answer
    const {status = 200, body: reply} = answer ?? {status: 404, body: '<html>'}
    const text = typeof reply === 'string' ? reply : JSON.stringify(reply)
    return new Response(text, {status, headers: {'content-type': 'application/json'}})
  })
}
test('a web page in place of an answer saves nothing: the other road is taken, and a running key stays', async () => {
  answerWith({
    'guardar-config': html,
    saveDeveloperCrmIntegration: {body: {data: {saveDeveloperCrmIntegration: {crmLabel: 'X'}}}},
  })
  const running = {crm: {inboundApiKey: 'running', inboundWebhookEntradaUrl: 'https://in'}}
  const known = learnIntegration(running, {crm: await saveWebhook('brumal', 'X', true)})
  expect(readCredentials('brumal', known)).toEqual({inboundToken: 'running', webhookUrl: 'https://in'})
  expect(sent.at(-1)?.body).not.toHaveProperty('generateInboundKey')

  answerWith({
    'guardar-config': {status: 500, body: {error: 'down'}},
    saveDeveloperCrmIntegration: {body: {data: {saveDeveloperCrmIntegration: {inboundApiKey: 'made'}}}},
  })
  expect(await saveWebhook('brumal', 'X', false)).toMatchObject({inboundApiKey: 'made'})
  expect(sent.at(-1)?.body).toMatchObject({generateInboundKey: true})
})

test.each([html, {body: {token: {value: 'x'}}}])(
  'a token that could not be renewed is told as such, %#',
  async answer => {
    answerWith({
      'generar-token': answer,
      regenerateDeveloperCrmInboundApiKey: {body: {data: {regenerateDeveloperCrmInboundApiKey: null}}},
    })
    await expect(renewToken('brumal')).rejects.toThrow()
  },
)

test('a test goes by either road; the twin gets the whole header', async () => {
  answerWith({'probar-conexion': {body: {success: false, status_code: 401, error: 'No'}}})
  expect(await testJsonSource(company, source)).toMatchObject({ok: false, statusCode: 401, message: 'No'})

  const result = {ok: true, message: 'Bien', clientTotalCount: 2}
  answerWith({
    'probar-conexion': html,
    testCompanyJsonUsersApi: {body: {data: {testCompanyJsonUsersApi: result}}},
  })
  expect(await testJsonSource(company, source)).toMatchObject({ok: true, clientTotalCount: 2})
  expect(sent.at(-1)?.body).toMatchObject({
    jsonUrl: 'https://crm.example/u.json',
    authHeaderValue: 'Bearer abc',
  })
})

test.each([
  new DOMException('The request was aborted.', 'AbortError'),
  {status: 504, body: {message: 'Endpoint request timed out'}},
])('an import that is still at work is not started twice, %#', async answer => {
  answerWith({'importar-clientes': answer})
  await expect(importClients(company, source)).rejects.toThrow('tarda demasiado')
  expect(sent).toHaveLength(1)
})

test('a customer whose name is no text is shown without one', () => {
  const name = {first: 'Ana'}
  expect(
    normalizeTestResult({preview_clients: [{client_id: 7, name, email: ''}, null]}).previewClients,
  ).toEqual([{clientId: '7', name: '—', email: '', phone: '—'}])
})

test('counts and customers are found under either name', () => {
  const preview_clients = [{client_id: '1', telefono: '5'}]
  expect(normalizeTestResult({client_total_count: 0, user_count: 9, preview_clients})).toMatchObject({
    clientTotalCount: 0,
    previewClients: [{clientId: '1', name: '—', email: '—', phone: '5'}],
  })
})

test('a wizard opens at what is set up; another address needs another test', () => {
  expect(isIntegrationConfigured({crm: {active: true}, json: {active: false, jsonUrl: 'x'}})).toBe(false)
  const json = {active: true, jsonUrl: 'x', authHeaderValue: 'bearer  abc'}
  const open = openWizard('Brumal', {integrationMode: 'json_api', json})
  expect(open).toMatchObject({step: 3, mode: 'json_api', bearerToken: 'abc', crmName: 'Brumal CRM'})

  const tested = {...open, testResult: {ok: true, message: '', clientTotalCount: 1, previewClients: []}}
  expect(typeInWizard(tested, {crmName: 'Y'}).testResult).not.toBeNull()
  expect(typeInWizard(tested, {bearerToken: 'z'}).testResult).toBeNull()
})

test('what a server leaves out of its answer wasn’t changed by a colleague', () => {
  const crm = {active: true, crmLabel: 'Mi CRM', inboundApiKey: 'key'}
  const json = {active: true, jsonUrl: 'x', authHeaderValue: 'Bearer abc'}
  const open = openWizard('Brumal', {integrationMode: 'json_api', crm, json})
  expect(takeNewest(open, 'Brumal', {integrationMode: 'json_api', json: {jsonUrl: 'x'}})).toEqual(open)
  expect(takeNewest(open, 'Brumal', {crm: {crmLabel: 'Otro'}})).toEqual({...open, crmName: 'Otro'})
})

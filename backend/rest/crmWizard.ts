/*
 * Serves the steps of the CRM wizard: testing a connection, saving its settings, creating a token
 * and importing clients, along with a documentation page and a small sample source to try them on.
 * The settings are stored through the integration helpers, and the replies are built from what
 * these hold afterwards. Testing and importing read the users in the same way, but only importing
 * changes the company.
 */
import type {Company} from '../data/company.types'
import {changeCrm, changeJsonUsers, crmAnswer, fetchCrmUsers, importClients} from '../data/integration'
import {samplePassword} from '../data/sampleCompanies'
import {findCompany} from '../data/state'
import {json, type Reply, text} from '../reply'
import type {RestAnswer, RestRequest} from './rest.types'

const sampleUsers = [
  {client_id: 'CRM-1001', name: 'Rosa Medina', email: 'rosa@example.com', phone: '+34 600 100 001'},
  {client_id: 'CRM-1002', name: 'Óscar Lillo', email: 'oscar@example.com', phone: '+34 600 100 002'},
  {client_id: 'CRM-1003', name: 'Irene Pardo', email: 'irene@example.com', phone: '+34 600 100 003'},
]

const docsPage = `<!doctype html>
<html lang="es">
<meta charset="utf-8">
<title>API para CRM</title>
<h1>API para CRM</h1>
<p>El CRM de la empresa envía altas, cambios y bajas de clientes a su dirección de entrada,
con su clave en la cabecera <code>X-API-Key</code>. El servidor local no las atiende.</p>
</html>
`

function tokenAnswer({state}: RestRequest, company: Company): Reply {
  // The null comes before the spread as a default: if `crmAnswer` leaves the key out, the reply
  // still has a `token` field, which JSON would drop for undefined.
  const {inboundApiKey, inboundWebhookEntradaUrl} = {inboundApiKey: null, ...crmAnswer(state, company)}
  return json({success: true, token: inboundApiKey, webhook_url: inboundWebhookEntradaUrl})
}

function saveConfig(request: RestRequest, company: Company): Reply {
  const {mode, crm_name, url, bearer_token} = request.body
  // Only this mode stores a JSON source, and it answers without a token. Any other mode is saved
  // as a CRM and answers with token and address.
  if (mode === 'json_api') {
    const authHeaderValue = `Bearer ${bearer_token}`
    changeJsonUsers(company, {active: true, jsonUrl: url, authHeaderKey: 'Authorization', authHeaderValue})
    return json({success: true})
  }
  changeCrm(company, {crmLabel: crm_name, active: true})
  return tokenAnswer(request, company)
}

/**
 * Address and token come from the request and not from the saved settings, so a connection can be
 * tried before it is saved.
 */
const readUsers = ({body}: RestRequest) =>
  fetchCrmUsers(String(body.url ?? ''), `Bearer ${body.bearer_token ?? ''}`)

async function testConnection(request: RestRequest): Promise<Reply> {
  const {statusCode, clients, error} = await readUsers(request)
  // The preview stops at five clients, while the counts below cover them all: 12 clients give a
  // count of 12 and 5 previews.
  const preview = clients
    .slice(0, 5)
    .map(({clientId, name, email, phone}) => ({clientId, name, email, phone}))
  const counts = {total_count: clients.length, user_count: clients.length}
  return json({success: !error, status_code: statusCode, ...counts, preview_clients: preview, error})
}

async function importUsers(request: RestRequest, company: Company): Promise<Reply> {
  const {clients, error} = await readUsers(request)
  // After a failed read nothing is imported, and both counts are 0. The failure is told by `ok`
  // and `error` in the body, under status 200.
  const counts = error ? {importados: 0, actualizados: 0} : importClients(company, clients)
  return json({ok: !error, ...counts, error})
}

export const answerCrmWizard: RestAnswer = request => {
  const {method, path, headers, body, state} = request
  if (method === 'GET' && path === '/api/docs') return text(docsPage, 200, 'text/html')
  if (method === 'GET' && path === '/sample/crm-users.json') {
    const isKnown = headers.authorization === `Bearer ${samplePassword}`
    return isKnown ? json({users: sampleUsers}) : json({error: 'Token no válido'}, 401)
  }

  // Becomes false for other methods and undefined for other paths; both end in the undefined reply
  // further down.
  const action = method === 'POST' && /^\/api\/crm\/([\w-]+)$/.exec(path)?.[1]
  // Comes before the company is looked up, because a test needs none.
  if (action === 'probar-conexion') return testConnection(request)
  const answers: Record<string, (request: RestRequest, company: Company) => Reply | Promise<Reply>> = {
    'generar-token': (_, company) => {
      changeCrm(company, {}, true)
      return tokenAnswer(request, company)
    },
    'guardar-config': saveConfig,
    'importar-clientes': importUsers,
  }
  // `hasOwn` keeps inherited names such as `constructor` from passing as actions. An unknown
  // action is turned down before the company lookup, so it is passed on and not answered with a
  // missing company.
  if (!action || !Object.hasOwn(answers, action)) return undefined
  const company = findCompany(state, String(body.company_key ?? ''))
  return company ? answers[action](request, company) : json({error: 'Empresa no encontrada'}, 404)
}

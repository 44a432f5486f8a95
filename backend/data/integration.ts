import {randomBytes} from 'node:crypto'
import type {Company, Integration} from './company.types'
import {makeCustomer, newId} from './newCompany'
import type {State} from './state'

const makeInboundKey = () => randomBytes(20).toString('hex')

export function openIntegration(company: Company): Integration {
  company.integration ??= {mode: 'webhook', crm: null, json: null}
  return company.integration
}

/** Lays changes over the CRM's settings. A key that exists is kept unless `renewKey`. */
export function changeCrm(company: Company, changes: Record<string, unknown>, renewKey = false) {
  const integration = openIntegration(company)
  integration.mode = 'webhook'
  const inboundApiKey = (!renewKey && integration.crm?.inboundApiKey) || makeInboundKey()
  integration.crm = {active: true, ...integration.crm, ...changes, inboundApiKey}
}

export function changeJsonUsers(company: Company, changes: Record<string, unknown>) {
  const integration = openIntegration(company)
  integration.mode = 'json_api'
  integration.json = {active: true, httpMethod: 'GET', ...integration.json, ...changes}
}

export function crmAnswer({origin}: State, company: Company) {
  const crm = company.integration?.crm
  const webhook = `${origin}/api/crm/entrada/${company.companyToken}`
  return {
    active: false,
    ...crm,
    companyKey: company.companyToken,
    companyName: company.name,
    hasInboundKey: Boolean(crm?.inboundApiKey),
    hasOutboundValidate: Boolean(crm?.outboundValidateUrl),
    hasOutboundCustomers: Boolean(crm?.outboundCustomersUrl),
    inboundWebhookEntradaUrl: webhook,
    webhookPublicBaseUrl: `${origin}/api/crm`,
    webhookBaseUrl: webhook,
    webhookCreateUrl: `${webhook}/crear`,
    webhookUpdateUrl: `${webhook}/actualizar`,
    webhookDeleteUrl: `${webhook}/eliminar`,
    webhookStatusUrl: `${webhook}/estado`,
    crmApiDocsUrl: `${origin}/api/docs`,
    networkRules: [],
    planMappings: [],
  }
}

export const jsonUsersAnswer = (company: Company) => ({
  active: false,
  ...company.integration?.json,
  companyKey: company.companyToken,
})

export const bundleAnswer = (state: State, company: Company) => ({
  integrationMode: company.integration?.mode ?? null,
  crm: crmAnswer(state, company),
  json: jsonUsersAnswer(company),
})

export interface CrmClient {
  clientId: string
  name: string | null
  email: string | null
  phone: string | null
  status: string | null
  plan: string | null
}

interface CrmUsers {
  /** null when nobody answered. */
  statusCode: number | null
  clients: CrmClient[]
  error: string | null
}

const textOrNull = (value: unknown) => (value === undefined || value === null ? null : String(value))

function toClient(item: Record<string, unknown>): CrmClient {
  return {
    clientId: String(item.client_id ?? item.clientId ?? item.id ?? ''),
    name: textOrNull(item.name ?? item.nombre),
    email: textOrNull(item.email),
    phone: textOrNull(item.phone ?? item.telefono),
    status: textOrNull(item.status),
    plan: textOrNull(item.plan),
  }
}

/** Reads the users that a company serves as JSON: a list, or an object that holds one. */
export async function fetchCrmUsers(url: string, authorization: string): Promise<CrmUsers> {
  try {
    const answer = await fetch(url, {
      headers: {Authorization: authorization},
      signal: AbortSignal.timeout(15_000),
    })
    if (!answer.ok)
      return {statusCode: answer.status, clients: [], error: `La URL respondió HTTP ${answer.status}.`}
    const body: unknown = await answer.json()
    const items = Array.isArray(body) ? body : Object.values(Object(body)).find(Array.isArray)
    const clients = (items ?? []).map(item => toClient(Object(item))).filter(({clientId}) => clientId)
    return {statusCode: answer.status, clients, error: null}
  } catch (error) {
    const isJsonFault = error instanceof SyntaxError
    return {
      statusCode: null,
      clients: [],
      error: isJsonFault ? 'La URL no devuelve JSON.' : 'La URL no responde.',
    }
  }
}

/** Asks one of the two addresses under which the CRM answers this system. */
export async function tryCrm({integration}: Company, kind: 'validate' | 'customers') {
  const {
    outboundValidateUrl,
    outboundCustomersUrl,
    outboundAuthHeader,
    outboundAuthValue,
    outboundTimeoutMs,
  } = integration?.crm ?? {}
  const url = kind === 'customers' ? outboundCustomersUrl : outboundValidateUrl
  if (!url) return {ok: false, message: 'La empresa no tiene configurada esa URL del CRM.', statusCode: null}
  try {
    const {ok, status} = await fetch(String(url), {
      headers: {[String(outboundAuthHeader || 'Authorization')]: String(outboundAuthValue ?? '')},
      signal: AbortSignal.timeout(Number(outboundTimeoutMs) || 15_000),
    })
    return {ok, message: ok ? null : `La URL respondió HTTP ${status}.`, statusCode: status}
  } catch {
    return {ok: false, message: 'La URL no responde.', statusCode: null}
  }
}

/** Customers are found again by the id that the CRM gives them. */
export function importClients(company: Company, clients: CrmClient[]) {
  const counts = {importados: 0, actualizados: 0}
  const customers = company.customers()
  const known = new Map(customers.map(customer => [customer.externalCrmId, customer]))
  for (const {clientId, name, email, phone, status, plan} of clients) {
    const fields = {fullName: name ?? clientId, email, phone, status: status ?? 'active', plan}
    const customer = known.get(clientId)
    if (!customer) {
      const added = makeCustomer(newId(company), fields.fullName, {...fields, externalCrmId: clientId})
      customers.unshift(added)
      known.set(clientId, added)
      counts.importados++
    } else if (
      Object.entries(fields).some(([field, value]) => customer[field as keyof typeof fields] !== value)
    ) {
      Object.assign(customer, fields)
      counts.actualizados++
    }
  }
  return counts
}

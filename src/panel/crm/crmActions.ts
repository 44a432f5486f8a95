import {buildPublicWebhookEntradaUrl} from '../../config/crmLinks'
import {isTimeout} from '../../config/fetchWithTimeout'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {
  type CrmImportResult,
  IMPORT_TIMEOUT_MS,
  importCompanyCrmClients,
  type JsonUsersApiTestResult,
  regenerateDeveloperCrmInboundApiKey,
  saveCompanyIntegrationMode,
  saveCompanyJsonUsersApi,
  saveDeveloperCrmIntegration,
  testCompanyJsonUsersApi,
} from './crmOperations'
import {crmRestPost} from './crmRestPost'

/** Each of these takes the backend's short road first, and its twin where that one fails. */
export type CrmCompany = {companyKey: string; panel: boolean}

/** What a CRM needs to reach the platform. */
export type CrmCredentials = {inboundToken: string; webhookUrl: string}

export type JsonSource = {jsonUrl: string; bearerToken: string}

export type CrmPreviewClient = Record<'clientId' | 'name' | 'email' | 'phone', string>

export type CrmTestResult = {
  ok: boolean
  message: string
  statusCode?: number | null
  clientTotalCount: number
  previewClients: CrmPreviewClient[]
}

type TokenAnswer = {success?: boolean; token?: string | null; webhook_url?: string | null}

/** What the answer leaves out stays as it is shown. */
export async function saveWebhook(
  {companyKey, panel}: CrmCompany,
  crmName: string,
  now: CrmCredentials,
): Promise<CrmCredentials> {
  await saveCompanyIntegrationMode(companyKey, 'webhook', {panel})
  const body = {company_key: companyKey, mode: 'webhook', crm_name: crmName}
  const answer = await crmRestPost<TokenAnswer>(companyKey, '/api/crm/guardar-config', body).catch(skip)
  if (answer?.success === true) return readCredentials(companyKey, answer.token, answer.webhook_url, now)

  // A new key would cut off a CRM that runs with the present one.
  const generateInboundKey = now.inboundToken === ''
  const saved = await saveDeveloperCrmIntegration({
    companyKey,
    crmLabel: crmName,
    active: true,
    ...(generateInboundKey && {generateInboundKey}),
  })
  if (!saved) throw new Error('')
  return readCredentials(companyKey, saved.inboundApiKey, saved.inboundWebhookEntradaUrl, now)
}

export async function renewToken(companyKey: string, now: CrmCredentials): Promise<CrmCredentials> {
  const body = {company_key: companyKey}
  const answer = await crmRestPost<TokenAnswer>(companyKey, '/api/crm/generar-token', body).catch(skip)
  if (answer?.token) return readCredentials(companyKey, answer.token, answer.webhook_url, now)
  const renewed = await regenerateDeveloperCrmInboundApiKey(companyKey)
  if (!renewed?.inboundApiKey) throw new Error('')
  return readCredentials(companyKey, renewed.inboundApiKey, renewed.inboundWebhookEntradaUrl, now)
}

function readCredentials(
  companyKey: string,
  token: string | null | undefined,
  webhookUrl: string | null | undefined,
  now: CrmCredentials,
): CrmCredentials {
  return {
    inboundToken: token || now.inboundToken,
    webhookUrl: webhookUrl?.trim() || now.webhookUrl || buildPublicWebhookEntradaUrl(companyKey),
  }
}

export async function testJsonSource(
  {companyKey, panel}: CrmCompany,
  source: JsonSource,
): Promise<CrmTestResult> {
  const {url, token} = trimSource(source)
  if (!url || !token) return failTest('URL y Bearer token son obligatorios')

  type Answer = {success?: boolean; status_code?: number | null; error?: string | null}
  const body = {url, bearer_token: token}
  const answer = await crmRestPost<Answer>(companyKey, '/api/crm/probar-conexion', body, 60_000).catch(skip)
  if (answer) {
    const {success, status_code: statusCode, error} = answer
    const message = success ? `Conexión OK (HTTP ${statusCode ?? 200})` : error || 'Error de conexión'
    return {...normalizeTestResult(answer), ok: success === true, message, statusCode}
  }
  const result = await testCompanyJsonUsersApi(companyKey, toHeader(url, token), {panel})
  return result
    ? {...normalizeTestResult(result), ok: Boolean(result.ok), message: result.message ?? ''}
    : failTest('Error de conexión')
}

export const failTest = (message: string): CrmTestResult => ({
  ok: false,
  message,
  clientTotalCount: 0,
  previewClients: [],
})

/** The two roads name the same things apart. */
export function normalizeTestResult(
  answer: JsonUsersApiTestResult | Record<string, unknown>,
): Pick<CrmTestResult, 'statusCode' | 'clientTotalCount' | 'previewClients'> {
  const record = answer as Record<string, unknown>
  const listed = [record.previewClients, record.preview_clients].find(
    list => Array.isArray(list) && list.length > 0,
  ) as Record<string, string | null>[] | undefined
  const counts = [
    record.clientTotalCount,
    record.client_total_count,
    record.total_count,
    record.user_count,
    record.userCount,
  ]
  return {
    statusCode: record.statusCode as number | null | undefined,
    clientTotalCount: Number(counts.find(count => count != null) ?? 0),
    previewClients: (listed ?? []).map(client => ({
      clientId: client.clientId ?? client.client_id ?? '—',
      name: client.name ?? '—',
      email: client.email ?? '—',
      phone: client.phone ?? client.telefono ?? '—',
    })),
  }
}

export async function saveJsonSource(company: CrmCompany, source: JsonSource): Promise<void> {
  const {companyKey, panel} = company
  const {url, token} = trimSource(source)
  await Promise.resolve()
    .then(() => saveCompanyIntegrationMode(companyKey, 'json_api', {panel}))
    .catch(error => log.warn('[ApiCrmWizard] saveCompanyIntegrationMode:', readErrorMessage(error)))
  const body = {company_key: companyKey, mode: 'json_api', url, bearer_token: token}
  const answer = await crmRestPost<{success?: boolean}>(companyKey, '/api/crm/guardar-config', body).catch(
    skip,
  )
  if (answer && answer.success !== false) return
  const saved = await saveCompanyJsonUsersApi({companyKey, active: true, ...toHeader(url, token)}, {panel})
  if (!saved) throw new Error('')
}

export async function importClients(
  {companyKey, panel}: CrmCompany,
  source: JsonSource,
): Promise<CrmImportResult> {
  const {url, token} = trimSource(source)
  const body = {company_key: companyKey, companyKey, url, bearer_token: token}
  try {
    return await crmRestPost<CrmImportResult>(
      companyKey,
      '/api/crm/importar-clientes',
      body,
      IMPORT_TIMEOUT_MS,
    )
  } catch (error) {
    // It may still be at work: a second import beside it would double its load.
    if (isTimeout(error)) throw new Error('La importación tarda demasiado. Revise los clientes más tarde.')
  }
  const bearerToken = toBearerHeader(token)
  const result = await importCompanyCrmClients(companyKey, {url, bearerToken}, {panel})
  return result ?? {}
}

const skip = () => null

const trimSource = ({jsonUrl, bearerToken}: JsonSource) => ({url: jsonUrl.trim(), token: bearerToken.trim()})

const toHeader = (jsonUrl: string, token: string) => ({
  jsonUrl,
  authHeaderKey: 'Authorization',
  authHeaderValue: toBearerHeader(token),
})

const toBearerHeader = (token: string) => (token.startsWith('Bearer ') ? token : `Bearer ${token}`)

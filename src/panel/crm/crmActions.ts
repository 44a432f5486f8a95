/*
 * Does the wizard's work with the backend: saving a mode, a webhook or a JSON source, renewing the
 * token, testing a source and importing clients. Most jobs post to a short REST path first and
 * turn to their counterpart in crmOperations when that yields nothing usable; the helpers bring
 * both answers to one shape. Nothing is kept between calls. The saves and the renewal throw when
 * both roads come back empty, whereas a test then answers a result with ok false.
 */
import {isTimeout} from '../../config/fetchWithTimeout'
import {asNumber, asText, isRecord} from '../../theme/readValue'
import {
  type CompanyIntegrationApiBundle,
  type CrmImportResult,
  type CrmIntegration,
  IMPORT_TIMEOUT_MS,
  importCompanyCrmClients,
  type JsonUsersApiConfig,
  type JsonUsersApiTestResult,
  regenerateDeveloperCrmInboundApiKey,
  saveCompanyIntegrationMode,
  saveCompanyJsonUsersApi,
  saveDeveloperCrmIntegration,
  testCompanyJsonUsersApi,
} from './crmOperations'
import {type CrmRestAnswer, crmRestPost} from './crmRestPost'

/** Each of these takes the backend's short road first, and its twin where that one fails. */
export type CrmCompany = {companyKey: string; panel: boolean}

/**
 * Held as typed: each job trims both values itself, and the token may come with or without its
 * 'Bearer ' prefix.
 */
export type JsonSource = {jsonUrl: string; bearerToken: string}

export type CrmPreviewClient = Record<'clientId' | 'name' | 'email' | 'phone', string>

export type CrmTestResult = {
  ok: boolean
  message: string
  statusCode?: number | null
  /**
   * The total as reported, which may exceed the number of previewed clients; 0 when none was
   * reported.
   */
  clientTotalCount: number
  previewClients: CrmPreviewClient[]
}

type TokenAnswer = {success?: boolean; token?: unknown; webhook_url?: unknown}

/** Answers the integration as it is then. */
export async function saveMode(
  {companyKey, panel}: CrmCompany,
  mode: 'webhook' | 'json_api',
): Promise<CompanyIntegrationApiBundle> {
  // Goes straight to crmOperations, with no short path before it. A null answer becomes an error,
  // so the caller gets either a bundle or a rejection.
  const saved = await saveCompanyIntegrationMode(companyKey, mode, {panel})
  if (!saved) throw new Error('')
  return saved
}

/** Answers what was saved. A new key would cut off a CRM that runs with the present one. */
export async function saveWebhook(
  companyKey: string,
  crmLabel: string,
  hasKey: boolean,
): Promise<CrmIntegration> {
  const body = {company_key: companyKey, mode: 'webhook', crm_name: crmLabel}
  const answer = await crmRestPost<TokenAnswer>(companyKey, '/api/crm/guardar-config', body).catch(skip)
  // Only an explicit true ends the job here. A failed post, turned into null by skip, and an
  // answer without the flag both go on to the second road.
  if (answer?.success === true) return {crmLabel, active: true, ...readCredentials(answer)}

  // With a key present the field is left out of the request altogether, not sent as false.
  const generateInboundKey = !hasKey
  const saved = await saveDeveloperCrmIntegration({
    ...{companyKey, crmLabel},
    active: true,
    ...(generateInboundKey && {generateInboundKey}),
  })
  if (!saved) throw new Error('')
  return saved
}

/** Answers what is new. */
export async function renewToken(companyKey: string): Promise<CrmIntegration> {
  const body = {company_key: companyKey}
  const answer = await crmRestPost<TokenAnswer>(companyKey, '/api/crm/generar-token', body).catch(skip)
  // The token itself is the proof here, not the success flag: an answer without one leads to the
  // second road, which must also bring a key or the renewal fails.
  if (answer && asText(answer.token)) return readCredentials(answer)
  const renewed = await regenerateDeveloperCrmInboundApiKey(companyKey)
  if (!renewed?.inboundApiKey) throw new Error('')
  return renewed
}

/**
 * Fills only the two credential fields. saveWebhook adds the label and the active flag, while
 * renewToken returns just these, so its caller has to merge them into what it holds.
 */
const readCredentials = ({token, webhook_url: webhookUrl}: TokenAnswer): CrmIntegration => ({
  inboundApiKey: asText(token),
  inboundWebhookEntradaUrl: asText(webhookUrl),
})

export async function testJsonSource(
  {companyKey, panel}: CrmCompany,
  source: JsonSource,
): Promise<CrmTestResult> {
  const {url, token} = trimSource(source)
  // Both are trimmed by now, so blanks count as missing, and no request goes out for them.
  if (!url || !token) return failTest('URL y Bearer token son obligatorios')

  type Answer = {success?: boolean; status_code?: unknown; error?: unknown}
  const body = {url, bearer_token: token}
  const answer = await crmRestPost<Answer>(companyKey, '/api/crm/probar-conexion', body, 60_000).catch(skip)
  // Any answer settles the test, a refusal included. The second road is for a post that brought
  // nothing back, not for a source that said no.
  if (answer) {
    // This road writes status_code, but normalizeTestResult reads only statusCode and would give
    // 0. The code is therefore read here and placed after the spread, so that it wins.
    const statusCode = readCount(answer.status_code)
    const ok = answer.success === true
    // A success without a code is worded as HTTP 200, while statusCode itself stays 0.
    const message = ok
      ? `Conexión OK (HTTP ${statusCode || 200})`
      : asText(answer.error) || 'Error de conexión'
    return {...normalizeTestResult(answer), ok, message, statusCode}
  }
  const result = await testCompanyJsonUsersApi(companyKey, toHeader(url, token), {panel})
  return result
    ? {...normalizeTestResult(result), ok: Boolean(result.ok), message: asText(result.message)}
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
  // Both spellings may be present with one of them empty, so the first list with entries wins:
  // previewClients [] beside a preview_clients of 3 gives those 3.
  const lists = [record.previewClients, record.preview_clients].filter(list => Array.isArray(list))
  // The order is the priority. The first value that isn't null or undefined is taken, and 0 counts
  // as a value: clientTotalCount 0 beside user_count 12 gives 0.
  const counts = [
    record.clientTotalCount,
    record.client_total_count,
    record.total_count,
    record.user_count,
    record.userCount,
  ]
  // Entries that aren't records are dropped, so the preview can be shorter than the list received.
  // A client without an email shows '—', one with an empty email stays empty.
  return {
    statusCode: readCount(record.statusCode),
    clientTotalCount: readCount(counts.find(count => count != null)),
    previewClients: (lists.find(list => list.length > 0) ?? []).filter(isRecord).map(client => ({
      clientId: readPart(client.clientId ?? client.client_id),
      name: readPart(client.name),
      email: readPart(client.email),
      phone: readPart(client.phone ?? client.telefono),
    })),
  }
}

/** The customers are the CRM's own: their names may be anything, and only a text can be shown. */
const readPart = (value: unknown) => (value === '' ? '' : asText(value) || '—')

/**
 * Whatever asNumber can't read ends as 0, so counts can be compared and shown without a null
 * check.
 */
const readCount = (value: unknown) => asNumber(value) || 0

/** Answers what was saved. */
export async function saveJsonSource(
  {companyKey, panel}: CrmCompany,
  source: JsonSource,
): Promise<JsonUsersApiConfig> {
  const {url, token} = trimSource(source)
  const config = {active: true, ...toHeader(url, token)}
  const body = {company_key: companyKey, mode: 'json_api', url, bearer_token: token}
  const answer = await crmRestPost<{success?: boolean}>(companyKey, '/api/crm/guardar-config', body).catch(
    skip,
  )
  // Looser than saveWebhook: an answer without a success flag counts as saved. Only an explicit
  // false or a failed post goes on to the second road.
  if (answer && answer.success !== false) return config
  const saved = await saveCompanyJsonUsersApi({companyKey, ...config}, {panel})
  if (!saved) throw new Error('')
  // The backend's fields win over those sent; a field it leaves out keeps the sent value.
  return {...config, ...saved}
}

export async function importClients(
  {companyKey, panel}: CrmCompany,
  source: JsonSource,
): Promise<CrmImportResult> {
  const {url, token} = trimSource(source)
  const body = {company_key: companyKey, companyKey, url, bearer_token: token}
  try {
    const answer = await crmRestPost(companyKey, '/api/crm/importar-clientes', body, IMPORT_TIMEOUT_MS)
    return readImport(answer)
  } catch (error) {
    // It may still be at work: a second import beside it would double its load.
    if (isTimeout(error)) throw new Error('La importación tarda demasiado. Revise los clientes más tarde.')
  }
  // Reached only when the post failed for a reason other than a timeout. An answer with ok false
  // has already been returned above and isn't tried again.
  const bearerToken = toBearerHeader(token)
  const result = await importCompanyCrmClients(companyKey, {url, bearerToken}, {panel})
  // A missing answer is read as an empty one, which gives ok false and counts of 0.
  return readImport(result ?? {})
}

const readImport = (answer: CrmRestAnswer): CrmImportResult => ({
  ok: Boolean(answer.ok),
  importados: readCount(answer.importados),
  actualizados: readCount(answer.actualizados),
  error: asText(answer.error),
  message: asText(answer.message),
})

/**
 * Given to catch, it turns a failed post into null, the sign to take the second road.
 * importClients goes without it because it must tell a timeout from other errors.
 */
const skip = () => null

const trimSource = ({jsonUrl, bearerToken}: JsonSource) => ({url: jsonUrl.trim(), token: bearerToken.trim()})

const toHeader = (jsonUrl: string, token: string) => ({
  jsonUrl,
  authHeaderKey: 'Authorization',
  authHeaderValue: toBearerHeader(token),
})

/**
 * Keeps the prefix from being doubled: 'abc' and 'Bearer abc' both give 'Bearer abc'.
 */
const toBearerHeader = (token: string) => (token.startsWith('Bearer ') ? token : `Bearer ${token}`)

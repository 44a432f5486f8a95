import {graphqlRequest} from '../../config/graphqlRequest'
import {panelGraphqlRequest} from '../../config/panelGraphqlRequest'
import {type FieldRequest, requestField, requestPanelField} from '../../config/requestField'
import {type ArgumentTypes, writeDocument} from '../../config/writeDocument'
import type {CrmRestAnswer} from './crmRestPost'

export type CrmNetworkRule = {id: string; name?: string; code?: string; node?: string}
export type CrmPlanMapping = {
  id: string
  name?: string
  code?: string
  serviceTier?: string
  allowedScreens?: number
}

/** A CRM that tells the platform of its customers. Its keys and secrets never go into the log. */
export type CrmIntegration = Partial<
  Record<
    | 'companyKey'
    | 'companyName'
    | 'crmLabel'
    | 'inboundApiKey'
    | 'inboundWebhookSecret'
    | 'inboundWebhookEntradaUrl'
    | 'crmApiBaseUrl'
    | 'outboundValidateUrl'
    | 'outboundCustomersUrl'
    | 'outboundAuthHeader'
    | 'outboundAuthValue'
    | 'configJson'
    | 'idMapping'
    | 'productField'
    | 'webhookPublicBaseUrl'
    | 'crmApiDocsUrl',
    string | null
  > &
    Record<'active' | 'hasInboundKey' | 'hasOutboundValidate' | 'hasOutboundCustomers', boolean | null>
> & {
  outboundTimeoutMs?: number | null
  networkRules?: CrmNetworkRule[] | null
  planMappings?: CrmPlanMapping[] | null
}

/** An address that answers a company's users as JSON. */
export type JsonUsersApiConfig = {
  companyKey?: string | null
  active?: boolean | null
  jsonUrl?: string | null
  authHeaderKey?: string | null
  authHeaderValue?: string | null
}

export type CompanyIntegrationApiBundle = {
  /** "webhook" or "json_api". */
  integrationMode?: string | null
  crm?: CrmIntegration | null
  json?: JsonUsersApiConfig | null
}

export type JsonUsersApiTestResult = {
  ok?: boolean | null
  message?: string | null
  statusCode?: number | null
  userCount?: number | null
  clientTotalCount?: number | null
  previewClients?: Record<string, string | null>[] | null
}

export type CrmImportResult = {
  ok: boolean
  /** New customers. */
  importados: number
  /** Changed ones. */
  actualizados: number
  message: string
  error: string
}

export type CrmRequestOptions = {
  /** Through the panel's backend instead of the developer console's. */
  panel?: boolean
}

const CRM = `companyKey companyName crmLabel active hasInboundKey inboundApiKey inboundWebhookSecret crmApiBaseUrl
  outboundValidateUrl outboundCustomersUrl outboundAuthHeader outboundAuthValue outboundTimeoutMs configJson
  idMapping productField inboundWebhookEntradaUrl webhookPublicBaseUrl crmApiDocsUrl hasOutboundValidate
  hasOutboundCustomers networkRules {id name code node} planMappings {id name code serviceTier allowedScreens}`
const WEBHOOKS = 'webhookBaseUrl webhookCreateUrl webhookUpdateUrl webhookDeleteUrl webhookStatusUrl'
const JSON_USERS = `companyKey active jsonUrl httpMethod authHeaderKey authHeaderValue fieldUsername fieldPassword
  fieldStatus fieldStatusSuspended fieldPlan fieldClientId fieldExamplesJson timeoutMs`
const BUNDLE = `integrationMode crm {${CRM}} json {${JSON_USERS}}`

/** The transport for a company's integration. */
export const crmRequest = (panel = false) => (panel ? panelGraphqlRequest : graphqlRequest)

function ask<Value>(
  kind: string,
  field: string,
  types: ArgumentTypes,
  selection: string,
  request: FieldRequest,
  {panel = false}: CrmRequestOptions = {},
) {
  const send = panel ? requestPanelField : requestField
  return send<Value>(field, writeDocument(kind, field, types, selection), request)
}

export async function fetchCompanyIntegrationApiBundle(
  companyKey: string,
  options?: CrmRequestOptions,
): Promise<CompanyIntegrationApiBundle | null> {
  const key = companyKey.trim()
  if (!key) return null
  const request = {variables: {companyKey: key}, companyKey: key, asksAnew: true}
  return ask('query', 'companyIntegrationApiBundle', {companyKey: 'String!'}, BUNDLE, request, options)
}

export function saveCompanyIntegrationMode(
  companyKey: string,
  integrationMode: string,
  options?: CrmRequestOptions,
): Promise<CompanyIntegrationApiBundle | null> {
  const key = companyKey.trim()
  if (!key) throw new Error('companyKey requerido para guardar el modo de integración')
  const types = {companyKey: 'String!', integrationMode: 'String!'}
  const variables = {companyKey: key, integrationMode: normalizeIntegrationModeArg(integrationMode)}
  const request = {variables, companyKey: key}
  return ask('mutation', 'saveCompanyIntegrationMode', types, BUNDLE, request, options)
}

export function normalizeIntegrationModeArg(mode: string): 'json_api' | 'webhook' {
  return ['json', 'json_api', 'json-api'].includes(mode.trim().toLowerCase()) ? 'json_api' : 'webhook'
}

export function deleteCompanyIntegration(
  companyKey: string,
  options?: CrmRequestOptions,
): Promise<CompanyIntegrationApiBundle | null> {
  const key = companyKey.trim()
  if (!key) throw new Error('companyKey requerido')
  const request = {variables: {companyKey: key}, companyKey: key}
  return ask('mutation', 'deleteCompanyIntegration', {companyKey: 'String!'}, BUNDLE, request, options)
}

/** All companies, for the platform's operator. */
export async function fetchDeveloperCrmIntegrationList({
  search = null,
  limit = 80,
  offset = 0,
}: {
  search?: string | null
  limit?: number
  offset?: number
} = {}): Promise<CrmIntegration[]> {
  const types = {search: 'String', limit: 'Int', offset: 'Int'}
  const request = {variables: {search, limit, offset}}
  const list = await ask<CrmIntegration[]>(
    'query',
    'developerCrmIntegrationList',
    types,
    `${CRM} ${WEBHOOKS}`,
    request,
  )
  return Array.isArray(list) ? list : []
}

export function saveDeveloperCrmIntegration(
  input: {companyKey: string; crmLabel?: string; active?: boolean; generateInboundKey?: boolean},
  options?: CrmRequestOptions,
): Promise<CrmIntegration | null> {
  const types = {
    companyKey: 'String!',
    crmLabel: 'String',
    active: 'Boolean',
    generateInboundKey: 'Boolean',
  }
  const selection = `${CRM} ${WEBHOOKS}`
  return ask('mutation', 'saveDeveloperCrmIntegration', types, selection, {variables: input}, options)
}

/** The former key stops working. */
export function regenerateDeveloperCrmInboundApiKey(
  companyKey: string,
  options?: CrmRequestOptions,
): Promise<CrmIntegration | null> {
  const request = {variables: {companyKey: companyKey.trim()}}
  const selection = `${CRM} ${WEBHOOKS}`
  return ask(
    'mutation',
    'regenerateDeveloperCrmInboundApiKey',
    {companyKey: 'String!'},
    selection,
    request,
    options,
  )
}

const sourceTypes = {jsonUrl: 'String', authHeaderKey: 'String', authHeaderValue: 'String'}

export function saveCompanyJsonUsersApi(
  input: JsonUsersApiConfig,
  options?: CrmRequestOptions,
): Promise<JsonUsersApiConfig | null> {
  const types = {companyKey: 'String!', active: 'Boolean', ...sourceTypes}
  return ask('mutation', 'saveCompanyJsonUsersApi', types, JSON_USERS, {variables: input}, options)
}

/** Nothing is saved by it. */
export function testCompanyJsonUsersApi(
  companyKey: string,
  draft: Pick<JsonUsersApiConfig, 'jsonUrl' | 'authHeaderKey' | 'authHeaderValue'>,
  options?: CrmRequestOptions,
): Promise<JsonUsersApiTestResult | null> {
  const selection = `ok message statusCode userCount clientTotalCount previewUsers {username password status plan}
    previewClients {clientId name email phone status plan} missingFields`
  const request = {variables: {companyKey: companyKey.trim(), ...draft}, timeoutMs: 60_000}
  const types = {companyKey: 'String!', ...sourceTypes}
  return ask('mutation', 'testCompanyJsonUsersApi', types, selection, request, options)
}

export function importCompanyCrmClients(
  companyKey: string,
  {url, bearerToken}: {url?: string; bearerToken?: string},
  options?: CrmRequestOptions,
): Promise<CrmRestAnswer | null> {
  const types = {companyKey: 'String!', jsonUrl: 'String', bearerToken: 'String'}
  const variables = {
    companyKey: companyKey.trim(),
    jsonUrl: url || null,
    bearerToken: bearerToken || null,
  }
  const request = {variables, timeoutMs: IMPORT_TIMEOUT_MS}
  const selection = 'ok message importados actualizados errores {clientId error}'
  return ask('mutation', 'importCompanyCrmClients', types, selection, request, options)
}

/** A CRM may hold tens of thousands of customers. */
export const IMPORT_TIMEOUT_MS = 180_000

/*
 * Serves the operations that tie a company to an outside customer system, through a webhook or a
 * JSON address. They look the company up by its key, leave the work to the integration module and
 * shape its result into an answer. Reading the settings of an unknown company gives an empty
 * answer, while saving, testing and importing throw. A failed fetch from the JSON address doesn't
 * throw here: its error becomes part of the answer.
 */
import {
  bundleAnswer,
  type CrmClient,
  changeCrm,
  changeJsonUsers,
  crmAnswer,
  fetchCrmUsers,
  importClients,
  jsonUsersAnswer,
  openIntegration,
  tryCrm,
} from '../data/integration'
import {findCompany} from '../data/state'
import {type Call, refuse, requireCompany} from './call'
import {type Page, pageOf} from './customers'

type ByCompany = {companyKey: string}

interface JsonUsersTest extends ByCompany {
  jsonUrl?: string | null
  authHeaderValue?: string | null
}

interface ClientImport extends ByCompany {
  jsonUrl?: string | null
  bearerToken?: string | null
  clientes?: CrmClient[] | null
}

/**
 * Limits only the previews of a connection test; its counts cover all the clients that were
 * fetched.
 */
const previewed = 5

export const crmOperations = {
  developerCrmIntegration({companyKey}: ByCompany, {state}: Call) {
    const company = findCompany(state, companyKey)
    return company && crmAnswer(state, company)
  },

  /** Nothing stands behind the webhook's address, so nothing was ever received. */
  developerCrmWebhookLogs: () => [],

  companyJsonUsersApiConfig({companyKey}: ByCompany, {state}: Call) {
    const company = findCompany(state, companyKey)
    return company && jsonUsersAnswer(company)
  },

  testDeveloperCrmConnection({companyKey, testKind}: ByCompany & {testKind?: string | null}, {state}: Call) {
    // Any kind other than "customers", a missing one included, is tried as "validate".
    return tryCrm(requireCompany(state, companyKey), testKind === 'customers' ? 'customers' : 'validate')
  },

  companyIntegrationApiBundle({companyKey}: ByCompany, {state}: Call) {
    const company = findCompany(state, companyKey)
    return company && bundleAnswer(state, company)
  },

  developerCrmIntegrationList(page: Page, {state}: Call) {
    // The search looks at the name and all three keys, and only the companies on the wanted page
    // are turned into answers.
    const found = pageOf(state.companies, page, ({name, clientKey, companyToken, claveEmpresa}) => {
      return [name, clientKey, companyToken, claveEmpresa]
    })
    return found.map(company => crmAnswer(state, company))
  },

  saveCompanyIntegrationMode(
    {companyKey, integrationMode}: ByCompany & {integrationMode: string},
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    // Checked before the integration is opened, so a wrong mode changes nothing. `refuse` returns
    // `never`, which also narrows the text to the two modes that the assignment below accepts.
    if (integrationMode !== 'webhook' && integrationMode !== 'json_api') {
      refuse(`El modo de integración «${integrationMode}» no existe.`)
    }
    openIntegration(company).mode = integrationMode
    return bundleAnswer(state, company)
  },

  deleteCompanyIntegration({companyKey}: ByCompany, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // Drops the settings of both modes at once; the answer is then built from a company without an
    // integration.
    company.integration = null
    return bundleAnswer(state, company)
  },

  saveDeveloperCrmIntegration({companyKey, ...changes}: ByCompany & Record<string, unknown>, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // `companyKey` was split off above, so only the settings themselves are passed on as changes.
    changeCrm(company, changes)
    return crmAnswer(state, company)
  },

  regenerateDeveloperCrmInboundApiKey({companyKey}: ByCompany, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // No setting changes here; the third argument alone sets this call apart from an ordinary
    // save.
    changeCrm(company, {}, true)
    return crmAnswer(state, company)
  },

  saveCompanyJsonUsersApi({companyKey, ...changes}: ByCompany & Record<string, unknown>, {state}: Call) {
    const company = requireCompany(state, companyKey)
    changeJsonUsers(company, changes)
    return jsonUsersAnswer(company)
  },

  async testCompanyJsonUsersApi({companyKey, jsonUrl, authHeaderValue}: JsonUsersTest, {state}: Call) {
    // An address or header in the arguments wins over the saved one, so settings can be tried
    // before they are saved. Nothing is stored by the test.
    const saved = requireCompany(state, companyKey).integration?.json
    const url = jsonUrl ?? String(saved?.jsonUrl ?? '')
    const {statusCode, clients, error} = await fetchCrmUsers(
      url,
      authHeaderValue ?? String(saved?.authHeaderValue ?? ''),
    )
    return {
      ok: !error,
      message: error,
      statusCode,
      userCount: clients.length,
      clientTotalCount: clients.length,
      previewUsers: clients
        .slice(0, previewed)
        .map(({clientId, status, plan}) => ({username: clientId, status, plan})),
      previewClients: clients.slice(0, previewed),
      missingFields: [],
    }
  },

  async syncCompanyJsonUsersApi({companyKey}: ByCompany, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // Unlike the test, a sync takes no address of its own and works only with what was saved.
    const {jsonUrl, authHeaderValue} = company.integration?.json ?? {}
    const {statusCode, clients, error} = await fetchCrmUsers(
      String(jsonUrl ?? ''),
      String(authHeaderValue ?? ''),
    )
    const {importados: created, actualizados: updated} = importClients(company, clients)
    const synced = created + updated
    // Clients that were neither created nor updated: of 10 fetched with 3 created and 5 updated, 2
    // were skipped.
    const skipped = clients.length - synced
    return {ok: !error, message: error, statusCode, synced, created, updated, skipped}
  },

  async importCompanyCrmClients({companyKey, jsonUrl, bearerToken, clientes}: ClientImport, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // A list in the arguments is imported as it is and nothing is fetched. An empty list counts as
    // given too, and doesn't fall through to the address.
    if (clientes) return {ok: true, ...importClients(company, clientes), errores: []}
    const saved = company.integration?.json
    const url = jsonUrl ?? String(saved?.jsonUrl ?? '')
    const {clients, error} = await fetchCrmUsers(url, bearerToken ?? String(saved?.authHeaderValue ?? ''))
    // Stops before the import, so a failed fetch leaves the customers untouched and reports zero
    // for both counts.
    if (error) return {ok: false, message: error, importados: 0, actualizados: 0, errores: []}
    return {ok: true, ...importClients(company, clients), errores: []}
  },
}

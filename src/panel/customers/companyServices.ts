/*
 * Reads and changes the services that a company sells, and the units of them that a customer's TV
 * login has. The functions build a GraphQL document, send it through requestPanelField under the
 * field's name and hand back what that field answered. Catalogue reads and writes share one list
 * of fields, so their answers fit the same type. No state is kept here; callers have to read again
 * after a change.
 */
import {requestPanelField} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'

/** One service that a company sells. */
export type CompanyService = {
  id: number
  companyKey?: string | null
  nombre: string
  /** The name by which the API and the CRM know it. */
  codigo: string | null
  /** What one unit grants. */
  screensPerService: number | null
  observacion: string | null
  informacion: string | null
  activo: boolean
}

/**
 * Shared by the query and both catalogue mutations: a field added to CompanyService has to be
 * added here too, or it stays undefined.
 */
const FIELDS = 'id companyKey nombre codigo screensPerService observacion informacion activo'

export async function fetchCompanyServiceCatalog(
  companyKey: string,
  {includeInactive = false}: {includeInactive?: boolean} = {},
): Promise<CompanyService[]> {
  const services = await requestPanelField<CompanyService[]>(
    'companyServiceCatalog',
    `query ($k: String!, $inc: Boolean) {companyServiceCatalog(companyKey: $k, includeInactive: $inc) {${FIELDS} createdAt updatedAt}}`,
    {variables: {k: companyKey, inc: includeInactive}},
  )
  // Null, or anything else that isn't a list, becomes an empty array, so callers can go through it
  // unchecked.
  return Array.isArray(services) ? services : []
}

/**
 * The id is left out because the server gives it, and companyKey turns from optional to required.
 */
export type ServiceInput = Omit<CompanyService, 'id' | 'companyKey'> & {companyKey: string}

/**
 * GraphQL types common to adding and updating. The field nombre stands apart, since it is required
 * for a new service and optional in a change.
 */
const inputTypes = {
  codigo: 'String',
  screensPerService: 'Int',
  observacion: 'String',
  informacion: 'String',
  activo: 'Boolean',
}

/** Null where the server made none. */
export function addCompanyService(input: ServiceInput) {
  const types = {companyKey: 'String!', nombre: 'String!', ...inputTypes}
  const document = writeDocument('mutation', 'addCompanyService', types, FIELDS)
  return requestPanelField<CompanyService>('addCompanyService', document, {variables: input})
}

/** What isn't given stays. Null where the server has no such service. */
export function updateCompanyService(id: number, {companyKey, ...change}: Partial<ServiceInput>) {
  const types = {id: 'Int!', nombre: 'String', ...inputTypes}
  const document = writeDocument('mutation', 'updateCompanyService', types, FIELDS)
  // companyKey travels as a request option, not as a variable, because the mutation doesn't
  // declare it. For example, id 7 with {companyKey, activo: false} sends the variables {id: 7,
  // activo: false}.
  const variables = {id, ...change}
  return requestPanelField<CompanyService>('updateCompanyService', document, {variables, companyKey})
}

export async function deleteCompanyService(id: number): Promise<boolean> {
  const document = 'mutation ($id: Int!) {deleteCompanyService(id: $id)}'
  return Boolean(await requestPanelField('deleteCompanyService', document, {variables: {id}}))
}

/** Answers the units that the login has now. */
export async function updateCustomerServiceQuantity(affiliationId: number, quantity: number) {
  const document =
    'mutation ($id: Int!, $q: Int!) {updateCustomerServiceQuantity(affiliationId: $id, quantity: $q)}'
  const variables = {id: affiliationId, q: quantity}
  const units = await requestPanelField('updateCustomerServiceQuantity', document, {variables})
  // Null means that nothing was changed, so it must not reach the fallback below and pass for
  // success.
  if (units === null) throw new Error('El cliente ya no tiene este servicio.')
  // An answer of 7 gives 7; one that is no number, or 0, gives the quantity asked for.
  return Number(units) || quantity
}

export type AdditionalServiceResult = {
  loginId?: number | null
  loginUsuario?: string | null
  allowedScreensTotal?: number | null
  previousAllowedScreens?: number | null
  serviceUnits?: number | null
  locationLabel?: string | null
  serviceName?: string | null
  affiliation?: {id: number; serviceName: string; quantity: number; screensPerService: number} | null
}

/** One more unit of a service for a customer's TV login. Null where the server added none. */
export function addCustomerAdditionalService(input: {
  companyKey: string
  customerKey: string
  serviceName: string
  catalogServiceId: number
  locationLabel: string | null
}) {
  // The input is sent as it stands, so these names have to match its keys.
  const types = {
    companyKey: 'String!',
    customerKey: 'String!',
    serviceName: 'String',
    catalogServiceId: 'Int',
    locationLabel: 'String',
  }
  const selection =
    'loginId loginUsuario allowedScreensTotal previousAllowedScreens serviceUnits locationLabel serviceName affiliation {id serviceName quantity screensPerService}'
  const document = writeDocument('mutation', 'addCustomerAdditionalService', types, selection)
  return requestPanelField<AdditionalServiceResult>('addCustomerAdditionalService', document, {
    variables: input,
  })
}

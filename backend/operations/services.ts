/*
 * Keeps each company's service catalog and the quantities that TV logins hold of those services. A
 * login's affiliation refers to a service by serviceId and carries the quantity. Updates by
 * service or affiliation id derive the company from the id with companyIdOf, while the others
 * start from a company key. Catalog changes pass through changeService, and screen totals are read
 * again through allowedScreensOf after an addition.
 */
import type {CompanyService} from '../data/company.types'
import {allowedScreensOf, limitScreens} from '../data/deviceRules'
import {affiliationsOf} from '../data/loginAnswers'
import {companyIdOf, newId} from '../data/newCompany'
import {findCompany, nowIso, type State} from '../data/state'
import {type Call, refuse, requireCompany} from './call'

interface ServiceInput {
  nombre?: string | null
  codigo?: string | null
  screensPerService?: number | null
  observacion?: string | null
  informacion?: string | null
  activo?: boolean | null
}

interface AdditionalService {
  companyKey: string
  customerKey: string
  serviceName?: string | null
  catalogServiceId?: number | null
  locationLabel?: string | null
}

/**
 * Only the company derived from the id is searched, and undefined covers both a missing company
 * and a missing service.
 */
function findService(state: State, id: number) {
  const company = state.companies.find(known => known.id === companyIdOf(id))
  const service = company?.services.find(known => known.id === id)
  return company && service ? {company, service} : undefined
}

/**
 * Applies the fields present in input, treating null as a request to clear. A cleared nombre keeps
 * the current name, screensPerService becomes 1, activo becomes false and the others become null.
 * Fields not present stay as they are, but updatedAt is renewed even for an empty input.
 */
function changeService(service: CompanyService, input: ServiceInput) {
  const cleared: Partial<CompanyService> = {nombre: service.nombre, screensPerService: 1, activo: false}
  for (const [field, value] of Object.entries(input)) {
    Object.assign(service, {[field]: value ?? cleared[field as keyof CompanyService] ?? null})
  }
  service.updatedAt = nowIso()
}

const notOffered = 'El servicio no existe en el catálogo de la empresa.'

export const serviceOperations = {
  companyServiceCatalog(
    {companyKey, includeInactive}: {companyKey: string; includeInactive?: boolean | null},
    {state}: Call,
  ) {
    const company = findCompany(state, companyKey)
    const services = company?.services.filter(({activo}) => activo || includeInactive) ?? []
    return services.map(service => ({...service, companyKey: company?.companyToken}))
  },

  addCompanyService(
    {companyKey, nombre, ...input}: ServiceInput & {companyKey: string; nombre: string},
    call: Call,
  ) {
    const company = requireCompany(call.state, companyKey)
    const createdAt = nowIso()
    // Holds the values for fields the caller omits. changeService then applies the rest of the
    // input, so an explicit null activo creates an inactive service, while an omitted one leaves
    // it active.
    const service: CompanyService = {
      id: newId(company),
      nombre,
      codigo: null,
      screensPerService: 1,
      observacion: null,
      informacion: null,
      activo: true,
      createdAt,
      updatedAt: createdAt,
    }
    changeService(service, input)
    company.services.push(service)
    return {...service, companyKey: company.companyToken}
  },

  updateCompanyService({id, ...input}: ServiceInput & {id: number}, {state}: Call) {
    const found = findService(state, id)
    if (!found) return null
    changeService(found.service, input)
    return {...found.service, companyKey: found.company.companyToken}
  },

  deleteCompanyService({id}: {id: number}, {state}: Call) {
    const found = findService(state, id)
    // Deleting only marks the service inactive. It stays in the list, so affiliations that refer
    // to its id can still find it. Deleting it again also returns true.
    if (found) changeService(found.service, {activo: false})
    return Boolean(found)
  },

  updateCustomerServiceQuantity(
    {affiliationId, quantity}: {affiliationId: number; quantity: number},
    {state}: Call,
  ) {
    const company = state.companies.find(known => known.id === companyIdOf(affiliationId))
    const affiliation = company?.logins
      .flatMap(login => login.affiliations)
      .find(({id}) => id === affiliationId)
    if (!company || !affiliation) return null
    const service = company.services.find(({id}) => id === affiliation.serviceId)
    // A service that is inactive or gone can be reduced but not extended: from 3 units, 2 is
    // accepted and 4 is refused.
    if (!service?.activo && quantity > affiliation.quantity) refuse(notOffered)
    // At least one unit remains, so 0 is stored as 1 and the affiliation is not removed.
    affiliation.quantity = Math.max(1, quantity)
    return affiliation.quantity
  },

  addCustomerAdditionalService(input: AdditionalService, {state}: Call) {
    const company = requireCompany(state, input.companyKey)
    // If several logins share the customer key, the first one receives the service.
    const login = company.logins.find(({customerKey}) => customerKey === input.customerKey.trim())
    if (!login) refuse('El cliente no tiene usuario TV.')
    const name = input.serviceName?.trim().toLowerCase()
    const offered = company.services.filter(({activo}) => activo)
    // The catalog id takes precedence and the name is the fallback, compared without regard to
    // case. Both look only among active services, and a missing id or name matches none.
    const service =
      offered.find(({id}) => id === input.catalogServiceId) ??
      offered.find(({nombre}) => nombre.toLowerCase() === name)
    if (!service) refuse(notOffered)

    // Must be read before the quantity or the manual limit changes, or the answer would show the
    // new total twice.
    const previousAllowedScreens = allowedScreensOf(company, login)
    let affiliation = login.affiliations.find(({serviceId}) => serviceId === service.id)
    // A service the login already has gains one unit instead of a second affiliation, so the login
    // keeps one record for it.
    if (affiliation) affiliation.quantity++
    else {
      affiliation = {id: newId(company), serviceId: service.id, quantity: 1}
      login.affiliations.push(affiliation)
    }
    // A manual limit is a stored number that does not grow with the affiliations, so one unit's
    // screens are added to it. A limit of 4 and a service with 2 screens pass 6 to limitScreens. A
    // null limit stays null, so no override is created.
    if (login.manualLimit !== null)
      login.manualLimit = limitScreens(login.manualLimit + service.screensPerService)
    // locationLabel is only returned to the caller and is not stored. The affiliation is read back
    // through affiliationsOf to give it the same form as in login answers.
    return {
      loginId: login.id,
      loginUsuario: login.usuarioCi,
      allowedScreensTotal: allowedScreensOf(company, login),
      previousAllowedScreens,
      serviceUnits: affiliation.quantity,
      locationLabel: input.locationLabel ?? null,
      serviceName: service.nombre,
      affiliation: affiliationsOf(company, login).find(({id}) => id === affiliation.id),
    }
  },
}

import type {Company, Customer, TvLogin} from './company.types'

export function affiliationsOf(company: Company, login: TvLogin) {
  return login.affiliations.map(({id, serviceId, quantity}) => {
    const service = company.services.find(known => known.id === serviceId)
    const screensPerService = service?.screensPerService ?? 0
    return {
      id,
      quantity,
      screensPerService,
      serviceName: service?.nombre ?? null,
      serviceCode: service?.codigo ?? null,
      totalScreens: screensPerService * quantity,
      serviceInfo: service?.informacion ?? null,
      externalCrmId: null,
      estado: service?.activo ? 'activo' : 'inactivo',
    }
  })
}

export function servicesSummaryOf(company: Company, login: TvLogin | undefined): string | null {
  if (!login?.affiliations.length) return null
  return affiliationsOf(company, login)
    .map(({serviceName, quantity}) => (quantity > 1 ? `${serviceName} × ${quantity}` : serviceName))
    .join(', ')
}

/** Finds a customer's login; made once for a whole list of customers. */
export function findLogins(company: Company) {
  const logins = new Map(company.logins.map(login => [login.customerKey, login]))
  return ({customerKey}: Customer): TvLogin | undefined => logins.get(customerKey)
}

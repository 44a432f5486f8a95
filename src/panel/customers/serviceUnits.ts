import {normalizeCustomerStatusValue} from '../../session/customerStatus'
import {updateCustomerServiceQuantity} from './companyServices'
import {MAX_ALLOWED_SCREENS} from './screenLimits'
import {findPanelTvUsers, type LoginClienteEmpresa, type ServiceAffiliation} from './tvUsers'

export const countUnits = ({quantity}: ServiceAffiliation) => quantity || 1

/** Who has a service that was deleted since keeps it, and gets no more of it. */
export const isOffered = ({estado}: ServiceAffiliation) => normalizeCustomerStatusValue(estado) === 'active'

/** One unit more than the login has by now: a colleague may have added some since it was read. */
export async function addServiceUnit(
  companyKey: string,
  {id, usuarioCi}: LoginClienteEmpresa,
  unitOf: number,
) {
  const login = (await findPanelTvUsers(companyKey, usuarioCi, {asksAnew: true})).find(user => user.id === id)
  const service = login?.serviceAffiliations?.find(known => known.id === unitOf)
  if (!login || !service) throw new Error('El cliente ya no tiene este servicio.')
  if (!isOffered(service))
    throw new Error(`«${service.serviceName}» ya no está en el catálogo de la empresa.`)
  if (login.screensManualOverride) {
    throw new Error('El límite de pantallas se fijó a mano: una unidad más no lo cambiaría.')
  }
  const units = countUnits(service)
  // Some have more than the most that a press can give.
  return updateCustomerServiceQuantity(service.id, Math.max(units, Math.min(MAX_ALLOWED_SCREENS, units + 1)))
}

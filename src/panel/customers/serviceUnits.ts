import {isLostChange} from '../../config/lostChanges'
import {normalizeCustomerStatusValue} from '../../session/customerStatus'
import {findLostPress, findRaised, noteFailedRaise, noteOtherRaise} from '../findMade'
import {takeTurns} from '../takeTurns'
import {
  addCustomerAdditionalService,
  type CompanyService,
  updateCustomerServiceQuantity,
} from './companyServices'
import {MAX_ALLOWED_SCREENS} from './screenLimits'
import {findPanelTvUsers, type LoginClienteEmpresa, type ServiceAffiliation} from './tvUsers'

export const nameUnits = (count: number) => `${count} unidad${count === 1 ? '' : 'es'}`

export const countUnits = ({quantity}: ServiceAffiliation) => quantity || 1

/** Who has a service that was deleted since keeps it, and gets no more of it. */
export const isOffered = ({estado}: ServiceAffiliation) => normalizeCustomerStatusValue(estado) === 'active'

/** A login's services don't name their place in the catalogue. */
export function listAffiliationsTo(
  {codigo, nombre}: CompanyService,
  affiliations: readonly ServiceAffiliation[],
) {
  const byCode = affiliations.filter(({serviceCode}) => !!serviceCode && serviceCode === codigo)
  return byCode.length > 0 ? byCode : affiliations.filter(({serviceName}) => serviceName === nombre)
}

export const sumUnits = (affiliations: readonly ServiceAffiliation[]) =>
  affiliations.reduce((sum, affiliation) => sum + countUnits(affiliation), 0)

async function findLogin(companyKey: string, {id, usuarioCi}: LoginClienteEmpresa) {
  const users = await findPanelTvUsers(companyKey, usuarioCi, {asksAnew: true})
  return users.find(user => user.id === id)
}

type Sale = {
  companyKey: string
  customerKey: string
  login: LoginClienteEmpresa
  service: CompanyService
  /** Each place has units of its own, though the server doesn't tell which. */
  location: string
}

/** Those on their way: a window may be closed, opened again and sent a second time before the answer comes. */
const sales = new Map<string, Promise<unknown>>()

/** One unit more of a service. Null where the same press before this one has sold it. */
export function sellService({companyKey, customerKey, login, service, location}: Sale) {
  const ofService = `${login.id} ${service.id} `
  // Whoever opens the window anew may leave the place out, or write it in another way.
  const press = (!location && findLostPress(ofService)) || ofService + location.toLowerCase()
  const read = async () => {
    const newest = await findLogin(companyKey, login)
    return {count: sumUnits(listAffiliationsTo(service, newest?.serviceAffiliations ?? []))}
  }
  const send = async () => {
    const {count, isRaised} = await findRaised(press, read)
    if (isRaised) return null
    const answer = await addCustomerAdditionalService({
      ...{companyKey, customerKey},
      catalogServiceId: service.id,
      serviceName: service.nombre,
      locationLabel: location || null,
    }).catch(error => {
      noteFailedRaise(press, count, error)
      throw error
    })
    if (!answer) throw new Error('')
    noteOtherRaise(ofService)
    return answer
  }
  const isSold = sales.get(press)?.then(
    () => true,
    () => false,
  )
  const sale = takeTurns(`login ${login.id}`, async () => ((await isSold) ? null : send()))
  sales.set(press, sale)
  return sale.finally(() => {
    if (sales.get(press) === sale) sales.delete(press)
  })
}

/**
 * One unit more than the login has by now: a colleague may have added some since it was read. Where the answer got lost,
 * it tells whether the unit is there: then it answers how many there are.
 */
export async function addServiceUnit(
  companyKey: string,
  shown: LoginClienteEmpresa,
  unitOf: number,
): Promise<number | undefined> {
  const press = `+1 ${unitOf}`
  const read = async () => {
    const login = await findLogin(companyKey, shown)
    const service = login?.serviceAffiliations?.find(known => known.id === unitOf)
    if (!login || !service) throw new Error('El cliente ya no tiene este servicio.')
    return {login, service, count: countUnits(service)}
  }
  const {login, service, count, isRaised} = await findRaised(press, read)
  if (isRaised) return count
  if (!isOffered(service))
    throw new Error(`«${service.serviceName}» ya no está en el catálogo de la empresa.`)
  if (login.screensManualOverride) {
    throw new Error('El límite de pantallas se fijó a mano: una unidad más no lo cambiaría.')
  }
  // Some have more than the most that a press can give.
  const raised = Math.max(count, Math.min(MAX_ALLOWED_SCREENS, count + 1))
  try {
    await updateCustomerServiceQuantity(service.id, raised)
    return undefined
  } catch (error) {
    if (!isLostChange(error)) throw error
    noteFailedRaise(press, count, error)
    const newest = await findRaised(press, read).catch(() => {
      throw error
    })
    if (newest.isRaised) return newest.count
    throw new Error(
      `No llegó la respuesta del servidor, y la unidad no se agregó: ${service.serviceName} sigue con ${nameUnits(newest.count)}.`,
    )
  }
}

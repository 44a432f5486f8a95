import {requestPanelField} from '../../config/requestField'
import {writeDocument} from '../../config/writeDocument'
import {updateCustomerLoginClave} from './customerCredentials'

/** One service of a TV login. */
export type ServiceAffiliation = {
  id: number
  serviceName: string
  serviceCode?: string | null
  screensPerService: number
  quantity: number
  externalCrmId?: string | null
  estado?: string | null
}

/** A device that the server has seen with a login. */
export type TvUserSession = {
  id: number
  deviceId: string
  deviceLabel?: string | null
  deviceType?: string | null
  lastIp?: string | null
  lastSeenAt?: string | null
  active?: boolean | null
}

/** A company's TV login account. */
export type LoginClienteEmpresa = {
  id: number
  companyKey: string
  /** The TV user name. */
  usuarioCi: string
  nombreClienteUsuario: string
  allowedScreens: number
  activeSessionsCount: number
  /** The limit was set by hand and doesn't follow the services. */
  screensManualOverride: boolean
  tvDigitalActivo?: boolean
  seriesActivo?: boolean
  peliculasActivo?: boolean
  estado?: string
  serviceAffiliations: readonly ServiceAffiliation[]
  sessions: readonly TvUserSession[]
}

type TvUserOptions = {search?: string; limit?: number; offset?: number; asksAnew?: boolean}

const LIST = `query ($k: String!, $s: String, $lim: Int, $off: Int) {
  panelTvUsers(companyKey: $k, search: $s, limit: $lim, offset: $off) {
    id companyKey usuarioCi nombreClienteUsuario allowedScreens activeSessionsCount screensManualOverride
    tvDigitalActivo seriesActivo peliculasActivo estado
    serviceAffiliations {id serviceName serviceCode screensPerService quantity externalCrmId estado}
    sessions {id deviceId deviceLabel deviceType lastIp lastSeenAt active}
  }
}`

export async function fetchPanelTvUsers(
  companyKey: string,
  {search, limit = 200, offset = 0, asksAnew}: TvUserOptions = {},
): Promise<LoginClienteEmpresa[]> {
  const users = await requestPanelField<LoginClienteEmpresa[]>('panelTvUsers', LIST, {
    variables: {k: companyKey, s: search || null, lim: limit, off: offset},
    asksAnew,
  })
  return Array.isArray(users) ? users : []
}

/** The logins of exactly this name. Reads on until one is among the hits: many names can hold the one looked for. */
export async function findPanelTvUsers(
  companyKey: string,
  name: string,
  options?: {asksAnew: boolean},
): Promise<LoginClienteEmpresa[]> {
  const wanted = name.trim().toLowerCase()
  for (let limit = 10, offset = 0; ; offset += limit, limit = 200) {
    const hits = await fetchPanelTvUsers(companyKey, {...options, search: name, limit, offset})
    const found = hits.filter(({usuarioCi}) => usuarioCi?.trim().toLowerCase() === wanted)
    if (found.length > 0 || hits.length < limit) return found
  }
}

/** Each login once, where it stood first, as the second list has it. */
export function mergePanelTvUsers(
  first: readonly LoginClienteEmpresa[],
  second: readonly LoginClienteEmpresa[],
): LoginClienteEmpresa[] {
  const known = [...first, ...second].filter(({id}) => id != null)
  return [...new Map(known.map(user => [Number(user.id), user])).values()]
}

export async function updatePanelTvUserPassword(id: number, clave: string) {
  if (!clave.trim()) throw new Error('Indique la nueva contraseña')
  const user = await updateCustomerLoginClave(id, clave)
  if (!user?.id) throw new Error('No se pudo actualizar la contraseña del usuario TV')
  return user
}

type ChangedLimit = Pick<LoginClienteEmpresa, 'id' | 'allowedScreens' | 'usuarioCi' | 'nombreClienteUsuario'>

export async function updatePanelTvUserAllowedScreens(id: number, allowedScreens: number) {
  const user = await requestPanelField<ChangedLimit>(
    'actualizarLoginClienteEmpresa',
    writeDocument(
      'mutation',
      'actualizarLoginClienteEmpresa',
      {id: 'Int!', allowedScreens: 'Int'},
      'id allowedScreens usuarioCi nombreClienteUsuario',
    ),
    {variables: {id, allowedScreens}},
  )
  if (!user?.id) throw new Error('No se pudo actualizar el límite de pantallas.')
  return user
}

/** A login without a customer. Null where the server made none. */
export function createPanelTvUser(input: {
  companyKey: string
  usuarioCi: string
  clave: string
  nombreClienteUsuario: string
  allowedScreens: number
  tvDigitalActivo: boolean
  seriesActivo: boolean
  peliculasActivo: boolean
}) {
  const document = `mutation ($companyKey: String!, $usuarioCi: String!, $clave: String!, $nombreClienteUsuario: String!, $allowedScreens: Int, $tvDigitalActivo: Boolean, $seriesActivo: Boolean, $peliculasActivo: Boolean) {
    agregarLoginClienteEmpresa(companyKey: $companyKey, usuarioCi: $usuarioCi, clave: $clave, nombreClienteUsuario: $nombreClienteUsuario, allowedScreens: $allowedScreens, tvDigitalActivo: $tvDigitalActivo, seriesActivo: $seriesActivo, peliculasActivo: $peliculasActivo, estado: "activo") {
      id usuarioCi nombreClienteUsuario allowedScreens
    }
  }`
  return requestPanelField<ChangedLimit>('agregarLoginClienteEmpresa', document, {variables: input})
}

export async function deletePanelTvUser(id: number): Promise<true> {
  const document = 'mutation ($id: Int!) {eliminarLoginClienteEmpresa(id: $id)}'
  if (!(await requestPanelField('eliminarLoginClienteEmpresa', document, {variables: {id: Number(id)}}))) {
    throw new Error('No se pudo eliminar el acceso TV (usuario no encontrado o ya eliminado).')
  }
  return true
}

/** Ends a device's session. */
export async function revokePanelTvScreenSession(companyKey: string, deviceId: string): Promise<true> {
  const d = deviceId.trim()
  if (!d) throw new Error('Dispositivo no identificado.')
  const document = 'mutation ($k: String!, $d: String!) {revokeTvScreenSession(companyKey: $k, deviceId: $d)}'
  if (!(await requestPanelField('revokeTvScreenSession', document, {variables: {k: companyKey, d}}))) {
    throw new Error('No se pudo desvincular la pantalla.')
  }
  return true
}

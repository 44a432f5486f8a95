import {isLostChange} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {normalizeCustomerStatusValue} from '../../session/customerStatus'
import {findMade} from '../findMade'
import {isValidIpOrCidr} from '../isValidIpOrCidr'
import type {CompanyAccessMode} from './companyAccessMode'
import {
  addLoginClienteEmpresa,
  addWhitelistEmpresa,
  fetchPanelCustomerCredentials,
  type PanelCustomerCredential,
} from './customerCredentials'
import {
  addCustomerRecord,
  type CustomerRecord,
  fetchCustomerRecords,
  removeCustomerRecord,
  updateCustomerRecord,
} from './customerRecords'
import {tvUsernameTaken} from './orphanLogins'
import {normalizeAllowedScreens} from './screenLimits'
import {updatePanelTvUserPassword} from './tvUsers'

export type CustomerFormValues = {
  fullName?: string
  email?: string
  phone?: string
  documentNumber?: string
  username?: string
  allowedScreens?: string | number
  status?: string
  note?: string
  loginPassword?: string
  whitelistIp?: string
}

/** What is known of a company while one of its customers is registered. */
export type KnownCompany = {
  companyKey: string
  readAccessMode: () => Promise<CompanyAccessMode>
  rows: readonly CustomerRecord[]
  credentials: readonly PanelCustomerCredential[]
  /** After a try whose answer got lost: the customers before it. Who was made by it isn't made twice. */
  rowsBefore?: readonly CustomerRecord[]
}

export const NO_COMPANY = 'No se identificó la empresa. Cierre sesión y vuelva a entrar al panel.'
const BAD_ADDRESS = 'IP inválida. Use IPv4/IPv6. Ejemplos: 192.168.1.10, 192.168.1.0/24, 2001:db8::/64'

export const trimText = (text: unknown) => String(text ?? '').trim()
export const textOrNull = (text: unknown) => trimText(text) || null

const allModules = {tvDigitalActivo: true, seriesActivo: true, peliculasActivo: true, estado: 'activo'}

/**
 * Makes a customer with the access that the company's mode asks for, or nothing at all. One that was made and removed
 * again may have been read into a list meanwhile: `onUndone` says which.
 */
export async function registerCustomer(
  company: KnownCompany,
  values: CustomerFormValues,
  onUndone: (id: number) => void = () => {},
): Promise<{record: CustomerRecord; mode: CompanyAccessMode}> {
  const {companyKey} = company
  if (!companyKey.trim()) throw new Error(NO_COMPANY)
  if (!trimText(values.fullName)) throw new Error('Indique el nombre completo del cliente.')
  const mode = await company.readAccessMode()
  const made = company.rowsBefore && (await findMadeCustomer(companyKey, values, company.rowsBefore))
  const others = company.rows.filter(({id}) => id !== made?.id)
  await refuseBadAccess({...company, rows: others}, mode, values)

  const fullName = trimText(values.fullName)
  const allowedScreens = normalizeAllowedScreens(values.allowedScreens)
  const person = {
    fullName,
    email: textOrNull(values.email),
    phone: textOrNull(values.phone),
    documentNumber: textOrNull(values.documentNumber),
    username: textOrNull(values.username),
    authPreference: mode === 'whitelist' ? 'whitelist' : 'login',
    allowedScreens,
    status: normalizeCustomerStatusValue(values.status),
    note: textOrNull(values.note),
  }
  const record = await (made
    ? updateCustomerRecord({...person, id: made.id})
    : addCustomerRecord({...person, companyKey}))
  if (!record) throw new Error('No se pudo crear el registro')
  if (mode === 'open') return {record, mode}

  const owner = {companyKey, customerKey: record.customerKey ?? null, ...allModules}
  try {
    if (mode === 'login') {
      const usuarioCi = trimText(values.username)
      const clave = String(values.loginPassword)
      const login = made && (await findLogin(companyKey, made, {usuarioCi}))
      if (login) await updatePanelTvUserPassword(login.loginId, clave)
      else await addTvLogin({...owner, usuarioCi, clave, nombreClienteUsuario: fullName, allowedScreens})
    } else {
      const entry = await addWhitelistEmpresa({
        ...owner,
        entryValue: trimText(values.whitelistIp),
        entryType: 'ip',
        nombreCliente: fullName,
        descripcion: textOrNull(values.note),
      })
      if (!entry?.id) throw new Error('No se pudo autorizar la IP del cliente.')
    }
  } catch (error) {
    // A customer who can't get in would be made a second time with the next try. One who may get in stays.
    if (record.id && !isLostChange(error)) {
      await removeCustomerRecord(record.id).then(
        () => onUndone(record.id),
        () => {},
      )
    }
    throw error
  }
  return {record, mode}
}

/** The customer that a try without an answer has made. */
async function findMadeCustomer(
  companyKey: string,
  values: CustomerFormValues,
  before: readonly CustomerRecord[],
): Promise<CustomerRecord | undefined> {
  const found = await fetchCustomerRecords(companyKey, {search: trimText(values.fullName)})
  return findMade(found, before, record => isSamePerson(record, values))
}

/** Names aren't unique: where nothing else tells two people apart, nothing that is known of one may be replaced. */
function isSamePerson(record: CustomerRecord, values: CustomerFormValues) {
  const names = ['fullName', 'documentNumber', 'username'] as const
  if (names.some(name => trimText(record[name]) !== trimText(values[name]))) return false
  if (record.documentNumber || record.username) return true
  const details = ['phone', 'email', 'note'] as const
  return details.every(name => !record[name] || simplify(record[name]) === simplify(values[name]))
}

/** A server may write a phone number or an address in its own way. */
const simplify = (text: unknown) =>
  trimText(text)
    .toLowerCase()
    .replace(/[\s().-]/g, '')

async function findLogin(
  companyKey: string,
  {customerKey}: CustomerRecord,
  wanted: {usuarioCi: string} | {search: string},
) {
  const found = await fetchPanelCustomerCredentials(companyKey, wanted)
  return found.find(login => !!customerKey && login.customerKey === customerKey)
}

async function addTvLogin(login: Parameters<typeof addLoginClienteEmpresa>[0]) {
  const added = await addLoginClienteEmpresa(login)
  if (!added?.id) throw new Error('No se pudo crear el acceso TV.')
  return added
}

async function refuseBadAccess(company: KnownCompany, mode: CompanyAccessMode, values: CustomerFormValues) {
  if (mode === 'login') {
    const username = trimText(values.username)
    if (!username) throw new Error('Como la empresa usa login, debe indicar el usuario TV.')
    if (await isUsernameTaken(company, username)) {
      throw new Error(
        `El usuario TV «${username}» ya está registrado para esta empresa. Busque «Solo acceso TV» en la lista o elimine ese acceso antes de crear otro.`,
      )
    }
    if (!trimText(values.loginPassword)) {
      throw new Error('Como la empresa usa login, debe indicar la clave del cliente.')
    }
  }
  if (mode === 'whitelist') {
    const address = trimText(values.whitelistIp)
    if (!address) throw new Error('Como la empresa usa whitelist, debe indicar la IP del cliente.')
    if (!isValidIpOrCidr(address)) throw new Error(BAD_ADDRESS)
  }
}

/** What was read earlier stands in where the server doesn't answer. */
async function isUsernameTaken({companyKey, rows, credentials}: KnownCompany, username: string) {
  const found = await fetchPanelCustomerCredentials(companyKey, {usuarioCi: username}).catch(
    () => credentials,
  )
  return tvUsernameTaken(username, rows, found)
}

/** Gives a customer who has none a TV login. */
export async function createTvAccess(
  company: KnownCompany,
  recordId: unknown,
  {username, clave}: {username: string; clave: string},
): Promise<{id: number}> {
  const {companyKey, rows} = company
  const record = rows.find(({id}) => id === Number(recordId))
  const usuarioCi = username.trim()
  if (!record) throw new Error('Cliente no encontrado. Recargue la lista e intente de nuevo.')
  if (!usuarioCi) throw new Error('Indique el usuario TV del cliente.')
  if (!clave.trim()) throw new Error('Indique la clave del nuevo usuario TV.')
  if (!companyKey.trim()) throw new Error(NO_COMPANY)
  if ((await company.readAccessMode()) !== 'login') {
    throw new Error('La empresa ya no usa login: con un usuario TV el cliente no podría entrar.')
  }
  const login = await findLogin(companyKey, record, {search: trimText(record.fullName)})
  if (login) throw new Error(`Este cliente ya tiene el usuario TV «${login.usuarioCi}».`)
  if (await isUsernameTaken({...company, rows: rows.filter(row => row !== record)}, usuarioCi)) {
    throw new Error(
      `El usuario TV «${usuarioCi}» ya está usado en esta empresa. Busque «Accesos TV sin ficha» abajo y elimine ese acceso, o elija otro usuario.`,
    )
  }
  return addTvLogin({
    companyKey,
    customerKey: record.customerKey ?? null,
    usuarioCi,
    clave,
    nombreClienteUsuario: record.fullName?.trim() || usuarioCi,
    allowedScreens: normalizeAllowedScreens(record.allowedScreens),
    ...allModules,
  })
}

/** What the form and the alert say of a registration; neither names the password. */
export function describeRegistration(
  mode: CompanyAccessMode,
  values: CustomerFormValues,
  record: CustomerRecord,
) {
  const name = trimText(record.fullName || values.fullName) || 'Cliente'
  const username = trimText(values.username)
  const address = trimText(values.whitelistIp)
  const done = `${name} se registró correctamente.`
  if (mode === 'login' && username && trimText(values.loginPassword)) {
    return {
      feedback: `${name} registrado. Usuario TV: ${username}`,
      alert: `${done}\n\nUsuario TV: ${username}\nGuarde los datos de acceso: la clave solo se podrá cambiar desde el panel.`,
    }
  }
  if (mode === 'whitelist' && address) {
    return {
      feedback: `${name} registrado. IP autorizada: ${address}`,
      alert: `${done}\nIP autorizada: ${address}`,
    }
  }
  return {feedback: `${name} registrado correctamente.`, alert: done}
}

const ORPHAN_HINT =
  'Si no lo veía en la lista, puede ser un acceso TV huérfano: búsquelo de nuevo o elimínelo con «Eliminar acceso TV».'
const LOST_COMPANY =
  'No se pudo asociar el cliente a la empresa. Cierre sesión, vuelva a entrar al panel e intente de nuevo.'

export function describeRegistrationFailure(error: unknown) {
  const message = readErrorMessage(error, 'No se pudo crear el registro de cliente')
  if (/ya está registrado|ya existe/.test(message) || /duplicate entry/i.test(message)) {
    const text = message.includes('huérfano') ? message : `${message} ${ORPHAN_HINT}`
    return {title: 'Usuario TV duplicado', text, isDuplicate: true}
  }
  if (
    /foreign key|Empresa no encontrada|COMPANY_NOT_FOUND|datos incompletos|empresa no válida/.test(message)
  ) {
    return {title: 'Empresa no válida', text: LOST_COMPANY}
  }
  return {title: 'Error', text: message}
}

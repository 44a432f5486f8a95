/*
 * Lists, creates, changes and removes the TV logins kept in each company's logins array. Creation
 * and lists start from a company key, while change and removal start from a login id, from which
 * findLogin works out the company as well. Answers about screens and devices are computed by
 * toAnswer from the current state, so they are not stored on the login.
 */
import type {Company, TvLogin} from '../data/company.types'
import {
  activeDevicesOf,
  allowedScreensOf,
  defaultScreens,
  devicesOf,
  endLogin,
  limitScreens,
  toScreenDevice,
} from '../data/deviceRules'
import {affiliationsOf} from '../data/loginAnswers'
import {companyIdOf, makeLogin} from '../data/newCompany'
import {findCompany, type State} from '../data/state'
import {type Call, refuse, requireCompany} from './call'
import {type Page, pageOf} from './customers'

type ByCompany = {companyKey: string}

interface LoginInput extends ByCompany {
  customerKey?: string | null
  usuarioCi: string
  clave: string
  nombreClienteUsuario: string
  tvDigitalActivo?: boolean | null
  seriesActivo?: boolean | null
  peliculasActivo?: boolean | null
  estado?: string | null
  allowedScreens?: number | null
}

/**
 * The stored login is spread first so that the computed fields win over fields of the same name.
 * The session count uses activeDevicesOf but the session list uses devicesOf, so the two need not
 * agree in length.
 */
const toAnswer = (company: Company, login: TvLogin) => ({
  ...login,
  companyKey: company.companyToken,
  allowedScreens: allowedScreensOf(company, login),
  activeSessionsCount: activeDevicesOf(company, login).length,
  screensManualOverride: login.manualLimit !== null,
  serviceAffiliations: affiliationsOf(company, login),
  sessions: devicesOf(company, login).map(toScreenDevice),
})

/**
 * companyIdOf derives the owner from the login id, so only that company's logins are searched.
 * Both objects are returned because callers need the company to compute limits or replace the
 * list.
 */
function findLogin(state: State, id: number) {
  const company = state.companies.find(known => known.id === companyIdOf(id))
  const login = company?.logins.find(known => known.id === id)
  return company && login ? {company, login} : undefined
}

export const loginOperations = {
  panelCustomerCredentials(
    {companyKey, usuarioCi, ...page}: ByCompany & Page & {usuarioCi?: string | null},
    call: Call,
  ) {
    const company = findCompany(call.state, companyKey)
    if (!company) return []
    const name = usuarioCi?.trim().toLowerCase()
    // An absent or blank usuarioCi keeps every login; otherwise the whole name must match,
    // ignoring case.
    const logins = company.logins.filter(login => !name || login.usuarioCi.toLowerCase() === name)
    // Collected once so that the orphan test does not walk the customers again for each login. A
    // login without a customerKey is looked up as an empty string.
    const customerKeys = new Set(company.customers().map(({customerKey}) => customerKey))
    return pageOf(logins, page, login => [login.usuarioCi, login.nombreClienteUsuario]).map(login => ({
      ...login,
      loginId: login.id,
      hasPassword: login.password !== null,
      orphan: !customerKeys.has(login.customerKey ?? ''),
    }))
  },

  panelTvUsers({companyKey, ...page}: ByCompany & Page, {state}: Call) {
    const company = findCompany(state, companyKey)
    if (!company) return []
    const found = pageOf(company.logins, page, login => [login.usuarioCi, login.nombreClienteUsuario])
    return found.map(login => toAnswer(company, login))
  },

  agregarLoginClienteEmpresa(
    {companyKey, usuarioCi, clave, allowedScreens, ...input}: LoginInput,
    {state}: Call,
  ) {
    const company = requireCompany(state, companyKey)
    const name = usuarioCi.trim()
    // Names are unique within a company regardless of case: with 'Ana' stored, ' ana ' is refused.
    // The new login itself keeps the case it was typed in.
    if (company.logins.some(known => known.usuarioCi.toLowerCase() === name.toLowerCase())) {
      refuse(`Duplicate entry '${name}' for key 'usuarioCi'`)
    }
    // A missing allowedScreens, or one equal to defaultScreens, stores a null manualLimit, meaning
    // no override. Another number is stored as limitScreens returns it. An empty customerKey
    // becomes null.
    const login = makeLogin(company, name, {
      password: clave,
      nombreClienteUsuario: input.nombreClienteUsuario,
      customerKey: input.customerKey || null,
      manualLimit:
        (allowedScreens ?? defaultScreens) === defaultScreens ? null : limitScreens(allowedScreens!),
      tvDigitalActivo: input.tvDigitalActivo ?? true,
      seriesActivo: input.seriesActivo ?? true,
      peliculasActivo: input.peliculasActivo ?? true,
      estado: input.estado ?? 'activo',
    })
    company.logins.push(login)
    return toAnswer(company, login)
  },

  actualizarLoginClienteEmpresa(
    {id, clave, allowedScreens}: {id: number; clave?: string | null; allowedScreens?: number | null},
    {state}: Call,
  ) {
    const found = findLogin(state, id)
    if (!found) return null
    const {company, login} = found
    // Undefined and null differ here: an omitted field stays as it is, while null removes the
    // password or the manual limit.
    if (clave !== undefined) login.password = clave
    if (allowedScreens !== undefined)
      login.manualLimit = allowedScreens === null ? null : limitScreens(allowedScreens)
    return toAnswer(company, login)
  },

  eliminarLoginClienteEmpresa({id}: {id: number}, {state}: Call) {
    const found = findLogin(state, id)
    if (!found) return false
    // The devices' login is ended while the login is still in the company's list. The removal then
    // compares objects and puts a new array in place, so an array reference taken earlier still
    // holds the login.
    endLogin(state, found.company, found.login)
    found.company.logins = found.company.logins.filter(login => login !== found.login)
    return true
  },
}

import {GraphQLError} from 'graphql'
import type {Company} from '../data/company.types'
import {findCompany, type State, type Token} from '../data/state'

/** Who asks, and on what data. */
export interface Call {
  state: State
  ip: string
  userAgent: string | null
  /** As it came; `findSession` says whether it is good. */
  bearer: string
}

export function refuse(message: string, extensions?: Record<string, unknown>): never {
  throw new GraphQLError(message, {extensions})
}

export function requireCompany(state: State, key: string): Company {
  return (
    findCompany(state, key) ??
    refuse('Empresa no encontrada', {code: 'COMPANY_NOT_FOUND', companyKeyReceived: key})
  )
}

/** A token of another company counts as none. */
export function findSession({state, bearer}: Call, company?: Company): Token | undefined {
  const token = state.tokens.get(bearer)
  if (!token || token.expiresAtMs < Date.now() || (company && token.company !== company)) return undefined
  return token
}

export function requireSession(call: Call, companyKey?: string): Token {
  const company = companyKey === undefined ? undefined : requireCompany(call.state, companyKey)
  return findSession(call, company) ?? refuse('Tu sesión no es válida. Inicia sesión de nuevo.')
}

/*
 * Holds all that the backend remembers while it runs, and makes it afresh from sample data.
 * createState writes the origin into sample addresses, so it must be the address that viewers
 * really use. findCompany is the lookup by which a request's key leads to its company.
 */
import deployApps from '../../src/config/deployApps.json'
import type {Company, TvLogin} from './company.types'
import {makeSampleCompanies} from './sampleCompanies'
import {type Console, makeConsole} from './sampleConsole'

export interface Token {
  /**
   * The company and login objects themselves, so a change to either shows through the token.
   */
  company: Company
  login: TvLogin
  deviceId: string | null
  expiresAtMs: number
}

export interface UpdateRule {
  appId: string
  enabled: boolean
  minVersion: string
  androidStoreUrl: string | null
  iosStoreUrl: string | null
  title: string | null
  message: string | null
  updatedAt: string
}

interface SharedLogo {
  id: number
  name: string
  tvgId: string | null
  logoUrl: string
}

/** Everything that a restart forgets. */
export interface State {
  origin: string
  companies: Company[]
  tokens: Map<string, Token>
  updateRules: Map<string, UpdateRule>
  sharedLogos: SharedLogo[]
  console: Console
  /** Streams that `/stream` is passing on. */
  transfers: Set<{url: string; stop: () => void}>
  /** Texts of home answers too large to be made each time. Any change drops them. */
  largeAnswers: Map<string, string>
  /** By file name. */
  uploads: Map<string, {type: string; bytes: Buffer}>
}

export const nowIso = () => new Date().toISOString()

export function createState(origin: string): State {
  return {
    origin,
    companies: makeSampleCompanies(origin),
    tokens: new Map(),
    updateRules: makeUpdateRules(),
    sharedLogos: [],
    console: makeConsole(),
    transfers: new Set(),
    largeAnswers: new Map(),
    uploads: new Map(),
  }
}

function makeUpdateRules(): State['updateRules'] {
  const updatedAt = nowIso()
  // One rule for each app in the deploy settings, switched off at first and filed under its appId.
  const rules = Object.keys(deployApps.apps).map((appId): UpdateRule => {
    const texts = {androidStoreUrl: null, iosStoreUrl: null, title: null, message: null}
    return {appId, enabled: false, minVersion: '1.0.0', ...texts, updatedAt}
  })
  return new Map(rules.map(rule => [rule.appId, rule]))
}

export function findCompany(state: State, key: string | null | undefined): Company | undefined {
  // Surrounding spaces are dropped but case counts: ` nubera ` finds the company, `Nubera`
  // doesn't. A missing or blank key finds none.
  const wanted = key?.trim()
  if (!wanted) return undefined
  return state.companies.find(
    ({clientKey, companyToken, claveEmpresa}) =>
      clientKey === wanted || companyToken === wanted || claveEmpresa === wanted,
  )
}

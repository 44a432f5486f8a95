import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'
import {stripTrailingSlashes} from '../config/normalizeApiBase'
import {readPageAddress} from '../platform/pageAddress'

export type TvLoginResult = {
  ok: boolean
  message?: string | null
  /** The TV user's token; only with `ok`. */
  token?: string | null
  expiresInSec?: number | null
  /** Every screen of the account is in use. */
  screenLimitReached?: boolean | null
}

export async function loginClienteTv(login: {
  companyKey: string
  usuarioCi: string
  password: string
  deviceId?: string | null
}): Promise<TvLoginResult | null> {
  const {companyKey, usuarioCi, password, deviceId} = login
  const query = `mutation ($companyKey: String!, $usuarioCi: String!, $password: String!, $deviceId: String) {
    loginClienteTv(companyKey: $companyKey, usuarioCi: $usuarioCi, password: $password, deviceId: $deviceId) {
      ok message token expiresInSec screenLimitReached
    }
  }`
  const variables = {companyKey, usuarioCi, password, deviceId: deviceId ? deviceId.trim() : null}
  const response = await graphqlRequest(query, variables, {companyKey, apiBase: resolveTvLoginApiBase()})
  return assertGraphql<{loginClienteTv: TvLoginResult | null}>(response).loginClienteTv ?? null
}

/** A page of the web app logs in through its own origin; undefined leaves the choice to the request. */
function resolveTvLoginApiBase() {
  const page = readPageAddress()
  if (!page?.hostname || ['localhost', '127.0.0.1'].includes(page.hostname)) return undefined
  return `${stripTrailingSlashes(page.origin)}/`
}

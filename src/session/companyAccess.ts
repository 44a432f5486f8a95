import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'
import {keyValueStore} from '../platform/keyValueStore'
import {readJsonRecord} from '../theme/readValue'

export type CompanyAccessBootstrap = {
  /** As the server knows the company; may differ from the key that was asked. */
  companyKey: string
  /** "OPEN", "USER_LOGIN", "IP_VALIDATION" or "NOT_FOUND". */
  authType: string
  ipAllowed: boolean
  reason?: string | null
}

/** How a company lets its viewers in. */
export async function fetchCompanyAccessBootstrap(
  companyKey: string,
): Promise<CompanyAccessBootstrap | null> {
  const query = `query ($k: String!) {
    companyAccessBootstrap(companyKey: $k) {companyKey authType ipAllowed reason}
  }`
  const response = await graphqlRequest(query, {k: companyKey}, {companyKey})
  const data = assertGraphql<{companyAccessBootstrap: CompanyAccessBootstrap | null}>(response)
  return data.companyAccessBootstrap ?? null
}

const storageKey = (companyKey: string) => `tovix_company_access_v1:${companyKey}`

/** Kept for the next start, which then needn't wait for the network. Who may enter from where is asked each time. */
export function rememberCompanyAccess(companyKey: string, access: CompanyAccessBootstrap): void {
  const isLasting = access.authType === 'OPEN' || access.authType === 'USER_LOGIN'
  if (isLasting) keyValueStore.set(storageKey(companyKey), JSON.stringify(access))
  else keyValueStore.remove(storageKey(companyKey))
}

export function recallCompanyAccess(companyKey: string): CompanyAccessBootstrap | null {
  const access = readJsonRecord(keyValueStore.get(storageKey(companyKey)))
  const isReadable = typeof access?.companyKey === 'string' && typeof access.authType === 'string'
  return isReadable ? (access as CompanyAccessBootstrap) : null
}

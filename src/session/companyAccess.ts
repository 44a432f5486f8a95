import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'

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

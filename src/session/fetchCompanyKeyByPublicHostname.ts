import {assertGraphql} from '../config/assertGraphql'
import {panelGraphqlRequest} from '../config/panelGraphqlRequest'
import {withTimeout} from '../platform/withTimeout'

export type HostnameLookup = {found: boolean; companyKey: string | null; companyToken?: string | null}

const LOOKUP_TIMEOUT_MS = 8000

const notFound: HostnameLookup = {found: false, companyKey: null, companyToken: null}

/** Which company the backend serves under a public host name. */
export async function fetchCompanyKeyByPublicHostname(hostname: string): Promise<HostnameLookup> {
  const name = hostname.trim()
  if (!name) return notFound
  const query = `query ($hostname: String!) {
    companyKeyByPublicHostname(hostname: $hostname) {found companyKey}
  }`
  const response = await panelGraphqlRequest(query, {hostname: name})
  const data = assertGraphql<{companyKeyByPublicHostname: HostnameLookup | null}>(response)
  return data.companyKeyByPublicHostname ?? notFound
}

/** With a look-up that runs already its answer can still be had when it comes too late. */
export function fetchCompanyKeyByPublicHostnameWithTimeout(
  hostname: string,
  lookup = fetchCompanyKeyByPublicHostname(hostname),
): Promise<HostnameLookup> {
  return withTimeout(lookup, LOOKUP_TIMEOUT_MS, `timeout ${hostname.trim()}`)
}

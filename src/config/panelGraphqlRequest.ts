/*
 * Sends a GraphQL request to the company panel's backend. An apiBase in the options goes before
 * the one found by company key, and a base that is blank after normalizing gives way to API_BASE.
 */
import {API_BASE} from './appEnvironment'
import {
  type GraphqlRequestOptions,
  type GraphqlResponse,
  type GraphqlVariables,
  graphqlRequest,
  readRequestCompanyKey,
} from './graphqlRequest'
import {normalizeApiBase} from './normalizeApiBase'
import {coerceGraphqlApiBase, resolvePanelApiBase} from './resolveApiBase'

export function panelGraphqlRequest(
  query: string,
  variables?: GraphqlVariables | null,
  options: GraphqlRequestOptions = {},
): Promise<GraphqlResponse> {
  const base = options.apiBase ?? resolvePanelApiBase(readRequestCompanyKey(variables, options))
  const apiBase = normalizeApiBase(base) || coerceGraphqlApiBase(API_BASE)
  return graphqlRequest(query, variables, {...options, apiBase})
}

import {assertGraphql} from './assertGraphql'
import {type GraphqlRequestOptions, type GraphqlVariables, graphqlRequest} from './graphqlRequest'
import {panelGraphqlRequest} from './panelGraphqlRequest'

export type FieldRequest = GraphqlRequestOptions & {
  variables?: GraphqlVariables
  /** Shown when the server refuses without words of its own. */
  message?: string
}

/** Asks for one operation and answers its field; null where the server has nothing. Throws what a user can read. */
export const requestField = createFieldRequest(graphqlRequest)

/** The same at the company panel's backend, which a page finds by its own address. The console asks as viewers do. */
export const requestPanelField = createFieldRequest(panelGraphqlRequest)

function createFieldRequest(send: typeof graphqlRequest) {
  return async <Value>(
    field: string,
    document: string,
    {variables, message, ...options}: FieldRequest = {},
  ): Promise<Value | null> => {
    const data = assertGraphql<Record<string, Value>>(await send(document, variables, options), message)
    return data[field] ?? null
  }
}

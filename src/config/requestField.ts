import {assertGraphql} from './assertGraphql'
import {
  type GraphqlRequestOptions,
  type GraphqlResponse,
  type GraphqlVariables,
  graphqlRequest,
  isMutation,
} from './graphqlRequest'
import {loseChange} from './lostChanges'
import {panelGraphqlRequest} from './panelGraphqlRequest'

export type FieldRequest = GraphqlRequestOptions & {
  variables?: GraphqlVariables
  /** Shown when the server refuses without words of its own. */
  message?: string
}

/** Asks for one operation and answers its field; null where the server has nothing. Throws what a user can read. */
export const requestField = createFieldRequest(graphqlRequest)

/** The same for a list; anything else counts as an empty one. */
export async function requestList<Item>(
  field: string,
  document: string,
  request?: FieldRequest,
): Promise<Item[]> {
  const list = await requestField<Item[]>(field, document, request)
  return Array.isArray(list) ? list : []
}

/** The same at the company panel's backend, which a page finds by its own address. The console asks as viewers do. */
export const requestPanelField = createFieldRequest(panelGraphqlRequest)

function createFieldRequest(send: typeof graphqlRequest) {
  return async <Value>(
    field: string,
    document: string,
    {variables, message, ...options}: FieldRequest = {},
  ): Promise<Value | null> => {
    const response = await send(document, variables, options).catch(error => {
      throw error.mayBeDone ? loseChange(error) : error
    })
    if (isMutation(document) && isForeign(response)) throw loseChange(response)
    return assertGraphql<Record<string, Value>>(response, message)[field] ?? null
  }
}

/** What else speaks JSON behind that address says nothing of the change. */
const isForeign = (response: GraphqlResponse) =>
  response?.data === undefined && response?.errors === undefined

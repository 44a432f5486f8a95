import {GraphqlError} from './GraphqlError'
import type {GraphqlResponse} from './graphqlRequest'
import {spanishApiMessage} from './spanishApiMessage'

/** The data of an answer, or its first error thrown in the user's language. */
export function assertGraphql<Data extends object = Record<string, unknown>>(
  response: GraphqlResponse | null | undefined,
  message = 'Error en la solicitud',
): Partial<Data> {
  const first = response?.errors?.[0]
  if (!response?.errors?.length) return (response?.data ?? {}) as Partial<Data>

  const serverMessage = String(first?.message || message)
  const isServerFault = /is not defined|referenceerror/i.test(serverMessage)
  const text = isServerFault
    ? 'Error interno del servidor al procesar la solicitud. Reinicie el backend con la última versión.'
    : spanishApiMessage(serverMessage)
  const receivedKey = String(first?.extensions?.companyKeyReceived ?? '').trim()

  const error = new GraphqlError(receivedKey ? `${text} (clave recibida: ${receivedKey})` : text)
  error.graphqlMessage = serverMessage
  throw error
}

import {LOST_CHANGE, noteLostChange} from '../../config/lostChanges'
import {spanishApiMessage} from '../../config/spanishApiMessage'
import {resolveDeveloperBackendOrigin} from '../../session/fetchDeveloperPlaybackTransports'

type Body = {ok?: unknown; error?: unknown}

type RestCall = {
  path: string
  /** Steers which backend is asked. */
  companyKey?: string
  /** Makes the call a POST. */
  body?: object
  method?: 'POST'
  /** The end of "Error 500: …" where the server has no words of its own. */
  phrase: string
}

/** Asks one of the operator's paths; throws what can be shown. */
export async function callDeveloperPath<Answer extends object>(call: RestCall): Promise<Answer> {
  const response = await send(call)
  const body = await readBody(response)
  if (response.ok && body.ok === true) return body as Answer
  throw toError(response, body, call.phrase)
}

/** For work that may answer without a body: only an explicit refusal fails. */
export async function runDeveloperPath(call: RestCall): Promise<void> {
  const response = await send(call)
  const body = await readBody(response)
  if (response.ok && body.ok !== false) return
  throw toError(response, body, call.phrase)
}

/** The status counts first, and a body must be there. */
export async function readDeveloperPath<Answer extends object>(call: RestCall): Promise<Answer> {
  const response = await send(call)
  if (!response.ok) throw new Error(`Error ${response.status}: ${response.statusText || call.phrase}`)
  const body = (await response.json()) as Body | null
  if (body?.ok === true) return body as Answer
  throw new Error(String(body?.error || 'Respuesta inválida del backend'))
}

async function send({path, companyKey = '', body, method}: RestCall) {
  const request: RequestInit = {
    credentials: 'omit',
    ...(method && {method}),
    ...(body && {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify(body),
    }),
  }
  try {
    return await fetch(resolveDeveloperBackendOrigin(companyKey) + path, request)
  } catch (cause) {
    if (request.method) {
      noteLostChange()
      throw new Error(LOST_CHANGE, {cause})
    }
    throw new Error(spanishApiMessage('network'), {cause})
  }
}

async function readBody(response: Response): Promise<Body> {
  try {
    return ((await response.json()) as Body | null) ?? {}
  } catch {
    return {}
  }
}

function toError(response: Response, body: Body, phrase: string): Error {
  const message = String(body.error || `Error ${response.status}: ${phrase}`)
  return response.ok && body.ok === false ? new RefusedError(message) : new Error(message)
}

/** The server is well and said no: asking again changes nothing. */
export class RefusedError extends Error {}

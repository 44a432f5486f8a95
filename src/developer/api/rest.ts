import {fetchWithTimeout, readTextWithTimeout} from '../../config/fetchWithTimeout'
import {loseChange} from '../../config/lostChanges'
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
  /** Work that may take minutes. Anything else is given up after 25 s: others may wait for it. */
  isLong?: boolean
  /** The end of "Error 500: …" where the server has no words of its own. */
  phrase: string
}

/** Asks one of the operator's paths; throws what can be shown. */
export async function callDeveloperPath<Answer extends object>(call: RestCall): Promise<Answer> {
  const {response, text} = await send(call)
  const body = parseBody(text)
  if (response.ok && body.ok === true) return body as Answer
  throw toError(response, body, call)
}

/** For work that may answer without a body: only an explicit refusal fails. */
export async function runDeveloperPath(call: RestCall): Promise<void> {
  const {response, text} = await send(call)
  const body = parseBody(text)
  if (response.ok && body.ok !== false) return
  throw toError(response, body, call)
}

/** The status counts first, and a body must be there. */
export async function readDeveloperPath<Answer extends object>(call: RestCall): Promise<Answer> {
  const {response, text} = await send(call)
  if (isLost(response, parseBody(text), call)) throw loseChange()
  if (!response.ok) throw new Error(`Error ${response.status}: ${response.statusText || call.phrase}`)
  const body = JSON.parse(text) as Body | null
  if (body?.ok === true) return body as Answer
  throw new Error(String(body?.error || 'Respuesta inválida del backend'))
}

const isChange = ({body, method}: RestCall) => Boolean(body || method)

async function send(call: RestCall) {
  const {path, companyKey = '', body, method, isLong} = call
  const request: RequestInit = {
    credentials: 'omit',
    ...(method && {method}),
    ...(body && {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify(body),
    }),
  }
  const timeoutMs = isLong ? LONGEST_TIMER_MS : undefined
  try {
    const address = resolveDeveloperBackendOrigin(companyKey) + path
    const response = await fetchWithTimeout(address, request, timeoutMs)
    return {response, text: await readTextWithTimeout(response, timeoutMs)}
  } catch (cause) {
    throw isChange(call) ? loseChange(cause) : new Error(spanishApiMessage('network'), {cause})
  }
}

const LONGEST_TIMER_MS = 2 ** 31 - 1

function parseBody(text: string): Body {
  try {
    return (JSON.parse(text) as Body | null) ?? {}
  } catch {
    return {}
  }
}

/**
 * A gateway that gives up says nothing of the server behind it, which may have done the work. It may speak JSON, too:
 * only the server itself tells `ok`.
 */
const isLost = ({status}: Response, body: Body, call: RestCall) =>
  isChange(call) && [408, 502, 504].includes(status) && body.ok === undefined

function toError(response: Response, body: Body, call: RestCall): Error {
  if (isLost(response, body, call)) return loseChange()
  const message = String(body.error || `Error ${response.status}: ${call.phrase}`)
  return response.ok && body.ok === false ? new RefusedError(message) : new Error(message)
}

/** The server is well and said no: asking again changes nothing. */
export class RefusedError extends Error {}

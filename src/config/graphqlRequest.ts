import {readPageAddress} from '../platform/pageAddress'
import {API_BASE} from './appEnvironment'
import {DEFAULT_TIMEOUT_MS, fetchWithTimeout, isTimeout, readTextWithTimeout} from './fetchWithTimeout'
import {GraphqlError} from './GraphqlError'
import {listGraphqlEndpoints} from './listGraphqlEndpoints'
import {log} from './log'
import {stripTrailingSlashes} from './normalizeApiBase'
import {browserPublicOriginBase, coerceGraphqlApiBase, isNativeClient, resolveApiBase} from './resolveApiBase'
import {spanishApiMessage} from './spanishApiMessage'

export type GraphqlRequestOptions = {
  companyKey?: string | null
  apiBase?: string | null
  /** The TV user's token. */
  tvJwt?: string | null
  /** For each address; 25 s without it. */
  timeoutMs?: number
  /** Asks by itself: an answer that is already on its way may be older than what others have saved since. */
  asksAnew?: boolean
}

export type GraphqlVariables = Record<string, unknown>

/** As the server sent it. Callers that asked the same at once share it: read it, don't change it. */
export type GraphqlResponse = {
  data?: object | null
  errors?: {message?: string; extensions?: {code?: string; companyKeyReceived?: string | null}}[]
} | null

type Question = {addresses: string[]; body: string; headers: Record<string, string>; timeoutMs?: number}

type InFlight = Map<string, Promise<GraphqlResponse>>
const queriesInFlight: InFlight = new Map()
const changesInFlight: InFlight = new Map()
/** The address that last answered a query, by the one that was asked first. */
const answeredBy = new Map<string, string>()

/** Answers with the first JSON that an address gave, errors in it included: `assertGraphql` reads those. */
export function graphqlRequest(
  query: string,
  variables?: GraphqlVariables | null,
  options: GraphqlRequestOptions = {},
): Promise<GraphqlResponse> {
  const isRecord = variables && typeof variables === 'object' && !Array.isArray(variables)
  const body = JSON.stringify({query, variables: isRecord ? variables : {}})
  const token = options.tvJwt?.trim() ?? ''
  const base = coerceGraphqlApiBase(
    options.apiBase?.trim() || resolveApiBase(readRequestCompanyKey(variables, options)),
  )
  const requestBase = base.endsWith('/') ? base : `${base}/`
  const addresses = listGraphqlEndpoints(requestBase)

  const isChange = isMutation(query)
  const inFlight = isChange ? changesInFlight : queriesInFlight
  const key = `${addresses[0]}|${token}|${body}`
  const pending = options.asksAnew ? undefined : inFlight.get(key)
  if (pending) return pending

  const headers: Record<string, string> = {'Content-Type': 'application/json'}
  if (token) headers.Authorization = `Bearer ${token}`
  const send = isChange ? sendChange : sendQuery
  const request = send({addresses, body, headers, timeoutMs: options.timeoutMs})
    .catch(thrown => {
      const wasSent = thrown instanceof LostAnswer
      const failure = toGraphqlError(wasSent ? thrown.failure : thrown, requestBase, isChange)
      failure.mayBeDone = wasSent
      throw failure
    })
    .finally(() => {
      if (inFlight.get(key) === request) inFlight.delete(key)
      // What was asked before may be answered without the change: whoever asks from now on asks anew.
      if (isChange) queriesInFlight.clear()
    })
  inFlight.set(key, request)
  return request
}

export const isMutation = (query: string) => /^\s*mutation\b/.test(query)

export function readRequestCompanyKey(
  variables: GraphqlVariables | null | undefined,
  options: GraphqlRequestOptions,
): string {
  return String(options.companyKey ?? variables?.companyKey ?? variables?.k ?? variables?.clientKey ?? '')
}

async function sendQuery(question: Question): Promise<GraphqlResponse> {
  const [first] = question.addresses
  let lastError: unknown
  for (const address of question.addresses) {
    try {
      const response = await sendOnce(address, question)
      answeredBy.set(first, address)
      return response
    } catch (error) {
      lastError = error
    }
  }
  answeredBy.delete(first)
  throw lastError
}

/**
 * A gateway that gives up says nothing of the server behind it, which may still be at work: sent to a second address, a
 * change could be done twice. So the way is found with a query.
 */
async function sendChange(question: Question): Promise<GraphqlResponse> {
  const [first, ...others] = question.addresses
  if (others.length > 0 && !answeredBy.has(first)) {
    await sendQuery({...question, body: JSON.stringify({query: '{__typename}'})})
  }
  try {
    return await sendOnce(answeredBy.get(first) ?? first, question)
  } catch (error) {
    // The next change looks for its way anew.
    answeredBy.delete(first)
    throw error instanceof RefusedByGateway ? error : new LostAnswer(error)
  }
}

async function sendOnce(address: string, question: Question): Promise<GraphqlResponse> {
  const {body, headers, timeoutMs} = question
  const request = {method: 'POST', headers, body, credentials: 'omit'} as const
  const response = await fetchWithTimeout(address, request, timeoutMs).catch(cause => {
    throw isTimeout(cause) ? timeoutError(address, timeoutMs) : cause
  })
  const text = await readTextWithTimeout(response, timeoutMs).catch(cause => {
    throw isTimeout(cause)
      ? timeoutError(address, timeoutMs)
      : new GraphqlError(spanishApiMessage('network'), {cause})
  })
  const {status, ok} = response
  const type = (response.headers.get('content-type') ?? '').trim().toLowerCase()

  // The text may be a catalog of many megabytes: it is looked at, never trimmed or copied.
  if (!/application\/json|\+json/.test(type) && !/^\s*[[{]/.test(text)) {
    log.debug('[tovix-frontend][graphql] non-json response', address, status, type || '(missing)')
    const preview = previewBody(text, 120) || 'vacío'
    throw toGatewayError(
      status,
      `HTTP ${status} en ${address}: respuesta no JSON (content-type=${type || 'desconocido'}; body=${preview}).`,
    )
  }
  const {answer, cause} = parseJson(text)
  // A gateway may speak JSON, too, and in words of its own.
  if (!cause && (ok || isGraphqlAnswer(answer))) return answer as GraphqlResponse
  const preview = previewBody(text, 80)
  if (!ok)
    throw toGatewayError(status, `HTTP ${status} en ${address} (${preview || 'sin cuerpo JSON'}).`, cause)
  const message = `El servidor no devolvió JSON válido en ${address} (${preview || 'respuesta vacía'}).`
  throw new GraphqlError(message, {cause})
}

function parseJson(text: string): {answer?: unknown; cause?: unknown} {
  try {
    return {answer: JSON.parse(text)}
  } catch (cause) {
    return {cause}
  }
}

function isGraphqlAnswer(answer: unknown) {
  const {data, errors} = (answer ?? {}) as {data?: unknown; errors?: unknown}
  return (typeof data === 'object' && data !== null) || (Array.isArray(errors) && errors.length > 0)
}

function previewBody(text: string, length: number) {
  return text.slice(0, 4000).replace(/\s+/g, ' ').trim().slice(0, length)
}

/** A change was sent, and nobody knows whether it was done. */
class LostAnswer extends Error {
  /** Not its `cause`: televisions up to 2022 know none. */
  failure: unknown

  constructor(failure: unknown) {
    super()
    this.failure = failure
  }
}

/** Nothing was done. */
class RefusedByGateway extends GraphqlError {
  status = 0
}

function toGatewayError(status: number, message: string, cause?: unknown) {
  // Of these only 408 leaves open whether the server got the request.
  const isRefusal = status >= 400 && status < 500 && status !== 408
  return isRefusal
    ? Object.assign(new RefusedByGateway(message, {cause}), {status})
    : new GraphqlError(message, {cause})
}

/** What whoever changed something can do about it. */
const refusals: Record<number, string> = {
  401: 'la sesión terminó o el servidor no la reconoce. Cierre sesión, vuelva a entrar e inténtelo de nuevo.',
  403: 'el servidor no permite este cambio. Si continúa, contacte al administrador.',
  413: 'lo enviado es demasiado grande para el servidor. Use una imagen más pequeña o pegue una URL https.',
  429: 'demasiadas solicitudes seguidas. Espere un momento e inténtelo de nuevo.',
}

class SlowServer extends GraphqlError {}

function timeoutError(address: string, timeoutMs?: number) {
  const seconds = Math.round((Number(timeoutMs) || DEFAULT_TIMEOUT_MS) / 1000)
  return new SlowServer(
    `El servidor no respondió a tiempo (${seconds}s) en ${address}. El backend puede estar saturado; espere un momento e inténtelo de nuevo.`,
  )
}

function toGraphqlError(error: unknown, requestBase: string, isChange: boolean): GraphqlError {
  // Whoever changed something has to know that it may yet happen.
  if (isChange && error instanceof SlowServer) return error
  if (isChange && error instanceof RefusedByGateway) {
    const reason = refusals[error.status]
    return reason ? new GraphqlError(`HTTP ${error.status}: ${reason}`, {cause: error}) : error
  }
  const base = stripTrailingSlashes(requestBase)
  return browserPublicOriginBase() ? publicPageError(base) : finalError(error, base)
}

function publicPageError(base: string) {
  const configured = API_BASE
    ? `Backend configurado en build: ${stripTrailingSlashes(API_BASE)}.`
    : 'No hay ningún backend configurado en el build.'
  return new GraphqlError(
    `No se pudo conectar a ${base}/graphql. En web pública la app usa el proxy same-origin (/graphql); compruebe que el backend responde. ${configured}`,
  )
}

function finalError(lastError: unknown, base: string) {
  if (lastError instanceof GraphqlError) return lastError
  const isLoopback = base.includes('localhost') || base.includes('127.0.0.1')
  return new GraphqlError(isLoopback ? loopbackText(base) : spanishApiMessage('network'), {cause: lastError})
}

function loopbackText(base: string) {
  if (isNativeClient()) return 'En el móvil no se puede usar localhost del PC.'
  const page = readPageAddress()
  if (page && !['localhost', '127.0.0.1'].includes(page.hostname.toLowerCase())) {
    return `El panel intentó usar ${base} pero la app está en ${page.origin}. Vuelva a compilar y desplegar el frontend, o actualice a la última versión.`
  }
  return `No hay backend en ${base}.`
}

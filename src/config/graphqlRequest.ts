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
}

export type GraphqlVariables = Record<string, unknown>

/** As the server sent it. Callers that asked the same at once share it: read it, don't change it. */
export type GraphqlResponse = {
  data?: object | null
  errors?: {message?: string; extensions?: {code?: string; companyKeyReceived?: string | null}}[]
} | null

type Attempt = {address: string; body: string; headers: Record<string, string>; timeoutMs?: number}

const inFlight = new Map<string, Promise<GraphqlResponse>>()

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

  const key = `${addresses[0]}|${token}|${body}`
  const pending = inFlight.get(key)
  if (pending) return pending

  const headers: Record<string, string> = {'Content-Type': 'application/json'}
  if (token) headers.Authorization = `Bearer ${token}`
  const isMutation = /^\s*mutation\b/.test(query)
  const request = runGraphqlAttempts(
    addresses.map(address => ({address, body, headers, timeoutMs: options.timeoutMs})),
    isMutation,
    stripTrailingSlashes(requestBase),
  ).finally(() => inFlight.delete(key))
  inFlight.set(key, request)
  return request
}

export function readRequestCompanyKey(
  variables: GraphqlVariables | null | undefined,
  options: GraphqlRequestOptions,
): string {
  return String(options.companyKey ?? variables?.companyKey ?? variables?.k ?? variables?.clientKey ?? '')
}

async function runGraphqlAttempts(attempts: Attempt[], isMutation: boolean, base: string) {
  const isPublicPage = browserPublicOriginBase() !== ''
  let lastError: unknown
  for (const attempt of attempts) {
    try {
      return await sendOnce(attempt)
    } catch (error) {
      lastError = isTimeout(error) ? timeoutError(attempt) : error
      if (!isMutation) continue
      if (isTimeout(error)) throw lastError
      if (!(await surelyWasNotExecuted(error, attempt.address))) break
    }
  }
  throw isPublicPage ? publicPageError(base) : finalError(lastError, base)
}

async function sendOnce({address, body, headers, timeoutMs}: Attempt): Promise<GraphqlResponse> {
  const response = await fetchWithTimeout(
    address,
    {method: 'POST', headers, body, credentials: 'omit'},
    timeoutMs,
  )
  const text = await readTextWithTimeout(response, timeoutMs).catch(cause => {
    throw isTimeout(cause) ? cause : new GraphqlError(spanishApiMessage('network'), {cause})
  })
  const {status} = response
  const type = (response.headers.get('content-type') ?? '').trim().toLowerCase()

  // The text may be a catalog of many megabytes: it is looked at, never trimmed or copied.
  if (!/application\/json|\+json/.test(type) && !/^\s*[[{]/.test(text)) {
    log.debug('[tovix-frontend][graphql] non-json response', address, status, type || '(missing)')
    const preview = previewBody(text, 120) || 'vacío'
    throw new ForeignAnswer(
      `HTTP ${status} en ${address}: respuesta no JSON (content-type=${type || 'desconocido'}; body=${preview}).`,
      status,
    )
  }
  try {
    return JSON.parse(text)
  } catch (cause) {
    const preview = previewBody(text, 80)
    const message = response.ok
      ? `El servidor no devolvió JSON válido en ${address} (${preview || 'respuesta vacía'}).`
      : `HTTP ${status} en ${address} (${preview || 'sin cuerpo JSON'}).`
    throw new GraphqlError(message, {cause})
  }
}

/** Something that is no backend answered: a web server, a proxy. */
class ForeignAnswer extends GraphqlError {
  constructor(
    message: string,
    readonly status: number,
  ) {
    super(message)
  }
}

function previewBody(text: string, length: number) {
  return text.slice(0, 4000).replace(/\s+/g, ' ').trim().slice(0, length)
}

/**
 * A busy server may still be at work on a mutation whose answer got lost, and a second one would do it twice. Browsers
 * tell a refused connection and a broken one apart by nothing: an address that can't be reached at all refused it.
 */
async function surelyWasNotExecuted(error: unknown, address: string) {
  if (error instanceof ForeignAnswer) return error.status < 500 || [502, 503].includes(error.status)
  // It answered, if only half.
  if (error instanceof GraphqlError) return false
  try {
    await fetchWithTimeout(address, {mode: 'no-cors', cache: 'no-store', credentials: 'omit'}, 3000)
    return false
  } catch (probeError) {
    return !isTimeout(probeError)
  }
}

function timeoutError({address, timeoutMs}: Attempt) {
  const seconds = Math.round((Number(timeoutMs) || DEFAULT_TIMEOUT_MS) / 1000)
  return new GraphqlError(
    `El servidor no respondió a tiempo (${seconds}s) en ${address}. El backend puede estar saturado; espere un momento e inténtelo de nuevo.`,
  )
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

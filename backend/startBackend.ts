/*
 * Runs one HTTP server that answers GraphQL, REST, test and web page requests under a single
 * origin. A request passes the origin check, has its path decoded and its body read, and is then
 * sent by its path to one of those answerers. The data state and the test door live in the closure
 * of the start function, so the requests of one backend share them, and a test reset swaps the
 * state for a new one. The server has to listen before state and page settings are built, because
 * both contain the origin and port 0 gets its number only then.
 */
import {createServer, type IncomingMessage, type ServerResponse} from 'node:http'
import type {AddressInfo} from 'node:net'
import {setTimeout as wait} from 'node:timers/promises'
import {answerGraphql, errorAnswer, readDocument} from './answerGraphql'
import {createState} from './data/state'
import {isOwnOrigin} from './isOwnOrigin'
import type {Call} from './operations/call'
import {json, notFound, type Reply, readBody, sendReply, text} from './reply'
import {answerRest, isBackendPath} from './rest/answerRest'
import {answerPage, answerWebFile} from './serveWebBuild'
import {type BackendSettings, defaultPort, defaultSettings} from './settings'
import {createTestDoor, type DoorRule, readJson} from './testDoor'

export interface Backend {
  origin: string
  close: () => Promise<void>
}

/**
 * Null, a number or a string becomes an empty record, so callers can read members of any parsed
 * JSON without a check.
 */
const toRecord = (value: unknown) =>
  value && typeof value === 'object' ? (value as Record<string, unknown>) : {}

function addressOf(request: IncomingMessage) {
  const forwarded = String(request.headers['x-forwarded-for'] ?? '')
    .split(',')[0]
    .trim()
  return forwarded || (request.socket.remoteAddress ?? '').replace(/^::ffff:/, '')
}

/**
 * Repeats the asking origin in place of `*`, since browsers refuse the wildcard for requests with
 * credentials. Vary keeps a cache from handing one origin's answer to another, so it is set even
 * when no Origin came.
 */
function allowOrigin(request: IncomingMessage, response: ServerResponse) {
  response.setHeader('Vary', 'Origin')
  if (!request.headers.origin) return
  response.setHeader('Access-Control-Allow-Origin', request.headers.origin)
  response.setHeader('Access-Control-Allow-Credentials', 'true')
  response.setHeader('Access-Control-Expose-Headers', 'x-tovix-duration-sec')
}

const preflight: Reply = {
  status: 204,
  headers: {
    'Access-Control-Allow-Methods': 'GET, HEAD, POST, DELETE, OPTIONS',
    'Access-Control-Allow-Headers': 'Authorization, Content-Type, Cache-Control',
    'Access-Control-Max-Age': 600,
  },
}

/** Fails with a message for the person who started it. Port 0 takes any free one. */
export async function startBackend(changes: Partial<BackendSettings> = {}): Promise<Backend> {
  const settings = {...defaultSettings, ...changes}
  const server = createServer((request, response) => {
    answer(request, response).catch(error => {
      console.error(error)
      // Once headers are out the status can no longer change, so a late failure cuts the
      // connection and the client does not take half an answer for a whole one.
      if (response.headersSent) response.destroy()
      else sendReply(json({error: 'internal_server_error'}, 500), request, response)
    })
  })

  // A client that waits between two calls must not meet a connection that is just closing.
  server.keepAliveTimeout = 60_000

  await new Promise<void>((resolve, reject) => {
    server.once('error', error => reject(new Error(explainStartError(error, settings))))
    server.listen(settings.port, settings.host, resolve)
  })
  const {port} = server.address() as AddressInfo
  const origin = settings.publicOrigin || `http://localhost:${port}`
  const pageConfig = origin === `http://localhost:${defaultPort}` ? undefined : {TOVIX_BACKEND: origin}

  let state = createState(origin)
  const door = createTestDoor(() => {
    // Replacing the variable is enough, as it is read when a request's work begins. Work that
    // already holds the old state finishes on that one.
    state = createState(origin)
  })

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const {host = 'localhost'} = request.headers
    // A page needs no origin to read from the host that it came from.
    const sender = request.headers.origin ?? `http://${host}`
    if (!isOwnOrigin(sender, origin, host)) {
      const refusal = `${sender} may not use this backend. PUBLIC_ORIGIN allows a host by its name.`
      return sendReply(text(refusal, 403), request, response)
    }
    allowOrigin(request, response)
    if (request.method === 'OPTIONS') return sendReply(preflight, request, response)

    const method = request.method === 'HEAD' ? 'GET' : (request.method ?? '')
    // A target such as `//` cannot be parsed and `/%zz` cannot be decoded. Both end as 400 here,
    // where an exception would become a 500.
    const url = URL.canParse(request.url ?? '', origin) ? new URL(request.url ?? '', origin) : undefined
    const path = url && decodePath(url.pathname)
    if (!url || path === undefined) return sendReply(text('Bad request', 400), request, response)

    const body = method === 'GET' ? '' : await readBody(request)
    if (body === undefined) return sendReply(text('The body is over 20 MB.', 413), request, response)

    // Requests to the door end here, before the receiving below, so they are neither kept as calls
    // nor use up a rule.
    if (path.startsWith('/test/')) {
      const reply = settings.testDoor ? door.answer(method, url, body) : notFound()
      return sendReply(reply, request, response)
    }
    if (!isBackendPath(path)) {
      // A GET for which no file is found falls back to the page, so an address such as /developer
      // can be opened directly. Being a function, it builds the page only when needed.
      const page = async () => (method === 'GET' ? answerPage(settings.webFolder, pageConfig) : notFound())
      const file =
        method === 'GET' ? await answerWebFile(settings.webFolder, path, request.headers.range) : undefined
      return sendReply(file ?? (await page()), request, response)
    }

    const isGraphql = path === '/graphql' && method === 'POST'
    const parsed = toRecord(readJson(body))
    const query = String(parsed.query ?? '')
    const variables = toRecord(parsed.variables)
    const names = isGraphql ? readDocument(query).names : []
    const rule = settings.testDoor
      ? door.receive({
          at: new Date().toISOString(),
          on: names.join(' ') || path,
          method: request.method ?? '',
          path: url.pathname + url.search,
          ...(isGraphql ? {variables, query} : {body}),
          authorization: request.headers.authorization ?? null,
        })
      : undefined

    const ip = addressOf(request)
    // Deferred, so that a dropped call or one with a fixed reply leaves the state untouched.
    const work = async (): Promise<Reply> => {
      if (!isGraphql) {
        const isHead = request.method === 'HEAD'
        return answerRest({
          method,
          isHead,
          url,
          path,
          headers: request.headers,
          body: parsed,
          ip,
          state,
        })
      }
      const call: Call = {
        state,
        ip,
        userAgent: request.headers['user-agent'] ?? null,
        bearer: (request.headers.authorization ?? '').replace(/^Bearer\s+/i, ''),
      }
      const values = rule && 'value' in rule ? {[replacedName(rule, names)]: () => rule.value} : {}
      return {type: jsonType, body: await answerGraphql({query, variables}, call, values)}
    }

    // Drop goes before a fixed reply, and that before the work. The delay comes last: a change to
    // the state is already made while the client still waits, and a dropped call also waits before
    // its socket is cut.
    const reply = rule?.drop ? undefined : (fixedReply(rule, isGraphql) ?? (await work()))
    if (rule?.delayMs) await wait(rule.delayMs)
    if (reply) sendReply(reply, request, response)
    else request.socket.destroy()
  }

  return {
    origin,
    close: () =>
      new Promise(resolve => {
        server.close(() => resolve())
        // Without this a client's open connection could hold back the callback of close. Requests
        // still running are cut off too.
        server.closeAllConnections()
      }),
  }
}

const jsonType = 'application/json; charset=utf-8'

/**
 * A rule on `*` or on a path names no operation, so its value goes to the first one of the
 * document.
 */
const replacedName = (rule: DoorRule, names: string[]) => (names.includes(rule.on) ? rule.on : names[0])

/**
 * A reply serves REST and GraphQL alike and beats an error. An error counts for GraphQL alone, so
 * a REST call that meets such a rule is worked as usual.
 */
function fixedReply(rule: DoorRule | undefined, isGraphql: boolean): Reply | undefined {
  if (rule?.reply) {
    const {status = 200, type = 'text/plain', body = ''} = rule.reply
    return {status, type, body}
  }
  if (!isGraphql || rule?.error === undefined) return undefined
  return {type: jsonType, body: errorAnswer([{message: rule.error}])}
}

function decodePath(path: string) {
  try {
    return decodeURIComponent(path)
  } catch {
    return undefined
  }
}

function explainStartError(error: NodeJS.ErrnoException, {port, host}: BackendSettings) {
  if (error.code === 'EADDRINUSE')
    return `Port ${port} is in use. Stop what runs there, or set PORT to another one.`
  if (error.code === 'EACCES') return `Port ${port} is not allowed for this user. Set PORT to one above 1023.`
  if (error.code === 'EADDRNOTAVAIL' || error.code === 'ENOTFOUND')
    return `HOST "${host}" is no address of this machine.`
  return error.message
}

import {assertGraphql} from './assertGraphql'
import {withSettings} from './withSettings.fake'

type Reply = () => Promise<Response>

const mutation = 'mutation ($n: String!) {addCustomerRecord(name: $n) {id}}'
const query = '{listClients {id}}'

const json = (body: unknown, status = 200): Reply => {
  return async () =>
    new Response(JSON.stringify(body), {status, headers: {'content-type': 'application/json'}})
}
const html = (status: number): Reply => {
  return async () =>
    new Response('<html>  Bad\ngateway </html>', {status, headers: {'content-type': 'text/html'}})
}
const cutOff: Reply = async () => new Response('{"data": {"addCust')
const refused: Reply = async () => {
  throw new TypeError('Failed to fetch')
}
const silent: Reply = () => new Promise(() => {})
const stalled: Reply = async () =>
  new Response(new ReadableStream({start: body => body.enqueue(encode('{"data"'))}))
const broken: Reply = async () =>
  new Response(new ReadableStream({pull: body => body.error(new TypeError('network error'))}))
const inTurn = (...replies: Reply[]): Reply => {
  return () => (replies.length > 1 ? replies.shift()! : replies[0])()
}
const encode = (text: string) => new TextEncoder().encode(text)

/** Each address answers with its own reply; an address that isn't given refuses. */
function openClient(replies: Record<string, Reply>, url = 'http://localhost:8081', build = {}) {
  const sent: string[] = []
  const changed: string[] = []
  const fetchFake = jest.fn((address: string, options: RequestInit) => {
    if (options.method === 'POST') sent.push(address)
    if (String(options.body).includes('mutation')) changed.push(address)
    const aborted = new Promise<Response>((_, reject) => {
      options.signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')))
    })
    return Promise.race([(replies[address] ?? refused)(), aborted])
  })
  globalThis.fetch = fetchFake as typeof fetch
  const surroundings = {url, build: {TOVIX_BACKEND: 'http://localhost:4100', ...build}}
  const modules = withSettings(surroundings, () => ({
    ...(require('./graphqlRequest') as typeof import('./graphqlRequest')),
    ...(require('./requestField') as typeof import('./requestField')),
    ...(require('./lostChanges') as typeof import('./lostChanges')),
  }))
  return {...modules, sent, changed}
}

const byName = 'http://localhost:4100/graphql'
const byNumber = 'http://127.0.0.1:4100/graphql'
const answer = {data: {listClients: []}}

beforeEach(() => jest.spyOn(console, 'debug').mockImplementation(() => {}))
afterEach(() => jest.useRealTimers())

test.each<[string, string, Reply, string[]]>([
  ['a query after a refused connection', query, refused, [byName, byNumber]],
  ['a query after a page that is no backend', query, html(504), [byName, byNumber]],
  ['not what was answered, whatever it says', query, json({errors: [{message: 'x'}]}, 500), [byName]],
])('the next address gets %s', async (_, document, first, expected) => {
  const {graphqlRequest, sent} = openClient({[byName]: first, [byNumber]: json(answer)})
  await graphqlRequest(document, {n: 'Ana'}).catch(() => {})
  expect(sent).toEqual(expected)
})

test.each([
  ['a gateway that gives up', html(502), /^HTTP 502/],
  ['an answer that was cut off', cutOff, /no devolvió JSON válido/],
  ['a refused connection', refused, 'No hay backend en http://localhost:4100.'],
  ['a connection that broke in the middle', broken, /^No se pudo conectar con el servidor\./],
])('after %s a mutation is not sent a second time', async (_, reply, text) => {
  const replies = {[byName]: inTurn(json(answer), reply), [byNumber]: json(answer)}
  const {graphqlRequest, changed} = openClient(replies)
  await graphqlRequest(query)
  await expect(graphqlRequest(mutation, {n: 'Ana'})).rejects.toThrow(text)
  expect(changed).toEqual([byName])
})

test('a mutation goes to the address that answers queries, also when none has been asked', async () => {
  const {graphqlRequest, changed} = openClient({[byName]: html(404), [byNumber]: json(answer)})
  await graphqlRequest(mutation, {n: 'Ana'})
  await graphqlRequest(query)
  await graphqlRequest(mutation, {n: 'Eva'})
  expect(changed).toEqual([byNumber, byNumber])
})

test.each([
  ['no answer', silent],
  ['a body that stops in the middle', stalled],
])('%s is a timeout: a query goes on, a mutation ends with the text', async (_, reply) => {
  jest.useFakeTimers()
  const replies = {[byName]: reply, [byNumber]: inTurn(json(answer), reply)}
  const {graphqlRequest, changed: changes} = openClient(replies)
  const asked = graphqlRequest(query, {}, {timeoutMs: 8000})
  await jest.advanceTimersByTimeAsync(16_000)
  expect(await asked).toEqual(answer)

  const changed = graphqlRequest(mutation, {}, {timeoutMs: 8000}).catch(error => error.message)
  await jest.advanceTimersByTimeAsync(8000)
  expect(await changed).toBe(
    `El servidor no respondió a tiempo (8s) en ${byNumber}. El backend puede estar saturado; espere un momento e inténtelo de nuevo.`,
  )
  expect(changes).toEqual([byNumber])
})

test('a timeout is told as one where errors keep no cause, as on televisions up to 2022', async () => {
  const {Error: NewError} = globalThis
  globalThis.Error = class extends NewError {
    constructor(message?: string) {
      super(message)
    }
  } as ErrorConstructor
  try {
    jest.useFakeTimers()
    const {graphqlRequest} = openClient({[byNumber]: inTurn(json(answer), silent)})
    const changed = graphqlRequest(mutation, {}, {timeoutMs: 8000}).catch(error => error.message)
    await jest.advanceTimersByTimeAsync(8000)
    expect(await changed).toMatch(/^El servidor no respondió a tiempo/)
  } finally {
    globalThis.Error = NewError
  }
})

const may =
  'No llegó la respuesta del servidor. Puede que el cambio ya esté hecho: compruébelo antes de repetirlo.'

test.each([
  ['a dropped connection', refused, may],
  ['a connection that broke in the middle', broken, may],
  ['a silent server', silent, may],
  ['a gateway’s page', html(504), may],
  ['a gateway’s JSON', json({message: 'Endpoint request timed out'}, 504), may],
  ['a gateway’s text in JSON', json('Bad gateway', 502), may],
  ['a gateway that waited for the request', json({message: 'Request Timeout', data: null}, 408), may],
  ['another program’s JSON', json('OK'), may],
  ['a gateway that refuses what is too large', html(413), /^HTTP 413/],
  ['the same in JSON', json({message: 'Payload Too Large'}, 413), /^HTTP 413: .*una imagen más pequeña/],
  ['an ended session', json({error: 'unauthorized', data: null}, 401), /^HTTP 401: .*vuelva a entrar/],
  ['too many requests', json('Too Many Requests', 429), /^HTTP 429: .*Espere un momento/],
  ['a list of faults', json([{message: 'Bad Request'}], 400), /^HTTP 400 en /],
  ['a problem with its fields', json({title: 'Invalid', errors: {n: ['Missing']}}, 422), /^HTTP 422 en /],
  ['the server’s refusal', json({errors: [{message: 'Ya no existe'}]}), 'Ya no existe'],
  ['its refusal with a status', json({errors: [{message: 'Sesión caducada'}]}, 401), 'Sesión caducada'],
])('after %s a back office knows whether its change may be done', async (_, reply, text) => {
  jest.useFakeTimers()
  const {requestField, onLostChange} = openClient({[byName]: inTurn(json(answer), reply)})
  const noteLost = jest.fn()
  onLostChange(noteLost)
  await requestField('listClients', query)
  const change = expect(requestField('addCustomerRecord', mutation)).rejects.toThrow(text)
  await jest.advanceTimersByTimeAsync(25_000)
  await change
  expect(noteLost).toHaveBeenCalledTimes(text === may ? 1 : 0)
})

test('a public page tells a refused change as refused, and takes no gateway’s JSON for an empty list', async () => {
  const page = 'https://tv.example'
  const tooLarge = json({message: 'Payload Too Large'}, 413)
  const away = json({message: 'no healthy upstream'}, 503)
  const client = openClient({[`${page}/graphql`]: inTurn(json(answer), tooLarge, away)}, page)
  await client.requestList('listClients', query)
  await expect(client.requestField('addCustomerRecord', mutation)).rejects.toThrow(/^HTTP 413: /)
  await expect(client.requestList('listClients', query)).rejects.toThrow(/^No se pudo conectar/)
})

test('a change that found no way to the server isn’t lost', async () => {
  const {requestField, onLostChange, changed} = openClient({})
  const noteLost = jest.fn()
  onLostChange(noteLost)
  await expect(requestField('addCustomerRecord', mutation)).rejects.toThrow(/^No hay backend/)
  expect([changed, noteLost.mock.calls]).toEqual([[], []])
})

test('equal requests at one time share one answer; another token asks on its own', async () => {
  const {graphqlRequest, sent} = openClient({[byName]: json(answer)})
  const [one, other] = await Promise.all([
    graphqlRequest(query, {a: 1}),
    graphqlRequest(query, {a: 1}),
    graphqlRequest(query, {a: 1}, {tvJwt: 'x'}),
  ])
  expect(one).toBe(other)
  await graphqlRequest(query, {a: 1})
  expect(sent).toHaveLength(3)
})

test('a query after a change gets no answer that was on its way before', async () => {
  let release = () => {}
  const late = new Promise<void>(resolve => {
    release = resolve
  })
  const before: Reply = () => late.then(json({data: {listClients: ['before']}}))
  const after = {data: {listClients: ['after']}}
  const {graphqlRequest} = openClient({[byName]: inTurn(json(answer), before, json(after))})
  await graphqlRequest(query)
  const early = graphqlRequest(query)
  await graphqlRequest(mutation)
  const newest = graphqlRequest(query)
  release()
  expect([await early, await newest]).toEqual([{data: {listClients: ['before']}}, after])
})

test.each([
  [
    'without a network',
    refused,
    'https://api.example',
    'No se pudo conectar con el servidor. Compruebe su red y que el backend esté activo.',
  ],
  [
    'from something that is no backend',
    html(502),
    'https://api.example',
    'HTTP 502 en https://api.example/graphql: respuesta no JSON (content-type=text/html; body=<html> Bad gateway </html>).',
  ],
])('%s the user reads Spanish', async (_, reply, backend, text) => {
  const {graphqlRequest} = openClient({[`${backend}/graphql`]: reply}, 'http://localhost', {
    TOVIX_BACKEND: backend,
  })
  await expect(graphqlRequest(query)).rejects.toThrow(text)
})

test('a public page asks its own origin, then the backend that belongs to it', async () => {
  const build = {TOVIX_DOMAIN_BASE: 'tv.example'}
  const {graphqlRequest, sent} = openClient({}, 'https://tovix-acme.tv.example/x', build)
  await expect(graphqlRequest(query)).rejects.toThrow(
    /^No se pudo conectar a https:\/\/tovix-acme.tv.example\/graphql\. .*build: http:\/\/localhost:4100\.$/,
  )
  expect(sent).toEqual([
    'https://tovix-acme.tv.example/graphql',
    'https://tovix-backend-acme.tv.example/graphql',
  ])
})

// A firewall may drop the other port in silence, or another program answer there.
test.each(['http://192.168.1.20:8099', 'http://203.0.113.9'])(
  'a page opened as %s asks there, before it tries the usual port',
  async origin => {
    const {graphqlRequest, sent} = openClient({}, `${origin}/brumal`, {TOVIX_BACKEND: origin})
    await expect(graphqlRequest(query)).rejects.toThrow()
    expect(sent).toEqual([`${origin}/graphql`, `http://${new URL(origin).hostname}:4100/graphql`])
  },
)

test.each([
  ["Duplicate entry 'ana' for key", undefined, 'Ese registro ya existe en el sistema.'],
  ['Cannot query field "x" on type "Query".', undefined, 'Cannot query field "x" on type "Query".'],
  ['Cannot read it', undefined, 'Error en el servidor. Si continúa, contacte al administrador.'],
  ['La lista IPTV tiene un network error', ' ', 'La lista IPTV tiene un network error'],
  ['Foreign KEY constraint on canales_empresa', undefined, /^No se pudo guardar el catálogo de canales/],
  ['pwd is not defined', undefined, /^Error interno del servidor al procesar/],
  ['Empresa no encontrada', ' x__1 ', 'Empresa no encontrada (clave recibida: x__1)'],
  [undefined, undefined, 'Error en la solicitud'],
])('the server says "%s"', (message, companyKeyReceived, expected) => {
  const response = {data: null, errors: [{message, extensions: {companyKeyReceived}}]}
  expect(() => assertGraphql(response)).toThrow(expected)
  try {
    assertGraphql(response)
  } catch (error) {
    expect(error).toMatchObject({graphqlMessage: message ?? 'Error en la solicitud'})
  }
})

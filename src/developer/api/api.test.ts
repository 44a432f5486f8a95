import {onLostChange} from '../../config/lostChanges'
import {fetchClients, syncTvSources} from './companies'
import {
  fetchDeveloperCompanyChannelNames,
  fetchDeveloperIptvOverview,
  fetchDeveloperIptvPlaylistStreamUrls,
} from './lists'
import {
  fetchDeveloperHealthProbeJob,
  fetchDeveloperLiveConnections,
  saveDeveloperPlaybackTransport,
  terminateDeveloperLiveConnection,
  toggleDeveloperWatchdog,
  triggerDeveloperWatchdogRun,
} from './operations'

type Answer = {status?: number; statusText?: string; body: unknown}

const calls: {path: string; body: unknown}[] = []

function answerWith(...answers: (Answer | Error)[]) {
  calls.length = 0
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const {pathname, search} = new URL(String(url))
    calls.push({path: pathname + search, body: options?.body && JSON.parse(String(options.body))})
    const answer = answers.length > 1 ? answers.shift()! : answers[0]
    if (answer instanceof Error) throw answer
    const {body, status = 200, statusText} = answer
    const isText = typeof body === 'string'
    const headers = {'content-type': isText ? 'text/html' : 'application/json'}
    return new Response(isText ? body : JSON.stringify(body), {status, statusText, headers})
  })
}

const readJob = () => fetchDeveloperHealthProbeJob(' a/1 ')

test.each([
  ['an HTML error page', readJob, {status: 500, body: '<html>'}, 'Error 500: no se pudo leer el job'],
  ['a refusal without words', readJob, {body: {ok: false}}, 'Error 200: no se pudo leer el job'],
  ['a refusal with words', readJob, {body: {ok: false, error: 'Sin cupo'}}, 'Sin cupo'],
  [
    'a watchdog that refuses',
    triggerDeveloperWatchdogRun,
    {body: {ok: false, error: 'Ya hay una corrida en curso'}},
    'Ya hay una corrida en curso',
  ],
  [
    'connections behind a broken gateway',
    fetchDeveloperLiveConnections,
    {status: 502, statusText: 'Bad Gateway', body: '<html>'},
    'Error 502: Bad Gateway',
  ],
  [
    'a backend that is away',
    readJob,
    new TypeError('Failed to fetch'),
    'No se pudo conectar con el servidor.',
  ],
  ['connections without a yes', fetchDeveloperLiveConnections, {body: {}}, 'Respuesta inválida del backend'],
] as const)('%s is told', async (_, ask, answer, message) => {
  answerWith(answer)
  await expect(ask()).rejects.toThrow(message)
})

const endAll = () => terminateDeveloperLiveConnection({all: true})
const pause = () => toggleDeveloperWatchdog(false)

test.each([
  ['a dropped connection', pause, new TypeError('Failed to fetch'), true],
  ['a gateway that gave up', pause, {status: 504, body: '<html>'}, true],
  ['a gateway that gave up on connections', endAll, {status: 502, body: '<html>'}, true],
  ['a gateway that names its error', pause, {status: 504, body: {error: 'Gateway Timeout'}}, true],
  ['a refusal', pause, {status: 500, body: {ok: false, error: 'Sin cupo'}}, false],
  ['a server that names its fault', pause, {status: 500, body: {error: 'Sin cupo'}}, false],
  ['an ended session', pause, {status: 401, body: {error: 'unauthorized'}}, false],
  ['a list that is too large', pause, {status: 413, body: {message: 'Payload Too Large'}}, false],
  ['a path that isn’t there', endAll, {status: 404, body: '<html>'}, false],
] as const)(
  'after %s the operator knows whether the change may be done',
  async (_, change, answer, isLost) => {
    answerWith(answer)
    const noteLost = jest.fn()
    const end = onLostChange(noteLost)
    const failure: Error = await change().then(
      () => fail('nothing failed'),
      error => error,
    )
    end()
    expect(failure.message.startsWith('No llegó la respuesta del servidor.')).toBe(isLost)
    expect(noteLost).toHaveBeenCalledTimes(isLost ? 1 : 0)
  },
)

test('a verdict without an answer lets the next one on its channel go after 25 seconds; a long run has its time', async () => {
  jest.useFakeTimers()
  const sent: string[] = []
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (url, options) =>
      new Promise((_, reject) => {
        sent.push(JSON.parse(String(options?.body ?? '{}')).verdict ?? new URL(String(url)).pathname)
        options?.signal?.addEventListener('abort', () => reject(options.signal?.reason))
      }),
  )
  const give = (verdict: 'ok' | 'fail') =>
    saveDeveloperPlaybackTransport({companyKey: 'c', streamUrl: 's', transport: 'hidden', verdict})
  const first = expect(give('fail')).rejects.toThrow('No llegó la respuesta')
  give('ok').catch(() => {})
  const endRun = jest.fn()
  triggerDeveloperWatchdogRun().catch(endRun)
  await jest.advanceTimersByTimeAsync(25_000)
  await first
  expect(sent).toEqual(['fail', '/developer/watchdog/run', 'ok'])
  await jest.advanceTimersByTimeAsync(20 * 60_000)
  jest.useRealTimers()
  expect(endRun).not.toHaveBeenCalled()
})

test('a watchdog run needs no body, an id is encoded, and ending a connection names just that one', async () => {
  answerWith({status: 200, body: ''})
  await triggerDeveloperWatchdogRun()
  answerWith({body: {ok: true}})
  await readJob()
  await terminateDeveloperLiveConnection({requestId: 'r1', sessionKey: ''})
  expect(calls).toEqual([
    {path: '/developer/probe/jobs/a%2F1', body: undefined},
    {path: '/developer/connections/terminate', body: {requestId: 'r1', all: false}},
  ])
})

test('channels keep their place in the catalog; two failures on the way are forgiven', async () => {
  const channelsCatalog = [
    {name: 'Uno', tvgLogo: '', logoUrl: 'l'},
    {name: ' '},
    {name: 'Tres', tvgLogo: 't'},
  ]
  answerWith(
    {body: {errors: [{message: 'busy'}]}},
    {body: {data: {temaEmpresa: {updatedAt: '', channelsCatalog}}}},
  )
  const {channels, updatedAt, error} = await fetchDeveloperCompanyChannelNames('brumal')
  expect([updatedAt, error]).toEqual([null, undefined])
  expect(channels.map(({number, name, logoUrl}) => [number, name, logoUrl])).toEqual([
    [1, 'Uno', 'l'],
    [3, 'Tres', 't'],
  ])
})

test('addresses are counted here when the server does not', async () => {
  answerWith({body: {data: {developerIptvPlaylistStreamUrls: {ok: true, urls: [' a ', '', null]}}}})
  expect(await fetchDeveloperIptvPlaylistStreamUrls('brumal')).toMatchObject({urls: ['a'], urlCount: 1})
})

test('a provider’s list may take minutes', async () => {
  jest.useFakeTimers()
  const ok = {ok: true, urls: ['a']}
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise((resolve, reject) => {
        options?.signal?.addEventListener('abort', () => reject(options.signal?.reason))
        const data = {syncTvSources: ok, developerIptvPlaylistStreamUrls: ok}
        setTimeout(() => resolve(Response.json({data})), 170_000)
      }),
  )
  const answers = Promise.all([syncTvSources('brumal'), fetchDeveloperIptvPlaylistStreamUrls('brumal')])
  await jest.advanceTimersByTimeAsync(170_000)
  jest.useRealTimers()
  expect(await answers).toMatchObject([ok, ok])
})

test('what should be a list and is none counts as an empty one', async () => {
  answerWith({body: {data: {developerIptvOverview: 'busy', listClients: {}}}})
  expect(await fetchDeveloperIptvOverview()).toEqual([])
  expect(await fetchClients()).toEqual([])
})

import {askForPlaylist, fetchPlaylistTextFromUrl} from './fetchPlaylistTextFromUrl'
import type {PlaylistFetchError} from './PlaylistFetchError'

const mockFiles = {download: jest.fn()}
jest.mock('../platform/cacheFiles', () => ({
  get cacheFiles() {
    return mockFiles.download.getMockImplementation() ? mockFiles : null
  },
}))
const mockBackends = {own: '', remote: ['']}
jest.mock('../config/appEnvironment', () => ({
  get PLAYLIST_FETCH_REMOTE_BACKENDS() {
    return mockBackends.remote
  },
}))
jest.mock('../config/proxyOrigins', () => ({resolvePlaylistProxyOrigin: () => mockBackends.own}))
jest.mock('../config/resolveApiBase', () => ({coerceNativeApiBase: (base: string) => base}))

const LIST = '#EXTM3U\n#EXTINF:-1,Uno\nhttp://a/b.ts'
const API = 'https://api.example/playlist-fetch?url='
const DEMO = 'https://demo.example/playlist-fetch?url='
const MISSING = /^La URL de la lista no existe \(404\)/
const OFFLINE = /^No se pudo descargar la lista\. En la web funciona/

type Answer = string | [status: number, body: string] | Error
let answers: Record<string, Answer>
let requested: string[]

/** Proxy URLs are shown as "api" and "demo", each followed by the URL that they fetch. */
const nameRequest = (url: string) => decodeURIComponent(url.replace(API, 'api ').replace(DEMO, 'demo '))

beforeEach(() => {
  answers = {}
  requested = []
  mockBackends.own = 'https://api.example/graphql'
  mockBackends.remote = ['https://demo.example/']
  mockFiles.download.mockReset()
  globalThis.fetch = jest.fn(async input => {
    const name = nameRequest(String(input))
    requested.push(name)
    const answer = answers[name] ?? new TypeError('Network request failed')
    if (answer instanceof Error) throw answer
    const [status, body] = typeof answer === 'string' ? [200, answer] : answer
    return {ok: status === 200, status, text: async () => body} as Response
  })
})

const fail = (url: string): Promise<PlaylistFetchError> =>
  fetchPlaylistTextFromUrl(url).then(
    () => Promise.reject(new Error('There was a list')),
    error => error,
  )

test('asks the backends in turn and takes no web page for a list', async () => {
  answers = {'api http://a/List': `<html><body>${'x'.repeat(200)}</body></html>`, 'demo http://a/List': LIST}
  await expect(fetchPlaylistTextFromUrl('http://a/List')).resolves.toBe(LIST)
  expect(requested).toEqual(['api http://a/List', 'demo http://a/List'])
})

test('tries a path in lower case when the typed one does not exist', async () => {
  answers = {
    'api http://a/List': [502, 'La lista no existe o fue movida (HTTP 404).'],
    'api http://a/list': LIST,
  }
  await expect(fetchPlaylistTextFromUrl('http://a/List')).resolves.toBe(LIST)
})

test('one download serves all who ask while it runs', async () => {
  answers = {'https://a/b.m3u': LIST}
  const [first, second] = [
    fetchPlaylistTextFromUrl('https://a/b.m3u'),
    fetchPlaylistTextFromUrl(' https://A/b.m3u'),
  ]
  await expect(Promise.all([first, second])).resolves.toEqual([LIST, LIST])
  expect(requested).toEqual(['https://a/b.m3u'])
})

test('needs no request for a single stream', async () => {
  for (const url of ['http://a/b.ts', 'http://a/live/u/p/1.m3u8', 'http://a/live/b']) {
    await expect(fetchPlaylistTextFromUrl(url)).resolves.toContain(url)
  }
  await expect(fail('a/b.m3u')).resolves.toMatchObject({
    message: 'La URL debe comenzar con http:// o https://',
  })
  expect(requested).toEqual([])
})

test.each<[string, Answer | undefined, 'list' | 'stream' | 'unknown']>([
  ['a list of channels', LIST, 'list'],
  ['a channel', '#EXTM3U\n#EXT-X-TARGETDURATION:4\n#EXTINF:4,\n1.ts', 'stream'],
  ['a channel in several qualities', '#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=1\n1.m3u8', 'stream'],
  ['a channel that refuses', [502, 'HTTP 403'], 'unknown'],
  ['a page that says why not', '<html>Cuenta caducada</html>', 'unknown'],
  ['a list that is empty today', '#EXTM3U', 'unknown'],
  ['nobody who answers', undefined, 'unknown'],
])('an address named like a stream leads to %s', async (_, answer, kind) => {
  const url = 'https://a/canales.m3u8'
  answers = answer ? {[`api ${url}`]: answer} : {}
  const text = await fetchPlaylistTextFromUrl(url)
  expect(text === LIST).toBe(kind === 'list')
  expect(text.includes(url)).toBe(kind !== 'list')
  expect(text.endsWith('#UNREAD')).toBe(kind === 'unknown')
  // No download into a file: that of an endless stream would never end.
  expect(mockFiles.download).not.toHaveBeenCalled()
})

test('two passwords that differ in their letters’ case are two downloads', async () => {
  const url = 'http://a/get.php?username=ana&password=secret'
  answers = {[`api ${url}`]: LIST, [`api ${url.replace('secret', 'Secret')}`]: [502, 'HTTP 403']}
  const refused = fail(url.replace('secret', 'Secret'))
  await expect(fetchPlaylistTextFromUrl(url)).resolves.toBe(LIST)
  await refused
})

test.each<[string, string, Record<string, Answer>, RegExp, boolean]>([
  ['no network at all', 'http://a/list', {}, OFFLINE, true],
  [
    'a list that its own server does not have',
    'https://a/b.m3u',
    {'https://a/b.m3u': [404, '<html>x</html>']},
    MISSING,
    false,
  ],
  [
    'a backend without the proxy, and a list that does not exist',
    'http://a/list',
    {'api http://a/list': [404, 'x'], 'demo http://a/list': [404, 'x'], 'http://a/list': [404, '']},
    MISSING,
    false,
  ],
  [
    'a provider that refuses, and a last try that gets no answer',
    'http://a/list',
    {'api http://a/list': [502, 'El proveedor respondió HTTP 403: acceso denegado.']},
    /acceso denegado/,
    false,
  ],
  [
    'a long text that is no list',
    'http://a/list',
    {'api http://a/list': 'x'.repeat(200)},
    /^La respuesta no parece una lista M3U \(#EXTINF/,
    false,
  ],
  ['a short one', 'http://a/list', {'api http://a/list': 'x'}, /ni XSPF válida\.$/, false],
  [
    'too long a wait',
    'http://a/list',
    {'http://a/list': Object.assign(new Error('Aborted'), {name: 'AbortError'})},
    /tardó demasiado/,
    true,
  ],
])('tells the true reason: %s', async (_, url, given, message, isNetwork) => {
  answers = given
  const error = await fail(url)
  expect(error.message).toMatch(message)
  expect(error.isNetwork).toBe(isNetwork)
})

const refusal = (status: number): Answer => [502, `El proveedor respondió HTTP ${status}.`]
const away: Answer = [502, 'El proveedor IPTV no responde.']
const timeout = Object.assign(new Error('Aborted'), {name: 'AbortError'})

test.each<[string, Record<string, Answer>, boolean]>([
  [
    'a wrong password, whatever the next backend says',
    {'api http://a/l': refusal(401), 'demo http://a/l': away},
    true,
  ],
  ['too many requests', {'api http://a/l': refusal(429)}, true],
  ['too many connections, in a provider’s own number', {'api http://a/l': refusal(458)}, true],
  ['a refusal of the list’s own server', {'http://a/l': [403, '<html>x</html>']}, true],
  ['a download that takes too long', {'api http://a/l': timeout, 'demo http://a/l': [404, 'x']}, true],
  ['a provider that is away', {'api http://a/l': away, 'demo http://a/l': away}, false],
  ['a provider in trouble', {'api http://a/l': refusal(500)}, false],
  ['no network', {}, false],
])('tells whether to wait before asking again: %s', async (_, given, expected) => {
  answers = given
  expect((await fail('http://a/l')).needsPause).toBe(expected)
})

test('a missing backend does not hide that the list is missing', async () => {
  mockBackends.own = ''
  mockBackends.remote = []
  await expect(fail('http://a/list')).resolves.toMatchObject({message: expect.stringMatching(/^Configure/)})
  answers = {'https://a/b.m3u': [404, '']}
  await expect(fail('https://a/b.m3u')).resolves.toMatchObject({message: expect.stringMatching(MISSING)})
})

test('shows no password that a server or a platform quotes', async () => {
  const url = 'http://tv.example/get.php?username=ana&password=S3cret'
  answers = {[`api ${url}`]: [502, `No hay respuesta de ${url}`]}
  await expect(fail(url)).resolves.toMatchObject({
    message: 'No hay respuesta de http://tv.example/get.php?username=***&password=***',
  })
})

test('a device has a second way to download, and needs it only when the first gave nothing', async () => {
  mockFiles.download.mockResolvedValue({status: 200, text: LIST})
  await expect(fetchPlaylistTextFromUrl('http://a/list')).resolves.toBe(LIST)
  expect(requested).toEqual(['api http://a/list'])
  expect(mockFiles.download.mock.calls[0][0]).toBe(`${API}${encodeURIComponent('http://a/list')}`)

  answers = {'api http://b/list': LIST}
  await fetchPlaylistTextFromUrl('http://b/list')
  await fetchPlaylistTextFromUrl('https://c/list.m3u')
  expect(mockFiles.download.mock.calls.slice(1).map(([url]) => url)).toEqual(['https://c/list.m3u'])
  expect(requested.slice(1)).toEqual(['api http://b/list'])

  mockFiles.download.mockResolvedValue({status: 200, text: `${LIST}\ufffd`})
  await expect(fetchPlaylistTextFromUrl('https://d/list.m3u')).resolves.toBe(`${LIST}\ufffd`)
  expect(requested).toHaveLength(2)
})

test.each<[string, Answer, string | {status?: number}]>([
  ['a list', LIST, LIST],
  ['a refusal', [502, 'El proveedor respondió HTTP 403: acceso denegado.'], {status: 403}],
  ['another one', [502, 'El proveedor respondió HTTP 401.'], {status: 401}],
  ['too many connections', [502, 'El proveedor respondió HTTP 429.'], {status: 429}],
  ['nothing', [502, 'El proveedor IPTV no responde.'], {status: undefined}],
  ['a backend without lists', [404, 'Not found'], {status: undefined}],
])("asks an address once by the backend that gave its server's other list: %s", async (_, answer, told) => {
  answers = {
    'api http://a/new?pass=x': [502, 'El proveedor IPTV no responde.'],
    'demo http://a/new?pass=x': LIST,
    'demo http://a/old?pass=y': answer,
  }
  await fetchPlaylistTextFromUrl('http://a/new?pass=x')
  requested = []
  const asked = askForPlaylist('http://a/old?pass=y', 10_000)
  if (typeof told === 'string') await expect(asked).resolves.toBe(told)
  else await expect(asked).rejects.toMatchObject(told)
  expect(requested).toEqual(['demo http://a/old?pass=y'])
})

test('an address that only exists in lower case is not taken for a missing one', async () => {
  answers = {'http://nas/Ana/Old.m3u': [404, ''], 'http://nas/ana/old.m3u': LIST}
  await expect(askForPlaylist('http://nas/Ana/Old.m3u', 10_000)).resolves.toBe(LIST)
  await expect(askForPlaylist('http://nas/live/ana/old/1.ts', 10_000)).rejects.toThrow()
  expect(requested).toHaveLength(2)
})

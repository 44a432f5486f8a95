/** @jest-environment node */

import {mkdtempSync, readFileSync, writeFileSync} from 'node:fs'
import {request as httpRequest} from 'node:http'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {
  buildSchema,
  type GraphQLArgument,
  getNamedType,
  getNullableType,
  isListType,
  isObjectType,
  isRequiredArgument,
} from 'graphql'
import {operations} from './operations/operations'
import {type Backend, startBackend} from './startBackend'

/**
 * A web app of two files, made before the backend starts. `Page` and `start()` are the texts by
 * which the tests below recognise them.
 */
const webFolder = mkdtempSync(join(tmpdir(), 'web-'))
writeFileSync(
  join(webFolder, 'index.html'),
  '<head><title>Page</title><script src="/app.js"></script></head>',
)
writeFileSync(join(webFolder, 'app.js'), 'start()')

/**
 * `send` reads this variable at each call, so a test can point it at another backend for a while
 * and must put it back.
 */
let backend: Backend

// Port 0 lets the system pick a free port, so the tests take the address from `backend.origin`.
// `testDoor` opens the `/test/` paths that the reset below needs.
beforeAll(async () => {
  backend = await startBackend({port: 0, testDoor: true, webFolder})
})
// Tests rename companies, use up screens and queue rules on one shared backend. The reset gives
// the next test its starting data, such as the name `Brumal TV`. Jest waits for the returned
// promise.
beforeEach(() => send('POST', '/test/reset'))
afterAll(() => backend.close())

interface Answer {
  status: number
  text: string
  headers: Record<string, unknown>
}

/** Node's own client: the test environment may replace fetch. */
function send(
  method: string,
  path: string,
  body?: unknown,
  headers: Record<string, string> = {},
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    // `localhost` may lead to the IPv6 address, but the test of allowed addresses expects the
    // caller to be 127.0.0.1.
    const url = backend.origin.replace('localhost', '127.0.0.1') + path
    const request = httpRequest(url, {method, headers}, response => {
      // The pieces are joined before they are decoded, so a letter of several bytes that is split
      // between two of them survives.
      const chunks: Buffer[] = []
      response.on('data', chunk => chunks.push(chunk))
      response.on('end', () => {
        resolve({
          status: response.statusCode!,
          text: Buffer.concat(chunks).toString(),
          headers: response.headers,
        })
      })
    })
    // A connection closed without an answer ends up here; the test of dropped paths waits for this
    // rejection.
    request.on('error', reject)
    // Undefined sends no body, while null would be sent as the JSON text `null`.
    request.end(body === undefined ? undefined : JSON.stringify(body))
  })
}

/**
 * Resolves to the whole GraphQL answer, `data` and `errors` alike, so a refused operation doesn't
 * reject here. The HTTP status is dropped; a test that needs it calls `send`. An empty token
 * leaves the authorization header out.
 */
async function ask(query: string, variables: Record<string, unknown> = {}, token = '') {
  const headers: Record<string, string> = token ? {authorization: `Bearer ${token}`} : {}
  const {text} = await send('POST', '/graphql', {query, variables}, headers)
  return JSON.parse(text)
}

describe('who answers a request', () => {
  // Page addresses get index.html whatever company they name, while missing lists, streams and
  // developer paths get a 404. The method counts too: a GET of `/brumal` is a page, a POST is not
  // found. In the last row the slashes are encoded, so the path isn't shortened on its way, and it
  // still has to end at the page instead of a file outside the web folder.
  test.each([
    ['GET', '/brumal', 200, 'Page'],
    ['GET', '/empresa/nubera/api-crm/wizard', 200, 'Page'],
    ['GET', '/developer', 200, 'Page'],
    ['GET', '/app.js', 200, 'start()'],
    ['GET', '/developer/nothing', 404, 'Not found'],
    ['GET', '/tv/senal-caida.m3u8', 404, 'Not found'],
    ['GET', '/lists/falta.m3u', 404, 'Not found'],
    ['POST', '/brumal', 404, 'Not found'],
    ['GET', '/..%2f..%2fetc/passwd', 200, 'Page'],
  ])('%s %s: %i %s', async (method, path, status, text) => {
    const answer = await send(method, path)
    expect(answer.status).toBe(status)
    expect(answer.text).toContain(text)
  })

  test('the page learns its backend before its first script', async () => {
    // The expected text spans the end of one script and the start of the next, so it proves the
    // order as well: the address is set before app.js runs.
    const {text} = await send('GET', '/')
    expect(text).toContain(`{"TOVIX_BACKEND":"${backend.origin}"}</script><script src="/app.js">`)
  })

  test('a website that is open in the same browser changes nothing and reads nothing', async () => {
    const body = {query: 'mutation { guardarTemaEmpresa(companyKey: "brumal", appName: "Otra") { appName } }'}
    // The same mutation is sent twice in this test, first with a foreign origin and at the end
    // with a local one, so that the origin alone makes the difference.
    const foreign = await send('POST', '/graphql', body, {origin: 'http://elsewhere.example'})
    expect(foreign.status).toBe(403)
    // Without this header a browser keeps the answer from the page that asked.
    expect(foreign.headers).not.toHaveProperty('access-control-allow-origin')
    // `ask` sends no origin and is answered. The old name proves that the refused mutation did no
    // work, not just that its answer was withheld.
    const {data} = await ask('{ temaEmpresa(companyKey: "brumal") { appName } }')
    expect(data.temaEmpresa.appName).toBe('Brumal TV')

    // The website's own name leads here by now, so that its page reads without an origin.
    const renamed = {host: 'elsewhere.example:4100'}
    // There is no origin header to judge by here, so the refusal has to come from the host name.
    expect(await send('GET', '/developer/connections', undefined, renamed)).toMatchObject({status: 403})

    // Another port on localhost is accepted, and its origin comes back in the header.
    const origin = 'http://localhost:8081'
    const own = await send('POST', '/graphql', body, {origin})
    expect(own).toMatchObject({status: 200, headers: {'access-control-allow-origin': origin}})
  })

  // The status tells how far a request got: 403 means that the asking site was refused, 400 that
  // it was let through and just the `url` parameter was missing.
  test.each(['/playlist-fetch', '/stream'])(
    'a foreign website’s scripts and pictures bring nothing through %s',
    async path => {
      // Without an address: who may ask is told that it is missing.
      const askFrom = async (site: string, headers: Record<string, string> = {}) =>
        (await send('GET', path, undefined, {'sec-fetch-site': site, ...headers})).status
      expect(await askFrom('cross-site', {referer: 'http://elsewhere.example/'})).toBe(403)
      // With neither referer nor origin, nothing shows that a cross-site request comes from a
      // local page.
      expect(await askFrom('cross-site')).toBe(403)
      expect(await askFrom('cross-site', {referer: 'http://127.0.0.1:8081/'})).toBe(400)
      expect(await askFrom('cross-site', {origin: 'http://127.0.0.1:8081'})).toBe(400)
      // A site doesn't include the port, so this is what a page on another port of the same host
      // sends.
      expect(await askFrom('same-site')).toBe(400)
    },
  )

  test('a long list may arrive for minutes once it has begun', async () => {
    // Kept before the spy takes its place; `hasten` would otherwise call itself without end.
    const later = setTimeout
    // Half a minute is over at once.
    const hasten = (run: () => void, ms = 0) => later(run, ms >= 30_000 ? 20 : ms)
    const spies = [
      jest.spyOn(global, 'setTimeout').mockImplementation(hasten as typeof setTimeout),
      jest.spyOn(AbortSignal, 'timeout').mockImplementation(ms => {
        // `AbortSignal.timeout` doesn't go through the replaced `setTimeout`, so it gets a signal
        // of its own that is hastened in the same way.
        const stopper = new AbortController()
        hasten(() => stopper.abort(), ms)
        return stopper.signal
      }),
      jest.spyOn(global, 'fetch').mockImplementation((async (_: URL, {signal}: {signal: AbortSignal}) => {
        // The first piece comes at once and the end 200 ms later. A limit of 30 seconds or more is
        // over after 20 ms here, so one that still ran after the first piece would have aborted
        // the signal by then, and the body would throw instead of ending.
        const body = async function* () {
          yield Buffer.from('#EXTM3U')
          await new Promise(done => later(done, 200))
          signal.throwIfAborted()
        }
        return {ok: true, status: 200, body: body()}
      }) as unknown as typeof fetch),
    ]
    const list = await send('GET', '/playlist-fetch?url=http://a/')
    // Restored before the check, since a failed expectation would leave the hastened timers to the
    // tests that follow.
    for (const spy of spies) spy.mockRestore()
    expect(list).toMatchObject({status: 200, text: '#EXTM3U'})
  })

  test('what was fetched elsewhere never runs as a page of the app', async () => {
    const script = '<script>steal()</script>'
    // Made anew for each request. It claims to be HTML, the type under which a browser would run
    // the script.
    const page = () => ({ok: true, status: 200, headers: new Headers({'content-type': 'text/html'})})
    const fetched = jest
      .spyOn(global, 'fetch')
      .mockImplementation((async () => ({...page(), body: [Buffer.from(script)]})) as unknown as typeof fetch)
    const list = await send('GET', '/playlist-fetch?url=http://a/')
    const stream = await send('GET', '/stream?url=http://a/')
    fetched.mockRestore()
    expect(list).toMatchObject({text: script, status: 200})
    // The list path changes the type, so a browser shows the script as text.
    expect(list.headers['content-type']).toMatch(/^text\/plain/)
    // The stream path passes the body on unchanged and relies on the sandbox policy, which keeps
    // scripts from running if the address is opened as a page.
    expect(stream).toMatchObject({text: script, headers: {'content-security-policy': 'sandbox'}})
  })

  test('who plays a list through /stream gets all that it names through there', async () => {
    // One line for each kind of address: in a tag's attribute or on its own line, relative, from
    // the root, without a scheme, with a `\r` at the end, with a scheme other than HTTP, and one
    // that can't be parsed.
    const list = [
      '#EXTM3U',
      '#EXT-X-KEY:METHOD=AES-128,URI="key?id=1&b=2",IV=0x1',
      '#EXT-X-MAP:URI="data:text/plain,here"',
      '#EXT-X-MEDIA:TYPE=AUDIO,URI="https://b.example/es.m3u8"',
      '#EXTINF:4,Uno',
      'one.ts',
      '/two.ts',
      '//b.example/three.ts\r',
      'ftp://b.example/four.ts',
      'http://[',
    ].join('\n')
    // The replies by path. The first is a list by name and type; the second calls itself video, so
    // just its content gives it away; the third is a real film whose body looks like an address
    // and must not be touched.
    const answers: Record<string, [type: string, body: string]> = {
      '/live/list.m3u8': ['application/vnd.apple.mpegurl', list],
      '/live/7': ['video/mp2t', list],
      '/live/film.mp4': ['video/mp4', 'one.ts\n'],
    }
    // Collects the range that reached the provider for each request, or null where none was passed
    // on.
    const asked: (string | null)[] = []
    const fetched = jest.spyOn(global, 'fetch').mockImplementation((async (url: URL, init: RequestInit) => {
      const [type, body] = answers[url.pathname]
      asked.push((init.headers as Headers).get('Range'))
      const headers = new Headers({'content-type': type, 'content-length': String(body.length)})
      return {ok: true, status: 200, url: url.href, headers, body: [Buffer.from(body)]}
    }) as unknown as typeof fetch)
    // Asks as a player would, with parameters beyond the address and a range of the first two
    // bytes. `start` and `client` belong to this one request: they don't come back in the expected
    // addresses, while `ua` does.
    const read = async (path: string) => {
      const url = encodeURIComponent(`http://a.example${path}`)
      const address = `/stream?url=${url}&ua=Box&start=5&client=native`
      return (await send('GET', address, undefined, {range: 'bytes=0-1'})).text
    }
    // The address as the backend should write it. `URLSearchParams` encodes the inner `&` of
    // `key?id=1&b=2`, which would otherwise end the `url` parameter early.
    const through = (address: string) => `/stream?${new URLSearchParams({url: address, ua: 'Box'})}`
    // Relative addresses are resolved against the list's own: `one.ts` in `/live/list.m3u8`
    // becomes `/live/one.ts`, `/two.ts` starts at the root, and `//b.example` takes over `http`.
    // The `\r` stays outside the encoded address. Data, FTP and unreadable addresses stay as they
    // were.
    const led = [
      '#EXTM3U',
      `#EXT-X-KEY:METHOD=AES-128,URI="${through('http://a.example/live/key?id=1&b=2')}",IV=0x1`,
      '#EXT-X-MAP:URI="data:text/plain,here"',
      `#EXT-X-MEDIA:TYPE=AUDIO,URI="${through('https://b.example/es.m3u8')}"`,
      '#EXTINF:4,Uno',
      through('http://a.example/live/one.ts'),
      through('http://a.example/two.ts'),
      `${through('http://b.example/three.ts')}\r`,
      'ftp://b.example/four.ts',
      'http://[',
    ].join('\n')
    // Both must come out alike, although one is known by its name and type and the other by its
    // content alone.
    expect(await read('/live/list.m3u8')).toBe(led)
    expect(await read('/live/7')).toBe(led)
    // The same `one.ts` that is rewritten in a list stays as it is here, because this body doesn't
    // begin like a list.
    expect(await read('/live/film.mp4')).toBe('one.ts\n')
    // The first two letters of a list would be none.
    expect(asked).toEqual([null, 'bytes=0-1', 'bytes=0-1'])
    fetched.mockRestore()
  })

  test('a list too long for a stream comes through /stream as the provider sent it', async () => {
    // Six pieces of 1 MiB, each filled by repeating its two lines. The text begins like a list, so
    // its size is what keeps it from being rewritten. It is plain ASCII, so `list.length` is also
    // its length in bytes.
    const pieces = Array.from({length: 6}, (_, index) => Buffer.alloc(2 ** 20, `#EXTM3U\n${index}.ts\n`))
    const list = Buffer.concat(pieces).toString()
    const headers = new Headers({'content-length': String(list.length)})
    const answer = {ok: true, status: 200, url: 'http://a/', headers, body: pieces}
    const fetched = jest.spyOn(global, 'fetch').mockResolvedValue(answer as unknown as Response)
    const stream = await send('GET', '/stream?url=http://a/')
    fetched.mockRestore()
    // Rewritten addresses would make the text longer, so the provider's length can stand only if
    // nothing was changed.
    expect(stream.headers).toMatchObject({'content-length': String(list.length)})
    // A difference would be told in megabytes.
    expect(stream.text === list).toBe(true)
  })

  test('a port in use is said in one line', async () => {
    // The port that the shared backend is listening on, so a second start there has to fail.
    const port = Number(new URL(backend.origin).port)
    // The dot doesn't match a line break and `$` stands for the very end, so a message of two
    // lines would not pass.
    await expect(startBackend({port})).rejects.toThrow(/^Port \d+ is in use\..*$/)
  })
})

describe('companies', () => {
  // Asks for settings, channels and guide in one go. The older backend in a later test refuses
  // this same query at its first field.
  const home = `query ($companyKey: String!) {
    companyRuntimeConfig(companyKey: $companyKey) {
      companyKey maintenanceModeActive modules { permitirRadio }
      theme { appName borderRadius showBorders logoPosition channelsCatalog { name streamType } epgPrograms { start } }
    }
  }`

  // Different endings and stray spaces lead to the same company, which answers with its own key
  // `brumal__t1` whichever form was sent.
  test.each(['brumal__c1', 'brumal__t1', ' brumal '])('%s names Brumal TV', async companyKey => {
    const {data} = await ask(home, {companyKey})
    // The theme is taken apart from the rest, so that a failed match on the company doesn't print
    // its whole catalogue.
    const {theme, ...company} = data.companyRuntimeConfig
    expect(company).toMatchObject({companyKey: 'brumal__t1', maintenanceModeActive: false})
    expect(theme).toMatchObject({
      appName: 'Brumal TV',
      borderRadius: 12,
      showBorders: true,
      logoPosition: 'top-left',
    })

    const kinds = theme.channelsCatalog.map(({streamType}: {streamType: string | null}) => streamType)
    // Null is counted like a kind of its own: two channels of this catalogue come without one, and
    // a client has to cope with them.
    const count = (kind: string | null) => kinds.filter((known: string | null) => known === kind).length
    expect([count('live'), count('radio'), count('movie'), count(null)]).toEqual([119, 7, 60, 2])
  })

  test('the older backend knows neither the first nor the second form of the home', async () => {
    const companyKey = 'antigua__t7'
    // The whole home query fails on a field that this company's schema doesn't have, with the
    // message that GraphQL's own validation gives.
    const first = await ask(home, {companyKey})
    expect(first.errors[0].message).toBe('Cannot query field "companyRuntimeConfig" on type "Query".')
    const look = (fields: string) =>
      ask(`query ($companyKey: String!) { temaEmpresa(companyKey: $companyKey) { ${fields} } }`, {companyKey})
    // The second form passes validation but fails on one field with the message of a database that
    // lacks the column. Without that field, the same operation answers.
    const second = await look('appName headerHidePageName')
    expect(second.errors[0].message).toMatch(/^ER_BAD_FIELD_ERROR: Unknown column 'header_hide_page_name'/)
    expect(await look('appName')).toEqual({data: {temaEmpresa: {appName: 'Antigua TV'}}})
  })

  test('what a change leaves out stays, null clears, inline logos become hosted ones', async () => {
    const save = `mutation ($companyKey: String!, $appName: String, $logoSize: Int, $logoUrl: String) {
      guardarTemaEmpresa(companyKey: $companyKey, appName: $appName, logoSize: $logoSize, logoUrl: $logoUrl) {
        appName logoSize logoUrl welcomeText
      }
    }`
    // A picture sent inside the mutation itself. Its bytes are just the word `picture`, which
    // makes them easy to recognise when the hosted file is read back.
    const logoUrl = `data:image/png;base64,${Buffer.from('picture').toString('base64')}`
    // `appName` is declared in the document but not sent, which must differ from sending null: the
    // name stays.
    const first = await ask(save, {companyKey: 'brumal', logoSize: 90, logoUrl})
    const saved = first.data.guardarTemaEmpresa
    expect(saved).toMatchObject({appName: 'Brumal TV', logoSize: 90, welcomeText: 'Bienvenido a Brumal TV'})
    expect(saved.logoUrl).toMatch(new RegExp(`^${backend.origin}/uploads/\\w+\\.png$`))
    const picture = {text: 'picture', headers: {'content-security-policy': 'sandbox'}}
    // `send` puts the origin in front itself, so it gets the path alone.
    expect(await send('GET', new URL(saved.logoUrl).pathname)).toMatchObject(picture)

    // Null empties the name, but the size goes back to 68, since a logo needs some size. `logoUrl`
    // isn't sent this time and keeps the hosted address from the first change.
    const second = await ask(save, {companyKey: 'brumal', appName: null, logoSize: null})
    expect(second.data.guardarTemaEmpresa).toMatchObject({
      appName: null,
      logoSize: 68,
      logoUrl: saved.logoUrl,
    })
  })

  test('a variable that the document forgot is refused, not dropped', async () => {
    const save = `mutation ($companyKey: String!) { guardarTemaEmpresa(companyKey: $companyKey) { appName } }`
    // GraphQL itself ignores variables that a document doesn't declare, and the change would seem
    // to work while saving nothing. The backend refuses instead and names both at the end of its
    // message.
    const {data, errors} = await ask(save, {companyKey: 'brumal', appName: 'Otra', logoSize: 90})
    expect(data).toBeNull()
    expect(errors[0].message).toMatch(/: appName, logoSize$/)
  })

  test('a change for an unknown company says which key came', async () => {
    const {errors} = await ask('mutation { syncTvSources(companyKey: "nadie") { ok } }')
    const extensions = {code: 'COMPANY_NOT_FOUND', companyKeyReceived: 'nadie'}
    // Compared as a whole: the error carries the key as it came, and has neither a path nor
    // locations.
    expect(errors).toEqual([{message: 'Empresa no encontrada', extensions}])
  })

  test("a channel's own logo survives a sync until it is cleared", async () => {
    const streamUrl = `${backend.origin}/tv/canal-001.m3u8`
    // Sets the logo and syncs in one request. The fields of a mutation run one after the other, so
    // the sync comes after the change and has its chance to overwrite it. Returns the first
    // channel as a client then sees it.
    const change = async (logoUrl: string | null) => {
      // Upper case on purpose: the channel must be found although its address is written
      // differently in the list.
      const updates = [{streamUrl: streamUrl.toUpperCase(), logoUrl}]
      await ask(
        `mutation ($updates: [ChannelLogoUpdate!]!) {
          updateChannelLogos(companyKey: "brumal", updates: $updates) { updatedCount }
          syncTvSources(companyKey: "brumal") { ok }
        }`,
        {updates},
      )
      const {data} = await ask('{ getList(companyKey: "brumal", limit: 1) { tvgLogo logoUrl } }')
      return data.getList[0]
    }
    const own = 'https://example.com/own.png'
    expect(await change(own)).toEqual({tvgLogo: own, logoUrl: own})
    // With its own logo cleared, the channel falls back to the one that the provider's list names.
    const listed = `${backend.origin}/art/canal-1-logo.png`
    expect(await change(null)).toEqual({tvgLogo: listed, logoUrl: listed})
  })
})

describe('TV sessions', () => {
  const companyKey = 'nubera'

  // Returns the operation's own result. A refused login is an answer with `ok: false` and a null
  // token, not an error, so the tests can check the reason.
  async function logIn(usuarioCi: string, deviceId: string) {
    const {data} = await ask(
      `mutation ($companyKey: String!, $usuarioCi: String!, $deviceId: String) {
        loginClienteTv(companyKey: $companyKey, usuarioCi: $usuarioCi, password: "demo1234", deviceId: $deviceId) {
          ok token screenLimitReached
        }
      }`,
      {companyKey, usuarioCi, deviceId},
    )
    return data.loginClienteTv
  }

  // What a TV sends while it is in use. The token tells whose session it is, and the answer
  // whether the device may go on.
  async function beat(deviceId: string, token: string) {
    const {data} = await ask(
      `mutation ($companyKey: String!, $deviceId: String!) {
        heartbeatTvScreenSession(companyKey: $companyKey, deviceId: $deviceId) { ok screenLimitReached revoked }
      }`,
      {companyKey, deviceId},
      token,
    )
    return data.heartbeatTvScreenSession
  }

  test('only devices in use take a screen, and a taken screen keeps others out', async () => {
    // Spaces and capitals don't make another user: this login and the next belong to the same
    // `beto`, who may use one screen.
    const first = await logIn(' BETO ', 'sala')
    const second = await logIn('beto', 'cocina')
    // Both logins succeed despite the limit of one, because a login by itself takes no screen.
    expect([first.ok, second.ok]).toEqual([true, true])

    // The first heartbeat takes the screen. The second comes from the same device and must not
    // count as another one.
    expect(await beat('sala', first.token)).toMatchObject({ok: true})
    expect(await beat('sala', first.token)).toMatchObject({ok: true})
    // Being over the limit is told apart from being revoked, so that a client can give the right
    // reason. With the screen taken, even a new login is refused.
    expect(await beat('cocina', second.token)).toEqual({ok: false, screenLimitReached: true, revoked: false})
    expect(await logIn('beto', 'terraza')).toEqual({ok: false, token: null, screenLimitReached: true})
  })

  test('a session that the panel ends is revoked on its device alone', async () => {
    const ended = await logIn('ana', 'sala')
    const other = await logIn('ana', 'cocina')
    // Sent without a token, as the panel does it; the device is named by its id.
    const revoke = 'mutation { revokeTvScreenSession(companyKey: "nubera", deviceId: "sala") }'
    expect((await ask(revoke)).data.revokeTvScreenSession).toBe(true)
    // The second call finds no session left to end and says so with false, not with an error.
    expect((await ask(revoke)).data.revokeTvScreenSession).toBe(false)
    expect(await beat('sala', ended.token)).toMatchObject({ok: false, revoked: true})
    // The other device of the same user keeps its session, so the revocation is tied to the device
    // and not to the account.
    expect(await beat('cocina', other.token)).toMatchObject({ok: true, revoked: false})
  })

  test('an employee reads the name that a user gave to the screen of an unlabelled device', async () => {
    const {token} = await logIn('ana', 'sala')
    // Reads the name in both places where the panel shows it, the user's sessions and the live
    // connections. The row is looked up by device, and a missing one gives undefined instead of
    // throwing.
    const labels = async () => {
      const {data} = await ask(`{
        panelTvUsers(companyKey: "nubera", search: "ana") { sessions { deviceLabel } }
        panelLiveConnections(companyKey: "nubera", includeIptv: false) { rows { deviceId deviceLabel } }
      }`)
      const {rows} = data.panelLiveConnections
      const live = rows.find((row: {deviceId: string}) => row.deviceId === 'sala')
      return [data.panelTvUsers[0].sessions[0].deviceLabel, live?.deviceLabel]
    }
    // The login above sent no label, so the name given here is what the panel has to show.
    await ask(
      `mutation { activateTvClientScreen(companyKey: "nubera", deviceId: "sala", nombrePantalla: "Cocina") { ok } }`,
      {},
      token,
    )
    expect(await labels()).toEqual(['Cocina', 'Cocina'])
    // A label that the device reports later takes the place of the name in both views.
    await ask(
      `mutation { heartbeatTvScreenSession(companyKey: "nubera", deviceId: "sala", deviceLabel: "Mi tele") { ok } }`,
      {},
      token,
    )
    expect(await labels()).toEqual(['Mi tele', 'Mi tele'])
  })

  test("another company's key closes a token, and its name survives an accent", async () => {
    const {token} = await logIn('josé', 'sala')
    // The middle part of the token holds its claims as base64url JSON. Decoding the bytes as UTF-8
    // has to give the accent back.
    const claims = JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString())
    expect(claims.sub).toBe('josé')
    const profile = (key: string) =>
      ask(`{ tvClientAccountProfile(companyKey: "${key}") { displayName allowedScreens } }`, {}, token)
    expect((await profile('nubera')).data.tvClientAccountProfile).toEqual({
      displayName: 'José Peña',
      allowedScreens: 6,
    })
    // The token is the same and still valid for `nubera`; asked under another company's key, it
    // yields null.
    expect((await profile('brumal')).data.tvClientAccountProfile).toBeNull()
  })

  test('an address gets in once it is on the list', async () => {
    const verdict = async () => {
      const {data} = await ask(
        '{ companyAccessBootstrap(companyKey: "cercana") { authType ipAllowed reason } }',
      )
      return data.companyAccessBootstrap
    }
    // The message names the caller's address as the backend sees it, which is why `send` connects
    // to 127.0.0.1.
    const reason = 'Su dirección IP (127.0.0.1) no está autorizada.'
    expect(await verdict()).toEqual({authType: 'IP_VALIDATION', ipAllowed: false, reason})
    // The entry is a range and has a space in front. It has to be trimmed and then compared as a
    // range, since the text isn't equal to the caller's address.
    await ask(
      'mutation { addAuthEntry(clientKey: "cercana", entry: " 127.0.0.0/8", listType: "whitelist") { id } }',
    )
    expect(await verdict()).toEqual({authType: 'IP_VALIDATION', ipAllowed: true, reason: null})
  })
})

test('a published catalogue counts what will play apart from what is hidden', async () => {
  // Three channels, of which the second failed: two are saved and one is hidden.
  const items = ['ok', 'fail', 'ok'].map((verdict, index) => ({streamUrl: `http://a/${index}`, verdict}))
  const body = {companyKey: 'brumal', applyValidatedCatalog: true, kinds: ['live'], items}
  const {text} = await send('POST', '/developer/playback-transports', body)
  expect(JSON.parse(text)).toEqual({ok: true, saved: 2, hidden: 1})
})

test('lists whose names differ only in accents and signs have an address each, and keep it', async () => {
  // Returns the path without the origin, ready for `send`.
  const publish = async (name: string, m3u: string) =>
    JSON.parse((await send('POST', '/developer/lab-lists', {name, m3u})).text).url.replace(backend.origin, '')
  const addresses = [
    await publish('Niños HD', 'one'),
    await publish('Ninos-HD', 'two'),
    await publish('★', 'three'),
  ]
  // The first two names differ in an accent and a hyphen, and the third has no letter or digit to
  // build an address from. None may take the place of another.
  expect(new Set(addresses).size).toBe(3)
  // Publishing under a known name replaces the text but keeps the address, so players that already
  // use it get the new list. The third was published once and keeps its first text.
  expect(await publish('Niños HD', 'four')).toBe(addresses[0])
  expect(await publish('Ninos-HD', 'five')).toBe(addresses[1])
  const texts = await Promise.all(addresses.map(async address => (await send('GET', address)).text))
  expect(texts).toEqual(['four', 'five', 'three'])
})

test('a company’s last finished probe can be summed up', async () => {
  const read = async (companyKey: string) =>
    JSON.parse((await send('GET', `/developer/probe/summary?companyKey=${companyKey}`)).text)
  const probe = {companyKey: 'brumal', kinds: ['live'], limit: 5}
  await send('POST', '/developer/probe/start', probe)
  // Asked right after the start, the probe is still running, so there is nothing to sum up yet.
  expect(await read('brumal__t1')).toEqual({ok: true, summary: null})
  // Moves the clock on instead of waiting. The inner `Date.now()` still gives the real time,
  // because a spy calls the original until it is told what to return.
  const inASecond = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2000)
  // Started as `brumal` and read as `brumal__t1`: both keys mean the same company, while `nubera`
  // has no probe of its own.
  expect((await read('brumal__t1')).summary).toMatchObject({total: 5, ok: 5, liveOk: 5})
  expect(await read('nubera')).toEqual({ok: true, summary: null})
  inASecond.mockRestore()
})

test('every operation of the schema has an answer', async () => {
  // The operations come from the schema, so one that is added there is tested here without another
  // line.
  const schema = buildSchema(readFileSync(join(__dirname, 'schema.graphql'), 'utf8'))
  const made: Record<string, unknown> = {Int: 1, Boolean: true}
  // Writes an argument as GraphQL text by its type: `companyKey: "brumal"`, `id: 1`, an empty list
  // for any list, and `"x"` for the rest.
  const makeArgument = ({name, type}: GraphQLArgument) => {
    if (isListType(getNullableType(type))) return `${name}: []`
    // Keys name a company that exists, so that the operation gets beyond the search for it.
    const isKey = /^(companyKey|clientKey)$/.test(name)
    return `${name}: ${made[getNamedType(type).name] ?? JSON.stringify(isKey ? 'brumal' : 'x')}`
  }
  const kinds = {query: schema.getQueryType(), mutation: schema.getMutationType()}
  // Collected and compared at the end, so that one run names all the operations that fail.
  const unanswered: unknown[] = []
  for (const [kind, root] of Object.entries(kinds)) {
    for (const {name, args, type} of Object.values(root!.getFields())) {
      // Optional arguments are left out. Without required ones `needed` is empty and the brackets
      // go too, since GraphQL allows no empty pair.
      const needed = args.filter(isRequiredArgument).map(makeArgument).join(', ')
      // An object must be asked for fields, and a plain value must not. `__typename` exists on
      // each object type, so it fits them all.
      const fields = isObjectType(getNamedType(type)) ? '{ __typename }' : ''
      const {errors} = await ask(`${kind} { ${name}${needed && `(${needed})`} ${fields} }`)
      // A rule's refusal is an answer; what breaks, or isn't there, speaks English or says nothing.
      if (!(name in operations) || /\b(is|of|not|cannot)\b/i.test(errors?.[0].message)) {
        unanswered.push([name, errors])
      }
    }
  }
  expect(unanswered).toEqual([])
})

test('plays are counted, and the users that a company serves come in once', async () => {
  // The second user has no name and must be taken in all the same.
  const users = [{client_id: 'a', name: 'Ana'}, {client_id: 'b'}]
  // One server for both integrations: the address of the users answers, and any other, such as the
  // one for validation, gives 404.
  const serve = async (url: string) =>
    url.endsWith('/users') ? {ok: true, status: 200, json: async () => users} : {ok: false, status: 404}
  const served = jest.spyOn(global, 'fetch').mockImplementation(serve as unknown as typeof fetch)
  // The fields run in the order written, so the addresses are saved before they are used. The
  // aliases `first` and `again` let the same operation appear twice with different results.
  const {data} = await ask(`mutation {
    registrarUsoCanal(companyKey: "vacia", nombreCanal: "Canal 7", incremento: 2) { totalReproducciones }
    saveCompanyJsonUsersApi(companyKey: "vacia", jsonUrl: "http://crm/users") { active }
    first: syncCompanyJsonUsersApi(companyKey: "vacia") { ok created skipped }
    again: syncCompanyJsonUsersApi(companyKey: "vacia") { ok created skipped }
    saveDeveloperCrmIntegration(companyKey: "vacia", outboundValidateUrl: "http://crm/validate") { active }
    testDeveloperCrmConnection(companyKey: "vacia") { ok message statusCode }
  }`)
  served.mockRestore()
  // The second sync finds both users by then and skips them. A 404 from the tested address is told
  // as a result with its status, not as an error of the mutation.
  expect(data).toMatchObject({
    registrarUsoCanal: {totalReproducciones: 2},
    first: {ok: true, created: 2, skipped: 0},
    again: {ok: true, created: 0, skipped: 2},
    testDeveloperCrmConnection: {ok: false, message: 'La URL respondió HTTP 404.', statusCode: 404},
  })
  const top = await ask('{ estadisticasCanalesEmpresa(companyKey: "vacia") { nombreCanal } }')
  expect(top.data.estadisticasCanalesEmpresa).toEqual([{nombreCanal: 'Canal 7'}])
})

test('both lists of companies tell the same number of plays', async () => {
  const {data} = await ask(`{
    developerIptvOverview { companyKey totalReproducciones }
    estadisticasGlobalesEmpresas { companyKey totalReproducciones }
  }`)
  expect(data.estadisticasGlobalesEmpresas).toHaveLength(2)
  // The overview may hold more companies; those in the shorter list must be in it with the same
  // key and number.
  expect(data.developerIptvOverview).toEqual(expect.arrayContaining(data.estadisticasGlobalesEmpresas))
})

describe('customers', () => {
  test('removing a customer removes the TV login, and a login name is given once', async () => {
    // The login differs from the existing `ana` just in capitals and still has to count as taken.
    const add =
      'mutation { agregarLoginClienteEmpresa(companyKey: "nubera", usuarioCi: "ANA", clave: "x", nombreClienteUsuario: "A") { id } }'
    expect((await ask(add)).errors[0].message).toBe("Duplicate entry 'ANA' for key 'usuarioCi'")
    const {data} = await ask(
      '{ customerRecords(companyKey: "nubera", search: "ana robles") { id allowedScreens } }',
    )
    // Makes sure that the search found one customer before its id is used for the removal.
    expect(data.customerRecords).toHaveLength(1)
    await ask('mutation ($id: Int!) { removeCustomerRecord(id: $id) }', {id: data.customerRecords[0].id})
    // The very mutation that was refused above now passes, which proves that the login went with
    // the customer.
    expect((await ask(add)).errors).toBeUndefined()
  })

  test('a limit by hand stays and grows with an additional service', async () => {
    const limit = async () => {
      const {data} = await ask(
        '{ panelTvUsers(companyKey: "nubera", search: "beto") { allowedScreens screensManualOverride } }',
      )
      return data.panelTvUsers[0]
    }
    // The starting point: one screen, set by hand. The flag must still be there at the end, or a
    // later calculation could replace the limit.
    expect(await limit()).toEqual({allowedScreens: 1, screensManualOverride: true})
    const {data} = await ask(
      '{ panelCustomerCredentials(companyKey: "nubera", usuarioCi: "beto") { customerKey } }',
    )
    // The row itself serves as the variables, which works while `customerKey` is its one field;
    // the backend refuses variables that the document doesn't declare.
    await ask(
      `mutation ($customerKey: String!) {
        addCustomerAdditionalService(companyKey: "nubera", customerKey: $customerKey, serviceName: "IPTV") { loginId }
      }`,
      data.panelCustomerCredentials[0],
    )
    // The service adds its 3 screens to the 1 set by hand instead of replacing it.
    expect(await limit()).toEqual({allowedScreens: 4, screensManualOverride: true})
  })

  test('nobody gets more of a service that was deleted', async () => {
    const {data} = await ask(`{
      companyServiceCatalog(companyKey: "nubera") { id nombre }
      panelTvUsers(companyKey: "nubera", search: "ana") { serviceAffiliations { id } }
      panelCustomerCredentials(companyKey: "nubera", usuarioCi: "ana") { customerKey }
    }`)
    const [{id}] = data.companyServiceCatalog
    const [affiliation] = data.panelTvUsers[0].serviceAffiliations
    // Both ids were read before this, since the deleted service may no longer be listed
    // afterwards.
    await ask('mutation ($id: Int!) { deleteCompanyService(id: $id) }', {id})
    const change =
      'mutation ($id: Int!, $q: Int!) { updateCustomerServiceQuantity(affiliationId: $id, quantity: $q) }'
    const add = `mutation ($customerKey: String!, $id: Int) {
      addCustomerAdditionalService(companyKey: "nubera", customerKey: $customerKey, catalogServiceId: $id) { loginId }
    }`
    // Two ways to get more are tried, a higher quantity and a new affiliation, and both must fail
    // with the same message.
    for (const refused of [
      await ask(change, {...affiliation, q: 2}),
      await ask(add, {...data.panelCustomerCredentials[0], id}),
    ]) {
      expect(refused.errors[0].message).toBe('El servicio no existe en el catálogo de la empresa.')
    }
    // The affiliation itself outlives the service: a quantity of 1 is still accepted.
    expect((await ask(change, {...affiliation, q: 1})).data.updateCustomerServiceQuantity).toBe(1)
  })
})

describe('the test door', () => {
  // Asks for two operations at once, so that a rule for `temaEmpresa` can be seen to leave the
  // other alone.
  const names =
    '{ getClientByKey(clientKey: "brumal") { name } temaEmpresa(companyKey: "brumal") { appName } }'

  test('rules are used up in their order, and `value` replaces one operation only', async () => {
    // An array queues several rules. The first has no `times` and serves once, the second serves
    // twice, and the fourth request finds none left.
    await send('POST', '/test/next', [
      {on: 'temaEmpresa', error: 'foreign key constraint'},
      {on: 'temaEmpresa', value: null, times: 2},
    ])
    expect((await ask(names)).errors).toEqual([{message: 'foreign key constraint'}])
    // The replaced operation gives null, while its neighbour in the same request still gives real
    // data.
    const replaced = {getClientByKey: {name: 'Brumal TV'}, temaEmpresa: null}
    expect((await ask(names)).data).toEqual(replaced)
    expect((await ask(names)).data).toEqual(replaced)
    expect((await ask(names)).data.temaEmpresa).toEqual({appName: 'Brumal TV'})
  })

  test('an answer of its own does no work, a delayed one does it at once', async () => {
    const rename = (name: string) =>
      ask(`mutation { guardarTemaEmpresa(companyKey: "brumal", appName: "${name}") { appName } }`)
    const nameNow = async () => (await ask(names)).data.temaEmpresa.appName

    // The rule answers in place of the operation, so the rename must not have happened.
    await send('POST', '/test/next', {on: 'guardarTemaEmpresa', error: 'no'})
    await rename('Otra')
    expect(await nameNow()).toBe('Brumal TV')

    await send('POST', '/test/next', {on: 'guardarTemaEmpresa', delayMs: 300})
    let isAnswered = false
    // Not awaited, so that the name can be read while the answer is still held back.
    const saving = rename('Nueva').then(() => {
      isAnswered = true
    })
    // Asks again and again until the new name shows. It does so before the 300 ms are over, which
    // the unanswered request on the next line proves.
    while ((await nameNow()) !== 'Nueva');
    expect(isAnswered).toBe(false)
    // Waits for the delayed answer, so that it doesn't reach into the next test.
    await saving
  })

  test('paths answer by their beginning, until dropped', async () => {
    // `times: 0` sets no limit, so the rule holds for both requests below. `on` is the beginning
    // of a path: `/tv/canal-01` covers 012 and 013 but not 002.
    await send('POST', '/test/next', {
      on: '/tv/canal-01',
      times: 0,
      reply: {status: 502, type: 'text/html', body: 'Bad'},
    })
    await send('POST', '/test/next', {on: '/health', drop: true})
    expect(await send('GET', '/tv/canal-012.m3u8')).toMatchObject({status: 502, text: 'Bad'})
    expect(await send('GET', '/tv/canal-013.m3u8')).toMatchObject({status: 502})
    expect(await send('GET', '/tv/canal-002.m3u8')).toMatchObject({status: 200})
    // A dropped request gets no status at all; the connection just ends.
    await expect(send('GET', '/health')).rejects.toThrow()
    // Takes the rules away but not the record of calls, which is read next.
    await send('DELETE', '/test/next')
    expect(await send('GET', '/tv/canal-012.m3u8')).toMatchObject({status: 200})
    const calls = JSON.parse((await send('GET', '/test/calls?on=/tv/canal-012')).text)
    // One call was answered by the rule and one after it was dropped; both are on record.
    expect(calls).toHaveLength(2)
  })

  test('it is shut unless asked for', async () => {
    // Started without `testDoor`, beside the shared backend and on a free port of its own.
    const shut = await startBackend({port: 0, webFolder})
    const open = backend
    backend = shut
    // `finally` puts the shared backend back even if the request fails; otherwise the closing step
    // at the end would get the wrong one.
    const answer = await send('POST', '/test/reset').finally(() => {
      backend = open
    })
    await shut.close()
    expect(answer.status).toBe(404)
  })
})

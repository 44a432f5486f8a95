/*
 * Runs the session hook and the token functions against a local backend, with the stores, the app
 * state and the page address replaced by fakes. Unmounting a client and opening another plays a
 * restart: the hook's state is gone, while `stored` and the memory of the modules remain. Tests
 * steer the backend by making it unreachable, by preparing its next answers with `next`, or by
 * holding an answer back with `hold` until the returned function is called. What needs another tab
 * is played by writing to the token store directly.
 */
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {bringNetworkBack, bringPageBack, setForeground} from '../platform/appState.fake'
import {reloadPage} from '../platform/pageAddress'
import {stored} from '../platform/stores.fake'
import {connectLocalBackend} from './localBackend.fake'
import {loginClienteTv} from './loginClienteTv'
import {heartbeatTvScreenSession} from './screenSession'
import {changeTvClientPassword, fetchTvClientAccountProfile, forgetTvAccount} from './tvAccount'
import {
  forgetClosedTvClientJwt,
  readTvClientJwtAsync,
  readTvRememberSessionAsync,
  writeTvClientJwt,
} from './tvClientJwt'
import {createTvClientScreen, fetchTvClientScreens} from './tvClientScreens'
import {getOrCreateTvDeviceId} from './tvDevice'
import {type TvSessionInput, useTvSession} from './useTvSession'

// Both stores load the same fake module, so the one `stored` map holds flags, tokens and the
// device id alike. The factories call `require` themselves because Jest moves these calls above
// the imports.
jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/pageAddress', () => ({readPageAddress: () => null, reloadPage: jest.fn()}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
// A test may end with the backend unreachable, so it is made reachable before the reset. The
// device id stays the same from test to test once it exists, since tvDevice also keeps it in
// memory.
beforeEach(async () => {
  stored.clear()
  backend.setReachable(true)
  await backend.reset()
})
afterAll(() => backend.close())

const companyKey = 'nubera__t1'
const input: TvSessionInput = {
  route: 'home',
  companyKey,
  routeCompanyKey: companyKey,
  resolvedCompanyKey: companyKey,
  setResolvedCompanyKey: () => {},
  accessPreviewMode: false,
  homeSection: '',
}

/**
 * Waits for the end of loading, not for an answer of the backend: a company that was let in before
 * is ready from what was remembered, even while the access check is still held back.
 */
async function openClient(change: Partial<TvSessionInput> = {}) {
  const client = await renderHook(useTvSession, {initialProps: {...input, ...change}})
  await waitFor(() => expect(client.result.current.companyAccessLoading).toBe(false))
  return client
}

/**
 * Only fetches a token. The test decides what becomes of it: handed to `onTvJwt` it is a login in
 * this client, written with `writeTvClientJwt` it is one from elsewhere.
 */
async function logIn(user: string) {
  const deviceId = await getOrCreateTvDeviceId()
  const answer = await loginClienteTv({companyKey, usuarioCi: user, password: 'demo1234', deviceId})
  return answer?.token ?? ''
}

test('the access check that failed at start is made again with the network', async () => {
  backend.setReachable(false)
  const {result} = await openClient()
  expect(result.current.companyAccessBootstrap).toBeNull()
  expect(result.current.companyAccessError).toMatch(/^No se pudo conectar/)
  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.companyAccessBootstrap?.authType).toBe('USER_LOGIN'))
})

test('who was let in once is so again before the backend answers, until it says otherwise', async () => {
  const brumal = {companyKey: 'brumal__t1', resolvedCompanyKey: 'brumal__t1'}
  // This first visit, with the backend reachable, leaves behind the access that the offline start
  // below relies on.
  await (await openClient(brumal)).unmount()
  backend.setReachable(false)
  const {result, unmount} = await openClient(brumal)
  expect(result.current).toMatchObject({
    companyAccessBootstrap: {authType: 'OPEN'},
    companyAccessError: '',
  })

  // The refusal has to replace what was remembered, not just what is shown: the last start,
  // offline again, finds nothing to let the viewer in with.
  await backend.next({on: 'companyAccessBootstrap', value: {companyKey: 'brumal__t1', authType: 'NOT_FOUND'}})
  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.companyAccessBootstrap?.authType).toBe('NOT_FOUND'))
  await unmount()
  backend.setReachable(false)
  expect((await openClient(brumal)).result.current.companyAccessBootstrap).toBeNull()
})

test('a network that may not enter is asked about at each start', async () => {
  const cercana = {companyKey: 'cercana__t1', resolvedCompanyKey: 'cercana__t1'}
  const {result, unmount} = await openClient(cercana)
  expect(result.current.companyAccessBootstrap).toMatchObject({authType: 'IP_VALIDATION', ipAllowed: false})
  await unmount()
  // Offline, the former answer would show if it had been remembered. Null proves that a refusal
  // isn't kept for the next start.
  backend.setReachable(false)
  expect((await openClient(cercana)).result.current.companyAccessBootstrap).toBeNull()
})

test.each([
  ['a network that may not enter', {authType: 'IP_VALIDATION', ipAllowed: false}],
  ['a company that the backend doesn’t know', {authType: 'NOT_FOUND', ipAllowed: true}],
])('%s is asked about every minute', async (_, refusal) => {
  // The spy has to stand before the hook mounts, or it misses the timer. Its callback is then
  // called by hand, which spares the test a minute of waiting.
  const repeat = jest.spyOn(globalThis, 'setInterval')
  await backend.next({on: 'companyAccessBootstrap', value: {companyKey, ...refusal}})
  const {result} = await openClient()
  expect(result.current.companyAccessBootstrap).toMatchObject(refusal)
  // Other code may set timers too, so the last one with exactly 60,000 ms is taken. It is read
  // before `mockRestore`, which also empties the recorded calls.
  const askAgain = repeat.mock.calls.findLast(([, everyMs]) => everyMs === 60_000)?.[0]
  repeat.mockRestore()
  await act(async () => askAgain?.())
  await waitFor(() => expect(result.current.companyAccessBootstrap?.authType).toBe('USER_LOGIN'))
})

test('a company that is asked for by another of its names goes on under its own', async () => {
  const setResolvedCompanyKey = jest.fn()
  await renderHook(useTvSession, {
    initialProps: {...input, companyKey: 'ANT-007', resolvedCompanyKey: 'ANT-007', setResolvedCompanyKey},
  })
  await waitFor(() => expect(setResolvedCompanyKey).toHaveBeenCalledWith('antigua__t7'))
})

// Two subscribers use the same mounted client in turn, so whatever the hook or a module keeps of
// the first would show up for the second. The name 'josé' also takes a letter of more than one
// byte in UTF-8 through the login.
test('the next subscriber on the device sees nothing of the former one', async () => {
  const {result} = await openClient()
  const ana = await logIn('ana')
  await act(async () => result.current.onTvJwt(ana, true))
  await waitFor(() => expect(result.current.launcherSummary?.authFilterLabel).toBe('Usuario ana'))
  expect(result.current.tvUserLabel).toBe('ana')
  const readAccount = async (tvJwt: string) =>
    (await fetchTvClientAccountProfile(companyKey, tvJwt))?.usuarioCi
  const jose = await logIn('josé')
  // Both tokens belong to the same company. An account remembered by company alone would answer
  // 'ana' twice.
  expect([await readAccount(ana), await readAccount(jose)]).toEqual(['ana', 'josé'])

  await act(() => result.current.logOut())
  // Checked before the next login, since that would cover up a summary that was left over.
  expect(result.current).toMatchObject({tvSessionJwt: '', launcherSummary: null})
  await act(async () => result.current.onTvJwt(jose))
  await waitFor(() => expect(result.current.launcherSummary?.authFilterLabel).toBe('Usuario josé'))
  expect(result.current.tvUserLabel).toBe('josé')
})

test('a page that comes back by the way back shows no subscriber who has signed out since', async () => {
  const {result} = await openClient()
  const ana = await logIn('ana')
  await act(async () => result.current.onTvJwt(ana))
  await act(async () => bringPageBack())
  // The same token is still stored, so the page may stay. Only the change to another one below
  // calls for a reload.
  expect(reloadPage).not.toHaveBeenCalled()
  // Goes past the hook, which therefore still holds ana's token when the page comes back.
  await writeTvClientJwt(companyKey, await logIn('josé'))
  await act(async () => bringPageBack())
  expect(reloadPage).toHaveBeenCalledTimes(1)
})

test('a login lasts over a restart, a logout too, whichever name of the company is used', async () => {
  const first = await openClient()
  const token = await logIn('ana')
  await act(async () => first.result.current.onTvJwt(token, true))
  await first.unmount()

  const shortNames = {companyKey: 'nubera', routeCompanyKey: 'nubera', resolvedCompanyKey: 'nubera'}
  // The start has to find the token in the store alone, without the backend's word on it.
  backend.setReachable(false)
  expect((await openClient()).result.current.tvSessionJwt).toBe(token)
  backend.setReachable(true)
  const second = await openClient(shortNames)
  expect(second.result.current.tvSessionJwt).toBe(token)
  // Signs out under the short name although the login was made under the full one; the next start
  // under the full name must find nothing.
  await act(() => second.result.current.logOut())
  await second.unmount()
  expect((await openClient()).result.current.tvSessionJwt).toBe('')
})

// The pairs go from a short name to the full one, the other way round, and between two full names.
// Without `remember` the token lies under the session key, so this covers the other half of what
// the test above does with a remembered one.
test.each([
  ['nubera', 'nubera__t1'],
  ['nubera__t1', 'nubera'],
  ['nubera__c1', 'nubera__t1'],
])('who signs in at the address of %s and out at that of %s is out at both', async (one, other) => {
  const openAt = (name: string) =>
    openClient({companyKey: name, routeCompanyKey: name, resolvedCompanyKey: name})
  const first = await openAt(one)
  const token = await logIn('ana')
  await act(async () => first.result.current.onTvJwt(token))
  await first.unmount()
  const second = await openAt(other)
  expect(second.result.current.tvSessionJwt).toBe(token)
  await act(() => second.result.current.logOut())
  await second.unmount()
  expect((await openAt(one)).result.current.tvSessionJwt).toBe('')
})

test.each([{remember: true}, {remember: false}])(
  'a login that an earlier version kept under another name of the company moves to its own, %j',
  async options => {
    const token = await logIn('ana')
    // Puts the token where the hook itself would not leave it, under the short name. Afterwards it
    // must be gone there, lie under the company's own key, and still be remembered or not as
    // before.
    await writeTvClientJwt('nubera', token, options)
    const names = {companyKey: 'nubera', routeCompanyKey: 'nubera', resolvedCompanyKey: 'nubera'}
    const {result, unmount} = await openClient(names)
    expect(result.current.tvSessionJwt).toBe(token)
    await unmount()
    expect((await readTvClientJwtAsync('nubera')).token).toBe('')
    expect((await readTvClientJwtAsync(companyKey)).token).toBe(token)
    expect(await readTvRememberSessionAsync(companyKey)).toBe(options.remember)
  },
)

test.each(['open', 'whitelist'])(
  'where nobody logs in any more, in mode %s, the last subscriber is nobody, until the company asks again',
  async mode => {
    // Changes the company's settings through the backend's own GraphQL address, as somebody else
    // would, so the client learns of it only by asking.
    const change = (field: string) =>
      fetch(`${backend.origin}/graphql`, {
        method: 'POST',
        body: JSON.stringify({query: `mutation {${field}}`}),
      })
    const setMode = (authMode: string) =>
      change(`setClientAuthConfig(clientKey: "nubera", authMode: "${authMode}") {authMode}`)
    const first = await openClient()
    const token = await logIn('ana')
    await act(async () => first.result.current.onTvJwt(token, true))
    await waitFor(() => expect(first.result.current.launcherSummary).toBeTruthy())
    await first.unmount()
    // A real restart forgets it too.
    forgetTvAccount(companyKey, token)

    await setMode(mode)
    // The login above has made calls of its own. Counting from here leaves just those made since
    // the mode changed.
    const callsBefore = (await backend.listCalls()).length
    // Let in as the last time, but nobody is told so before the company has answered.
    const letGo = backend.hold('companyAccessBootstrap')
    const second = await openClient()
    expect(second.result.current.tvUserLabel).toBe('ana')
    await act(async () => letGo())
    // The viewer ends in its colon: the company is still named, but no user follows.
    const nobody = {tvSessionJwt: '', tvUserLabel: '', viewer: 'nubera__t1:', canLogOut: false}
    await waitFor(() => expect(second.result.current).toMatchObject(nobody))
    await second.unmount()
    const third = await openClient()
    await waitFor(() => expect(third.result.current.launcherSummary).toBeTruthy())
    expect(third.result.current).toMatchObject(nobody)
    // Sends a heartbeat with a screen id by hand, so that the check below also covers a device
    // that had taken screen 7. Neither an authorization nor a `pid` may reach the backend.
    await heartbeatTvScreenSession({...third.result.current.heartbeat, deviceId: 'd', pantallaId: 7})
    const calls = (await backend.listCalls()).slice(callsBefore)
    expect(calls.filter(call => call.authorization || call.variables?.pid)).toEqual([])
    await third.unmount()

    // The token was only left unused, not deleted: once the company asks for a login again, ana is
    // back without typing anything.
    await setMode('login')
    const fourth = await openClient()
    await waitFor(() => expect(fourth.result.current).toMatchObject({tvUserLabel: 'ana', canLogOut: true}))
  },
)

test('nobody is told of a subscriber either where another company was checked before', async () => {
  const first = await openClient()
  await act(async () => first.result.current.onTvJwt(await logIn('ana'), true))
  await first.unmount()
  // This company is checked and its heartbeat runs before the hook changes over. A mark that
  // access was checked must therefore count for one company only, or the old one would let the
  // heartbeat go on.
  const {result, rerender} = await openClient({companyKey: 'brumal__t1', resolvedCompanyKey: 'brumal__t1'})
  await waitFor(() => expect(result.current.heartbeat.isActive).toBe(true))
  const letGo = backend.hold('companyAccessBootstrap')
  // The same mounted hook gets the other company. From its first visit the access is remembered,
  // so ana shows at once, while the heartbeat waits for the held answer.
  await rerender(input)
  await waitFor(() => expect(result.current.tvUserLabel).toBe('ana'))
  expect(result.current.heartbeat.isActive).toBe(false)
  await act(async () => letGo())
  await waitFor(() => expect(result.current.heartbeat.isActive).toBe(true))
})

test('a box that only slept while its company began to ask for a login asks for it too', async () => {
  const {result} = await openClient({companyKey: 'brumal__t1', resolvedCompanyKey: 'brumal__t1'})
  const told = {companyKey: 'brumal__t1', authType: 'USER_LOGIN', ipAllowed: true}
  await backend.next({on: 'companyAccessBootstrap', value: told})
  // Right after the start, coming to the foreground asks nothing: the prepared answer stays unused
  // and the mode is still OPEN.
  await act(async () => setForeground(true))
  expect(result.current.companyAccessBootstrap?.authType).toBe('OPEN')
  // Two hours ahead, 7,200,000 ms, the same event does ask. The mocked clock stands still at that
  // moment, so the real one is put back before `waitFor` begins.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2 * 3_600_000)
  await act(async () => setForeground(true))
  clock.mockRestore()
  await waitFor(() => expect(result.current.companyAccessBootstrap?.authType).toBe('USER_LOGIN'))
})

test.each([
  ['the server knows it', true, {usuarioCi: 'ana'}, true],
  ['the server knows it, once it can be asked', false, {usuarioCi: 'ana'}, true],
  ['it is over indeed', true, null, false],
])('a session is over by a clock that may run ahead, but %s', async (_, isReachable, account, isIn) => {
  // Leaves a remembered access behind, so that the case without a backend can start at all.
  await (await openClient()).unmount()
  // An `exp` of 1 means 1,000 ms after the epoch, which is less than now plus 5,000, so
  // `jwtNotExpired` answers false. The token can be read, though, and only the server can still
  // save the session.
  const token = `header.${btoa(JSON.stringify({sub: 'ana', exp: 1}))}.signature`
  await writeTvClientJwt(companyKey, token, {remember: true})
  // Without this an account that was asked for earlier could answer from memory in place of the
  // server.
  forgetTvAccount(companyKey, token)
  await backend.next({on: 'tvClientAccountProfile', value: account, times: 0})
  backend.setReachable(isReachable)
  const {result, unmount} = await openClient()
  backend.setReachable(true)
  if (!isReachable) await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.companyAccessBootstrap?.authType).toBe('USER_LOGIN'))
  expect(result.current.tvSessionJwt).toBe(isIn ? token : '')
  await unmount()
})

test('a session that the server has just confirmed outlives its next failure', async () => {
  // The reason makes this answer differ from the normal one, which has none. At the next start the
  // difference is noticed and the session is asked about a second time.
  const told = {companyKey, authType: 'USER_LOGIN', ipAllowed: true, reason: 'Solo para clientes.'}
  await backend.next({on: 'companyAccessBootstrap', value: told})
  await (await openClient()).unmount()
  const token = `header.${btoa(JSON.stringify({sub: 'ana', exp: 1}))}.signature`
  await writeTvClientJwt(companyKey, token)
  const on = 'tvClientAccountProfile'
  // Given out in order: the first question confirms ana, the second fails. The token is past its
  // `exp`, so a failure taken for a refusal would sign her out.
  await backend.next({on, value: {usuarioCi: 'ana'}}, {on, error: 'Servidor ocupado.'})
  const {result, unmount} = await openClient()
  // It isn't what it was the last time, so the session is asked about again.
  await waitFor(() => expect(result.current.companyAccessBootstrap?.reason).toBeNull())
  expect(result.current.tvSessionJwt).toBe(token)
  await unmount()
})

// The answer about the former session comes late and must not touch what happened meanwhile. In
// the first case it says that session is over, yet the new login stays; in the second it confirms
// ana, yet the logout stays.
test.each([
  ['signs in', null, true],
  ['signs in and out again', {usuarioCi: 'ana'}, false],
])('who %s while the server is asked about a former session stays so', async (_, account, staysIn) => {
  const told = {companyKey, authType: 'USER_LOGIN', ipAllowed: true, reason: 'Solo para clientes.'}
  await backend.next({on: 'companyAccessBootstrap', value: told})
  await (await openClient()).unmount()
  await writeTvClientJwt(companyKey, `header.${btoa(JSON.stringify({sub: 'ana', exp: 1}))}.signature`)

  // Held back before the client opens, so that it starts on the remembered access and the real
  // answer can be timed below.
  const tellAccess = backend.hold('companyAccessBootstrap')
  const {result, unmount} = await openClient()
  const token = await logIn('ana')
  // The choice of a screen asks for it.
  await fetchTvClientAccountProfile(companyKey, token)
  await backend.next({on: 'tvClientAccountProfile', value: account})
  const tellAccount = backend.hold('tvClientAccountProfile')
  // It isn't what it was the last time, so all is asked again behind the login.
  await act(async () => tellAccess())
  const listQuestions = async () =>
    (await backend.listCalls()).filter(({on}) => on === 'tvClientAccountProfile')
  // Only with the third question on its way is the held answer truly pending. A login before that
  // would miss the overlap that the test is about.
  await waitFor(async () => expect(await listQuestions()).toHaveLength(3))
  await act(async () => result.current.onTvJwt(token, true))
  if (!staysIn) await act(() => result.current.logOut())
  await act(async () => tellAccount())
  await waitFor(() => expect(result.current.companyAccessBootstrap?.reason).toBeNull())
  expect(result.current.tvSessionJwt).toBe(staysIn ? token : '')
  await unmount()
})

test('who switches the device off before the backend has ended the session has left the account too', async () => {
  const {result} = await openClient()
  const token = await logIn('ana')
  await act(async () => result.current.onTvJwt(token, true))
  const letGo = backend.hold('logoutTvScreenSession')
  await act(async () => {
    // Not awaited on purpose: the store is read while the backend still holds its answer, so the
    // token has to be cleared before that answer, not after it.
    const leaving = result.current.logOut()
    const nextStart = await readTvClientJwtAsync(companyKey)
    expect(nextStart.token).toBe('')
    // Has to come before `await leaving`, or the logout would wait for an answer that nobody lets
    // go.
    letGo()
    await leaving
  })
})

test('a tab stays with its viewer when another one is remembered in a second tab', async () => {
  const [ana, carla] = [await logIn('ana'), await logIn('carla')]
  await writeTvClientJwt(companyKey, ana)
  // The other tab can't reach what this one keeps for itself.
  const own = new Map(stored)
  await writeTvClientJwt(companyKey, carla, {remember: true})
  // The write for carla has removed ana's session entry; this puts it back. Now ana lies under the
  // session key and carla under the remembered one with its flag set, and the read must prefer the
  // session key.
  for (const [key, value] of own) stored.set(key, value)
  expect((await readTvClientJwtAsync(companyKey)).token).toBe(ana)
  // Nor does the end of this one's session take the other's login along.
  await forgetClosedTvClientJwt(ana, companyKey)
  expect((await readTvClientJwtAsync(companyKey)).token).toBe(carla)
})

test('a session that was closed takes only its own login along', async () => {
  const {result, unmount} = await openClient()
  // Both tokens are ana's, so a comparison by user name would not tell them apart. The test rests
  // on the token itself being compared.
  const [former, next] = [await logIn('ana'), await logIn('ana')]
  await act(async () => result.current.onTvJwt(former, true))
  // Hands the hook the answer of a heartbeat whose session was closed, without asking the backend.
  const close = () => act(async () => result.current.heartbeat.onAnswer({ok: false, revoked: true}))
  // In another tab.
  await writeTvClientJwt(companyKey, next, {remember: true})
  // The hook still holds the former token and drops it, but the store already has the next one.
  // The two differ, so the stored login stays.
  await close()
  expect(result.current.tvSessionJwt).toBe('')
  expect((await readTvClientJwtAsync(companyKey)).token).toBe(next)

  await act(async () => result.current.onTvJwt(next, true))
  // This time the hook's token and the stored one are the same, so both go.
  await close()
  expect((await readTvClientJwtAsync(companyKey)).token).toBe('')
  await unmount()
})

test('screens and passwords of the account', async () => {
  const tvJwt = await logIn('ana')
  const deviceId = await getOrCreateTvDeviceId()
  await createTvClientScreen({companyKey, tvJwt, deviceId, nombrePantalla: ' Estudio '})
  // The blanks around ' Estudio ' are trimmed before the name is sent, so the list has it without
  // them.
  const names = (await fetchTvClientScreens({companyKey, tvJwt})).map(screen => screen.nombrePantalla)
  expect(names).toContain('Estudio')

  await expect(changeTvClientPassword({currentPassword: 'x', newPassword: 'y', tvJwt})).rejects.toThrow(
    'La contraseña actual no es correcta.',
  )
  // Unlike a screen's name, a password may begin and end with blanks. If only the change or only
  // the login trimmed them, the last login would fail.
  await changeTvClientPassword({currentPassword: 'demo1234', newPassword: ' con blanco ', tvJwt})
  const login = {companyKey, usuarioCi: 'ana', deviceId}
  expect((await loginClienteTv({...login, password: ' con blanco '}))?.ok).toBe(true)
})

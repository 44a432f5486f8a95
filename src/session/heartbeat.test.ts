import {act, renderHook} from '@testing-library/react-native'
import {setForeground} from '../platform/appState.fake'
import {isTvDevice} from '../platform/device'
import {readUptime} from '../platform/readUptime'
import {stored} from '../platform/stores.fake'
import {runSpaced} from './runSpaced'
import {useScreenHeartbeat} from './useScreenHeartbeat'
import {type TvSessionInput, useTvSession} from './useTvSession'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/device', () => ({isBrowser: false, isTvDevice: jest.fn(() => false)}))

const companyKey = 'nubera__t1'
const input: TvSessionInput = {
  route: 'home',
  companyKey,
  routeCompanyKey: companyKey,
  resolvedCompanyKey: companyKey,
  setResolvedCompanyKey: () => {},
  accessPreviewMode: false,
  homeSection: 'settings',
}

let beats: number[]
let summaries: number[]
let authType: string
let answer: object

/** A backend that answers at once, on the hand-moved clock. */
beforeEach(() => {
  jest.useFakeTimers()
  stored.clear()
  beats = []
  summaries = []
  answer = {ok: true}
  const startedAt = Date.now()
  globalThis.fetch = (async (_: string, options: RequestInit) => {
    const isBeat = String(options.body).includes('heartbeatTvScreenSession')
    const second = (Date.now() - startedAt) / 1000
    if (isBeat) beats.push(second)
    if (String(options.body).includes('launcherExperienceSummary')) summaries.push(second)
    const data = isBeat
      ? {heartbeatTvScreenSession: answer}
      : {companyAccessBootstrap: {companyKey, authType, ipAllowed: true}}
    return {status: 200, headers: new Headers(), text: async () => JSON.stringify({data})}
  }) as unknown as typeof fetch
})
afterEach(() => jest.useRealTimers())

const wait = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000))

function useClient(props: TvSessionInput) {
  const session = useTvSession(props)
  useScreenHeartbeat({...session.heartbeat, liveChannelName: '', liveChannelCodec: ''})
  return session
}

async function openClient(token: string) {
  const client = await renderHook(useClient, {initialProps: input})
  await wait(0)
  if (token) await act(async () => client.result.current.onTvJwt(token))
  return client
}

test.each([
  ['a phone with a login', false, 'USER_LOGIN', 'token', 600, [15, 105, 195, 285, 375, 465, 555]],
  ['a phone of an open company', false, 'OPEN', '', 600, [15, 135, 255, 375, 495]],
  ['a TV', true, 'OPEN', '', 1800, [60, 360, 660, 960, 1260, 1560]],
  ['nobody logged in', false, 'USER_LOGIN', '', 600, []],
])('%s beats at its times', async (_, isTv, auth, token, seconds, expected) => {
  jest.mocked(isTvDevice).mockReturnValue(isTv)
  authType = auth
  const client = await openClient(token)
  await wait(seconds)
  expect(beats).toEqual(expected)
  await client.unmount()
})

test('a television beats at most 5 minutes after its last beat, also after a new login and after its sleep', async () => {
  jest.mocked(isTvDevice).mockReturnValue(true)
  authType = 'USER_LOGIN'
  const {result, unmount} = await openClient('token')
  await act(async () => setForeground(true))
  await wait(100)
  await act(async () => result.current.onTvJwt('other'))
  await act(async () => setForeground(true))
  await wait(300)
  expect(beats).toEqual([60, 360])

  jest.setSystemTime(Date.now() + 3_600_000)
  await act(async () => setForeground(true))
  await wait(300)
  expect(beats).toEqual([60, 360, 4000, 4300])
  await unmount()
})

test.each([
  ['back by years', -50 * 365 * 86_400_000],
  ['back by two minutes', -120_000],
  ['right after a start in 1970', 50 * 365 * 86_400_000],
])(
  'a television whose clock is set %s goes on to beat and to hear news every 5 minutes',
  async (_, jumpMs) => {
    jest.mocked(isTvDevice).mockReturnValue(true)
    authType = 'OPEN'
    const {rerender, unmount} = await openClient('')
    await rerender({...input, homeSection: ''})
    await wait(100)
    expect([beats.length, summaries.length]).toEqual([1, 1])
    jest.setSystemTime(Date.now() + jumpMs)
    await wait(600)
    expect([beats.length, summaries.length]).toEqual([3, 3])
    await unmount()
  },
)

test.each([
  ['a phone', false, [0, 120, 180, 800, 920, 1040]],
  ['a television', true, [0, 800, 1100]],
])('the launcher’s summary is fetched as the open section of %s needs it', async (_, isTv, expected) => {
  jest.mocked(isTvDevice).mockReturnValue(isTv)
  authType = 'OPEN'
  const {rerender, unmount} = await openClient('')
  const stay = async (homeSection: string, seconds: number) => {
    await rerender({...input, homeSection})
    await wait(seconds)
  }
  await stay('', 130)
  await stay('notifications', 70)
  await stay('settings', 600)
  await stay('', 130)
  await stay('movies', 180)
  expect(summaries).toEqual(expected)
  await unmount()
})

test.each([
  [298, 0],
  [299.99, 1],
])('a timer that comes after %s of its 300 seconds runs its work %s times', async (seconds, expected) => {
  const work = jest.fn(async () => {})
  const spacing = {isRunning: false, startedAt: readUptime()}
  await wait(seconds)
  await runSpaced(spacing, 300_000, work)
  expect(work).toHaveBeenCalledTimes(expected)
})

test('a closed session asks for the login with its text, and a new login clears it', async () => {
  jest.mocked(isTvDevice).mockReturnValue(false)
  authType = 'USER_LOGIN'
  const {result, unmount} = await openClient('token')
  answer = {ok: false, revoked: true}
  await wait(15)
  expect(result.current).toMatchObject({
    tvSessionJwt: '',
    screenLimitMessage: 'Tu sesión fue cerrada. Vuelve a iniciar sesión.',
  })
  expect([...stored.keys()].filter(key => key.startsWith('tovix_tv_jwt_'))).toEqual([])

  await act(async () => result.current.onTvJwt('other'))
  expect(result.current).toMatchObject({tvSessionJwt: 'other', screenLimitMessage: ''})
  await unmount()
})

test.each([
  [{ok: false, screenLimitReached: true}, /^Límite de pantallas alcanzado/],
  [{ok: false, message: ' Otra pantalla la usa '}, /^Otra pantalla la usa$/],
  [{ok: false, message: 'Su sesión duerme'}, /^$/],
])('a refused beat %j tells the viewer %s', async (refusal, expected) => {
  jest.mocked(isTvDevice).mockReturnValue(false)
  authType = 'USER_LOGIN'
  answer = refusal
  const {result, unmount} = await openClient('token')
  await wait(15)
  expect(result.current.screenLimitMessage).toMatch(expected)
  await unmount()
})

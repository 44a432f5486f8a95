import {act, renderHook, waitFor} from '@testing-library/react-native'
import {invalidatePersonalM3uParseCache, writeM3uParsedCache} from '../catalog/personalPlaylistCache'
import {getStoredPersonalM3uUrls, setStoredPersonalM3uUrls} from '../catalog/personalPlaylistUrls'
import {DEFAULT_THEME, STRUCTURAL_THEME_SHELL} from '../config/defaultTheme'
import {bringNetworkBack, setForeground} from '../platform/appState.fake'
import {bigStore, stored} from '../platform/stores.fake'
import type {HomeTheme} from '../theme/homeTheme'
import type {LocalCatalogSnapshot} from './catalogLocalCache'
import {ALL_MODULES} from './companyModules'
import type {HomeData} from './homeData.types'
import {loadCompanyHome} from './loadCompanyHome'
import {connectLocalBackend} from './localBackend.fake'
import {type HomeDataInput, useHomeData} from './useHomeData'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/bigStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/cacheFiles', () => ({cacheFiles: null}))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../ui/scheduleIdleTask', () => ({
  scheduleIdleTask: (task: () => void) => setTimeout(task),
  waitForIdleTask: async () => {},
}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  stored.clear()
  callsBefore = 0
  backend.setReachable(true)
  await backend.reset()
  for (const level of ['warn', 'error'] as const) jest.spyOn(console, level).mockImplementation(() => {})
})
afterAll(() => backend.close())

const input = (companyKey: string): HomeDataInput => ({
  route: 'home',
  routeCompanyKey: companyKey,
  defaultTheme: DEFAULT_THEME,
  defaultModules: ALL_MODULES,
  fetchPersonalHome: () => import('./loadPersonalHome'),
  initialTheme: STRUCTURAL_THEME_SHELL,
  enableThemeAppearanceSync: false,
})
const openHome = (companyKey: string) => renderHook(useHomeData, {initialProps: input(companyKey)})

const snapshotKey = 'tovix_catalog_cache_v1:brumal__t1'
const readSnapshot = () => stored.get(snapshotKey) as LocalCatalogSnapshot
let callsBefore = 0
const listOperations = async () => (await backend.listCalls()).slice(callsBefore).map(call => call.on)
/** A reset would give the company a new look, as far as its times tell. */
const forgetCalls = async () => {
  callsBefore = (await backend.listCalls()).length
}

/** What a former run of the app left on the device. */
async function leaveSnapshot(change: Partial<LocalCatalogSnapshot> = {}) {
  const home = await openHome('brumal__t1')
  await waitFor(() => expect(home.result.current.homeMaintenance.mode).toBe('ready'))
  // One that is there already may be the last test's: this home's own is written by a timer that came before this one.
  await new Promise(resolve => setTimeout(resolve))
  await waitFor(() => expect(readSnapshot()).toBeDefined())
  await home.unmount()
  await forgetCalls()
  stored.set(snapshotKey, {...readSnapshot(), ...change})
}

test('a box that starts before its network shows the home once the network is there', async () => {
  backend.setReachable(false)
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('company_load_error'))
  expect(result.current).toMatchObject({homeCompanyReady: true, companyThemeReady: false})

  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  expect(result.current.homeTheme).toMatchObject({appName: 'Brumal TV'})
})

test('a fresh catalog shows without being asked for again; the guide and the switches are', async () => {
  await leaveSnapshot({savedAt: Date.now() - 3_600_000})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  await waitFor(() => expect(result.current.homeTheme.epgPrograms?.length).toBeGreaterThan(0))
  expect((await listOperations()).sort()).toEqual(['getClientByKey', 'temaEmpresa'])
})

const change = (field: string) =>
  fetch(`${backend.origin}/graphql`, {method: 'POST', body: JSON.stringify({query: `mutation {${field}}`})})

test('a catalog that the company has changed since takes the place of the stored one', async () => {
  await leaveSnapshot()
  await change(`updateClient(id: 1, iptvPlaylistUrl: "${backend.origin}/lists/brumal2.m3u") {claveEmpresa}`)
  await change('syncTvSources(companyKey: "brumal") {ok}')
  const {result, unmount} = await openHome('brumal__t1')
  const listNames = () => result.current.homeTheme.channelsCatalog?.map(entry => entry.name)
  await waitFor(() => expect(listNames()).toContain('Canal 1'))
  expect(listNames()).not.toContain('Alba Nueva')
  await waitFor(() => expect(listNames()).toContain('Alba Nueva'))

  await waitFor(() => expect(readSnapshot().channelsCatalog[0].name).toBe('Alba Nueva'))
  await unmount()
  // A company that changes all day is followed once an hour.
  await change('syncTvSources(companyKey: "brumal") {ok}')
  await forgetCalls()
  const {result: next} = await openHome('brumal__t1')
  await waitFor(() => expect(next.current.homeTheme.epgPrograms?.length).toBeGreaterThan(0))
  expect(await listOperations()).not.toContain('companyRuntimeConfig')
})

test('a new catalog that was not stored before the app was closed is fetched again at the next start', async () => {
  await leaveSnapshot()
  await change('syncTvSources(companyKey: "brumal") {ok}')
  const storing = jest.spyOn(bigStore, 'set').mockReturnValue(new Promise(() => {}))
  const first = await openHome('brumal__t1')
  await waitFor(() => expect(storing).toHaveBeenCalled())
  await first.unmount()
  storing.mockRestore()

  await forgetCalls()
  await openHome('brumal__t1')
  await waitFor(async () => expect(await listOperations()).toContain('companyRuntimeConfig'))
})

test.each([
  ['takes none from the screen', -25, 1],
  ['has none for a new viewer yet', 0, 0],
])(
  'a server that is still reading the company’s list %s, and is asked again every minute',
  async (_, hours, shown) => {
    if (shown) {
      const savedAt = Date.now() + hours * 3_600_000
      await leaveSnapshot({savedAt, channelsCatalog: readOneEntry()})
    }
    const value = {theme: {iptvPlaylistUrl: 'http://h/list.m3u', channelsCatalog: []}}
    await backend.next({on: 'companyRuntimeConfig', value})
    const repeat = jest.spyOn(globalThis, 'setInterval').mockClear()
    const {result} = await openHome('brumal__t1')
    const findTimer = () => repeat.mock.calls.find(([, everyMs]) => everyMs === 60_000)
    await waitFor(() => expect(findTimer()).toBeDefined())
    expect(result.current.homeTheme.channelsCatalog).toHaveLength(shown)
    expect(result.current.homeMaintenance.mode).toBe('ready')

    const askAgain = findTimer()?.[0]
    repeat.mockRestore()
    await act(async () => askAgain?.())
    await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(100))
  },
)

test('a company that has given up its list has no channels any more, until it has one again', async () => {
  await leaveSnapshot({savedAt: Date.now() - 25 * 3_600_000})
  await backend.next({on: 'companyRuntimeConfig', value: {theme: {channelsCatalog: []}}})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('company_no_playlist'))
  expect(result.current.homeTheme.channelsCatalog).toEqual([])
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
})

test('a catalog fetched anew right after the start stays when the stored one has been read', async () => {
  await leaveSnapshot({channelsCatalog: readOneEntry()})
  let letGo = () => {}
  const isFree = new Promise<void>(resolve => {
    letGo = resolve
  })
  const reading = jest.spyOn(bigStore, 'get').mockImplementationOnce(async () => {
    await isFree
    return readSnapshot() as never
  })
  const {result, rerender} = await openHome('brumal__t1')
  await act(() => result.current.handleRefreshLiveList())
  const {homeTheme} = result.current
  expect(homeTheme.channelsCatalog?.length).toBeGreaterThan(100)
  await act(async () => letGo())
  expect(result.current.homeTheme.channelsCatalog).toBe(homeTheme.channelsCatalog)
  expect(result.current.isRefreshingLive).toBe(false)
  reading.mockRestore()

  // What came for one company says nothing of the next one's.
  stored.set('tovix_catalog_cache_v1:nubera__t1', {...readSnapshot(), channelsCatalog: readOneEntry()})
  backend.setReachable(false)
  await rerender(input('nubera__t1'))
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog).toEqual(readOneEntry()))
  expect(result.current.homeMaintenance.mode).toBe('ready')
})

test('a backend that knows no time of its last change tells the rest', async () => {
  const error = 'Cannot query field "updatedAt" on type "TemaEmpresa".'
  const countGuide = (home: Awaited<ReturnType<typeof openHome>>) =>
    home.result.current.homeTheme.epgPrograms?.length
  await backend.next({on: 'companyRuntimeConfig', error})
  const first = await openHome('brumal__t1')
  await waitFor(() => expect(countGuide(first)).toBeGreaterThan(0))
  await waitFor(() => expect(readSnapshot()).toBeDefined())
  await first.unmount()

  await backend.next({on: 'temaEmpresa', error})
  const second = await openHome('brumal__t1')
  await waitFor(() => expect(countGuide(second)).toBeGreaterThan(0))
})

test('a guide that failed to load is asked for again, and the next one before it ends', async () => {
  await leaveSnapshot()
  await backend.next({on: 'temaEmpresa', reply: {status: 502, type: 'text/html', body: ''}})
  const wait = jest.spyOn(globalThis, 'setTimeout')
  const {result} = await openHome('brumal__t1')
  await waitFor(async () => expect(await listOperations()).toContain('temaEmpresa'))
  expect(result.current.homeTheme.epgPrograms).toEqual([])
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.epgPrograms?.length).toBeGreaterThan(0))

  const first = result.current.homeTheme.epgPrograms
  const renew = wait.mock.calls.findLast(([, ms]) => Number(ms) > 600_000)?.[0]
  await act(async () => renew?.())
  await waitFor(() => expect(result.current.homeTheme.epgPrograms).not.toBe(first))
})

test('a stored maintenance ends when the backend says so, and brings the new catalog', async () => {
  await leaveSnapshot({maintenanceModeActive: true, channelsCatalog: readOneEntry()})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.maintenanceModeActive).toBe(true))
  await waitFor(() => expect(result.current.maintenanceModeActive).toBe(false))
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(100))
})

test('a maintenance that begins speaks with the company’s own words of today', async () => {
  await leaveSnapshot()
  const notificationsConfigJson = JSON.stringify({maintenanceMessage: 'Volvemos a las ocho'})
  await backend.next(
    {on: 'getClientByKey', value: {maintenanceModeActive: true}},
    {on: 'temaEmpresa', times: 0, value: {appName: 'Brumal TV', notificationsConfigJson}},
  )
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.maintenanceModeActive).toBe(true))
  expect(result.current.homeTheme.notificationsConfigJson).toBe(notificationsConfigJson)
  expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(100)
})

test('a maintenance that goes on is asked about every minute', async () => {
  await leaveSnapshot({maintenanceModeActive: true})
  const repeat = jest.spyOn(globalThis, 'setInterval')
  await backend.next({on: 'getClientByKey', value: {maintenanceModeActive: true}})
  const {result} = await openHome('brumal__t1')
  await waitFor(async () => expect(await listOperations()).toContain('getClientByKey'))
  expect(result.current.maintenanceModeActive).toBe(true)

  const ask = repeat.mock.calls.find(([, everyMs]) => everyMs === 60_000)?.[0]
  await act(async () => ask?.())
  await waitFor(() => expect(result.current.maintenanceModeActive).toBe(false))
})

test.each([
  ['yesterday', -25],
  ['a day that a wrong clock told', 9999],
])('a catalog of %s shows at once, without a network too, and is renewed with it', async (_, hours) => {
  await leaveSnapshot({savedAt: Date.now() + hours * 3_600_000, channelsCatalog: readOneEntry()})
  backend.setReachable(false)
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  expect(result.current.homeTheme.channelsCatalog).toHaveLength(1)

  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(100))
  await waitFor(() => expect(Date.now() - readSnapshot().savedAt).toBeLessThan(60_000))
})

test.each([
  ['an evening', 20, 'getClientByKey'],
  ['two days', 48, 'companyRuntimeConfig'],
])('a box that wakes up after %s asks the backend anew', async (_, hours, operation) => {
  await leaveSnapshot()
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeTheme.epgPrograms?.length).toBeGreaterThan(0))
  await forgetCalls()
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + hours * 3_600_000)
  await act(async () => setForeground(true))
  clock.mockRestore()
  await waitFor(async () => expect(await listOperations()).toContain(operation))
})

test('what can’t be read of a stored home counts as absent', async () => {
  const theme = {logoUrl: 5, welcomeText: 'Hola'} as unknown as HomeTheme
  const channelsCatalog = [...readOneEntry(), {name: 5}, null] as LocalCatalogSnapshot['channelsCatalog']
  await leaveSnapshot({theme, channelsCatalog})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog).toEqual(readOneEntry()))
  expect(result.current.homeTheme).toMatchObject({logoUrl: expect.any(String), welcomeText: 'Hola'})

  stored.set(snapshotKey, {...readSnapshot(), channelsCatalog: 'nada'})
  const {result: next} = await openHome('brumal__t1')
  await waitFor(() => expect(next.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(100))
})

test('the look that is renewed alone leaves the live categories as they were', async () => {
  await leaveSnapshot()
  stored.set(snapshotKey, {...readSnapshot(), theme: {...readSnapshot().theme, primaryColor: '#000001'}})
  const props = {...input('brumal__t1'), enableThemeAppearanceSync: true}
  const {result} = await renderHook(useHomeData, {initialProps: props})
  await waitFor(() => expect(result.current.homeTheme.primaryColor).toBe('#000001'))
  await waitFor(() => expect(result.current.homeTheme.primaryColor).not.toBe('#000001'))
  expect(result.current.homeTheme.liveCategoriesJson).toContain('Selección')
})

test('the unsaved look of a preview is not kept for the next start', async () => {
  const send = jest.fn()
  await loadCompanyHome({
    companyKey: 'brumal__t1',
    syncAppearance: false,
    readDraft: () => ({primaryColor: '#000001'}),
    isAbandoned: () => false,
    now: () => ({}) as HomeData,
    send,
  })
  const homeTheme = expect.objectContaining({primaryColor: '#000001'})
  expect(send).toHaveBeenCalledWith({type: 'loaded', content: expect.objectContaining({homeTheme})})
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(readSnapshot()).toBeUndefined()
})

test('an operator’s note that can’t be read takes no channel away', async () => {
  const reply = {status: 200, type: 'application/json', body: '{"ok":true,"items":[null]}'}
  await backend.next({on: '/developer/playback-transports', reply})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  expect(result.current.homeTheme.epgPrograms?.length).toBeGreaterThan(0)
})

test('a company without a list says so; the next one shows only what its modules allow', async () => {
  const {result, rerender} = await openHome('vacia__t1')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('company_no_playlist'))

  await rerender(input('cercana__t1'))
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  expect(result.current.companyModules.permitirPeliculas).toBe(false)
  const kinds = new Set(result.current.homeTheme.channelsCatalog?.map(entry => entry.streamType))
  expect(kinds.has('live')).toBe(true)
  expect(kinds.has('movie')).toBe(false)
})

test('an older backend gives its look and its list apart; a list that was lost is asked for again, and takes none away', async () => {
  const lost = {on: 'getList', reply: {status: 502, type: 'text/html', body: ''}}
  await backend.next(lost)
  const {result} = await openHome('antigua__t7')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('ready'))
  expect(result.current.homeTheme).toMatchObject({appName: 'Antigua TV', channelsTitle: 'Canales'})
  expect(result.current.homeTheme.channelsCatalog).toEqual([])

  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(30))
  await backend.next(lost)
  await act(() => result.current.handleRefreshLiveList())
  expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(30)
})

test('a reason that the shown text hides still leads to the older form', async () => {
  const error = "Unknown column 'navigation_mode' in 'field list'"
  await backend.next({on: 'companyRuntimeConfig', value: null}, {on: 'temaEmpresa', error})
  const {result} = await openHome('brumal__t1')
  await waitFor(() => expect(result.current.homeCompanyReady).toBe(true))
  expect(result.current.homeTheme).toMatchObject({appName: 'Brumal TV', channelsTitle: 'Canales'})
  // Else the next test may find it.
  await waitFor(() => expect(readSnapshot()).toBeDefined())
})

test('the stored look holds no password of the provider', async () => {
  await leaveSnapshot()
  expect(readSnapshot().theme?.iptvPlaylistUrl).toContain('username=***&password=***')
  expect(readSnapshot().theme).not.toHaveProperty('channelsCatalog')
})

test("without a company the viewer's lists show, and what was taken out of them goes", async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u`])
  const {result} = await openHome('')
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(3))
  const personalKey = 'tovix_catalog_cache_v1:_personal'
  await waitFor(() => expect(stored.has(personalKey)).toBe(true))

  await setStoredPersonalM3uUrls([])
  await act(() => result.current.handleRefreshLiveList())
  expect(stored.has(personalKey)).toBe(false)
  expect(result.current.homeTheme.channelsCatalog).toEqual([])
  expect(result.current.homeMaintenance).toMatchObject({mode: 'no_playlist', freeInstance: true})
})

test("the viewer's lists are tried again with the network", async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u?casa`])
  backend.setReachable(false)
  const {result} = await openHome('')
  await waitFor(() => expect(result.current.homeMaintenance.mode).toBe('no_playlist'))
  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(3))
  expect(result.current.homeMaintenance.mode).toBe('ready')
})

test("the viewer's lists come with the network when it was their code that couldn't be had", async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u?patio`])
  const fetchPersonalHome = jest.fn(input('').fetchPersonalHome).mockRejectedValueOnce(new Error('offline'))
  const {result} = await renderHook(useHomeData, {initialProps: {...input(''), fetchPersonalHome}})
  expect(result.current.homeMaintenance.mode).toBe('loading')
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(3))
})

test('a list that was saved without a network comes with it, beside one that shows already', async () => {
  const [shown, late] = ['personal.m3u?centro', 'nubera.m3u?norte'].map(
    name => `${backend.origin}/lists/${name}`,
  )
  await setStoredPersonalM3uUrls([shown])
  const {result} = await openHome('')
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(3))
  const size = result.current.homeTheme.channelsCatalog?.length

  backend.setReachable(false)
  await setStoredPersonalM3uUrls([shown, late])
  await act(() => result.current.showStoredLists())
  const {homeTheme} = result.current
  expect(homeTheme.channelsCatalog).toHaveLength(size ?? 0)
  // A try that brings nothing new draws no screen again.
  await act(() => result.current.showStoredLists())
  expect(result.current.homeTheme).toBe(homeTheme)

  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(size ?? 0))
})

test("a former password's list leaves the home once the new one's has come, and the device with it", async () => {
  const [former, url] = ['mal', 'demo'].map(
    password => `${backend.origin}/get.php?username=personal&password=${password}`,
  )
  const names = ['Plaza TV', 'Canal que ya no existe']
  const entries = names.map((name, id) => ({name, streamUrl: `http://h/live/personal/mal/${id}.ts`}))
  await writeM3uParsedCache(former, entries)
  await setStoredPersonalM3uUrls([former, url])
  const {result} = await openHome('')
  await waitFor(async () => expect(await getStoredPersonalM3uUrls()).toEqual([url]))
  const listNames = () => result.current.homeTheme.channelsCatalog?.map(({name}) => name)
  await waitFor(() => expect(listNames()).not.toContain(names[1]))
  expect(listNames()).toContain(names[0])
  await waitFor(() => expect(JSON.stringify([...stored])).not.toContain('/mal/'))
})

test('a home without channels says why the stored list gives none', async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/falta.m3u?sur`])
  const {result} = await openHome('')
  await waitFor(() => expect(result.current.homeMaintenance.message).toMatch(/no existe/))
})

test("the stored home of the viewer's lists stays while their provider is away, unless they have changed them", async () => {
  const url = `${backend.origin}/lists/personal.m3u?barrio`
  const personalKey = 'tovix_catalog_cache_v1:_personal'
  await setStoredPersonalM3uUrls([url])
  const before = await openHome('')
  await waitFor(() => expect(stored.has(personalKey)).toBe(true))
  const {channelsCatalog} = before.result.current.homeTheme
  await before.unmount()

  await invalidatePersonalM3uParseCache(url)
  backend.setReachable(false)
  const {result} = await openHome('')
  await act(() => result.current.handleRefreshLiveList())
  expect(result.current.homeMaintenance.mode).toBe('ready')
  expect(result.current.homeTheme.channelsCatalog).toEqual(channelsCatalog)

  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u?otro`])
  await act(() => result.current.showStoredLists())
  expect(result.current.homeMaintenance.mode).toBe('no_playlist')
  expect(stored.has(personalKey)).toBe(false)
})

test('a list that fails after the viewer has replaced it takes nothing from the new one', async () => {
  const letGo = backend.hold('/playlist-fetch')
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/falta.m3u`])
  const {result} = await openHome('')
  await waitFor(async () => expect(await listOperations()).toContain('/playlist-fetch'))
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u?plaza`])
  await act(() => result.current.showStoredLists())
  const {homeTheme} = result.current
  letGo()
  await waitFor(() => expect(result.current.homeTheme).not.toBe(homeTheme))
  expect(result.current.homeMaintenance.mode).toBe('ready')
  expect(result.current.homeTheme.channelsCatalog).toEqual(homeTheme.channelsCatalog)
})

test('a list that is refused is asked for ever less often, and begins anew with the network', async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/get.php?username=personal&password=mal`])
  const repeat = jest.spyOn(globalThis, 'setInterval').mockClear()
  const readWaits = () => repeat.mock.calls.filter(([, ms]) => Number(ms) >= 15_000)
  const {rerender} = await openHome('')
  const seconds = [15, 30, 60, 120, 240, 480, 900, 900]
  for (const count of seconds.keys()) {
    await waitFor(() => expect(readWaits()).toHaveLength(count + 1))
    await act(async () => readWaits()[count][0]())
  }
  await waitFor(() => expect(readWaits()).toHaveLength(seconds.length + 1))
  expect(readWaits().map(([, ms]) => Number(ms) / 1000)).toEqual([...seconds, 900])

  await act(async () => bringNetworkBack())
  await waitFor(() => expect(Number(readWaits().at(-1)?.[1])).toBe(15_000))

  // A device tells of it in its own way.
  await act(async () => readWaits().at(-1)?.[0]())
  await waitFor(() => expect(Number(readWaits().at(-1)?.[1])).toBe(30_000))
  await rerender({...input(''), networkOnline: false})
  await rerender(input(''))
  await waitFor(() => expect(Number(readWaits().at(-1)?.[1])).toBe(15_000))
})

test('a list that was only away is asked for every 15 seconds, and as soon as the app comes back', async () => {
  await setStoredPersonalM3uUrls([`${backend.origin}/lists/personal.m3u?isla`])
  const away = {status: 502, type: 'text/plain', body: 'El proveedor IPTV no responde.'}
  await backend.next({on: '/playlist-fetch', reply: away, times: 0}, {on: '/lists/', reply: away, times: 0})
  const repeat = jest.spyOn(globalThis, 'setInterval').mockClear()
  const readWaits = () => repeat.mock.calls.filter(([, ms]) => Number(ms) >= 15_000)
  const {result} = await openHome('')
  for (const count of [1, 2, 3]) {
    await waitFor(() => expect(readWaits()).toHaveLength(count))
    if (count === 3) await backend.reset()
    await act(async () => setForeground(true))
  }
  await waitFor(() => expect(result.current.homeTheme.channelsCatalog?.length).toBeGreaterThan(3))
  expect(readWaits().map(([, ms]) => ms)).toEqual([15_000, 15_000, 15_000])
})

function readOneEntry() {
  return [{name: 'Canal 1', streamUrl: 'http://h/1.m3u8', streamType: 'live'}]
}

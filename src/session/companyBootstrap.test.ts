/*
 * Runs the hook that finds the company of a page or device against a local backend, with storage,
 * network state and page address replaced by fakes. Several tests open two clients in turn: the
 * first leaves its answer in the store, the second starts from it. Switching the backend off
 * before the second start proves that its key came from the store, and bringing the network back
 * makes the hook ask again.
 */
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {bringNetworkBack} from '../platform/appState.fake'
import {readPageAddress} from '../platform/pageAddress'
import {stored} from '../platform/stores.fake'
import {connectLocalBackend} from './localBackend.fake'
import {useCompanyBootstrap} from './useCompanyBootstrap'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
// Fixes the company that an address without one of its own falls back to, so that the tests can
// name it.
jest.mock('../config/appEnvironment', () => ({
  ...jest.requireActual('../config/appEnvironment'),
  FREE_INSTANCE_COMPANY_KEY: 'lumatrix__d1',
}))
jest.mock('../platform/pageAddress', () => ({readPageAddress: jest.fn(() => null)}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
// Clears what earlier tests remembered; a leftover answer would let a first client open without
// waiting.
beforeEach(async () => {
  stored.clear()
  backend.setReachable(true)
  await backend.reset()
})
afterAll(() => backend.close())

const openPage = (address: string, patienceMs?: number) => openClient(new URL(address), patienceMs)

/** On a device there is no page. A look-up waits for 8 seconds, unless the test has less patience. */
async function openClient(page: URL | null, patienceMs = 8000) {
  jest.mocked(readPageAddress).mockReturnValue(page)
  // Taken before the spy is set, because the replacement calls it; calling the global one there
  // would never end.
  const wait = globalThis.setTimeout
  const clock = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation(((task: () => void, ms?: number) =>
      wait(task, ms === 8000 ? patienceMs : ms)) as typeof wait)
  const client = await renderHook(() => useCompanyBootstrap())
  // Restored right after the first render, so later timers, such as those of waitFor, run as
  // usual.
  clock.mockRestore()
  return client
}

test.each([
  ['http://localhost:4100/nubera', {route: 'home', resolvedCompanyKey: 'nubera', companyKeyPending: false}],
  [
    'http://localhost:4100/x?companyKey=acme&tovix_preview=1',
    {resolvedCompanyKey: 'acme', accessPreviewMode: true},
  ],
  ['http://localhost:4100/panel', {route: 'panel'}],
  [
    'http://localhost:4100/empresa/nubera/api-crm/wizard',
    {route: 'crm_wizard', resolvedCompanyKey: 'nubera'},
  ],
])('the page %s opens at once as %j', async (address, expected) => {
  const {result} = await openPage(address)
  expect(result.current).toMatchObject(expected)
})

/**
 * Gives pending requests 100 ms of real time to end, within act so that their state updates are
 * applied.
 */
const settle = () => act(async () => void (await new Promise(resolve => setTimeout(resolve, 100))))

test('a company’s own address waits for it, has it at once from then on, and gets it back when it was gone', async () => {
  const address = 'http://brumal.localhost:4100/'
  backend.setReachable(false)
  const first = await openPage(address)
  await settle()
  // An unreachable backend is no answer: the address stays pending and doesn't fall back to
  // another company.
  expect(first.result.current.companyKeyPending).toBe(true)
  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(first.result.current.resolvedCompanyKey).toMatch(/^brumal/))
  // Leaves the store as it is, so the next client finds what this one learnt.
  await first.unmount()

  backend.setReachable(false)
  const second = await openPage(address)
  expect(second.result.current.companyKeyPending).toBe(false)
  expect(second.result.current.resolvedCompanyKey).toMatch(/^brumal/)
  await settle()
  backend.setReachable(true)
  // Serves a single question: the repeated one below gets the backend's usual answer again.
  await backend.next({on: 'companyKeyByPublicHostname', value: {found: false, companyKey: null}})
  const repeat = jest.spyOn(globalThis, 'setInterval')
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(second.result.current.resolvedCompanyKey).toBe('lumatrix__d1'))
  // Takes the callback of the hook's one-minute timer and calls it directly, so the test needn't
  // wait a minute.
  const askAgain = repeat.mock.calls.findLast(([, everyMs]) => everyMs === 60_000)?.[0]
  await act(async () => askAgain?.())
  await waitFor(() => expect(second.result.current.resolvedCompanyKey).toMatch(/^brumal/))
  await second.unmount()
})

// In the second row the patience is 0 ms and the answer takes 300 ms, so the look-up gives up
// first; in the third the backend doesn't know the question.
test.each([
  ['says so', 8000, {value: {found: false, companyKey: null}}],
  ['says so too late', 0, {delayMs: 300, value: {found: false, companyKey: null}}],
  ['can’t be asked', 8000, {error: 'Cannot query field "companyKeyByPublicHostname" on type "Query".'}],
])(
  'an address without a company opens at once after the backend %s, until it gets one',
  async (_, patienceMs, answer) => {
    const address = 'http://listas.localhost:4100/'
    await backend.next({on: 'companyKeyByPublicHostname', ...answer})
    const first = await openPage(address, patienceMs)
    expect(first.result.current.companyKeyPending).toBe(true)
    await waitFor(() => expect(first.result.current.companyKeyPending).toBe(false))
    await first.unmount()

    backend.setReachable(false)
    const second = await openPage(address)
    // With the backend off, being ready at once can only come from what the first client stored.
    expect(second.result.current).toMatchObject({
      companyKeyPending: false,
      resolvedCompanyKey: 'lumatrix__d1',
    })
    await settle()
    backend.setReachable(true)
    // The remembered lack of a company must not be final: a later answer replaces it.
    await backend.next({on: 'companyKeyByPublicHostname', value: {found: true, companyKey: 'acme__a1'}})
    await act(async () => bringNetworkBack())
    await waitFor(() => expect(second.result.current.resolvedCompanyKey).toBe('acme__a1'))
    await second.unmount()
  },
)

test('an older backend that can’t be asked takes no company from its address', async () => {
  const address = 'http://brumal.localhost:4100/'
  const first = await openPage(address)
  await waitFor(() => expect(first.result.current.resolvedCompanyKey).toMatch(/^brumal/))
  await first.unmount()
  await backend.next({
    on: 'companyKeyByPublicHostname',
    error: 'Cannot query field "companyKeyByPublicHostname"',
  })
  const second = await openPage(address)
  // Two calls, one for each client. Without this wait the check below could pass before the second
  // had asked, since its key is already remembered.
  await waitFor(async () => expect(await backend.listCalls()).toHaveLength(2))
  await settle()
  expect(second.result.current.resolvedCompanyKey).toMatch(/^brumal/)
  await second.unmount()
})

test('a device without a company of its build asks for each of its hosts until one has a company', async () => {
  // One answer for each host in turn: an error, a company with a blank key, and a key with spaces.
  // The first two must lead on to the next host, and the third is trimmed.
  await backend.next(
    {on: 'companyKeyByPublicHostname', error: 'no'},
    {on: 'companyKeyByPublicHostname', value: {found: true, companyKey: ''}},
    {on: 'companyKeyByPublicHostname', value: {found: true, companyKey: ' acme__a1 '}},
  )
  const {result} = await openClient(null)
  await waitFor(() => expect(result.current.resolvedCompanyKey).toBe('acme__a1'))
  // Three questions show that neither an error nor a blank key ended the search.
  expect(await backend.listCalls()).toHaveLength(3)
})

test('an answer that came too late still names the company', async () => {
  const value = {found: true, companyKey: 'acme__a1'}
  await backend.next({on: 'companyKeyByPublicHostname', delayMs: 300, value})
  // With no patience the look-up gives up long before the answer at 300 ms, which must still be
  // taken up.
  const {result} = await openClient(null, 0)
  await waitFor(() => expect(result.current.resolvedCompanyKey).toBe('acme__a1'))
})

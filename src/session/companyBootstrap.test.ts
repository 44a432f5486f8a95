import {act, renderHook, waitFor} from '@testing-library/react-native'
import {bringNetworkBack} from '../platform/appState.fake'
import {readPageAddress} from '../platform/pageAddress'
import {connectLocalBackend} from './localBackend.fake'
import {useCompanyBootstrap} from './useCompanyBootstrap'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../config/appEnvironment', () => ({
  ...jest.requireActual('../config/appEnvironment'),
  FREE_INSTANCE_COMPANY_KEY: 'lumatrix__d1',
}))
jest.mock('../platform/pageAddress', () => ({readPageAddress: jest.fn(() => null)}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  backend.setReachable(true)
  await backend.reset()
})
afterAll(() => backend.close())

const openPage = (address: string) => {
  jest.mocked(readPageAddress).mockReturnValue(new URL(address))
  return renderHook(() => useCompanyBootstrap())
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

test('a company’s own address waits for it, has it at once from then on, and forgets one that is gone', async () => {
  const address = 'http://brumal.localhost:4100/'
  const settle = () => act(async () => void (await new Promise(resolve => setTimeout(resolve, 100))))
  backend.setReachable(false)
  const first = await openPage(address)
  await settle()
  expect(first.result.current.companyKeyPending).toBe(true)
  backend.setReachable(true)
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(first.result.current.resolvedCompanyKey).toMatch(/^brumal/))
  await first.unmount()

  backend.setReachable(false)
  const second = await openPage(address)
  expect(second.result.current.companyKeyPending).toBe(false)
  expect(second.result.current.resolvedCompanyKey).toMatch(/^brumal/)
  await settle()
  backend.setReachable(true)
  await backend.next({on: 'companyKeyByPublicHostname', value: {found: false, companyKey: null}})
  await act(async () => bringNetworkBack())
  await waitFor(() => expect(second.result.current.resolvedCompanyKey).toBe('lumatrix__d1'))
  await second.unmount()
  const third = await openPage(address)
  expect(third.result.current.companyKeyPending).toBe(true)
  await third.unmount()
})

test('a device without a company of its build asks for each of its hosts until one has a company', async () => {
  jest.mocked(readPageAddress).mockReturnValue(null)
  await backend.next(
    {on: 'companyKeyByPublicHostname', error: 'no'},
    {on: 'companyKeyByPublicHostname', value: {found: true, companyKey: ''}},
    {on: 'companyKeyByPublicHostname', value: {found: true, companyKey: ' acme__a1 '}},
  )
  const {result} = await renderHook(() => useCompanyBootstrap())
  await waitFor(() => expect(result.current.resolvedCompanyKey).toBe('acme__a1'))
  expect(await backend.listCalls()).toHaveLength(3)
})

test('an answer that came too late still names the company', async () => {
  jest.mocked(readPageAddress).mockReturnValue(null)
  // The look-ups' patience ends at once.
  const wait = globalThis.setTimeout
  const clock = jest
    .spyOn(globalThis, 'setTimeout')
    .mockImplementation(((task: () => void, ms?: number) => wait(task, ms === 8000 ? 0 : ms)) as typeof wait)
  const value = {found: true, companyKey: 'acme__a1'}
  await backend.next({on: 'companyKeyByPublicHostname', delayMs: 300, value})
  const {result} = await renderHook(() => useCompanyBootstrap())
  await waitFor(() => expect(result.current.resolvedCompanyKey).toBe('acme__a1'))
  clock.mockRestore()
})

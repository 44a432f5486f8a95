/*
 * Logs two subscribers in, one after the other, against a local backend and checks that what the
 * first had open is gone for the second. The sections, the channel control and the viewer access
 * run in one hook, as the access resets the state of the other two.
 */
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {ALL_MODULES} from '../session/companyModules'
import {READY} from '../session/homeData.types'
import {connectLocalBackend} from '../session/localBackend.fake'
import {loginClienteTv} from '../session/loginClienteTv'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import {useHomeSections} from './useHomeSections'
import {useLiveChannelControl} from './useLiveChannelControl'
import {useViewerAccess} from './useViewerAccess'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const companyKey = 'nubera__t1'
/**
 * Holds just the fields this test needs, hence the cast. All the company keys agree, and preview
 * mode is off.
 */
const client = {
  route: 'home',
  companyKey,
  routeCompanyKey: companyKey,
  resolvedCompanyKey: companyKey,
  setResolvedCompanyKey: () => {},
  accessPreviewMode: false,
} as unknown as ClientCompany
const home = {homeMaintenance: READY, companyThemeReady: true} as CompanyHome
const displayChannels = ['1', '2', '3'].map(name => ({name, streamUrl: `http://h/live/${name}.m3u8`}))

function useClient() {
  const sections = useHomeSections(ALL_MODULES)
  const live = useLiveChannelControl({displayChannels})
  return {sections, live, viewer: useViewerAccess({isUpdateForced: false, client, home, sections, live})}
}

test('the next subscriber finds neither the section nor the channel of the former one', async () => {
  const {result} = await renderHook(useClient)
  await waitFor(() => expect(result.current.viewer.access.loading).toBe(false))
  // The login only fetches a token; the session learns of the subscriber when onTvJwt gets it. A
  // failed login would pass on an empty token.
  const enter = async (usuarioCi: string) => {
    const answer = await loginClienteTv({companyKey, usuarioCi, password: 'demo1234', deviceId: 'd'})
    await act(async () => result.current.viewer.onTvJwt(answer?.token ?? ''))
  }
  const look = () => [result.current.sections.homeSection, result.current.live.previewChannel?.name]

  await enter('ana')
  await act(async () => {
    result.current.sections.setHomeSection('live')
    // The index counts from zero, so 2 is the channel named '3'.
    result.current.live.setPreviewSelIndex(2)
  })
  expect(look()).toEqual(['live', '3'])
  await act(() => result.current.viewer.logOut())
  await enter('carla')
  expect(result.current.viewer.tvUserLabel).toBe('carla')
  // The section is back to none, and with the chosen index forgotten the preview falls back to the
  // first channel.
  expect(look()).toEqual(['', '1'])
})

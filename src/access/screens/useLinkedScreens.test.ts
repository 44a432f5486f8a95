/*
 * Runs the real hook against a local backend that is started once for all tests here, with the
 * key-value store replaced by a fake. The test logs in, activates a screen for device 'd', stores
 * a label on the device and only then renders the hook.
 */
import {renderHook, waitFor} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {loginClienteTv} from '../../session/loginClienteTv'
import {activateTvClientScreen, fetchTvClientScreens} from '../../session/tvClientScreens'
import {writeTvDeviceLabel} from '../../session/tvDevice'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {useLinkedScreens} from './useLinkedScreens'

// Jest lifts this call above the imports, so the factory has to require the fake itself and can't
// use an imported name.
jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('a name just given to this device stands in the list at once', async () => {
  const device = {companyKey: 'nubera__t1', deviceId: 'd'}
  const login = await loginClienteTv({...device, usuarioCi: 'ana', password: 'demo1234'})
  const access = {...device, tvJwt: login?.token ?? ''}
  // Takes the account's first screen; with an empty list this line throws.
  const [{id, nombrePantalla}] = await fetchTvClientScreens(access)
  await activateTvClientScreen({...access, screenId: Number(id), nombrePantalla})
  // Has to come before the render, because a load reads the stored label once, right after its
  // fetch.
  await writeTvDeviceLabel(device.companyKey, 'Mi móvil')

  const input = {...access, canUnlink: true, currentDeviceId: 'd', onTvLogout: () => {}}
  const {result} = await renderHook(() => useLinkedScreens(input), {wrapper: LanguageProvider})
  // Loading starts as true when there is a company key, so this waits for the first load to end.
  await waitFor(() => expect(result.current.loading).toBe(false))
  const devices = result.current.payload.screens.flatMap(screen => screen.devices ?? [])
  expect(devices.find(({deviceId}) => deviceId === 'd')?.deviceLabel).toBe('Mi móvil')
})

import {act, renderHook, waitFor} from '@testing-library/react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {loginClienteTv} from '../../session/loginClienteTv'
import {useScreenSelection} from './useScreenSelection'

jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

const companyKey = 'nubera__t1'
const lost = {on: 'tvClientScreens', reply: {status: 502, type: 'text/html', body: ''}}

test('a full account whose screens were lost reads them anew, also after it has deleted one', async () => {
  jest.spyOn(console, 'debug').mockImplementation(() => {})
  const login = {companyKey, usuarioCi: 'carla', password: 'demo1234', deviceId: 'd'}
  const token = (await loginClienteTv(login))?.token ?? ''
  await backend.next(lost)
  const {result} = await renderHook(() =>
    useScreenSelection(companyKey, {token, rememberSession: false, deviceId: 'd'}),
  )
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  expect(result.current).toMatchObject({isRead: false, error: expect.stringContaining('502')})

  await act(() => result.current.reload())
  expect(result.current).toMatchObject({isRead: true, isFull: true, error: ''})
  const [first, ...others] = result.current.list
  await backend.next(lost)
  await act(() => result.current.remove(first))
  expect(result.current).toMatchObject({isRead: false, list: others})

  await act(() => result.current.reload())
  expect(result.current).toMatchObject({isRead: true, isFull: false, list: others})
})

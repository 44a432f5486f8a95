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
let now = Date.now()
/** Stands, however busy the machine is. */
const wait = (ms: number) => {
  now += ms
}
beforeEach(() => jest.spyOn(Date, 'now').mockImplementation(() => now))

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
  wait(500)
  const [first, ...others] = result.current.list
  await backend.next(lost)
  await act(() => result.current.remove(first))
  expect(result.current).toMatchObject({isRead: false, list: others})

  await act(() => result.current.reload())
  expect(result.current).toMatchObject({isRead: true, isFull: false, list: others})
})

test('who presses a screen’s × again and again deletes that one alone, and takes none of the others', async () => {
  const login = {companyKey, usuarioCi: 'ana', password: 'demo1234', deviceId: 'd'}
  const token = (await loginClienteTv(login))?.token ?? ''
  const {result} = await renderHook(() =>
    useScreenSelection(companyKey, {token, rememberSession: false, deviceId: 'd'}),
  )
  await waitFor(() => expect(result.current.isRead).toBe(true))
  const [first, next] = result.current.list
  await act(() => result.current.remove(first))
  await act(() => result.current.remove(next))
  wait(300)
  await act(() => result.current.remove(next))
  wait(300)
  await act(() => result.current.choose(next))
  expect(result.current).toMatchObject({list: [next], isLeaving: false})

  wait(500)
  await act(() => result.current.choose(next))
  expect(result.current.isLeaving).toBe(true)
})

test('a screen whose answer got lost is taken, not made a second time', async () => {
  const login = {companyKey, usuarioCi: 'josé', password: 'demo1234', deviceId: 'd'}
  const token = (await loginClienteTv(login))?.token ?? ''
  const {result} = await renderHook(() =>
    useScreenSelection(companyKey, {token, rememberSession: false, deviceId: 'd'}),
  )
  await waitFor(() => expect(result.current.isRead).toBe(true))
  await act(() => result.current.setNewName('Estudio'))
  backend.loseAnswer('createTvClientScreen')
  await act(() => result.current.create())
  expect(result.current).toMatchObject({isLeaving: true, error: ''})
  await act(() => result.current.reload())
  expect(result.current.list.map(({nombrePantalla}) => nombrePantalla)).toEqual(['Estudio'])
})

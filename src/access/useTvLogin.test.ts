import {act, renderHook, waitFor} from '@testing-library/react-native'
import {stored} from '../platform/stores.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {LanguageProvider} from '../ui/LanguageProvider'
import {useTvLogin} from './useTvLogin'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => stored.clear())
afterAll(() => backend.close())

test.each([
  ['turned on', '0', [true], true],
  ['turned off', '1', [false], false],
  ['turned off and on again', '1', [false, true], true],
])(
  '“Mantener sesión activa”, %s while the login is on its way, holds',
  async (_, before, turns, expected) => {
    stored.set('tovix_tv_remember_nubera__t1', before)
    const onSuccess = jest.fn()
    const login = {companyKey: 'nubera', tokenKey: 'nubera__t1', sessionMessage: '', onSuccess}
    const {result} = await renderHook(() => useTvLogin(login), {wrapper: LanguageProvider})
    await waitFor(() => expect(result.current.rememberSession).toBe(before === '1'))
    const letGo = backend.hold('loginClienteTv')
    await act(async () => void result.current.submit('ana', 'demo1234'))
    for (const isOn of turns) await act(async () => result.current.onRememberSessionChange(isOn))
    await act(async () => letGo())
    await waitFor(() => expect(onSuccess).toHaveBeenCalled())
    expect(onSuccess).toHaveBeenCalledWith(expect.objectContaining({rememberSession: expected}))
    expect(result.current.rememberSession).toBe(expected)
  },
)

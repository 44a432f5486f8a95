import {act, renderHook, waitFor} from '@testing-library/react-native'
import {stored} from '../platform/stores.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {loginClienteTv} from '../session/loginClienteTv'
import {useTvSession} from '../session/useTvSession'
import {answerAppAlert, appAlert, openAppAlerts} from '../ui/appAlert'
import {LanguageProvider} from '../ui/LanguageProvider'
import {useNotifications} from './notices/useNotifications'

jest.mock('../platform/keyValueStore', () => require('../platform/stores.fake'))
jest.mock('../platform/protectedStore', () => require('../platform/stores.fake'))
jest.mock('../platform/appState', () => require('../platform/appState.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(() => stored.clear())
afterAll(() => backend.close())

const companyKey = 'nubera__t1'

test('what a subscriber was asked, and how a change of theirs ended, reaches nobody after they signed out', async () => {
  const session = await renderHook(useTvSession, {
    initialProps: {
      route: 'home',
      companyKey,
      routeCompanyKey: companyKey,
      resolvedCompanyKey: companyKey,
      setResolvedCompanyKey: () => {},
      accessPreviewMode: false,
      homeSection: 'notifications',
    },
  })
  await waitFor(() => expect(session.result.current.companyAccessLoading).toBe(false))
  const login = {companyKey, usuarioCi: 'ana', password: 'demo1234', deviceId: 'd'}
  const token = (await loginClienteTv(login))?.token ?? ''
  await act(async () => session.result.current.onTvJwt(token))
  const notices = await renderHook(() => useNotifications(companyKey, token, () => {}), {
    wrapper: LanguageProvider,
  })
  await waitFor(() => expect(notices.result.current.loading).toBe(false))
  const clear = async () => {
    await act(async () => notices.result.current.askToClear())
    const [question] = openAppAlerts.get()
    await act(async () => answerAppAlert(question, question.buttons[1]))
  }

  await backend.next({on: 'clearInAppNotifications', error: 'Espere un momento.'})
  await clear()
  await waitFor(() => expect(openAppAlerts.get()).toMatchObject([{message: 'Espere un momento.'}]))

  await act(async () => answerAppAlert(openAppAlerts.get()[0]))
  await backend.next({on: 'clearInAppNotifications', error: 'Espere un momento.'})
  const letGo = backend.hold('clearInAppNotifications')
  await clear()
  appAlert('¿Continuamos?')
  await act(() => session.result.current.logOut())
  expect(openAppAlerts.get()).toEqual([])
  await act(async () => letGo())
  await waitFor(() => expect(notices.result.current.isClearing).toBe(false))
  expect(openAppAlerts.get()).toEqual([])
})

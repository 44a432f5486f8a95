import {act, renderHook, waitFor} from '@testing-library/react-native'
import {graphqlRequest} from '../../config/graphqlRequest'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {answerAppAlert, openAppAlerts} from '../../ui/appAlert'
import {LanguageProvider} from '../../ui/LanguageProvider'
import {useNotifications} from './useNotifications'

jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/protectedStore', () => require('../../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

test('whoever needs no login clears the notices for their address, and no late answer brings them back', async () => {
  const companyKey = 'brumal__t1'
  await graphqlRequest(
    `mutation {createInAppNotification(companyKey: "${companyKey}", title: "Corte") {id}}`,
    {},
    {companyKey},
  )
  const repeat = jest.spyOn(globalThis, 'setInterval')
  const {result} = await renderHook(() => useNotifications(companyKey, '', () => {}), {
    wrapper: LanguageProvider,
  })
  await waitFor(() => expect(result.current.list).not.toEqual([]))
  const poll = repeat.mock.calls.find(([, ms]) => ms === 10_000)?.[0] as () => Promise<void>

  const letGo = backend.hold('launcherNotifications')
  const latePoll = poll()
  await waitFor(async () =>
    expect((await backend.listCalls()).filter(({on}) => on === 'launcherNotifications')).toHaveLength(2),
  )
  await act(async () => result.current.askToClear())
  const [question] = openAppAlerts.get()
  await act(async () => answerAppAlert(question, question.buttons[1]))
  await waitFor(() => expect(result.current.list).toEqual([]))
  expect(openAppAlerts.get()).toEqual([])

  letGo()
  await act(() => latePoll)
  expect(result.current.list).toEqual([])
  await act(poll)
  expect(result.current.list).toEqual([])
})

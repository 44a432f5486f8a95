import {act, render, screen, waitFor} from '@testing-library/react-native'
import {Text} from 'react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {type Client, loginPanelEmpresa} from '../companyOperations'
import {LookStoreProvider, useLookStore} from './lookContext'

jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

function Look() {
  const {isLoaded, themeForm, streamReconnectDelaySecStr} = useLookStore()
  return <Text>{`${isLoaded} ${themeForm.appName} ${streamReconnectDelaySecStr}`}</Text>
}

function panelOf(company: Client) {
  const ignore = () => {}
  return (
    <LookStoreProvider
      company={company}
      streamReconnectDelaySec={8}
      onCompanyUpdated={ignore}
      onSave={ignore}
      refreshGeoStatus={async () => {}}
    >
      <Look />
    </LookStoreProvider>
  )
}

test('the look of a company that signed out never shows in the next one’s panel', async () => {
  const [first, second] = await Promise.all(
    ['brumal', 'nubera'].map(async username => {
      const answer = await loginPanelEmpresa({username, password: 'demo1234'})
      return answer!.company!
    }),
  )
  const letGo = backend.hold('temaEmpresa')
  await render(panelOf(first))
  expect(screen.getByText('false  8')).toBeTruthy()
  await screen.rerender(panelOf(second))
  await waitFor(() => expect(screen.getByText('true Nubera Play 8')).toBeTruthy())
  await act(async () => {
    letGo()
    await new Promise(resolve => setTimeout(resolve))
  })
  expect(screen.getByText('true Nubera Play 8')).toBeTruthy()
})

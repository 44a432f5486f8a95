/*
 * Renders a company's look through its provider against a local fake backend and checks what
 * happens when answers arrive late. Small probe components print the store's values as text, and
 * pressing that text saves. The tests hold back one backend operation, change who is signed in or
 * what is typed, then let the answer go and read the screen again. The backend is shared by the
 * tests and closed after the last one.
 */
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {useState} from 'react'
import {Text, TextInput} from 'react-native'
import {tabStore} from '../../platform/tabStore'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {type Client, loginPanelEmpresa} from '../companyOperations'
import {isPanelSignedIn} from '../usePanelSession'
import {LookStoreProvider, useLookStore} from './lookContext'

// Jest lifts these calls above the imports, so the factories load the fake themselves instead of
// using an imported name.
jest.mock('../../platform/keyValueStore', () => require('../../platform/stores.fake'))
jest.mock('../../platform/tabStore', () => ({
  tabStore: jest.requireActual('../../platform/stores.fake').keyValueStore,
}))

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

/**
 * Before the look has loaded the app name is empty, which leaves two spaces in the text: `false
 * 8`.
 */
function Look() {
  const {isLoaded, themeForm, streamReconnectDelaySecStr, handleSubmit} = useLookStore()
  return (
    <Text onPress={() => void handleSubmit()}>
      {`${isLoaded} ${themeForm.appName} ${streamReconnectDelaySecStr}`}
    </Text>
  )
}

function panelOf(company: Client) {
  const ignore = () => {}
  return (
    <ServerDataProvider user={`panel:${company.id}`} isSignedIn={() => isPanelSignedIn(company.id)}>
      <LookStoreProvider
        company={company}
        streamReconnectDelaySec={8}
        onCompanyUpdated={ignore}
        onSave={ignore}
        refreshGeoStatus={async () => {}}
      >
        <Look />
      </LookStoreProvider>
    </ServerDataProvider>
  )
}

const signIn = async (username: string) => {
  const answer = await loginPanelEmpresa({username, password: 'demo1234'})
  return answer!.company!
}

test('the look of a company that signed out never shows in the next one’s panel', async () => {
  const [first, second] = await Promise.all(['brumal', 'nubera'].map(signIn))
  const letGo = backend.hold('temaEmpresa')
  await render(panelOf(first))
  expect(screen.getByText('false  8')).toBeTruthy()
  await screen.rerender(panelOf(second))
  // Turns are taken per company id, so the second company's look needn't wait for the first one's
  // held request.
  await waitFor(() => expect(screen.getByText('true Nubera Play 8')).toBeTruthy())
  await act(async () => {
    letGo()
    // Gives the late answer a turn of the event loop to reach the screen; without it the last
    // check could pass too early.
    await new Promise(resolve => setTimeout(resolve))
  })
  expect(screen.getByText('true Nubera Play 8')).toBeTruthy()
})

test('whoever signs in next isn’t told what came of the former one’s save, though of the same company', async () => {
  const company = await signIn('brumal')
  const session = 'tovix_panel_company_id'
  tabStore.set(session, String(company.id))
  await render(panelOf(company))
  const letGo = backend.hold('updateClient')
  // Waiting for `true` matters: a press before the look is loaded just asks the user to wait and
  // saves nothing.
  await fireEvent.press(await screen.findByText('true Brumal TV 8'))
  tabStore.remove(session)
  await screen.rerender(<Text />)
  // The same id is back before the held answer goes out, so the id alone can't tell the two
  // sign-ins apart.
  tabStore.set(session, String(company.id))
  letGo()
  await screen.rerender(panelOf(company))
  // This load queues behind the former save, as both are for one company, so any message from that
  // save would be there by now.
  await screen.findByText('true Brumal TV 8')
  expect(openAppAlerts.get()).toEqual([])
})

function Delay() {
  const {streamReconnectDelaySecStr, setStreamReconnectDelaySecStr} = useLookStore()
  return (
    <TextInput
      aria-label="Segundos"
      value={streamReconnectDelaySecStr}
      onChangeText={setStreamReconnectDelaySecStr}
    />
  )
}

/**
 * Hands the saved seconds back as a prop, so a finished save could overwrite the field.
 * `isSignedIn` stays true because a save skips `onSave` once the user has signed out.
 */
function DelayPanel({company}: {company: Client}) {
  const [delaySec, setDelaySec] = useState(8)
  return (
    <ServerDataProvider user={`panel:${company.id}`} isSignedIn={() => true}>
      <LookStoreProvider
        company={company}
        streamReconnectDelaySec={delaySec}
        onCompanyUpdated={() => {}}
        onSave={saved => setDelaySec(saved.streamReconnectDelaySec)}
        refreshGeoStatus={async () => {}}
      >
        <Look />
        <Delay />
        <Text>{`kept: ${delaySec}`}</Text>
      </LookStoreProvider>
    </ServerDataProvider>
  )
}

test('the seconds before a reconnect are kept as they stood at the press; what is typed since stays', async () => {
  const company = await signIn('nubera')
  await render(<DelayPanel company={company} />)
  const save = await screen.findByText('true Nubera Play 8')
  const field = screen.getByLabelText('Segundos')
  await fireEvent.changeText(field, '')
  // An emptied field has to stay empty while typing, not jump back to the saved 8.
  expect(field).toHaveProp('value', '')
  await fireEvent.changeText(field, '5')
  const letGo = backend.hold('updateClient')
  const saving = fireEvent.press(save)
  // The store read the delay at the press, before its first wait: 5 is saved although the field
  // now says 52.
  await fireEvent.changeText(field, '52')
  letGo()
  await saving
  expect(await screen.findByText('kept: 5')).toBeTruthy()
  expect(field).toHaveProp('value', '52')
  // The pattern leaves out the seconds, which the typing has changed. This second press saves the
  // 52.
  await fireEvent.press(screen.getByText(/^true/))
  expect(await screen.findByText('kept: 52')).toBeTruthy()
})

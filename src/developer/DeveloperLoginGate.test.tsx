/*
 * Shows that the gate reads the session again whenever the page returns. The same return is played
 * twice, first with the session in place and then after it was cleared, so the session alone makes
 * the difference.
 */
import {act, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {buildSettings} from '../config/buildSettings.generated'
import {bringPageBack} from '../platform/appState.fake'
import {DeveloperLoginGate} from './DeveloperLoginGate'
import {clearDeveloperSession, setDeveloperSession} from './developerSession'

jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/video', () => jest.requireActual('../platform/video.fake'))
jest.mock('../platform/tabStore', () => ({tabStore: require('../platform/stores.fake').keyValueStore}))

test('a console that comes back by the way back asks for the login when its operator has left', async () => {
  buildSettings.DEVELOPER_GATE_USERNAME = 'demo'
  setDeveloperSession()
  await render(
    <DeveloperLoginGate onBack={() => {}}>
      <Text>Empresas</Text>
    </DeveloperLoginGate>,
  )
  // Still signed in, so the return must leave the children where they are.
  await act(async () => bringPageBack())
  expect(screen.getByText('Empresas')).toBeVisible()
  // Clearing the session doesn't move the gate's own stage; the return that follows makes it look.
  clearDeveloperSession()
  await act(async () => bringPageBack())
  expect(screen.queryByText('Empresas')).toBeNull()
  expect(screen.getByLabelText('Contraseña')).toBeVisible()
})

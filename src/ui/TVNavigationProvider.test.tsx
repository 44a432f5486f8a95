import {act, render} from '@testing-library/react-native'
import {answerAppAlert, appAlert, openAppAlerts} from './appAlert'
import {TVNavigationProvider} from './TVNavigationProvider'

const mockPage = {hasControls: false, hasFocus: false}

jest.mock('../platform/tvFocus', () => ({
  ...jest.requireActual('../platform/tvFocus'),
  primeWebTvFocus: () => {
    if (mockPage.hasControls) mockPage.hasFocus = true
  },
}))

beforeEach(() => jest.useFakeTimers())

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))

test('a remote finds something focused on a page that is drawn late, and after a question whose page has gone', async () => {
  await render(<TVNavigationProvider tvRemote screenKey="home:series" />)
  await pass(600)
  mockPage.hasControls = true
  await pass(500)
  expect(mockPage.hasFocus).toBe(true)

  await pass(5000)
  await act(() => appAlert('Salir de la aplicación'))
  await pass(5000)
  mockPage.hasFocus = false
  await act(() => answerAppAlert(openAppAlerts.get()[0]))
  await pass(500)
  expect(mockPage.hasFocus).toBe(true)
})

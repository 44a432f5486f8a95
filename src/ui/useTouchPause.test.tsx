import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {AppAlertHost} from './AppAlertHost'
import {appAlert} from './appAlert'

jest.unmock('./useTouchPause')

test('a second tap answers no alert that the first one opened', async () => {
  jest.useFakeTimers()
  const restart = jest.fn()
  await render(<AppAlertHost />)
  await act(() => appAlert('¿Continuamos?', '', [{text: 'Desde 0', onPress: restart}]))
  const answer = screen.getByRole('button', {name: 'Desde 0'})
  await fireEvent.press(answer)
  expect(restart).not.toHaveBeenCalled()

  await act(() => jest.advanceTimersByTimeAsync(500))
  await fireEvent.press(answer)
  expect(restart).toHaveBeenCalledTimes(1)
})

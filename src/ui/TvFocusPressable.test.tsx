import {fireEvent, render, screen} from '@testing-library/react-native'
import {TvFocusPressable} from './TvFocusPressable'

jest.mock('../platform/device', () => ({isBrowser: true}))

test('a button that Enter has closed takes nothing of the next mouse press', async () => {
  const onPress = jest.fn()
  const {rerender} = await render(<TvFocusPressable key="ok" accessibilityLabel="OK" onPress={() => {}} />)
  const ignore = () => {}
  const enter = {nativeEvent: {key: 'Enter'}, preventDefault: ignore, stopPropagation: ignore}
  await fireEvent(screen.getByLabelText('OK'), 'keyDown', enter)
  await rerender(<TvFocusPressable key="remove" accessibilityLabel="Eliminar" onPress={onPress} />)

  const soon = Date.now() + 1000
  jest.spyOn(Date, 'now').mockReturnValue(soon)
  await fireEvent.press(screen.getByLabelText('Eliminar'))
  expect(onPress).toHaveBeenCalledTimes(1)
})

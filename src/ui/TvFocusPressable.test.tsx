import {fireEvent, render, screen} from '@testing-library/react-native'
import {StyleSheet} from 'react-native'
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

test('the focus leaves a button the ground that its sign was chosen for', async () => {
  await render(<TvFocusPressable accessibilityLabel="OK" style={{backgroundColor: '#FFFFFF'}} />)
  await fireEvent(screen.getByLabelText('OK'), 'focus', {nativeEvent: {}})
  const {backgroundColor, borderColor} = StyleSheet.flatten(screen.getByLabelText('OK').props.style)
  expect([backgroundColor, borderColor]).toEqual(['#FFFFFF', 'rgba(255, 255, 255, 0.92)'])
})

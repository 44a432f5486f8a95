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

test('a clock that is set back takes no button away', async () => {
  const onPress = jest.fn()
  await render(<TvFocusPressable accessibilityLabel="OK" onPress={onPress} />)
  await fireEvent.press(screen.getByLabelText('OK'))
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 3_600_000)
  await fireEvent.press(screen.getByLabelText('OK'))
  expect(onPress).toHaveBeenCalledTimes(2)
})

test.each([
  ['#FFFFFF', 'and a dark line, which its white ring needs', true],
  ['#111111', 'and no more', false],
  ['rgba(255, 255, 255, 0.08)', 'and no more', false],
])(
  'the focus leaves a button in %s the ground that its sign was chosen for, %s',
  async (ground, _, hasLine) => {
    await render(<TvFocusPressable accessibilityLabel="OK" style={{backgroundColor: ground}} />)
    await fireEvent(screen.getByLabelText('OK'), 'focus', {nativeEvent: {}})
    const ring = StyleSheet.flatten(screen.getByLabelText('OK').props.style)
    expect([ring.backgroundColor, ring.borderColor]).toEqual([ground, 'rgba(255, 255, 255, 0.92)'])
    expect(String(ring.boxShadow).includes('inset')).toBe(hasLine)
  },
)

/*
 * Renders one tile with its delete badge and checks that each names the other as its neighbour for
 * the arrow keys.
 */
import {render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {CircleTile} from './CircleTile'

/** A device's number for a view. */
jest.mock('react-native/Libraries/ReactNative/RendererProxy', () => ({
  ...jest.requireActual('react-native/Libraries/ReactNative/RendererProxy'),
  // Gives back the view's label instead of a number, so the expectations can name the neighbour by
  // its button text.
  findNodeHandle: ({props}: {props: {accessibilityLabel: string}}) => props.accessibilityLabel,
}))

// The links appear only in a second render, after the tile's effect has stored both views; the
// awaited render includes it.
test('on a television’s own system the arrows lead from a screen to its × and back', async () => {
  const [use, remove] = ['Usar pantalla Sala', 'Eliminar Sala']
  const presses = {onPress: () => {}, onDelete: () => {}}
  await render(
    <CircleTile index={0} size={150} zoom={1} label={use} deleteLabel={remove} {...presses}>
      <Text>Sala</Text>
    </CircleTile>,
  )
  expect(screen.getByRole('button', {name: use}).props.nextFocusUp).toBe(remove)
  expect(screen.getByRole('button', {name: remove}).props.nextFocusDown).toBe(use)
})

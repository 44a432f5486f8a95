import {render, screen} from '@testing-library/react-native'
import {View} from 'react-native'
import {ScreenContexts} from './ScreenContexts'
import {useRowTrap} from './useRowTrap'

function Row() {
  return <View {...useRowTrap()} testID="row" />
}

test.each([
  ['top', true, true],
  ['bottom', true, true],
  ['left', false, true],
  ['right', true, false],
])('with the menu at the %s a row keeps Left: %s, and Right: %s', async (navigationMode, left, right) => {
  await render(
    <ScreenContexts look={{navigationMode}}>
      <Row />
    </ScreenContexts>,
  )
  expect(screen.getByTestId('row').props).toMatchObject({trapFocusLeft: left, trapFocusRight: right})
})

import {fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {CrashGuard} from './CrashGuard'

let isBroken = true

function Screen() {
  if (isBroken) throw new Error('no colour')
  return <Text>Inicio</Text>
}

test('a screen that could not be drawn leaves a page that starts again', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {})
  await render(
    <CrashGuard>
      <Screen />
    </CrashGuard>,
  )
  expect(screen.getByRole('button')).toHaveProp('hasTVPreferredFocus', true)
  isBroken = false
  await fireEvent.press(screen.getByRole('button', {name: 'Empezar de nuevo'}))
  expect(screen.getByText('Inicio')).toBeTruthy()
})

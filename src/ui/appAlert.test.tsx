/*
 * Runs alerts through a mounted `AppAlertHost` and checks what is shown, which answers are given
 * and how the buttons are laid out. The queue belongs to the `appAlert` module and outlives the
 * host, so each test has to close the alerts it opened; a leftover would still be waiting when the
 * next test begins.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {BackHandler, Dimensions, StyleSheet} from 'react-native'
import {AppAlertHost} from './AppAlertHost'
import {appAlert} from './appAlert'
import {runTvModalBackHandlers} from './tvModalBack'

// Whoever subscribes to the back button gets a handle whose `remove` does nothing, so a cleanup
// has something to call.
beforeEach(() => {
  jest.spyOn(BackHandler, 'addEventListener').mockReturnValue({remove: () => {}})
})

const show = (...alert: Parameters<typeof appAlert>) => act(() => appAlert(...alert))
const press = (name: string) => fireEvent.press(screen.getByRole('button', {name}))

test('an empty title says "Aviso", and an empty message has no line', async () => {
  await render(<AppAlertHost />)
  await show('  ', '')
  // The text is the title and the button run together; a message would stand between them.
  expect(screen.getByLabelText('Aviso')).toHaveTextContent('AvisoOK')
  await press('OK')
  expect(screen.queryByText('OK')).toBeNull()
})

test('alerts wait for one another, also those that an answer shows', async () => {
  await render(<AppAlertHost />)
  // The handler adds its alert while "Segunda" is already waiting, so "Tercera" has to come after
  // it.
  await show('Primera', '', [{text: 'Seguir', onPress: () => appAlert('Tercera')}])
  await show('Segunda')

  await press('Seguir')
  expect(screen.getByText('Segunda')).toBeTruthy()
  expect(screen.queryByText('Tercera')).toBeNull()
  await press('OK')
  expect(screen.getByText('Tercera')).toBeTruthy()
  // Empties the shared queue for the tests that follow.
  await press('OK')
})

test.each([
  [
    'the back button',
    () => fireEvent(screen.container.queryAll(({type}) => type === 'Modal')[0], 'requestClose'),
  ],
  ["a remote's back key", () => act(() => void runTvModalBackHandlers())],
])('%s is the answer "cancel"', async (_, goBack) => {
  const answers: string[] = []
  await render(<AppAlertHost />)
  await show('¿Eliminar?', '', [
    {text: 'Eliminar', style: 'destructive', onPress: () => answers.push('Eliminar')},
    {text: 'Cancelar', style: 'cancel', onPress: () => answers.push('Cancelar')},
  ])
  await goBack()
  // Cancel is the second button here, so this answer cannot come from simply taking the first.
  expect(answers).toEqual(['Cancelar'])
  expect(screen.queryByText('¿Eliminar?')).toBeNull()
})

// One button with `isPreferred` makes all of them real answers, so even the one styled `cancel`
// must not run.
test('going back gives no answer where every button is one', async () => {
  const answers: string[] = []
  await render(<AppAlertHost />)
  await show('¿Continuamos?', '', [
    {text: 'Desde 0', style: 'cancel', onPress: () => answers.push('Desde 0')},
    {text: 'Continuar', isPreferred: true, onPress: () => answers.push('Continuar')},
  ])
  await act(() => void runTvModalBackHandlers())
  expect(answers).toEqual([])
  expect(screen.queryByText('¿Continuamos?')).toBeNull()
})

// An undefined direction means that the box around the buttons sets none and keeps the default
// column.
test.each([
  ['a phone held sideways', {width: 640, height: 360}, 'row'],
  ['a phone', {width: 390, height: 844}, undefined],
])('three buttons leave the message its room: %s', async (_, window, flexDirection) => {
  // The window size is global, so it is kept here and put back at the end.
  const before = Dimensions.get('window')
  Dimensions.set({window: {...before, ...window}})
  await render(<AppAlertHost />)
  await show('Calidad', 'Elige cómo se reproduce.', [{text: 'Automática'}, {text: 'Alta'}, {text: 'Baja'}])
  const buttons = screen.getByRole('button', {name: 'Alta'}).parent
  expect(StyleSheet.flatten(buttons?.props.style).flexDirection).toBe(flexDirection)
  await press('Alta')
  Dimensions.set({window: before})
})

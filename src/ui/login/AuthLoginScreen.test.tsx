/*
 * Types into the form and presses its button as a user would, finding both by their accessibility
 * labels, then looks at what reached `onSubmit`. The logo's size is checked on its own.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {AuthLoginScreen} from './AuthLoginScreen'
import {resolveLoginLogoSize} from './loginPalettes'

const type = async (label: string, text: string) =>
  act(() => fireEvent.changeText(screen.getByLabelText(label), text))
const enter = async () => act(() => fireEvent.press(screen.getByLabelText('Entrar')))

test('hands over a trimmed name and the password as typed, once until the caller is done', async () => {
  // Replaced with the promise's reject once a submission starts, so the test decides how long it
  // stays pending.
  let finish = () => {}
  const onSubmit = jest.fn(
    () =>
      new Promise<void>((_, reject) => {
        finish = () => reject(new Error('refused'))
      }),
  )
  await render(<AuthLoginScreen variant="panel" onSubmit={onSubmit} />)

  // A name of spaces alone counts as empty, but a password of spaces is a password and must arrive
  // unchanged.
  await type('Usuario', '   ')
  await type('Contraseña', '  ')
  await enter()
  expect(onSubmit).not.toHaveBeenCalled()

  await type('Usuario', ' ana ')
  await enter()
  // The first submission is still pending, so this press must not send a second.
  await enter()
  expect(onSubmit.mock.calls).toEqual([['ana', '  ']])

  // A refusal also ends the wait, after which the next press counts again.
  await act(async () => finish())
  await enter()
  expect(onSubmit).toHaveBeenCalledTimes(2)
})

test('a preview is only a picture', async () => {
  const onSubmit = jest.fn()
  await render(<AuthLoginScreen variant="panel" previewMode onSubmit={onSubmit} />)
  await type('Usuario', 'ana')
  await type('Contraseña', 'x')
  await enter()
  expect(onSubmit).not.toHaveBeenCalled()
})

test.each([
  [undefined, 88, 189],
  ['', 40, 96],
  ['wide', 88, 189],
  [10, 40, 96],
  [500, 200, 260],
])('a logo of height %p is %p by %p', (asked, height, width) => {
  // Heights stay within 40 and 200: 10 is raised and 500 lowered. Text that holds no number gets
  // the same 88 as no height at all.
  expect(resolveLoginLogoSize(asked)).toEqual({height, width})
})

/*
 * Mounts the login page as a television would show it, twice over, and counts which kind of
 * element is asked to take the focus. The request must reach a View each time and a TextInput
 * never, even once a field is remembered as focused.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Platform, TextInput, View} from 'react-native'
import {resolveAuthLoginConfig} from '../../theme/authLoginConfig'
import {TVNavigationProvider} from '../../ui/TVNavigationProvider'
import {LoginPage} from './LoginPage'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)

test("a television's login begins at a field, whose keyboard stays closed until OK", async () => {
  // Must be set before the page renders, as the fields ask for the device while rendering.
  jest.spyOn(Platform, 'isTV', 'get').mockReturnValue(true)
  // A field that asks for the focus itself opens the keyboard; within a box that asks, it doesn't.
  const box = jest.fn()
  const field = jest.fn()
  // Replacing the prototypes' focus catches the call whichever instance the page picks.
  View.prototype.focus = box
  TextInput.prototype.focus = field
  const look = {
    ...resolveAuthLoginConfig({}, 'tv'),
    companyKey: 'nubera',
    homeTheme: {},
    rememberSessionLabel: '',
  }
  const page = (
    <TVNavigationProvider tvRemote>
      <LoginPage
        look={look}
        loading={false}
        error=""
        rememberSession={false}
        onRememberSessionChange={() => {}}
        onSubmit={() => {}}
      />
    </TVNavigationProvider>
  )

  const {unmount} = await render(page)
  await waitFor(() => expect(box).toHaveBeenCalledTimes(1))
  // Makes the page remember the name field, so the second mount starts with a stored focus and not
  // a blank one.
  await fireEvent(screen.getByLabelText(look.usernameLabel), 'focus')
  await unmount()
  await render(page)
  // The count runs on over both mounts: one request each.
  await waitFor(() => expect(box).toHaveBeenCalledTimes(2))
  expect(field).not.toHaveBeenCalled()
  expect(screen.getByLabelText(look.usernameLabel).props.autoFocus).toBe(false)
})

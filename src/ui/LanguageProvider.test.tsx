/*
 * Draws the provider with a greeting and the toggle over a store held in memory, to check which
 * language a stored value selects and that a press changes both the text and the store.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {keyValueStore} from '../platform/keyValueStore'
import {LanguageProvider, useI18n} from './LanguageProvider'
import {LanguageToggle} from './LanguageToggle'

// Jest lifts this call above the imports, so the map has to be made inside the factory. It lives
// through all tests here, which is why each one sets its own value first.
jest.mock('../platform/keyValueStore', () => {
  const values = new Map<string, string>()
  return {
    keyValueStore: {
      get: (key: string) => values.get(key) ?? null,
      set: (key: string, value: string) => !!values.set(key, value),
    },
  }
})

/**
 * Has to equal the key that the provider uses, or the tests would fill an entry that it does not
 * read.
 */
const storageKey = 'tovix_app_language'

function Greeting() {
  return <Text>{useI18n().t('tv.home.welcome', {appName: 'Tovix'})}</Text>
}

const open = () =>
  render(
    <LanguageProvider>
      <Greeting />
      <LanguageToggle />
    </LanguageProvider>,
  )

// The codes are matched with their case: "EN" is not "en" and falls back to Spanish.
test.each([
  ['en', 'Welcome to Tovix'],
  ['EN', 'Bienvenido a Tovix'],
  ['es', 'Bienvenido a Tovix'],
])('a stored %p greets with "%s" from the first picture on', async (stored, greeting) => {
  keyValueStore.set(storageKey, stored)
  await open()
  expect(screen.getByText(greeting)).toBeTruthy()
})

test('a choice shows at once and is kept', async () => {
  keyValueStore.set(storageKey, 'es')
  await open()
  await fireEvent.press(screen.getByText('English'))
  expect(screen.getByText('Welcome to Tovix')).toBeTruthy()
  expect(keyValueStore.get(storageKey)).toBe('en')
})

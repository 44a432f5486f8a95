/*
 * Counts the turns to portrait over the hook's life: one after mounting, one more on each return
 * to the foreground, none after unmounting.
 */
import {renderHook} from '@testing-library/react-native'
import {setForeground} from '../platform/appState.fake'
import {useUprightScreen} from './useUprightScreen'

/**
 * Jest lifts mock factories above the imports and lets them use outer variables only if their
 * names begin with "mock".
 */
const mockTurns: string[] = []
jest.mock('../platform/appState', () => require('../platform/appState.fake'))
jest.mock('../platform/screenChrome', () => ({lockPortrait: async () => mockTurns.push('portrait')}))

test('a phone is held upright from the start, and again when the app comes back', async () => {
  jest.useFakeTimers()
  const {unmount} = await renderHook(useUprightScreen)
  await jest.advanceTimersByTimeAsync(1000)
  expect(mockTurns).toHaveLength(1)
  setForeground(false)
  expect(mockTurns).toHaveLength(1)
  setForeground(true)
  expect(mockTurns).toHaveLength(2)
  await unmount()
  setForeground(true)
  expect(mockTurns).toHaveLength(2)
})

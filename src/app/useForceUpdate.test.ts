import {act, renderHook, waitFor} from '@testing-library/react-native'
import {setForeground} from '../platform/appState.fake'
import {connectLocalBackend} from '../session/localBackend.fake'
import {normalizeAppSemver} from './appSemver'
import {readForceUpdate, useForceUpdate} from './useForceUpdate'

jest.mock('../platform/appState', () => require('../platform/appState.fake'))

test.each([
  ['the lowest version itself', {minVersion: '4.0.1'}, false],
  ['numbers, not texts', {minVersion: '4.0.10'}, true],
  ['a leading v', {minVersion: ' v4.1.0 '}, true],
  ['two parts block nobody', {minVersion: '5.1'}, false],
  ['no version', {minVersion: ''}, false],
  ['a rule that is off', {minVersion: '9.0.0', enabled: false}, false],
])('an app 4.0.1 and its lowest version: %s', (_, rule, isForced) => {
  const notice = readForceUpdate({appId: 'lumatrix', enabled: true, ...rule}, '4.0.1')
  expect(notice !== null).toBe(isForced)
})

test.each([
  ['4.0.1-beta', '4.0.1'],
  ['V04.00.01', '4.0.1'],
  ['4.2', '0.0.0'],
])('the version %s reads %s', (text, version) => expect(normalizeAppSemver(text)).toBe(version))

test('an update that the operator took back lets the app in when it is opened again', async () => {
  const backend = await connectLocalBackend()
  const answer = (minVersion: string) =>
    backend.next({on: 'appForceUpdateConfig', value: {appId: 'lumatrix', enabled: true, minVersion}})
  const reopen = () => act(async () => setForeground(true))
  await answer('9.0.0')
  const {result} = await renderHook(() => useForceUpdate(''))
  await waitFor(() => expect(result.current).toMatchObject({minVersion: '9.0.0'}))

  backend.setReachable(false)
  await reopen()
  backend.setReachable(true)
  await answer('9.1.0')
  await reopen()
  await waitFor(() => expect(result.current).toMatchObject({minVersion: '9.1.0'}))
  await answer('4.0.0')
  await reopen()
  await waitFor(() => expect(result.current).toBeNull())
  await backend.close()
})

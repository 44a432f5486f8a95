import {normalizeAppSemver} from './appSemver'
import {readForceUpdate} from './useForceUpdate'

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

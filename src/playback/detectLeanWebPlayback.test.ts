/*
 * Checks each sign of a weak browser alone, by changing one property of a desktop that shows none
 * of them.
 */
import {detectLeanWebPlayback} from './detectLeanWebPlayback'

jest.mock('../platform/device', () => ({isBrowser: true}))

const desktop = {
  userAgent: 'Mozilla/5.0 (X11; Linux x86_64) Chrome/140',
  deviceMemory: 8,
  hardwareConcurrency: 8,
}

// The switch must be exactly 1, so leanTv=10 does not count. Both limits include 2. Without a
// navigator even the switch is ignored.
test.each([
  ['a desktop', desktop, '', false],
  ['the switch in the address', desktop, '?a=1&leanTv=1', true],
  ['another value', desktop, '?leanTv=10', false],
  ['a television', {...desktop, userAgent: 'Mozilla/5.0 (SMART-TV; Linux; Tizen 6.0)'}, '', true],
  ['little memory', {...desktop, deviceMemory: 2}, '', true],
  ['two cores', {...desktop, hardwareConcurrency: 2}, '', true],
  ['no browser', undefined, '?leanTv=1', false],
])('%s', (_, navigator, search, isLean) => {
  // Without configurable, the next row could not define the global again.
  Object.defineProperty(globalThis, 'navigator', {value: navigator, configurable: true})
  Object.defineProperty(globalThis, 'location', {value: {search}, configurable: true})
  expect(detectLeanWebPlayback()).toBe(isLean)
})

/*
 * Runs isValidIpOrCidr over a table of texts: IPv4 and IPv6 addresses, prefixes within and past
 * their limits, surrounding blanks, and places where "::" may or may not stand.
 */
import {isValidIpOrCidr} from './isValidIpOrCidr'

test.each([
  [' 10.0.0.7 ', true],
  ['10.0.0.0/24', true],
  ['10.0.0.256', false],
  ['10.0.0.0/33', false],
  ['10.0.0.0/', false],
  ['10.0.0', false],
  ['2001:db8::/64', true],
  ['::1', true],
  ['::', true],
  ['1:2:3:4:5:6:7:8', true],
  ['1:2:3:4:5:6:7::', true],
  ['1:2:3:4:5:6:7', false],
  ['1:2:3:4:5:6:7:8::', false],
  ['1::2::3', false],
  ['::/129', false],
  ['::10.0.0.1', false],
  ['12345::', false],
  ['', false],
])('%p: %p', (text, isValid) => expect(isValidIpOrCidr(text)).toBe(isValid))

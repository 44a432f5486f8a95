/** @jest-environment node */
import {matchesIpEntry} from './ipRules'

test.each([
  ['203.0.113.7', '203.0.113.0/24', true],
  ['203.0.114.7', '203.0.113.0/24', false],
  ['10.0.0.1', ' 10.0.0.1 ', true],
  ['10.0.0.12', '10.0.0.1', false],
  ['2001:db8::5', '2001:db8::/64', true],
  ['2001:db8:0:1::5', '2001:db8::/64', false],
  ['10.0.0.1', '2001:db8::/64', false],
  ['10.0.0.1', '10.0.0.0/40', false],
  ['10.0.0.1', 'oficina', false],
])('%s in %s: %s', (ip, entry, matches) => expect(matchesIpEntry(ip, entry)).toBe(matches))
